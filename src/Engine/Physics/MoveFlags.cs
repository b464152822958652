namespace LastCamp.Engine;

/// <summary>On which sides something shortened a character's move.</summary>
[Flags]
public enum MoveFlags
{
    None = 0,
    Sides = 1,
    Above = 2,
    Below = 4,
}
