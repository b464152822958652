using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>Draws ground as square pieces that halve in size towards the camera, all made of one small grid of triangles.</summary>
sealed class GroundPieces
{
    /// <summary>Between these shares of its reach, a piece's corners glide into those of the next coarser one.</summary>
    const float GlidesFrom = 0.72f, GlidesTo = 0.97f;

    /// <summary>From so many metres above the ground one sees it as from the air.</summary>
    const float Aloft = 60;

    /// <summary>Water hides what lies deeper.</summary>
    const float Unseen = 12;

    sealed record Piece(Box Bounds, Piece[] Quarters);

    readonly Painter painter;
    readonly Terrain terrain;
    readonly V3 corner;
    readonly int side;
    readonly GpuShape grid;
    readonly Piece whole;
    readonly List<ModelInstance> chosen = new(1024);
    float reaches;

    internal GroundPieces(Painter painter, Terrain terrain, V3 corner)
    {
        (this.painter, this.terrain, this.corner, side) = (painter, terrain, corner, painter.Tier.GroundGrid);
        grid = MakeGrid();
        int cells = side;
        while (cells < terrain.Cells)
            cells *= 2;
        whole = Cut(0, 0, cells);
    }

    /// <summary>A warm-up needs only a speck of it.</summary>
    internal void Draw(Viewpoint view, Material material, float water, bool warmsUp)
    {
        if (painter.Program(material, Variant.None) is not { } program)
            return;
        chosen.Clear();
        V3 eye = view.Eye - corner;
        reaches = SimMath.Lerp(painter.Tier.GroundReach, painter.Tier.GroundReachAloft, SimMath.Clamp01((eye.Y - terrain.HeightAt(eye.X, eye.Z)) / Aloft));
        Choose(whole, view, water);
        painter.Copies(CollectionsMarshal.AsSpan(chosen));
        painter.Apply(program, material);
        painter.Draw(new DrawCall { Program = program, Shape = grid, Count = warmsUp ? 3 : side * side * 6, Instances = chosen.Count, State = material.State });
    }

    internal void Free()
    {
        painter.Gpu.Free(grid);
        painter.Gpu.Free(grid.Triangles!);
    }

    void Choose(Piece piece, Viewpoint view, float water)
    {
        Box box = piece.Bounds;
        if (!view.Frustum.Sees(box) || box.Max.Y < water - Unseen)
            return;
        float width = box.Half.X * 2, reach = width * reaches;
        if (piece.Quarters.Length == 0 || view.DistanceTo(box) >= reach / 2)
        {
            chosen.Add(new ModelInstance { X = new V4(box.Min.X, box.Min.Z, width, side), Y = new V4(reach * GlidesFrom, reach * GlidesTo, width / side, 0) });
            return;
        }
        foreach (Piece quarter in piece.Quarters)
            Choose(quarter, view, water);
    }

    GpuShape MakeGrid()
    {
        List<int> corners = [];
        for (int z = 0; z < side; z++)
        {
            for (int x = 0; x < side; x++)
            {
                int a = z * (side + 1) + x, b = a + 1, c = a + side + 1, d = c + 1;
                corners.AddRange([a, c, d, a, d, b]);
            }
        }
        GpuBuffer buffer = painter.Gpu.Buffer("ground", BufferUse.Triangles);
        painter.Gpu.Fill(buffer, MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(corners)));
        return painter.Gpu.Shape("ground", CornerForm.Numbers, null, buffer, painter.Instances);
    }

    // The largest piece may be wider than the ground; quarters outside it are left away.
    Piece Cut(int x, int z, int cells)
    {
        List<Piece> quarters = [];
        for (int i = 0, half = cells / 2; i < 4 && cells > side; i++)
        {
            int u = x + i % 2 * half, v = z + i / 2 * half;
            if (u < terrain.Cells && v < terrain.Cells)
                quarters.Add(Cut(u, v, half));
        }
        (float low, float high) = Heights(x, z, cells);
        V3 min = corner + new V3(x * terrain.Cell, low, z * terrain.Cell);
        return new Piece(Box.Between(min, min + new V3(cells * terrain.Cell, high - low, cells * terrain.Cell)), [.. quarters]);
    }

    (float Low, float High) Heights(int x, int z, int cells)
    {
        float low = float.MaxValue, high = float.MinValue;
        for (int v = z; v <= Math.Min(z + cells, terrain.Cells); v++)
        {
            for (int u = x; u <= Math.Min(x + cells, terrain.Cells); u++)
                (low, high) = (MathF.Min(low, terrain.At(u, v)), MathF.Max(high, terrain.At(u, v)));
        }
        return (low, high);
    }
}
