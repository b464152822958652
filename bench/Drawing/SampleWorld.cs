/*
 * Builds a landscape from formulas and a fixed random seed, so that each run draws the same scene.
 * The constructor makes the terrain first, because houses, trees, walkers and the camera all ask
 * Height where the ground is. Houses and trees go through Put, which gives them three levels of
 * detail, and Shared keeps each mesh so that copies use the same one. Afterwards Look chooses a
 * view and Move advances the walkers, one step per call.
 */
namespace LastCamp.Bench;

/// <summary>
/// A small bay with hills, a village, woods and people on the move: as much as a rich map shows at once, made without any content.
/// </summary>
sealed class SampleWorld
{
    const int Cells = 384;
    /// <summary>
    /// The land is 768 m wide with the world's origin in its middle, so x and z run from -384 to
    /// 384.
    /// </summary>
    const float Cell = 2, Half = Cells * Cell / 2;

    readonly Material lit = new(Shader.Find("Project/Lit")), leaves = new(Shader.Find("Project/Lit"));
    readonly Random random = new(7);
    readonly List<Node[]> walkers = [];
    readonly Terrain terrain;

    public SampleWorld(int people)
    {
        leaves.Set(Shader.Id("_Cull"), 0);
        terrain = MakeGround();
        Village();
        Woods();
        for (int i = 0; i < people; i++)
            AddWalker(i);
        var sun = new Node("Sun") { Forward = new V3(0.6f, -0.25f, -0.75f) };
        sun.Add<Light>();
        var eye = new Node("Eye") { Tag = "MainCamera" };
        Eye = eye.Add<Camera>();
        Eye.Far = 3000;
        Eye.Fov = 52;
        Look(0);
    }

    public Camera Eye { get; }

    /// <summary>0 over the village from a hill, 1 in its street, 2 at the edge of a wood.</summary>
    public void Look(int view)
    {
        (V3 at, V3 to) = view switch
        {
            1 => (new V3(0, 2.2f, -34), new V3(2, 3.5f, 30)),
            2 => (new V3(-90, 2.2f, 40), new V3(-40, 2, 110)),
            _ => (new V3(6, 3, -96), new V3(0, 0, -20)),
        };
        // The heights in the table are above the ground, so the ground's own height is added at
        // both ends.
        at.Y += Height(at.X, at.Z);
        to.Y += Height(to.X, to.Z);
        Eye.Node.Position = at;
        Eye.Node.Forward = to - at;
    }

    /// <summary>Everybody takes a step, and the eye turns a little.</summary>
    public void Move(double seconds)
    {
        // The step of 0.05 m and the turn of 0.4 degrees are per call, whatever the seconds say;
        // those only drive the swing. After 900 calls a walker has closed a circle of 45 m.
        for (int i = 0; i < walkers.Count; i++)
        {
            Node[] bones = walkers[i];
            float t = (float)seconds * 6 + i, swing = SimMath.Sin(t);
            Node body = bones[0].Parent!;
            V3 p = body.Position + body.Forward * 0.05f;
            body.Position = new V3(p.X, Height(p.X, p.Z), p.Z);
            body.Euler = new V3(0, body.Euler.Y + 0.4f, 0);
            // Joints 3 and 9 swing against 5 and 7. The bones serve all three levels of detail, so
            // one change moves each of them.
            bones[3].LocalEuler = new V3(swing * 35, 0, 0);
            bones[5].LocalEuler = new V3(-swing * 35, 0, 0);
            bones[7].LocalEuler = new V3(-swing * 30, 0, 0);
            bones[9].LocalEuler = new V3(swing * 30, 0, 0);
        }
    }

    /// <summary>
    /// The terrain counts from its corner, the world from the middle.
    /// </summary>
    float Height(float x, float z) => terrain.HeightAt(x + Half, z + Half);

    /// <summary>
    /// Four waves with shares 0.5, 0.25, 0.125 and 0.0625, each between 0 and 1, so the result lies
    /// between 0 and 0.9375. It draws nothing from random.
    /// </summary>
    static float Noise(float x, float z)
    {
        float sum = 0, share = 0.5f;
        for (int i = 0; i < 4; i++, share /= 2)
        {
            sum += share * (SimMath.Sin(x + SimMath.Sin(z * 1.3f + i)) * SimMath.Cos(z * 0.9f + SimMath.Sin(x * 0.7f + i * 2)) * 0.5f + 0.5f);
            x = x * 2.1f + 3.7f;
            z = z * 2.1f + 1.9f;
        }
        return sum;
    }

