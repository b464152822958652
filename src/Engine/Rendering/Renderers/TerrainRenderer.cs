namespace LastCamp.Engine;

/// <summary>
/// Draws a map's ground with its grass. Its material's "_Control" picture says by red, green, blue and opacity how much
/// there is of the layers "_Splat0" to "_Splat3"; where it is missing, height and slope decide.
/// </summary>
public sealed class TerrainRenderer : Renderer
{
    public Terrain? Terrain;

    /// <summary>How densely grass grows, 1 as on a meadow; 0 is none.</summary>
    public float Grass = 1;

    /// <summary>The height of the water, below which the ground is sand and grass ends.</summary>
    public float Water = -1000;

    /// <summary>How thick the air over it is; 1 in a valley, less where one looks far over the sea.</summary>
    public float Haze = 1;
}
