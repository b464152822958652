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

    /// <summary>A colour of bytes, brightened.</summary>
    public static Color GetHDRColor(int r, int g, int b, int a, float intensity)
    {
        float factor = MathF.Pow(2, intensity) / 255;
        return new Color(r * factor, g * factor, b * factor, a / 255f);
    }
}
