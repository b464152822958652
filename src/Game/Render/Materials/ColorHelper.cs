namespace LastCamp.Game.Render;

/// <summary>Colours of effects.</summary>
public static class ColorHelper
{
    // The rims of boxes by the best thing in them
    public static Color DeadBoxWhiteColor => new(1.498f, 1.498f, 1.498f);
    public static Color DeadBoxGreenColor => new(0, 47.9373f, 1.7569f);
    public static Color DeadBoxBlueColor => new(0, 19.4342f, 63.9989f);
    public static Color DeadBoxPurpleColor => new(16.0835f, 0, 63.9989f);
    public static Color DeadBoxOrangeColor => new(63.9989f, 15.7484f, 0);

    // Rims of people that nothing can hurt, and of frozen ones
    public static Color beGodColor => new(22.3635f, 5.5031f, 0);
    public static Color freezeColor => new(0.0831f, 1.1216f, 2.6446f);

    /// <summary>Round the numbers that tell of damage.</summary>
    public static Color Damage_Font_RED => new(1, 0, 0, 0.7f);

    /// <summary>A colour of bytes, brightened.</summary>
    public static Color GetHDRColor(int r, int g, int b, int a, float intensity)
    {
        float factor = MathF.Pow(2, intensity) / 255;
        return new Color(r * factor, g * factor, b * factor, a / 255f);
    }

    public static Color GetHDRColor(Color color, float intensity)
    {
        float factor = MathF.Pow(2, intensity);
        return new Color(color.R * factor, color.G * factor, color.B * factor, color.A);
    }
}
