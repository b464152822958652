using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>
/// Grass and flowers round the camera. Squares of ground are sown when they come near, always alike,
/// where the ground is grassy and nothing stands.
/// </summary>
sealed class Meadow(Ground ground)
{
    const float Square = 8;
    const int PictureSize = 1024, Around = 24, SownInAFrame = 6;

    struct Tuft
    {
        internal V3 At;
        internal float Size, Sine, Cosine, Importance;
        internal byte Kind;
    }

    sealed class Plot
    {
        internal int X = int.MinValue, Z;
        internal Tuft[] Tufts = [];

        /// <summary>How many there are, and how many were tried.</summary>
        internal int Count, Tried;
        internal Dice Dice;
        internal ulong Covered;
        internal Box Bounds;
    }

    static readonly int MeadowId = Shader.Id("_Meadow"), Hidden = 1 << 13 | 1 << 24 | 1 << 26;

    readonly Plot[] plots = [.. Enumerable.Range(0, Around * Around).Select(static _ => new Plot())];
    readonly List<ModelInstance>[] copies = [.. Enumerable.Range(0, GrassShapes.Kinds * GrassShapes.Levels).Select(static _ => new List<ModelInstance>())];
    readonly List<ModelInstance> all = [];
    readonly Mesh?[] shapes = new Mesh?[GrassShapes.Kinds * GrassShapes.Levels];
    readonly Hit[] hits = new Hit[1];
    Rgba[] grown = [];
    RenderTexture? picture;
    GroundMaps? of;
    Tier? tier;

    internal void Prepare(CameraPicture camera)
    {
        if (ground.Maps is not { } maps || (ReferenceEquals(of, maps) && ReferenceEquals(tier, camera.Tier)))
            return;
        Painter p = camera.Painter;
        (of, tier) = (maps, camera.Tier);
        picture ??= new RenderTexture(PictureSize, PictureSize) { Name = "meadow" };
        camera.SendFrame();
        p.Gpu.Aim(p.Picture(picture), null);
        p.Gpu.Area(0, 0, PictureSize, PictureSize);
        p.Fill(p.Program(Shader.Find("Hidden/Meadow")!), null);
        grown = new Rgba[PictureSize * PictureSize];
        p.Gpu.Read(p.Picture(picture), PictureSize, PictureSize, grown);
        foreach (Plot plot in plots)
            plot.X = int.MinValue;
    }

    internal void Draw(CameraPicture camera, bool shadows = false)
    {
        if (of is null || picture is null || ground.Shown is not { Grass: > 0 } shown || !Quality.Grass)
            return;
        Painter p = camera.Painter;
        foreach (List<ModelInstance> list in copies)
            list.Clear();
        Gather(camera, shown);
        all.Clear();
        foreach (List<ModelInstance> list in copies)
            all.AddRange(list);
        if (all.Count == 0)
            return;
        p.Copies(CollectionsMarshal.AsSpan(all));
        p.Global(MeadowId, p.Picture(picture));
        p.Global(Ids.Place, new V4(camera.Tier.GrassReach, camera.Tier.GrassNear, 0, 0));
        Shader shader = Shader.Find("Hidden/Grass")!;
        if (p.Program(shader, shadows ? Variant.DepthOnly : Variant.None) is not { } program)
            return;
        p.Apply(program, null);
        int first = 0;
        for (int i = 0; i < copies.Length; i++)
        {
            int count = copies[i].Count;
            if (count == 0)
                continue;
            DrawnMesh mesh = p.Mesh(shapes[i] ??= GrassShapes.Make(i / GrassShapes.Levels, i % GrassShapes.Levels));
            p.Draw(new DrawCall { Program = program, Shape = mesh.Shape, Count = mesh.Count(0), FirstInstance = first, Instances = count, State = shader.State });
            first += count;
        }
    }

    void Gather(CameraPicture camera, TerrainRenderer shown)
    {
        float reach = camera.Tier.GrassReach;
        V3 eye = camera.Eye;
        int near = Math.Min((int)(reach / Square) + 1, Around / 2 - 1), cx = (int)MathF.Floor(eye.X / Square), cz = (int)MathF.Floor(eye.Z / Square), sown = 0;
        for (int ring = 0; ring <= near; ring++)
        {
            for (int z = cz - ring; z <= cz + ring; z++)
            {
                int step = Math.Abs(z - cz) == ring ? 1 : Math.Max(ring * 2, 1);
                for (int x = cx - ring; x <= cx + ring; x += step)
                {
                    Plot plot = plots[(z & int.MaxValue) % Around * Around + (x & int.MaxValue) % Around];
                    bool isNew = plot.X != x || plot.Z != z;
                    // A turn of the view must not wait for hundreds of squares, but the first picture does.
                    if (isNew && sown > SownInAFrame && camera.Drawn > 2)
                        continue;
                    if (isNew)
                    {
                        sown++;
                        Clear(plot, x, z);
                    }
                    if (!camera.Frustum.Sees(plot.Bounds))
                        continue;
                    float away = SimMath.Length(V3.Max(V3.Abs(eye - plot.Bounds.Center) - plot.Bounds.Half, default));
                    float share = Share(away, camera.Tier);
                    Sow(plot, share, camera.Tier.GrassDensity * shown.Grass * Quality.GrassDensity);
                    Add(plot, away, share, camera.Tier);
                }
            }
        }
    }

    /// <summary>How much of the densest grass stands at a distance.</summary>
    static float Share(float away, Tier tier) =>
        away >= tier.GrassReach ? 0 : MathF.Min(1, MathF.Pow(tier.GrassNear / MathF.Max(away, 0.1f), 1.4f));

