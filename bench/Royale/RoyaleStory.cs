namespace LastCamp.Bench;

/// <summary>How one battle royale went.</summary>
sealed record RoyaleStory
{
    public double Minutes { get; init; }
    public int InTheWild { get; init; }
    public int Places { get; init; }
    public double FirstGun { get; init; }
    public int Unarmed { get; init; }
    public int EarlyDeaths { get; init; }
    public double Range { get; init; }
    public double LiftedUp { get; init; }
    public double BesideMates { get; init; }
    public int Returns { get; init; }
    public int ByZone { get; init; }
    public double LongestInGas { get; init; }
    public int ByFalls { get; init; }
    public double Finds { get; init; }
    public int Bought { get; init; }
    public int Grenades { get; init; }
    public double Duel { get; init; }
    public double LongestIdle { get; init; }
    public int Blind { get; init; }

    /// <summary>Whoever stood about for too long, where, when, and what he was doing.</summary>
    public IReadOnlyList<string> Idlers { get; init; } = [];
    public int OwnRank { get; init; }

    // From minute to minute
    public required IReadOnlyList<int> Alive { get; init; }
    public required IReadOnlyList<int> Camps { get; init; }
}
