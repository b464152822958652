namespace LastCamp.Engine;

/// <summary>What one level of quality draws. The first is meant for machines without a graphics card.</summary>
sealed record Tier
{
    /// <summary>The world's picture is at most so many points high and wide as a share of the window, and has at most so many points.</summary>
    internal float Scale { get; init; } = 1;
    internal int MostPoints { get; init; } = int.MaxValue;

    internal int ShadowSize { get; init; }

    /// <summary>Half of what each shadow map covers in metres. The last one only holds what never moves.</summary>
    internal float[] ShadowReach { get; init; } = [];

    /// <summary>Near shadows hold only what moves; the last map has all that stands.</summary>
    internal bool SplitsShadows { get; init; }

    /// <summary>The finest detail level that is shown, and how large things must be for the finer ones.</summary>
    internal int FirstLevel { get; init; }
    internal float LevelBias { get; init; } = 1;

    /// <summary>The finest level of grass.</summary>
    internal int FirstGrass { get; init; }

    /// <summary>Detail levels change softly.</summary>
    internal bool MixesLevels => FirstLevel == 0;

    /// <summary>How many triangles of far shadows are drawn in one frame.</summary>
    internal int FarShadowTriangles { get; init; } = int.MaxValue;

    /// <summary>Keeps light as it is until the end; without it, shaders give finished colours at once.</summary>
    internal bool Light { get; init; } = true;

    /// <summary>Samples a point, even when the player did not ask for them.</summary>
    internal int Samples { get; init; } = 1;

    internal bool Occlusion { get; init; }
    internal int BloomLevels { get; init; }
    internal int SkySize { get; init; }

    /// <summary>How far single blades of grass stand, how far they stand densely, and how many tufts a square metre then has.</summary>
    internal float GrassReach { get; init; }
    internal float GrassNear { get; init; }
    internal float GrassDensity { get; init; }

    internal static Tier Of(int level) => level switch
    {
        0 => new Tier
        {
            Scale = 0.75f, MostPoints = 960 * 540, ShadowSize = 2048, ShadowReach = [14, 60], SplitsShadows = true, FirstLevel = 1, LevelBias = 0.6f, FirstGrass = 1, FarShadowTriangles = 12_000, Light = false,
            BloomLevels = 0, SkySize = 768, GrassReach = 30, GrassNear = 4.5f, GrassDensity = 8,
        },
        1 => new Tier
        {
            ShadowSize = 2048, ShadowReach = [10, 50, 200], FarShadowTriangles = 150_000, BloomLevels = 4, SkySize = 1024,
            GrassReach = 50, GrassNear = 5, GrassDensity = 18,
        },
        2 => new Tier
        {
            ShadowSize = 2048, ShadowReach = [8, 42, 230], FarShadowTriangles = 400_000, Occlusion = true, BloomLevels = 5, SkySize = 2048,
            GrassReach = 65, GrassNear = 6, GrassDensity = 30,
        },
        _ => new Tier
        {
            Samples = 4, ShadowSize = 4096, ShadowReach = [7, 38, 230], Occlusion = true, BloomLevels = 6, SkySize = 2048, GrassReach = 80, GrassNear = 7, GrassDensity = 40,
        },
    };
}
