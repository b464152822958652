namespace LastCamp.Engine;

/// <summary>Draws grass and flowers round the camera: dense and fine near by, thin and coarse farther out.</summary>
sealed class Meadow
{
    const int PictureSize = 1024;

    /// <summary>A run through the meadow must not wait for hundreds of plots.</summary>
    const int NewPlotsInAFrame = 8;

    /// <summary>Where the two coarser levels begin, in lengths of the dense part.</summary>
    const float Coarse = 1.3f, Coarsest = 3.5f;

    /// <summary>Grass gives way where a view is full of other things, but no more than to this share.</summary>
    const float Sparsest = 0.1f;

    const int Shapes = GrassShapes.Kinds * GrassShapes.Levels;

    readonly Painter painter;
    readonly Tier tier;
    readonly RenderTexture colors = new(PictureSize, PictureSize) { Name = "meadow" };
    readonly Mesh[] shapes = new Mesh[Shapes];
    readonly GrassPlot[] plots;
    readonly List<(int Shape, ModelInstance Copy)> seen;
    readonly int[] ends = new int[Shapes];
    readonly ModelInstance[] copies;
    readonly int rings, across;
    float reach;

    internal Meadow(Painter painter, Terrain terrain, V3 corner, in FrameBlock frame)
    {
        (this.painter, tier) = (painter, painter.Tier);
        rings = (int)(tier.GrassReach / GrassPlot.Side) + 1;
        across = rings * 2 + 1;
        var soil = new Soil(terrain, corner, PaintColors(frame), PictureSize);
        plots = [.. Enumerable.Range(0, across * across).Select(_ => new GrassPlot(soil, tier))];
        copies = new ModelInstance[MostTufts()];
        seen = new(copies.Length);
        for (int i = 0; i < Shapes; i++)
            painter.Mesh(shapes[i] = GrassShapes.Make(i / GrassShapes.Levels, i % GrassShapes.Levels));
    }

    /// <summary>Density is a share of what the tier allows.</summary>
    /// <param name="hiding">Leaves out plots that stand wholly behind something.</param>
    internal void Draw(Viewpoint view, Hiding? hiding, float density, bool warmsUp)
    {
        Shader shader = Shader.Find("Hidden/Grass")!;
        if ((density <= 0 && !warmsUp) || painter.Program(shader) is not { } program)
            return;
        density = MathF.Min(density, 1);
        reach = tier.GrassReach * (Look.Breeze?.GrassReach ?? 1);
        Gather(view, hiding, density, warmsUp ? int.MaxValue : NewPlotsInAFrame);
        float affordable = MathF.Max(Sparsest, (tier.SolidTriangles - painter.Triangles) / (Triangles() + 1f));
        if (affordable < 1)
            Gather(view, hiding, density *= affordable, newPlots: 0);
        SortByShape();
        painter.Copies(copies.AsSpan(0, Math.Max(1, seen.Count)));
        painter.Global(Ids.Meadow, colors);
        painter.Global(Ids.Place, new V4(reach, tier.GrassNear, density, 0));
        painter.Apply(program, null);
        if (warmsUp)
        {
            painter.Draw(new DrawCall { Program = program, Shape = painter.Mesh(shapes[0]).Shape, Count = 3, State = shader.State });
            return;
        }
        for (int i = 0, first = 0; i < Shapes; first = ends[i++])
        {
            DrawnMesh mesh = painter.Mesh(shapes[i]);
            if (ends[i] > first)
                painter.Draw(new DrawCall { Program = program, Shape = mesh.Shape, Count = mesh.Count(0), FirstInstance = first, Instances = ends[i] - first, State = shader.State });
        }
    }

    internal void Free()
    {
        colors.DestroyNow();
        foreach (Mesh shape in shapes)
            shape.DestroyNow();
    }

    // Blades take their colour from this picture of the ground; its opacity tells where they grow.
    Rgba[] PaintColors(in FrameBlock frame)
    {
        var points = new Rgba[PictureSize * PictureSize];
        painter.Send(frame);
        painter.Fill(colors, "Hidden/Meadow");
        painter.Gpu.Read(painter.Picture(colors), PictureSize, PictureSize, points);
        return points;
    }

    int MostTufts()
    {
        int most = 0;
        for (int ring = 0; ring <= rings; ring++)
            most += Math.Max(1, ring * 8) * plots[0].TuftsAt((ring - 1) * GrassPlot.Side);
        return most;
    }

    // Ring by ring from the eye outwards, so that near grass is sown first and hides what comes after it.
    void Gather(Viewpoint view, Hiding? hiding, float density, int newPlots)
    {
        seen.Clear();
        int eyeX = (int)MathF.Floor(view.Eye.X / GrassPlot.Side), eyeZ = (int)MathF.Floor(view.Eye.Z / GrassPlot.Side);
        for (int ring = 0; ring <= rings; ring++)
        {
            for (int z = eyeZ - ring; z <= eyeZ + ring; z++)
            {
                int step = Math.Abs(z - eyeZ) == ring ? 1 : ring * 2;
                for (int x = eyeX - ring; x <= eyeX + ring; x += step)
                    Visit(x, z, view, hiding, density, ref newPlots);
            }
        }
    }

    void Visit(int x, int z, Viewpoint view, Hiding? hiding, float density, ref int newPlots)
    {
        GrassPlot plot = plots[Wrap(z) * across + Wrap(x)];
        plot.MoveTo(x, z);
        float away = view.DistanceTo(plot.Bounds);
        if (away >= reach || !view.Frustum.Sees(plot.Bounds) || hiding?.Hides(plot.Bounds) == true || (plot.IsFallow && newPlots-- <= 0))
            return;
        float thinned = MathF.Pow(density, 1 / GrassPlot.Thinning);
        Frustum frustum = view.Frustum;
        foreach (ref readonly GrassPlot.Tuft tuft in plot.Sow(away))
        {
            if (tuft.Reach * thinned <= away || tuft.Importance >= density)
                break;
            var at = new V3(tuft.Place.X, tuft.Place.Y, tuft.Place.Z);
            float far = V3.Distance(at, view.Eye);
            if (far < tuft.Reach * thinned && frustum.Sees(new Box(at, V3.One)))
                seen.Add((tuft.Kind * GrassShapes.Levels + Level(far), new ModelInstance { X = tuft.Place, Y = new V4(tuft.Turn, tuft.Importance, 0) }));
        }
    }

    int Triangles()
    {
        int sum = 0;
        foreach ((int shape, _) in seen)
            sum += shapes[shape].TriangleCount;
        return sum;
    }

    int Level(float far) => Math.Max(tier.FirstGrass, far < tier.GrassNear * Coarse ? 0 : far < tier.GrassNear * Coarsest ? 1 : 2);

    // Counts each shape, gives it its room, and fills that up to its end.
    void SortByShape()
    {
        Array.Clear(ends);
        foreach ((int shape, _) in seen)
            ends[shape]++;
        int all = 0;
        foreach (ref int end in ends.AsSpan())
            (end, all) = (all, all + end);
        foreach ((int shape, ModelInstance copy) in seen)
            copies[ends[shape]++] = copy;
    }

    int Wrap(int i) => (i % across + across) % across;
}
