namespace LastCamp.Engine;

/// <summary>Sky, ground and grass: what is worked out once for a map and serves all cameras.</summary>
sealed class Scenery
{
    /// <summary>The height of ground and water where there is none.</summary>
    const float Nowhere = -1e5f;

    readonly Painter painter;
    readonly Sky sky;
    readonly GpuPicture noise, noHills, onlyGrass;
    Ground? ground;

    internal Scenery(Painter painter)
    {
        this.painter = painter;
        sky = new Sky(painter);
        noise = painter.Make("noise", NoisePicture.Size, NoisePicture.Size, NoisePicture.Make(), Sampling.Tiled, mips: true);
        noHills = painter.Gpu.Picture("no hills", new PictureForm(1, 1, PictureKind.Height));
        painter.Gpu.Fill(noHills, 0, 0, 1, 1, [0, 0]);
        onlyGrass = painter.Make("only grass", 1, 1, [new Rgba(255, 0, 0, 0)]);
    }

    internal Terrain? Terrain => ground?.Terrain;

    internal void Prepare(ref FrameBlock frame, Viewpoint view)
    {
        TerrainRenderer? shown = Peer.Current.Get<DrawnScene>().Terrain;
        if (ground?.Fits(shown) != true)
        {
            ground?.Free();
            ground = shown is null ? null : new Ground(painter, shown);
        }
        painter.Global(Ids.Noise, noise);
        painter.Global(Ids.SunMap, noHills);
        painter.Global(Ids.HeightMap, noHills);
        painter.Global(Ids.Control, onlyGrass);
        frame.Ground = frame.GroundSize = new V4(0, 0, 0, Nowhere);
        if (ground?.IsSeenBy(view) == true)
            ground.Prepare(ref frame);
        sky.Prepare(frame);
    }

    /// <summary>Gives how many triangles the picture had before any grass.</summary>
    internal long Draw(Viewpoint view, Hiding? hiding, Stages stages, bool warmsUp)
    {
        long solid = painter.Triangles;
        if (ground?.IsSeenBy(view) == true)
            solid = ground.Draw(view, hiding, stages, warmsUp);
        stages.Begin("sky");
        sky.Draw(warmsUp);
        return solid;
    }

    internal void Free()
    {
        ground?.Free();
        sky.Free();
    }
}
