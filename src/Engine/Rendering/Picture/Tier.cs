using System.Collections.Immutable;

namespace LastCamp.Engine;

/// <summary>What one level of quality draws. The first is meant for machines without a graphics card.</summary>
sealed class Tier
{
    internal const int MostSamples = 8;

    static readonly ImmutableArray<Tier> All =
    [
        new()
        {
            Level = 0, Scale = 0.75f, MostPoints = 960 * 540, Light = false, SkySize = 768, Lamps = 2, GroundGrid = 16, GroundReach = 1.9f, GroundReachAloft = 2.6f,
            LevelBias = 0.37f, FinestStill = 0, FinestMoving = 0.12f, MiddleMoving = 0.6f, FinestSquare = 0.64f, LeastDetail = 0.6f,
            ShadowSize = 2048, ShadowReach = [14, 60], SplitsShadows = true, FarShadowTriangles = 5000,
            SolidTriangles = 106_000, FirstGrass = 1, GrassReach = 30, GrassNear = 4.5f, GrassDensity = 7,
        },
        new()
        {
            Level = 1, OffersMsaa = true, SkySize = 1024, Lamps = 4, BloomLevels = 4,
            ShadowSize = 2048, ShadowReach = [10, 50, 200], FarShadowTriangles = 60_000,
            GrassReach = 50, GrassNear = 5, GrassDensity = 18,
        },
        new()
        {
            Level = 2, OffersMsaa = true, SkySize = 2048, Lamps = 8, BloomLevels = 5, Occlusion = true,
            ShadowSize = 2048, ShadowReach = [8, 42, 230], FarShadowTriangles = 80_000,
            GrassReach = 65, GrassNear = 6, GrassDensity = 30,
        },
        new()
        {
            Level = 3, Samples = 4, SkySize = 2048, Lamps = FrameBlock.MostLamps, BloomLevels = 6, Occlusion = true,
            ShadowSize = 4096, ShadowReach = [7, 38, 230], FarShadowTriangles = 80_000,
            GrassReach = 80, GrassNear = 14, GrassDensity = 40, MostDetail = 3,
        },
    ];

    internal int Level { get; init; }

    /// <summary>Keeps light as it is until the end; without it, shaders give finished colours at once.</summary>
    internal bool Light { get; init; } = true;

    /// <summary>Samples a point, unless the player may ask for more and does.</summary>
    internal int Samples { get; init; } = 1;
    internal bool OffersMsaa { get; init; }

    internal int SkySize { get; init; }
    internal int Lamps { get; init; }
    internal int BloomLevels { get; init; }

    /// <summary>Corners get darker, and the sun's beams stand in the air.</summary>
    internal bool Occlusion { get; init; }

    /// <summary>How large things count when their level of detail is chosen, and on top of that for the finest one.</summary>
    internal float LevelBias { get; init; } = 1;
    internal float FinestStill { get; init; } = 1;
    internal float FinestMoving { get; init; } = 1;

    /// <summary>The same for the levels between the finest and the last.</summary>
    internal float MiddleMoving { get; init; } = 1;

    /// <summary>The same where a whole neighbourhood changes between its things and one mesh for them all.</summary>
    internal float FinestSquare { get; init; } = 1;

    /// <summary>Things may count for so much less where a view is full.</summary>
    internal float LeastDetail { get; init; } = 1;

    /// <summary>Things may count so many times larger where a view leaves triangles over.</summary>
    internal float MostDetail { get; init; } = 1;

    /// <summary>Cells along the side of a piece of ground.</summary>
    internal int GroundGrid { get; init; } = 32;

    /// <summary>A piece of ground is cut in four within this many of the smaller ones' widths; high above it rivers would break into ponds below 2.5.</summary>
    internal float GroundReach { get; init; } = 3.4f;
    internal float GroundReachAloft { get; init; } = 3.4f;

    internal int ShadowSize { get; init; }

    /// <summary>Half of what each shadow map covers in metres. The last one only holds what never moves.</summary>
    internal ImmutableArray<float> ShadowReach { get; init; }

    /// <summary>Near shadows hold only what moves; the last map has all that stands.</summary>
    internal bool SplitsShadows { get; init; }

    /// <summary>How many triangles of far shadows are drawn in one frame.</summary>
    internal int FarShadowTriangles { get; init; }

    /// <summary>How many triangles shadows, things, ground and grass should have together; outlines, effects and widgets come on top.</summary>
    internal int SolidTriangles { get; init; } = 1_020_000;

    /// <summary>The finest level of grass.</summary>
    internal int FirstGrass { get; init; }

    /// <summary>How far single blades of grass stand, how far they stand densely, and how many tufts a square metre then has.</summary>
    internal float GrassReach { get; init; }
    internal float GrassNear { get; init; }
    internal float GrassDensity { get; init; }

    /// <summary>The world's picture is at most this share of the window high and wide, and has at most so many points.</summary>
    float Scale { get; init; } = 1;
    int MostPoints { get; init; } = int.MaxValue;

    internal static Tier Of(int level) => All[level];

    /// <summary>In how many points the world is drawn for a window of a size.</summary>
    internal V2 WorldSize(V2 window) => V2.Round(window * MathF.Min(Scale, MathF.Sqrt(MostPoints / (window.X * window.Y))));
}
