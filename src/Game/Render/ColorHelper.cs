namespace LastCamp.Game.Render;

/// <summary>Colours of effects.</summary>
public static class ColorHelper
{
    /// <summary>A colour of bytes, brightened.</summary>
    public static Color GetHDRColor(int r, int g, int b, int a, float intensity)
    {
        float factor = MathF.Pow(2, intensity) / 255;
        return new Color(r * factor, g * factor, b * factor, a / 255f);
    }
}
