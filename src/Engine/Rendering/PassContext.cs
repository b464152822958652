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

    /// <summary>Lays a material over the whole picture, mixed as its shader says; shaders find the distance of each point in "_Metres".</summary>
    public abstract void Cover(Material material);

    /// <summary>A picture for this frame, known to shaders by its id; the same id and size give the same one again.</summary>
    /// <param name="copies">With ever smaller copies inside, which <see cref="Shrink"/> fills.</param>
    public abstract RenderTexture Temp(int id, V2 size, Format format = Format.Color, bool copies = false);

    /// <summary>Fills one of a picture's smaller copies through a material, which sees the next larger one.</summary>
    public abstract void Shrink(RenderTexture picture, int level, Material material);

    public abstract void Global(int id, V4 value);
    public abstract void Global(int id, M4 value);
    public abstract void Global(int id, Texture value);
}
