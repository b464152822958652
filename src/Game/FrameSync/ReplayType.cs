namespace LastCamp.Game.FrameSync;

/// <summary>What a replay shows.</summary>
[AutoRegistLua]
public enum ReplayType
{
    Null = 0,
    DeadReplay = 1,
    LastKillReplay = 2,
}
