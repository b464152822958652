namespace LastCamp.Engine;

/// <summary>Runs the passes that features add to one camera, and is what they draw with.</summary>
sealed class CameraContext(Camera camera, Painter painter, Sight sight, Sheets sheets) : PassContext
{
    readonly PassQueue queue = new();
    readonly DrawList list = new();
    readonly DrawnScene scene = Peer.Current.Get<DrawnScene>();
    RenderTexture color = null!, depth = null!;
    WarmUp? warmUp;
    bool isFinished, isMeasured;
    int next;

    public override Camera Camera => camera;
    public override RenderTexture Color => color;
    public override RenderTexture DepthTexture => depth;

    internal bool AreLeft => next < queue.Count;

    internal void Begin(List<Feature> features, RenderTexture into, RenderTexture withDepth, WarmUp? warming)
    {
        (color, depth, warmUp, isFinished, isMeasured, next) = (into, withDepth, warming, false, false, 0);
        queue.Begin(warmsUp: warming is not null);
        foreach (Feature feature in features)
            feature.AddPasses(queue, camera);
    }

    internal void RunUpTo(int place)
    {
        for (; AreLeft && queue[next].At <= place; next++)
        {
            queue[next].Pass.Run(this);
            AimAtPicture();
        }
    }

    internal void RunRestOn(RenderTexture finished)
    {
        (color, isFinished) = (finished, true);
        RunUpTo(int.MaxValue);
    }

    public override void DrawCulled(Filter filter, Material? material, int pass)
    {
        list.Clear();
        foreach (Renderer r in sight.Seen)
        {
            if ((r.RenderLayers & filter.RenderLayers) != 0 && (filter.Layers >> r.Node.Layer & 1) != 0 && V3.Distance(r.Node.Position, sight.View.Eye) <= filter.Reach)
                sight.AddParts(list, r, filter.MinQueue, filter.MaxQueue);
        }
        warmUp?.Fill(list);
        DrawList(material, pass);
    }

    public override void Draw(Renderer renderer, int sub, Material material)
    {
        list.Clear();
        sight.AddParts(list, renderer, 0, int.MaxValue, sub);
        DrawList(material, 0);
    }

    public override void Draw(Mesh mesh, M4 at, Material material)
    {
        list.Clear();
        scene.AddLoose(list, mesh, at, material, 0);
        DrawList(null, 0);
    }

    public override void Blit(RenderTexture from, RenderTexture to, Material? material = null, int pass = 0)
    {
        if (from.Samples > 1)
            from = Joined(from);
        if (material is null)
        {
            painter.Copy(from, to);
            return;
        }
        painter.Global(Ids.Source, from);
        painter.Aim(to);
        painter.Fill(painter.Program(material, Variant.None, pass), material);
    }

    public override void Cover(Material material)
    {
        if (!isMeasured)
            Finishing.Measure(painter, sheets, depth);
        isMeasured = true;
        AimAtPicture();
        painter.Fill(painter.Program(material, Variant.None), material, material.State);
    }

    public override void Shrink(RenderTexture picture, int level, Material material)
    {
        GpuPicture drawn = painter.Picture(picture);
        painter.Global(Ids.Source, drawn);
        // A device can't draw into what shaders see.
        painter.Gpu.Show(drawn, level - 1, level - 1);
        painter.Gpu.Aim(drawn, null, level: level);
        painter.Gpu.Area(0, 0, Math.Max(1, picture.Width >> level), Math.Max(1, picture.Height >> level));
        painter.Fill(painter.Program(material, Variant.None), material);
        painter.Gpu.Show(drawn, 0, level);
    }

    public override RenderTexture Temp(int id, V2 size, Format format = Format.Color, bool copies = false)
    {
        RenderTexture sheet = sheets.Get("temporary", size, format, number: id, mips: copies);
        painter.Global(id, sheet);
        return sheet;
    }

    public override void Global(int id, V4 value) => painter.Global(id, value);
    public override void Global(int id, M4 value) => painter.Global(id, value);
    public override void Global(int id, Texture value) => painter.Global(id, value);

    // Shaders can't read between the points of a picture with several samples.
    RenderTexture Joined(RenderTexture samples)
    {
        RenderTexture joined = sheets.Get("joined", samples.Size, samples.Format, number: (int)samples.Format);
        painter.Gpu.Copy(painter.Picture(samples), painter.Picture(joined), samples.Format == Format.Depth);
        return joined;
    }

    void DrawList(Material? material, int pass)
    {
        AimAtPicture();
        list.DrawAll(painter, material, pass);
    }

    void AimAtPicture() => painter.Aim(color, isFinished ? null : depth);
}