    /// <summary>
    /// With from above to it falls instead of rising: Smooth(160, 90, r) is 0 at 160, 0.5 at 125
    /// and 1 at 90. The two must differ.
    /// </summary>
    static float Smooth(float from, float to, float v)
    {
        float t = SimMath.Clamp01((v - from) / (to - from));
        return t * t * (3 - 2 * t);
    }

    Terrain MakeGround()
    {
        const float Low = -10, High = 120;
        var heights = new ushort[(Cells + 1) * (Cells + 1)];
        for (int j = 0; j <= Cells; j++)
        {
            for (int i = 0; i <= Cells; i++)
            {
                float x = i * Cell - Half, z = j * Cell - Half, r = MathF.Sqrt(x * x + z * z);
                // Near the middle the ground is level at 6 m for the village. Bumps set in from 50
                // m outwards, and a hill of up to 14 m rises towards negative z, where view 0
                // stands.
                float h = 6 + 9 * Noise(x / 45, z / 45) * Smooth(50, 110, r) + 14 * Smooth(40, 80, -z) * Smooth(160, 90, r);
                // Mountains rise towards positive x, and the ground sinks below the water towards
                // negative x, with noise to make the shore ragged.
                h += 95 * Smooth(130, 330, x + z * 0.5f) * (0.4f + 0.8f * Noise(x / 60 + 5, z / 60)) - 22 * Smooth(120, 230, -x - z * 0.2f + 20 * Noise(x / 30, z / 30));
                // The sea floor can reach -16, which is cut to Low. A height of 6 is 16 / 130 of
                // the range and becomes 8065.
                heights[j * (Cells + 1) + i] = (ushort)Math.Clamp((h - Low) / (High - Low) * 65535, 0, 65535);
            }
        }
        var made = new Terrain(Cells, Cell, Low, High, heights);
        var node = new Node("Ground") { Position = new V3(-Half, 0, -Half), Static = true };
        TerrainRenderer shown = node.Add<TerrainRenderer>();
        shown.Terrain = made;
        shown.Water = 1;
        var material = new Material(Shader.Find("Project/Ground"));
        material.Set(Shader.Id("_Control"), Paint());
        shown.Shared = [material];

        var shaper = new Shaper();
        // Eight by eight squares of 500 m. The point 9 m below makes Shaper turn them all upwards.
        for (int k = 0; k < 64; k++)
            shaper.Quad(Corner(k % 8, k / 8), Corner(k % 8 + 1, k / 8), Corner(k % 8 + 1, k / 8 + 1), Corner(k % 8, k / 8 + 1), new V3(0, -9, 0));
        // Its height of 1 must match the terrain's Water above.
        MeshRenderer sea = new Node("Sea") { Position = new V3(0, 1, 0), Static = true }.Add<MeshRenderer>();
        sea.Mesh = shaper.ToMesh("sea");
        sea.Shared = [new Material(Shader.Find("Project/Water"))];
        sea.Shadows = Shadows.Off;
        return made;

        static V3 Corner(int i, int j) => new((i - 4) * 500, 0, (j - 4) * 500);
    }

    static Texture Paint()
    {
        const int Size = 768;
        var points = new Rgba[Size * Size];
        for (int j = 0; j < Size; j++)
        {
            for (int i = 0; i < Size; i++)
            {
                // One point per metre. The road follows the same curve as the houses in Village:
                // green is full on its middle line, half at 3.1 m and gone at 6.2 m.
                float x = i - Half, z = j - Half, road = MathF.Abs(x - 6 * SimMath.Sin(z / 30)) - 3.1f;
                float inside = Math.Clamp(0.5f - road / 6.2f, 0, 1);
                points[j * Size + i] = new Rgba(255, (byte)(inside * 255), (byte)(MathF.Abs(z) < 62 ? 255 : 0), 0);
            }
        }
        Texture paint = Texture.Of(Size, Size, points);
        paint.Sampling = Sampling.Clamped;
        return paint;
    }

