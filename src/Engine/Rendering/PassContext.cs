namespace LastCamp.Engine;

/// <summary>What a pass draws with. It belongs to the pass only while that runs.</summary>
public abstract class PassContext
{
    public abstract Camera Camera { get; }

    /// <summary>What the camera has drawn so far.</summary>
    public abstract RenderTexture Color { get; }

    /// <summary>The depth of all that is solid.</summary>
    public abstract RenderTexture DepthTexture { get; }

    /// <summary>Draws all visible renderers that pass the filter, with their own materials or with one for all.</summary>
    public abstract void DrawCulled(Filter filter, Material? material, int pass);

    public abstract void Draw(Renderer renderer, int sub, Material material);
    public abstract void Draw(Mesh mesh, M4 at, Material material);

    /// <summary>Fills a picture with another one, as it is or through a material.</summary>
    public abstract void Blit(RenderTexture from, RenderTexture to, Material? material = null, int pass = 0);

    /// <summary>A picture for this frame, known to shaders by its id; the same id and size give the same one again.</summary>
    public abstract RenderTexture Temp(int id, V2 size, Format format = Format.Color);

    public abstract void Global(int id, V4 value);
    public abstract void Global(int id, M4 value);
    public abstract void Global(int id, Texture value);

    /// <summary>Draws flat triangles in pixels from the bottom left, over everything so far: the way of all widgets and texts.</summary>
    public abstract void Flat(in FlatBatch batch);
}

/// <summary>A corner of a widget: pixels from the bottom left, a place in its picture, a colour, and a second pair of values for its shader.</summary>
[System.Runtime.InteropServices.StructLayout(System.Runtime.InteropServices.LayoutKind.Sequential)]
public readonly record struct FlatVertex(V2 Position, V2 UV, Rgba Color, V2 Extra = default);

/// <summary>Triangles of widgets that share picture, material and clipping.</summary>
public ref struct FlatBatch
{
    public ReadOnlySpan<FlatVertex> Corners;
    public ReadOnlySpan<ushort> Triangles;

    /// <summary>Null is plain white.</summary>
    public Texture? Picture;

    /// <summary>Null is the usual one of widgets, "Project/UI/Default".</summary>
    public Material? Material;

    /// <summary>Nothing outside is drawn, in pixels; without a size, all is.</summary>
    public Rect Clip;

    /// <summary>For widgets in the world: where their plane stands. Without it they lie on the screen.</summary>
    public M4? World;
}
