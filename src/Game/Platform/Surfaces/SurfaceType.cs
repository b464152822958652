namespace LastCamp.Game.Platform;

/// <summary>What an author says that a surface is made of.</summary>
public enum SurfaceType
{
    None,
    Stone,
    Metal,
    Grass,
    Sand,
    Snow,
    Wood,
    Water,
    Ice,
}
