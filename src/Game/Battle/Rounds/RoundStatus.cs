namespace LastCamp.Game.Battle;

/// <summary>How far a round has come.</summary>
[AutoRegistLua]
public enum RoundStatus
{
    Readying = 0,
    Started = 1,
    Overtime = 2,
    Stopped = 3,
    Exited = 4,
}
