namespace LastCamp.Game.World;

/// <summary>Whose spawn points these are. The numbers are those of the camps.</summary>
public enum BornType
{
    Free = 0,
    Blue = 1,
    Red = 2,
}
