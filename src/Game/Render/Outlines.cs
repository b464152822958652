namespace LastCamp.Game.Render;

/// <summary>Draws a line round an object.</summary>
public sealed class Outlines : Component
{
    /// <summary>Whose line it is, and so its colour.</summary>
    [Flags]
    public enum OutlineMode
    {
        Nothing = 1,
        OutlineMask = 2,
        Enemy = 4,
        Teammate = 8,
        TeammateHidden = 16,
        ItemWhite = 32,
        ItemGreen = 64,
        ItemBlue = 128,
        ItemPurple = 256,
        ItemOrange = 512,
    }

    public OutlineMode Mode { get; set; } = OutlineMode.Nothing;
}
