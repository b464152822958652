namespace LastCamp.Service.Battles;

/// <summary>Where battles are played: one battle server for each.</summary>
interface IBattleServers
{
    /// <summary>Starts one with these options. "ended" gets its last words once it is gone; it may be called on any thread. The answer ends it at once.</summary>
    Action Start(IReadOnlyList<string> options, Action<string> ended);
}
