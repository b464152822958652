namespace LastCamp.Game.FrameSync;

/// <summary>
/// What the battle server has not believed its players' devices, for whoever runs it. An honest device says nothing that is refused here, however
/// bad its line; where the two only differ, as they do on such a line, the server's word is a correction.
/// </summary>
sealed class Refusals
{
    readonly SortedDictionary<(string Player, string What), int> counts = [];

    public void Clear() => counts.Clear();

    public void Refuse(Player player, string what, string why)
    {
        (string, string) kind = (NameOf(player), what);
        counts[kind] = counts.GetValueOrDefault(kind) + 1;
        Log.Write(Level.Warning, $"{NameOf(player)}: {what} refused, {why}");
    }

    public static void Correct(Player player, string what, string why) => Log.Write(Level.Info, $"{NameOf(player)}: {what} corrected, {why}");

    /// <summary>Such as "Ada: 3 steps refused".</summary>
    public IEnumerable<string> Sum() => counts.Select(static kind => $"{kind.Key.Player}: {kind.Value} {kind.Key.What}{(kind.Value == 1 ? "" : "s")} refused");

    static string NameOf(Player player) => player.Info?.Nickname ?? $"number {player.charData.PvpId}";
}
