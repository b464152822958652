namespace LastCamp.Game.Render;

/// <summary>What one tier of quality offers and how far it sees.</summary>
public sealed class QualityProperty
{
    public bool cameraTargetUseOriginalModel = true;
    public bool instancedGrass;

    /// <summary>How far small things that nobody runs into are seen, in metres, and how many of every ten.</summary>
    public float grassDistance = 60;
    public int grassDensityLevel = 10;

    /// <summary>Grass behind houses and cliffs isn't drawn; it gives way to feet and blasts.</summary>
    public bool grassOcclusionCulling;
    public bool enableBender = true;

    /// <summary>The tier whose shaders are used, if it is a lower one: softer shadows and rich ground cost most. Below 0 they are the tier's own, as always in the lowest.</summary>
    public int globalShaderLOD = -1;

    /// <summary>Above 0, textures are blurred nearer to the eye, by so many halvings.</summary>
    public float streamingMipmapBias;

    public bool postProcessing = true;
    public bool bloom = true;
    public bool useOcclusionCulling = true;
    public bool realtimeShadow = true;
    public bool enableLightmap = true;
    public bool radialBlur = true;
    public bool clothPhysicsEnable = true;

    /// <summary>For each layer, how far it is seen on foot and from the air ship; 0 is to the end.</summary>
    public float[] defaultLayerCullingDistance =
    [
        200, 200, 250, 1000, 1000, 1000, 250, 250, 250, 150, 250, 500, 500, 200, 250, 1000, 1000, 150, 1000, 150, 1000, 1000, 0, 1000, 300, 250, 100, 1000, 1000, 1000, 1000, 250,
    ];

    public float[] airshipLayerCullingDistance =
    [
        1000, 200, 1000, 1000, 1000, 1000, 1000, 250, 250, 150, 250, 500, 500, 1000, 1000, 1000, 1000, 150, 1000, 150, 1000, 1000, 0, 1000, 1000, 1000, 100, 1000, 1000, 1000, 1000, 250,
    ];
}
