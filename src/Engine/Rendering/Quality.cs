namespace LastCamp.Engine;

/// <summary>How much the picture may cost. Four levels, from 0 for software drawing to 3.</summary>
public static class Quality
{
    public const int Levels = 4;

    public static int Level { get => Own.Level; set => Own.Level = Math.Clamp(value, 0, Levels - 1); }

    /// <summary>Above 1, finer detail levels are shown farther away.</summary>
    public static float LodBias { get => Own.LodBias; set => Own.LodBias = value; }

    public static bool Shadows { get => Own.Shadows; set => Own.Shadows = value; }

    /// <summary>How far away things still throw shadows, in metres.</summary>
    public static float ShadowReach => Shadows ? Tier.Of(Level).ShadowReach[^1] : 0;

    /// <summary>Samples a point, 1 to 8.</summary>
    public static int Msaa { get => Own.Msaa; set => Own.Msaa = value; }

    /// <summary>Cameras may ask for those samples: the lowest level can't afford any, the highest always has them.</summary>
    public static bool OffersMsaa => Msaa > 1 && Tier.Of(Level).OffersMsaa;

    /// <summary>Single blades of grass are drawn.</summary>
    public static bool Grass { get => Own.Grass; set => Own.Grass = value; }

    /// <summary>What stands wholly behind the big things of a map is not drawn.</summary>
    public static bool Hiding { get => Own.Hiding; set => Own.Hiding = value; }

    /// <summary>The same for grass.</summary>
    public static bool GrassHiding { get => Own.GrassHiding; set => Own.GrassHiding = value; }

    /// <summary>Grass gives way to feet and blasts.</summary>
    public static bool GrassBends { get => Own.GrassBends; set => Own.GrassBends = value; }

    /// <summary>Draws with the shaders of a lower level: fewer samples of shadows, plainer ground. Below 0 they are those of the level itself, as always in the lowest.</summary>
    public static int ShaderLevel { get => Own.ShaderLevel; set => Own.ShaderLevel = value; }

    /// <summary>Above 0, the smaller copies of textures are taken nearer to the eye.</summary>
    public static float TextureBias { get => Own.TextureBias; set => Own.TextureBias = value; }

    static QualityValues Own => Peer.Current.Get<QualityValues>();
}

sealed class QualityValues
{
    internal int Level = 2;
    internal float LodBias = 1;
    internal bool Shadows = true;
    internal int Msaa = 4;
    internal bool Grass = true;
    internal bool Hiding = true, GrassHiding, GrassBends = true;
    internal int ShaderLevel = -1;
    internal float TextureBias;
}