    void Village()
    {
        for (int i = 0; i < 16; i++)
        {
            // Pairs of houses face each other across the road, 13 m from its middle, in eight rows
            // from z = -52 to 53.
            float z = -52 + i / 2 * 15, side = i % 2 == 0 ? -1 : 1, x = side * 13 + 6 * SimMath.Sin(z / 30);
            Put(new V3(x, Height(x, z), z), 90 * side + 90, 1, lit, [.. Enumerable.Range(0, 3).Select(level => Shared($"house {i % 6} {level}", () => Things.House(i % 6, level)))]);
        }
    }

    void Woods()
    {
        for (int i = 0; i < 1400; i++)
        {
            float x = (float)(random.NextDouble() * 2 - 1) * 330, z = (float)(random.NextDouble() * 2 - 1) * 330, h = Height(x, z);
            // Keeps the shore, the village and the clearings free. A place given up here has used
            // two draws and not the later ones, so another limit changes all the trees that
            // follow.
            if (h < 3 || (MathF.Abs(x) < 34 && MathF.Abs(z) < 100) || Noise(x / 25, z / 25) < 0.45f)
                continue;
            int kind = random.Next(3);
            bool stone = i % 7 == 0, pine = h > 22;
            string name = stone ? "stone" : pine ? "pine" : "oak";
            Mesh[] levels = [.. Enumerable.Range(0, 3).Select(level => Shared($"{name} {kind} {level}", () =>
                stone ? Things.Stone(kind, level) : pine ? Things.Pine(kind, level) : Things.Oak(kind, level, kind == 2 ? 0xA8571F : 0x3F6B2C, kind == 2 ? 0xF0A63A : 0xA9BE4A)))];
            Put(new V3(x, h - 0.15f, z), (float)random.NextDouble() * 360, 0.8f + (float)random.NextDouble() * 0.6f, stone ? lit : leaves, levels);
        }
    }

    readonly Dictionary<string, Mesh> meshes = [];

    /// <summary>
    /// The name must hold everything the mesh depends on, since a known name returns the old mesh
    /// without calling make.
    /// </summary>
    Mesh Shared(string name, Func<Mesh> make) => meshes.TryGetValue(name, out Mesh? known) ? known : meshes[name] = make();

    static void Put(V3 at, float turn, float size, Material material, Mesh[] levels)
    {
        var node = new Node(levels[0].Name) { Position = at, Euler = new V3(0, turn, 0), LocalScale = new V3(size), Static = true };
        var group = new LodLevel[levels.Length];
        for (int i = 0; i < levels.Length; i++)
        {
            MeshRenderer r = new Node($"Level{i}", node) { LocalPosition = default, Static = true }.Add<MeshRenderer>();
            r.Mesh = levels[i];
            r.Shared = [material];
            // The limits fall from the finest level to the coarsest; a level after the third would
            // get the same limit as the third.
            group[i] = new LodLevel { Height = i switch { 0 => 0.35f, 1 => 0.11f, _ => 0.012f }, Fade = 0.12f, Renderers = [r] };
        }
        node.Add<LodGroup>().Levels = group;
    }

    void AddWalker(int i)
    {
        // Five lanes 2.4 m apart, 4 m further on for each walker: number 7 starts at x = 0, z =
        // -32.
        float x = (i % 5 - 2) * 2.4f, z = -60 + i * 4;
        var body = new Node($"Walker{i}") { Position = new V3(x, Height(x, z), z), Euler = new V3(0, i * 77, 0) };
        ReadOnlySpan<V3> joints = Things.WalkerJoints;
        var bones = new Node[joints.Length];
        for (int b = 0; b < bones.Length; b++)
            bones[b] = new Node($"Bone{b}", body) { LocalPosition = joints[b] };
        var levels = new LodLevel[3];
        for (int l = 0; l < 3; l++)
        {
            int level = l;
            SkinnedRenderer r = new Node($"Body{l}", body).Add<SkinnedRenderer>();
            r.Mesh = Shared($"walker {l}", () => Things.Walker(level));
            r.Bones = bones;
            r.Root = body;
            r.Shared = [lit];
            levels[l] = new LodLevel { Height = l switch { 0 => 0.3f, 1 => 0.08f, _ => 0.01f }, Renderers = [r] };
        }
        body.Add<LodGroup>().Levels = levels;
        walkers.Add(bones);
    }
}
