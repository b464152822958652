namespace LastCamp.Game.Battle;

/// <summary>The rules of one round; times in seconds.</summary>
[AutoRegistLua]
public struct RoundOptions
{
    public float RoundTime;
    public int MaxExtraCount;
    public float ExtraTime;
    public VictoryType VictoryType;

    /// <summary>The kills that win.</summary>
    public int VictoryParams;

    /// <summary>How long the dead wait; 0 or less: until the next round.</summary>
    public float ResurrectionTime;

    public float InvincibleTime;
    public float ReadyTime;

    /// <summary>Who dies sees how it happened.</summary>
    public bool OpenDeadReplay;

    /// <summary>Everybody sees the last kill.</summary>
    public bool OpenLastDeadReplay;

    /// <summary>How long the result stands before the round is left.</summary>
    public float ExitTime;
}
