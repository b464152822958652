namespace LastCamp.Game.Battle;

/// <summary>How far a battle has come.</summary>
[AutoRegistLua]
public enum BattlePhase
{
    None = 0,

    /// <summary>Players are coming in.</summary>
    Waiting = 1,

    /// <summary>Everybody gets ready.</summary>
    Prepare = 2,

    Battle = 3,

    /// <summary>It is decided; the result stands.</summary>
    Finished = 4,

    /// <summary>It is being left.</summary>
    Exited = 5,
}
