namespace LastCamp.Game.Animation;

/// <summary>What hangs on bodies and swings after them. Its bones bear these names, numbered from 0 at the top.</summary>
enum Hanging
{
    ScarfEnd,
    ScarfTip,
    CoatLeft,
    CoatRight,
    Cape,
    Tail,
    Antenna,
}
