namespace LastCamp.Game.Battle;

/// <summary>What can distinguish a kill, by the numbers that records and scripts know.</summary>
[AutoRegistLua]
public enum Feat
{
    OneHit = 1,

    /// <summary>After three deaths in a row.</summary>
    Comeback = 2,

    // Kills in quick succession; each further one is the next number, up to the last.
    DoubleKill = 4,
    TripleKill = 5,
    FourAtOnce = 6,
    FiveAtOnce = 7,
    NineAtOnce = 11,

    LongShot = 12,
    Blade = 13,
    Revenge = 14,
    HeadShot = 15,

    /// <summary>The victim had hurt somebody of the own camp.</summary>
    Defence = 16,

    /// <summary>The victim had killed a mate.</summary>
    MateAvenged = 17,

    FromBehind = 18,
    FirstBlood = 19,
    WithLastStrength = 20,
    BestRival = 21,

    // Kills without a death in between
    ThreeInRow = 22,
    FiveInRow = 23,
    TenInRow = 24,
    Unstoppable = 29,
}
