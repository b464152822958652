namespace LastCamp.Engine;

/// <summary>Draws what one camera sees, and keeps what it needs for that from frame to frame.</summary>
sealed class CameraPicture
{
    readonly Drawing drawing;
    readonly Painter painter;
    readonly Scenery scenery;
    readonly Sight sight, stackedSight;
    readonly Sheets sheets = new();
    readonly DrawList things = new();
    readonly SpriteList sprites = new();
    readonly Lamps lamps = new();
    readonly ShadowMaps shadows;
    readonly CameraContext passes;
    readonly Finishing finishing;
    readonly DetailBudget detail = new();
    readonly Hiding hiding = new();
    FrameBlock frame;
    RenderTexture color = null!, depth = null!;
    (Tier Tier, int Samples, Terrain? Terrain, (int, Variant) Looks) warmedFor;

    internal CameraPicture(Camera camera, Drawing drawing, Painter painter, Scenery scenery)
    {
        (Camera, this.drawing, this.painter, this.scenery) = (camera, drawing, painter, scenery);
        sight = new Sight(painter, hiding);
        stackedSight = new Sight(painter);
        shadows = new ShadowMaps(painter, sight);
        passes = new CameraContext(camera, painter, sight, sheets);
        finishing = new Finishing(painter, sheets, drawing.Stages);
    }

    internal Camera Camera { get; }
    internal M4 ToClip => sight.View.ToClip;

    /// <summary>The last frame in which it was drawn.</summary>
    internal int LastFrame { get; private set; }

    internal void Draw()
    {
        LastFrame = Time.FrameCount;
        FitTargets();
        sight.View.Look(Camera, color.Size, painter.Tier, detail.Factor);
        Describe();
        hiding.Look(sight.View, frame.ToSun);
        scenery.Prepare(ref frame, sight.View);

        var needs = (painter.Tier, color.Samples, scenery.Terrain, painter.Looks);
        if (needs != warmedFor)
        {
            warmedFor = needs;
            Paint(drawing.WarmUp);
        }
        Paint(null);
    }

    internal void Free()
    {
        shadows.Free();
        sheets.Free();
    }

    void FitTargets()
    {
        Tier tier = painter.Tier;
        V2 size = tier.WorldSize(Camera.Size);
        int samples = Camera.Msaa && tier.OffersMsaa ? Math.Clamp(Quality.Msaa, 1, Tier.MostSamples) : tier.Samples;
        color = sheets.Get("color", size, tier.Light ? Format.Light : Format.Color, samples);
        depth = sheets.Get("depth", size, Format.Depth, samples);
    }

    void Describe()
    {
        sight.View.Describe(ref frame);
        Daylight.Describe(ref frame);
        frame.OwnAir = default;
        Camera.Air?.Describe(ref frame);
        Grading.Describe(ref frame, Camera);
        GrassBender.Describe(ref frame);
        lamps.Describe(ref frame, sight.View, painter.Tier.Lamps);
    }

    /// <summary>With a warm-up, everything that could ever be in the picture is in it.</summary>
    void Paint(WarmUp? warmUp)
    {
        drawing.Stages.Begin("shadows");
        shadows.Draw(ref frame, Quality.Shadows && Camera.Shadows, warmUp);

        drawing.Stages.Begin("solid");
        Begin(warmUp);
        passes.RunUpTo(PassQueue.First);
        things.DrawSolid(painter);
        long solid = scenery.Draw(sight.View, Quality.GrassHiding ? hiding : null, drawing.Stages, warmUp is not null);
        if (warmUp is null)
            detail.Fit(solid, painter.Tier);

        drawing.Stages.Begin("outlines");
        passes.RunUpTo(PassQueue.BeforeTransparent);

        drawing.Stages.Begin("transparent");
        DrawTransparent(sight, warmUp is not null);
        DrawStack();
        passes.RunUpTo(PassQueue.AfterTransparent);

        Finish(warmUp is not null);
    }

    void Begin(WarmUp? warmUp)
    {
        sight.Collect(things);
        warmUp?.Fill(things);
        painter.Send(frame);
        painter.Aim(color, depth);
        painter.Gpu.Clear(V4.UnitW, depth: true);
        passes.Begin(drawing.Features, color, depth, warmUp);
    }

    void DrawTransparent(Sight by, bool warmsUp)
    {
        drawing.AddPassing(things, by.View);
        things.DrawTransparent(painter);
        sprites.Begin(by.View.Eye);
        foreach (Renderer r in by.Seen)
        {
            switch (r)
            {
                case Particles p:
                    p.Show(sprites);
                    break;
                case LineRenderer line:
                    line.Show(sprites);
                    break;
            }
        }
        if (by == sight)
            Peer.Current.Get<Marks>().Show(sprites, by.View.Frustum);
        if (warmsUp)
            sprites.AddLine(default, default, 0, 0, default, 0);
        sprites.Draw(painter);
    }

    // Overlay cameras share the light and the finish of this one; each draws in front of all before it.
    void DrawStack()
    {
        List<Camera> stack = Camera.Stack;
        for (int i = 0; i < stack.Count; i++)
        {
            if (EngineObject.Gone(stack[i]) || stack[i] is not { Running: true, Kind: CameraKind.Overlay } overlay)
                continue;
            overlay.TellBegin();
            stackedSight.View.Look(overlay, color.Size, painter.Tier);
            stackedSight.Collect(things);
            FrameBlock stacked = frame;
            stackedSight.View.DescribeInFront(ref stacked, i, stack.Count);
            painter.Send(stacked);
            things.DrawSolid(painter);
            DrawTransparent(stackedSight, warmsUp: false);
            painter.Send(frame);
        }
    }

    void Finish(bool warmsUp)
    {
        if (!passes.AreLeft || warmsUp)
            finishing.Draw(Camera, frame, color, depth, Camera.Target, sight.Mixes, warmsUp);
        if (!passes.AreLeft)
            return;
        // The window can't be read, so passes that come last get a picture in between.
        RenderTexture finished = sheets.Get("finished", Camera.Size, Format.Color);
        finishing.Draw(Camera, frame, color, depth, finished, sight.Mixes, warmsUp);
        passes.RunRestOn(finished);
        painter.Copy(finished, Camera.Target);
    }
}
