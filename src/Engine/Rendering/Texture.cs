namespace LastCamp.Engine;

/// <summary>A picture for drawing. On a headless program only its path is known.</summary>
public class Texture : Asset
{
    public int Width { get; set; }
    public int Height { get; set; }

    /// <summary>The picture file, until it went to the graphics card.</summary>
    public byte[] File { get; set; } = [];
}

/// <summary>A picture that cameras draw into.</summary>
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height)
    {
        Width = width;
        Height = height;
    }
}
