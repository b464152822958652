using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>
/// Draws the map's ground: square pieces that halve in size towards the camera, all made of one small grid of triangles.
/// </summary>
sealed class Ground
{
    const int MapSize = 2048;

    static readonly int NormalMap = Shader.Id("_NormalMap"), GroundMap = Shader.Id("_GroundMap");

    readonly List<TerrainRenderer> found = [];
    readonly List<ModelInstance> pieces = [];
    GpuPicture? flat, noise, plain;
    Meadow? meadow;
    RenderTexture? map;
    V4 mapSun;
    GroundMaps? mapOf;
    GroundMaps? maps;
    GpuShape? grid;
    TerrainRenderer? shown;
    Box[] bounds = [];
    int side, depth, triangles;
    float reach;

    internal float Sea => shown ? shown.Water : 0;
    internal GroundMaps? Maps => maps;
    internal TerrainRenderer? Shown => shown;
    internal V3 Corner { get; private set; }
    internal Meadow Meadow => meadow ??= new Meadow(this);

    internal void Prepare(CameraPicture picture)
    {
        Painter p = picture.Painter;
        flat ??= p.Make("no hills", 1, 1, [default]);
        noise ??= p.Make("noise", NoisePicture.Size, NoisePicture.Size, NoisePicture.Make(), Sampling.Tiled, mips: true);
        plain ??= p.Make("grass only", 1, 1, [new Rgba(255, 0, 0, 0)]);
        Find(picture);
        p.Global(Ids.Noise, noise);
        p.Global(Ids.SunMap, flat);
        p.Global(Ids.Control, plain);
        ref FrameBlock f = ref picture.Frame;
        if (maps is null || !shown)
        {
            f.Ground = new V4(0, 0, 0, -1e5f);
            f.GroundSize = new V4(0, 0, 0, -1e5f);
            return;
        }
        Terrain t = maps.Terrain;
        V3 corner = Corner = shown.Node.Position;
        float size = t.Cells * t.Cell;
        f.Ground = new V4(corner.X, corner.Z, 1 / size, corner.Y + t.Low);
        f.GroundSize = new V4(t.High - t.Low, 1f / t.Cells, t.Cell, shown.Water);
        p.Global(Ids.HeightMap, maps.Heights);
        p.Global(NormalMap, maps.Slopes);
        p.Global(Ids.SunMap, maps.SunMap(new V3(f.Sun.X, f.Sun.Y, f.Sun.Z)));
        if (shown.Shared is [{ } material, ..] && material.GetTexture(Ids.Control) is { } control)
            p.Global(Ids.Control, control);
        Meadow.Prepare(picture);
        if (p.Tier == 0)
            DrawMap(picture);
    }

    // Seen from high above and without air, once for each place of the sun.
    void DrawMap(CameraPicture picture)
    {
        Painter p = picture.Painter;
        ref FrameBlock f = ref picture.Frame;
        if (map is null || mapSun != f.Sun || !ReferenceEquals(mapOf, maps))
        {
            (mapSun, mapOf) = (f.Sun, maps);
            map ??= new RenderTexture(MapSize, MapSize, Format.Color, 1, mips: true) { Name = "ground map" };
            (V4 eye, V4 fog, V4 shadows) = (f.Eye, f.Fog, f.ShadowReach);
            f.Eye = new V4(Corner.X + MapSize / 4, 3000, Corner.Z + MapSize / 4, 0);
            f.Fog.W = 0;
            f.ShadowReach = default;
            picture.SendFrame();
            (f.Eye, f.Fog, f.ShadowReach) = (eye, fog, shadows);
            p.Gpu.Aim(p.Picture(map), null);
            p.Gpu.Area(0, 0, MapSize, MapSize);
            p.Fill(p.Program(Shader.Find("Hidden/GroundMap")!), null);
            p.Gpu.Mips(p.Picture(map));
        }
        p.Global(GroundMap, map);
    }

    internal void Draw(CameraPicture picture)
    {
        if (maps is null || !shown || shown.Shared is not [{ } material, ..])
            return;
        Painter p = picture.Painter;
        if (p.Program(material, Variant.None) is not { } program)
            return;
        int wanted = p.Tier == 0 ? 16 : 32;
        if (side != wanted)
            MakeGrid(p, wanted);
        pieces.Clear();
        Choose(picture, 0, 0, depth);
        p.Copies(CollectionsMarshal.AsSpan(pieces));
        p.Apply(program, material);
        p.Draw(new DrawCall { Program = program, Shape = grid, Count = triangles * 3, Instances = pieces.Count, State = material.State });
        picture.Stage("grass");
        Meadow.Draw(picture);
    }

