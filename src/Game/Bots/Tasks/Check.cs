namespace LastCamp.Game.Bots;

/// <summary>
/// Looks at one fact, or takes one step. True gives <see cref="Yes"/> and false <see cref="No"/>, which some trees may name otherwise;
/// null fails.
/// </summary>
/// <param name="Name">The task's name in trees.</param>
/// <param name="Ask">Gets the bot and the task's value.</param>
sealed record Check(string Name, Func<Player, float, bool?> Ask)
{
    /// <summary>The setting that holds the value; empty for none.</summary>
    internal string Setting { get; init; } = "";

    internal float Usual { get; init; }

    /// <summary>What an author writes there: a number, a name of an enumeration, or a variable of the tree.</summary>
    internal Type Kind { get; init; } = typeof(float);

    internal TaskResult Yes { get; init; } = TaskResult.Success;
    internal TaskResult No { get; init; } = TaskResult.Failure;

    // The settings that replace these two.
    internal string YesSetting { get; init; } = "";
    internal string NoSetting { get; init; } = "";

    /// <summary>For a bot that can't act. Without it, the task fails then.</summary>
    internal Func<Player?, float, bool>? Otherwise { get; init; }
}
