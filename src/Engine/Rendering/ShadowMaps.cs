namespace LastCamp.Engine;

/// <summary>
/// The sun's shadows in rings round the camera. Near ones are drawn in every frame; the last one holds only what never moves,
/// is drawn a piece a frame into a spare map, and changes place with the old one when it is whole.
/// </summary>
sealed class ShadowMaps
{
    // Hills and trees behind the eye still throw shadows into the picture.
    const float Behind = 160;

    readonly DrawList live = new(), still = new();
    readonly int[] layers = new int[3];
    GpuPicture? maps;
    Tier? tier;
    int size, spare, stillFrom, stillVersion = -1;
    bool drawing, hasStill;
    V3 stillCenter, stillSun, nextCenter;
    M4 nextClip;

    internal M4[] ToShadow { get; } = new M4[3];
    internal V4 Reach { get; private set; }

    internal void Draw(CameraPicture picture, Painter painter, V3 toSun)
    {
        Tier wanted = picture.Tier;
        if (!ReferenceEquals(tier, wanted))
            Begin(painter, wanted);
        int count = tier!.ShadowReach.Length;
        for (int i = 0; i < count - 1; i++)
        {
            float reach = tier.ShadowReach[i];
            V3 center = picture.Eye + picture.Forward * (reach * 0.8f);
            ToShadow[i] = Clip(center, reach, toSun);
            live.Clear();
            picture.Collect(live, Frustum.Of(ToShadow[i]), tier.SplitsShadows ? Seeing.MovingShadows : Seeing.Shadows, reach * 2 / size * 2.5f);
            Aim(painter, layers[i], clear: true);
            picture.DrawShadows(live, ToShadow[i]);
        }
        DrawStill(picture, painter, toSun, count - 1);
        Reach = new V4(tier.ShadowReach[0], count > 1 ? tier.ShadowReach[1] : 1, count > 2 ? tier.ShadowReach[2] : 1, hasStill ? count : count - 1);
        painter.Global(Ids.ShadowMap, maps!);
    }

    void DrawStill(CameraPicture picture, Painter painter, V3 toSun, int place)
    {
        float reach = tier!.ShadowReach[place];
        V3 center = picture.Eye + picture.Forward * (reach * 0.55f);
        bool stale = !hasStill || SimMath.Distance(center, stillCenter) > reach * 0.22f || toSun != stillSun || picture.Scene.StillVersion != stillVersion;
        if (!drawing && stale)
        {
            drawing = true;
            stillFrom = 0;
            stillSun = toSun;
            stillVersion = picture.Scene.StillVersion;
            nextCenter = center;
            nextClip = Clip(center, reach, toSun);
            still.Clear();
            picture.Collect(still, Frustum.Of(nextClip), Seeing.StillShadows, reach * 2 / size * 3);
            Aim(painter, spare, clear: true);
        }
        if (!drawing)
            return;
        Aim(painter, spare, clear: false);
        int budget = hasStill ? tier.FarShadowTriangles : int.MaxValue;
        stillFrom = picture.DrawShadows(still, nextClip, stillFrom, budget);
        if (stillFrom < still.Count)
            return;
        drawing = false;
        hasStill = true;
        stillCenter = nextCenter;
        ToShadow[place] = nextClip;
        (layers[place], spare) = (spare, layers[place]);
        still.Clear();
    }

    void Aim(Painter painter, int layer, bool clear)
    {
        painter.Gpu.Aim(null, maps, layer);
        painter.Gpu.Area(0, 0, size, size);
        if (clear)
            painter.Gpu.Clear(null, true);
    }

    void Begin(Painter painter, Tier wanted)
    {
        if (maps is not null)
            painter.Gpu.Free(maps);
        tier = wanted;
        size = wanted.ShadowSize;
        int count = wanted.ShadowReach.Length;
        maps = painter.Gpu.Picture("shadows", new PictureForm(size, size, PictureKind.Shadow, Layers: count + 1));
        for (int i = 0; i < layers.Length; i++)
            layers[i] = i;
        spare = count;
        hasStill = drawing = false;
    }

    /// <summary>Which layer each ring lies in now.</summary>
    internal V4 Layers => new(layers[0], layers[1], layers[2], 0);

    M4 Clip(V3 center, float reach, V3 toSun)
    {
        V3 f = -toSun, r = SimMath.Normalize(SimMath.Cross(V3.UnitY, f)), u = SimMath.Cross(f, r);
        // The map moves in whole points, or edges would crawl when the camera moves.
        float point = reach * 2 / size, depth = reach + Behind;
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
