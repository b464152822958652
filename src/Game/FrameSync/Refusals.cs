namespace LastCamp.Game.FrameSync;

/// <summary>
/// What the battle server has not believed its players' devices, for whoever runs it. An honest device says nothing that is refused here, however
/// bad its line; where the two only differ, as they do on such a line, the server's word is a correction.
/// </summary>
sealed class Refusals
{
    /// <summary>Logic frames.</summary>
    const int LongGap = 15;

    readonly SortedDictionary<(string Player, string What), int> counts = [], corrections = [];
    readonly SortedDictionary<string, (float Value, float Most)> highest = new(StringComparer.Ordinal);

    /// <summary>How near everybody has come to the limits. `bench -- net` prints it, and the limits follow from what honest people reach there.</summary>
    public IReadOnlyDictionary<string, (float Value, float Most)> Highest => highest;

    public void Clear()
    {
        counts.Clear();
        corrections.Clear();
        highest.Clear();
    }

    /// <summary>Whether what somebody's device says keeps to a limit.</summary>
    public bool Within(string limit, float value, float most)
    {
        if (!highest.TryGetValue(limit, out (float Value, float) known) || value > known.Value)
            highest[limit] = (value, most);
        return value <= most;
    }

    public void Refuse(Player player, string what, string why)
    {
        // What happened during a long gap of his network can't be looked up any more.
        if (SyncServerGameFrame.Instance!.OwnTime.Silence(player.charData.PvpId) > LongGap)
        {
            Correct(player, what, why);
            return;
        }
        Count(counts, player, what);
        Log.Write(Level.Warning, $"{NameOf(player)}: {what} refused, {why}");
    }

    public void Correct(Player player, string what, string why)
    {
        // Two bots may reach for the same thing; no device is wrong then.
        if (player.Info is { IsAI: true })
            return;
        Count(corrections, player, what);
        Log.Write(Level.Info, $"{NameOf(player)}: {what} corrected, {why}");
    }

    /// <summary>Such as "Ada: 3 steps refused".</summary>
    public IEnumerable<string> Sum() => Sum(counts, "refused");

    public IEnumerable<string> SumOfCorrections() => Sum(corrections, "corrected");

    static IEnumerable<string> Sum(SortedDictionary<(string Player, string What), int> all, string how) =>
        all.Select(kind => $"{kind.Key.Player}: {kind.Value} {kind.Key.What}{(kind.Value == 1 ? "" : "s")} {how}");

    static void Count(SortedDictionary<(string Player, string What), int> all, Player player, string what)
    {
        (string, string) kind = (NameOf(player), what);
        all[kind] = all.GetValueOrDefault(kind) + 1;
    }

    static string NameOf(Player player) => player.Info?.Nickname ?? $"number {player.charData.PvpId}";
}