    void Add(Plot plot, float away, float share, Tier tier)
    {
        int level = Math.Max(tier.FirstGrass, away < tier.GrassNear * 1.3f ? 0 : away < tier.GrassNear * 3.5f ? 1 : 2);
        for (int i = 0; i < plot.Count; i++)
        {
            ref Tuft t = ref plot.Tufts[i];
            if (t.Importance >= share)
                break;
            copies[t.Kind * GrassShapes.Levels + level].Add(new ModelInstance { X = new V4(t.At, t.Size), Y = new V4(t.Sine, t.Cosine, t.Importance, 0) });
        }
    }

    void Clear(Plot plot, int x, int z)
    {
        (plot.X, plot.Z, plot.Count, plot.Tried) = (x, z, 0, 0);
        plot.Dice = new Dice(x, z);
        plot.Covered = Covered(x * Square, z * Square);
        float low = float.MaxValue, high = float.MinValue;
        for (int i = 0; i < 9; i++)
        {
            float h = HeightAt((x + i % 3 * 0.5f) * Square, (z + i / 3 * 0.5f) * Square);
            low = MathF.Min(low, h);
            high = MathF.Max(high, h);
        }
        plot.Bounds = Box.Between(new V3(x * Square, low - 1, z * Square), new V3((x + 1) * Square, high + 2.2f, (z + 1) * Square));
    }

    // Goes on where it stopped when more of the square was needed last time.
    void Sow(Plot plot, float share, float density)
    {
        int most = (int)(Square * Square * density), wanted = Math.Min(most, (int)(most * share) + 1);
        if (plot.Tried >= wanted)
            return;
        if (plot.Tufts.Length < wanted)
            Array.Resize(ref plot.Tufts, Math.Min(most, wanted + wanted / 2));
        for (; plot.Tried < wanted; plot.Tried++)
        {
            float u = plot.Dice.Next(), v = plot.Dice.Next(), size = plot.Dice.Next(), turn = plot.Dice.Next() * MathF.Tau, kind = plot.Dice.Next(), which = plot.Dice.Next();
            float x = (plot.X + u) * Square, z = (plot.Z + v) * Square;
            float grown = Grown(x, z);
            if ((plot.Covered >> ((int)(v * 8) * 8 + (int)(u * 8)) & 1) != 0 || grown < 0.35f + 0.15f * size)
                continue;
            float patch = Patches(x, z);
            // Between the ruts of a track grass stays low.
            bool meadow = grown > 0.7f;
            plot.Tufts[plot.Count++] = new Tuft
            {
                At = new V3(x, HeightAt(x, z) - 0.02f, z),
                Size = (0.75f + 0.5f * size) * (meadow ? 1 : 0.6f),
                Sine = MathF.Sin(turn),
                Cosine = MathF.Cos(turn),
                Importance = plot.Tried / (float)most,
                Kind = (byte)(meadow && kind < 0.012f ? GrassShapes.FirstFlower + (int)(patch * 13 + which * 0.8f) % 4
                    : meadow && patch > 0.72f && kind < 0.22f ? GrassShapes.Tall : which < 0.5f ? 0 : 1),
            };
        }
    }

    float HeightAt(float x, float z) => of!.Terrain.HeightAt(x - ground.Corner.X, z - ground.Corner.Z) + ground.Corner.Y;

    /// <summary>How much grass the ground's own colouring allows.</summary>
    float Grown(float x, float z)
    {
        V2 uv = (new V2(x, z) - new V2(ground.Corner.X, ground.Corner.Z)) / (of!.Terrain.Cells * of.Terrain.Cell);
        if (uv.X < 0 || uv.Y < 0 || uv.X >= 1 || uv.Y >= 1)
            return 0;
        return grown[(int)(uv.Y * PictureSize) * PictureSize + (int)(uv.X * PictureSize)].A / 255f;
    }

    // One bit for each square metre on which a building or a stone stands.
    ulong Covered(float x, float z)
    {
        ulong covered = 0;
        for (int i = 0; i < 64; i++)
        {
            float px = x + (i & 7) + 0.5f, pz = z + (i >> 3) + 0.5f;
            if (Physics.RayAll(new V3(px, HeightAt(px, pz) + 12, pz), -V3.UnitY, hits, 11.9f, Hidden) > 0)
                covered |= 1ul << i;
        }
        return covered;
    }

    // Tall grass and flowers of one colour stand together.
    static float Patches(float x, float z)
    {
        x /= 17;
        z /= 17;
        int x0 = (int)MathF.Floor(x), z0 = (int)MathF.Floor(z);
        float fx = x - x0, fz = z - z0;
        fx = fx * fx * (3 - 2 * fx);
        fz = fz * fz * (3 - 2 * fz);
        float low = At(x0, z0) * (1 - fx) + At(x0 + 1, z0) * fx, high = At(x0, z0 + 1) * (1 - fx) + At(x0 + 1, z0 + 1) * fx;
        return low * (1 - fz) + high * fz;

        static float At(int x, int z)
        {
            var dice = new Dice(x, z);
            dice.Next();
            return dice.Next();
        }
    }

    internal void Free() => picture?.DestroyNow();

    /// <summary>The same numbers for the same square, wherever one comes from.</summary>
    struct Dice(int x, int z)
    {
        uint state = (uint)(x * 73856093 ^ z * 19349663) | 1;

        internal float Next()
        {
            state ^= state << 13;
            state ^= state >> 17;
            state ^= state << 5;
            return (state & 0xFFFFFF) / 16777216f;
        }
    }
}
