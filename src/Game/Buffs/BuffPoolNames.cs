namespace LastCamp.Game.Buffs;

/// <summary>The pool name of each buff id, put together once so that adding a buff makes no text.</summary>
sealed class BuffPoolNames
{
    readonly Dictionary<int, string> names = [];

    public static string Of(int buffId)
    {
        Dictionary<int, string> names = Peer.Current.Get<BuffPoolNames>().names;
        if (!names.TryGetValue(buffId, out string? name))
            names[buffId] = name = $"Buf_{buffId}";
        return name;
    }
}