    void Find(CameraPicture picture)
    {
        TerrainRenderer? now = null;
        foreach (ref readonly DrawnScene.Item item in picture.Scene.Items)
        {
            if (item.Owner is TerrainRenderer { Terrain: not null, ForcedOff: false } t)
                now = t;
        }
        if (ReferenceEquals(now, shown) && ReferenceEquals(now?.Terrain, maps?.Terrain))
            return;
        maps?.Free();
        shown = now;
        maps = now is null ? null : new GroundMaps(picture.Painter, now.Terrain!);
        side = 0;
    }

    void MakeGrid(Painter p, int cells)
    {
        side = cells;
        triangles = cells * cells * 2;
        var corners = new List<int>(triangles * 3);
        for (int z = 0; z < cells; z++)
        {
            for (int x = 0; x < cells; x++)
            {
                int a = z * (cells + 1) + x, b = a + 1, c = a + cells + 1, d = c + 1;
                corners.AddRange([a, c, d, a, d, b]);
            }
        }
        GpuBuffer buffer = p.Gpu.Buffer("ground", BufferUse.Triangles);
        p.Gpu.Fill(buffer, MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(corners)));
        grid = p.Gpu.Shape("ground", CornerForm.Numbers, null, buffer, p.Instances);
        depth = 0;
        while (cells << depth < maps!.Terrain.Cells)
            depth++;
        reach = cells * maps.Terrain.Cell * 1.9f;
        Measure();
    }

    // The lowest and highest ground of each piece, from the smallest pieces up.
    void Measure()
    {
        Terrain t = maps!.Terrain;
        int count = 0;
        for (int level = 0; level <= depth; level++)
            count += 1 << (2 * (depth - level));
        bounds = new Box[count];
        V3 corner = shown!.Node.Position;
        for (int level = 0; level <= depth; level++)
        {
            int across = 1 << (depth - level), cells = side << level;
            for (int z = 0; z < across; z++)
            {
                for (int x = 0; x < across; x++)
                {
                    // The grid may be wider than the ground.
                    if (x * cells >= t.Cells || z * cells >= t.Cells)
                        continue;
                    float low = float.MaxValue, high = float.MinValue;
                    if (level == 0)
                    {
                        for (int j = z * cells; j <= Math.Min((z + 1) * cells, t.Cells); j++)
                        {
                            for (int i = x * cells; i <= Math.Min((x + 1) * cells, t.Cells); i++)
                            {
                                float h = t.At(i, j);
                                low = MathF.Min(low, h);
                                high = MathF.Max(high, h);
                            }
                        }
                    }
                    else
                    {
                        for (int k = 0; k < 4; k++)
                        {
                            int u = x * 2 + (k & 1), v = z * 2 + (k >> 1), half = cells / 2;
                            if (u * half >= t.Cells || v * half >= t.Cells)
                                continue;
                            Box b = bounds[Place(level - 1, u, v)];
                            low = MathF.Min(low, b.Min.Y - corner.Y);
                            high = MathF.Max(high, b.Max.Y - corner.Y);
                        }
                    }
                    float size = cells * t.Cell;
                    V3 min = corner + new V3(x * size, low, z * size);
                    bounds[Place(level, x, z)] = Box.Between(min, min + new V3(size, MathF.Max(high - low, 0), size));
                }
            }
        }
    }

    int Place(int level, int x, int z)
    {
        int start = 0;
        for (int l = 0; l < level; l++)
            start += 1 << (2 * (depth - l));
        return start + (z << (depth - level)) + x;
    }

    void Choose(CameraPicture picture, int x, int z, int level)
    {
        Terrain t = maps!.Terrain;
        int cells = side << level;
        if (x * cells >= t.Cells || z * cells >= t.Cells)
            return;
        Box box = bounds[Place(level, x, z)];
        if (!picture.Frustum.Sees(box) || box.Max.Y < shown!.Water - 12)
            return;
        if (level > 0 && Away(picture.Eye, box) < reach * (1 << (level - 1)))
        {
            for (int k = 0; k < 4; k++)
                Choose(picture, x * 2 + (k & 1), z * 2 + (k >> 1), level - 1);
            return;
        }
        float size = cells * t.Cell, until = reach * (1 << level);
        pieces.Add(new ModelInstance
        {
            X = new V4(box.Min.X, box.Min.Z, size, side),
            Y = new V4(until * 0.72f, until * 0.97f, size / side, 0),
        });
    }

    static float Away(V3 p, in Box box)
    {
        V3 d = V3.Abs(p - box.Center) - box.Half;
        return SimMath.Length(V3.Max(d, default));
    }

    internal void Free()
    {
        maps?.Free();
        meadow?.Free();
        map?.DestroyNow();
    }
}
