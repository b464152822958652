namespace LastCamp.Game.Platform;

/// <summary>Rows of the table GameSound for what bodies, gear and the map's machines do.</summary>
public static class GameSoundId
{
    public const int ShieldHit = 43, ShieldBroken = 44, GrenadePin = 204, GrenadeBounce = 205;
    public const int HitMark = 301, HeadMark = 302, TakeGun = 303, DrawBlade = 304, Swing = 305;
    public const int Slide = 311, Climb = 312, Stroke = 313, Splash = 314;
    public const int DoorOpens = 321, DoorCloses = 322, Lift = 323, Springboard = 324, Portal = 325, Buffboard = 326;
}
