namespace LastCamp.Engine;

/// <summary>One map's ground in one tier of quality, with its pictures, its pieces and its grass.</summary>
sealed class Ground
{
    const int ColorsSize = 2048;

    readonly Painter painter;
    readonly TerrainRenderer shown;
    readonly Tier tier;
    readonly V3 corner;
    readonly Texture? paint;
    readonly GroundMaps maps;
    readonly GroundPieces pieces;
    Meadow? meadow;
    RenderTexture? colors;

    internal Ground(Painter painter, TerrainRenderer shown)
    {
        (this.painter, this.shown, tier, corner, Terrain) = (painter, shown, painter.Tier, shown.Node.Position, shown.Terrain!);
        paint = PaintOf(shown);
        maps = new GroundMaps(painter, Terrain);
        pieces = new GroundPieces(painter, Terrain, corner);
    }

    internal Terrain Terrain { get; }

    // A map's paint arrives some frames after its scene, and grass and colours are worked out from it only once.
    internal bool Fits(TerrainRenderer? now) =>
        ReferenceEquals(now, shown) && ReferenceEquals(now.Terrain, Terrain) && ReferenceEquals(PaintOf(now), paint) && tier == painter.Tier && now.Node.Position == corner;

    internal bool IsSeenBy(Viewpoint view) => view.Sees(shown.Node.Layer);

    internal void Prepare(ref FrameBlock frame)
    {
        frame.Ground = new V4(corner.X, corner.Z, 1 / (Terrain.Cells * Terrain.Cell), corner.Y + Terrain.Low);
        frame.GroundSize = new V4(Terrain.High - Terrain.Low, 1f / Terrain.Cells, Terrain.Cell, shown.Water);
        // Haze is thickest at the sea; inland maps count from their zero.
        frame.Fog.Z = MathF.Max(shown.Water, corner.Y);
        frame.Fog.X *= shown.Haze;
        painter.Global(Ids.HeightMap, maps.Heights);
        painter.Global(Ids.NormalMap, maps.Slopes);
        painter.Global(Ids.SunMap, maps.SunMap(frame.ToSun));
        if (paint is not null)
            painter.Global(Ids.Control, paint);
        meadow ??= new Meadow(painter, Terrain, corner, frame);
        if (!tier.Light)
            painter.Global(Ids.GroundMap, colors ??= PaintColors(frame));
    }

    /// <summary>Gives how many triangles the picture had before any grass.</summary>
    internal long Draw(Viewpoint view, Hiding? hiding, Stages stages, bool warmsUp)
    {
        if (shown.Shared is not [{ } material, ..])
            return painter.Triangles;
        stages.Begin("ground");
        pieces.Draw(view, material, shown.Water, warmsUp);
        long solid = painter.Triangles;
        stages.Begin("grass");
        meadow?.Draw(view, hiding, Quality.Grass ? shown.Grass : 0, warmsUp);
        return solid;
    }

    internal void Free()
    {
        maps.Free();
        pieces.Free();
        meadow?.Free();
        colors?.DestroyNow();
    }

    static Texture? PaintOf(TerrainRenderer terrain) => terrain.Shared is [{ } material, ..] ? material.GetTexture(Ids.Control) : null;

    // The lowest tier can't afford to work out the ground's colour for every point of every frame.
    RenderTexture PaintColors(in FrameBlock frame)
    {
        var painted = new RenderTexture(ColorsSize, ColorsSize, Format.Color, 1, mips: true) { Name = "ground colors" };
        painter.Send(frame);
        painter.Fill(painted, "Hidden/GroundMap");
        painter.Gpu.Mips(painter.Picture(painted));
        return painted;
    }
}
