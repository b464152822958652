namespace LastCamp.Engine;

/// <summary>Changes how cameras see: everywhere, or while they are inside its node's box of one metre, scaled.</summary>
public sealed class Volume : Component
{
    public bool Global = true;
    public Profile Profile = new();
}

/// <summary>Effects over the whole picture, run in the order colour, bloom, vignette, radial blur. Null is left as it was.</summary>
public sealed class Profile : Asset
{
    public ColorEffect? Colors;
    public BloomEffect? Bloom;
    public VignetteEffect? Vignette;
    public RadialBlurEffect? RadialBlur;
}

public sealed class ColorEffect
{
    /// <summary>In steps of doubled light.</summary>
    public float Exposure;

    /// <summary>-100 grey to 100.</summary>
    public float Saturation;

    /// <summary>-100 to 100.</summary>
    public float Contrast;

    public Color Filter = Color.White;
}

public sealed class BloomEffect
{
    public float Intensity = 1;
}

public sealed class VignetteEffect
{
    public float Intensity = 1;
    public Color Color = Color.Black;
}

public sealed class RadialBlurEffect
{
    public V2 Center = new(0.5f, 0.5f);
    public int Samples = 6;
    public float Strength = 2, Factor = 0.17f;
}
