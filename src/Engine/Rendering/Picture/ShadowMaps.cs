namespace LastCamp.Engine;

/// <summary>
/// The sun's shadows in rings round the camera. Near ones are drawn in every frame; the last one holds only what never moves,
/// is drawn a piece a frame into a spare map, and changes place with the old one when it is whole.
/// </summary>
sealed class ShadowMaps(Painter painter, Sight sight)
{
    /// <summary>Hills and trees this far behind a ring still throw shadows into it.</summary>
    const float Behind = 160;

    /// <summary>Shares of a ring's reach: how far ahead of the eye its middle lies, and how far the far one may lag behind.</summary>
    const float NearAhead = 0.8f, FarAhead = 0.45f, FarLag = 0.2f;

    /// <summary>Things narrower than so many points of a map are left out of it.</summary>
    const float Smallest = 4;

    /// <summary>How many orders the far map gets in a frame.</summary>
    const int FarOrders = 8;

    /// <summary>What a far map shows.</summary>
    readonly record struct Survey(V3 Center, V3 ToSun, int Version, M4 ToClip);

    readonly DrawList near = new(), far = new();
    GpuPicture? maps;
    Tier tier = null!;
    Survey? shown, coming;
    int farLayer, spareLayer, farDone;

    int FarRing => tier.ShadowReach.Length - 1;

    internal void Draw(ref FrameBlock frame, bool on, WarmUp? warmUp)
    {
        if (maps is null || tier != painter.Tier)
            Make();
        painter.Global(Ids.ShadowMap, maps!);
        frame.ShadowReach = default;
        if (!on && warmUp is null)
            return;
        for (int ring = 0; ring < FarRing; ring++)
            DrawNear(ref frame, ring, warmUp);
        DrawFar(ref frame, atOnce: warmUp is not null || shown is null);
        for (int ring = 0; ring <= FarRing; ring++)
            (frame.ShadowReach[ring], frame.ShadowLayers[ring]) = (tier.ShadowReach[ring], ring < FarRing ? ring : farLayer);
        frame.ShadowReach.W = tier.ShadowReach.Length;
    }

    internal void Free()
    {
        if (maps is not null)
            painter.Gpu.Free(maps);
    }

    void Make()
    {
        Free();
        tier = painter.Tier;
        (farLayer, spareLayer, shown, coming) = (FarRing, FarRing + 1, null, null);
        maps = painter.Gpu.Picture("shadows", new PictureForm(tier.ShadowSize, tier.ShadowSize, PictureKind.Shadow, Layers: spareLayer + 1));
    }

    void DrawNear(ref FrameBlock frame, int ring, WarmUp? warmUp)
    {
        M4 toClip = frame.ToShadow[ring] = Clip(Center(ring, NearAhead), ring, frame.ToSun);
        sight.CollectShadows(near, Frustum.Of(toClip), frame.ToSun, tier.SplitsShadows ? Casters.Moving : Casters.All, Point(ring) * Smallest);
        warmUp?.Fill(near);
        Aim(frame, toClip, ring, clear: true);
        near.DrawShadows(painter);
    }

    void DrawFar(ref FrameBlock frame, bool atOnce)
    {
        V3 center = Center(FarRing, FarAhead);
        if (atOnce || (coming is null && IsStale(shown!.Value, center, frame.ToSun)))
        {
            coming = new Survey(center, frame.ToSun, sight.StillVersion, Clip(center, FarRing, frame.ToSun));
            farDone = 0;
            sight.CollectShadows(far, Frustum.Of(coming.Value.ToClip), frame.ToSun, Casters.Still, Point(FarRing) * Smallest);
        }
        if (coming is { } survey)
        {
            // It serves for many frames, so its trees stand still: another gust would show when it is renewed.
            Aim(frame with { Wind = frame.Wind with { Z = 0 } }, survey.ToClip, spareLayer, clear: farDone == 0);
            farDone = atOnce ? far.DrawShadows(painter) : far.DrawShadows(painter, farDone, FarOrders, tier.FarShadowTriangles);
            if (farDone == far.Count)
                Swap();
        }
        frame.ToShadow[FarRing] = shown!.Value.ToClip;
    }

    bool IsStale(in Survey old, V3 center, V3 toSun) =>
        SimMath.Distance(center, old.Center) > tier.ShadowReach[FarRing] * FarLag || toSun != old.ToSun || sight.StillVersion != old.Version;

    void Swap()
    {
        (shown, coming) = (coming, null);
        (farLayer, spareLayer) = (spareLayer, farLayer);
        far.Clear();
    }

    void Aim(in FrameBlock frame, in M4 toClip, int layer, bool clear)
    {
        painter.Send(frame with { ToClip = toClip });
        painter.Gpu.Aim(null, maps, layer);
        painter.Gpu.Area(0, 0, tier.ShadowSize, tier.ShadowSize);
        if (clear)
            painter.Gpu.Clear(null, depth: true);
    }

    V3 Center(int ring, float ahead) => sight.View.Eye + sight.View.Forward * (tier.ShadowReach[ring] * ahead);

    /// <summary>How many metres a point of a ring's map is wide.</summary>
    float Point(int ring) => tier.ShadowReach[ring] * 2 / tier.ShadowSize;

    M4 Clip(V3 center, int ring, V3 toSun)
    {
        V3 f = -toSun, r = SimMath.Normalize(SimMath.Cross(MathF.Abs(f.Y) < 0.999f ? V3.UnitY : V3.UnitZ, f)), u = SimMath.Cross(f, r);
        float reach = tier.ShadowReach[ring], point = Point(ring), depth = reach + Behind;
        // The map moves in whole points, or edges would crawl when the camera moves.
        float x = MathF.Floor(SimMath.Dot(center, r) / point) * point, y = MathF.Floor(SimMath.Dot(center, u) / point) * point;
        float z = SimMath.Dot(center, f);
        return new M4
        {
            M11 = r.X / reach, M21 = r.Y / reach, M31 = r.Z / reach, M41 = -x / reach,
            M12 = u.X / reach, M22 = u.Y / reach, M32 = u.Z / reach, M42 = -y / reach,
            M13 = f.X / depth, M23 = f.Y / depth, M33 = f.Z / depth, M43 = -z / depth,
            M44 = 1,
        };
    }
}
