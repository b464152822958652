namespace LastCamp.Game.World;

/// <summary>What the safe zone does.</summary>
[AutoRegistLua]
public enum PoisonCircleStatus
{
    /// <summary>Everywhere is safe still.</summary>
    None = 0,

    /// <summary>The next circle is known.</summary>
    Stay = 1,

    /// <summary>The border moves to it.</summary>
    Shrink = 2,

    ShrinkEnd = 3,
}
