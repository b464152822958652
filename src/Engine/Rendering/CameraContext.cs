/*
 * Carries out what the passes of one camera ask for: lists and meshes go through the CameraPicture
 * into the camera's own picture, copies and shader values straight to its Painter. Both list draws
 * refill the same list, so nothing in it outlives a call. Temporary textures stay from frame to
 * frame under their id until Free.
 */
namespace LastCamp.Engine;

/// <summary>What the passes of one camera draw with.</summary>
sealed class CameraContext(CameraPicture picture) : PassContext
{
    readonly Painter painter = picture.Painter;
    readonly DrawList list = new();
    readonly Dictionary<int, RenderTexture> temporary = [];
    readonly Material copy = new(Shader.Find("Hidden/Copy"));

    public override Camera Camera => picture.Camera;
    public override RenderTexture Color => picture.Color;
    public override RenderTexture DepthTexture => picture.Depth;

    public override FlatPainter Flat
    {
        get
        {
            FlatPainter flat = field ??= new FlatPainter(painter);
            flat.Begin(new V2(Color.Width, Color.Height), picture.Frame.ToClip);
            return flat;
        }
    }

    public override void DrawCulled(Filter filter, Material? material, int pass)
    {
        list.Clear();
        // Seen was filled by this frame's Collect, so what the camera culled is missing here too.
        foreach (Renderer r in picture.Seen)
        {
            if ((filter.Layers >> r.Node.Layer & 1) == 0 || (r.RenderLayers & filter.RenderLayers) == 0)
                continue;
            picture.AddOne(list, r, filter.MinQueue, filter.MaxQueue);
        }
        picture.DrawNow(list, material, pass);
    }

    public override void Draw(Renderer renderer, int sub, Material material)
    {
        // Asks neither Seen nor the queue, so a culled renderer is drawn as well; a negative sub
        // takes all its parts.
        list.Clear();
        picture.AddOne(list, renderer, 0, int.MaxValue, sub);
        picture.DrawNow(list, material, 0);
    }

    public override void Draw(Mesh mesh, M4 at, Material material) => picture.DrawNow(mesh, at, material);

    public override void Blit(RenderTexture from, RenderTexture to, Material? material = null, int pass = 0)
    {
        if (from.Samples > 1 || (material is null && from.Format == to.Format))
        {
            painter.Gpu.Copy(painter.Picture(from), painter.Picture(to));
            return;
        }
        Material with = material ?? copy;
        painter.Global(Ids.Source, painter.Picture(from));
        // The GPU stays aimed at the destination afterwards; RunPasses aims back at the camera's
        // picture when the pass ends.
        painter.Gpu.Aim(painter.Picture(to), null);
        painter.Gpu.Area(0, 0, to.Width, to.Height);
        painter.Fill(painter.Program(with, Variant.None, pass), with);
    }

    public override RenderTexture Temp(int id, V2 size, Format format = Format.Color)
    {
        // A side is cut to whole pixels but never below one: 0.5 gives 1.
        int width = Math.Max(1, (int)size.X), height = Math.Max(1, (int)size.Y);
        // An id has one texture. Asking again with another size or format destroys the earlier
        // one, so don't hold on to it across such a call.
        if (!temporary.TryGetValue(id, out RenderTexture? known) || known.Width != width || known.Height != height || known.Format != format)
        {
            known?.DestroyNow();
            temporary[id] = known = new RenderTexture(width, height, format) { Name = "temporary" };
        }
        painter.Global(id, painter.Picture(known));
        return known;
    }

    public override void Global(int id, V4 value) => painter.Global(id, value);
    public override void Global(int id, M4 value) => painter.Global(id, value);
    public override void Global(int id, Texture value) => painter.Global(id, value);

    internal void Free()
    {
        foreach (RenderTexture t in temporary.Values)
            t.DestroyNow();
        temporary.Clear();
    }
}
