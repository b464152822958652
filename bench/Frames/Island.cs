namespace LastCamp.Bench;

/// <summary>
/// An island of 1024 x 1024 m with fourteen places of nine houses each: several floors, doors, stairs and furniture;
/// stones and trees stand between them.
/// </summary>
sealed class Island
{
    const int Size = Crowd.Size;
    const int Cells = Size / 2;
    const int Side = Cells + 1;
    const float Floor = 3, Slab = 0.25f, Wall = 0.12f, Door = 1.3f, Stairs = 1.5f;
    const int Houses = 13, Border = 9, Ground = 20, Stones = 24, Plants = 25, Furniture = 26;

    readonly Dice dice = new(7);

    // The house that is being built: where its corner stands and how it is turned.
    V3 corner;
    float yaw;

    public Island(int colliders)
    {
        Terrain = MakeGround();
        Node ground = new("Ground") { Layer = Ground, Static = true };
        ground.Add<TerrainCollider>().Terrain = Terrain;
        for (int i = 0; i < Places.Count; i++)
            BuildPlace(i);
        for (int i = 0; i < 4; i++)
        {
            // Walls that nobody sees keep runners on the map.
            Start(new V3(Size / 2, 0, Size / 2), i * 90);
            Box(-Size / 2, -50, Size / 2 - 2, Size / 2, 150, Size / 2, Border);
        }
        Mesh[] stones = [.. Enumerable.Range(0, 8).Select(i => MakeStone(i < 3 ? 1 : 2))];
        while (Count < colliders)
            GrowWild(stones);
    }

    public Terrain Terrain { get; }

    /// <summary>The middles of the places, on the ground.</summary>
    public List<V3> Places { get; } = [];

    public int Count { get; private set; }

    static float Smooth(float t)
    {
        t = SimMath.Clamp01(t);
        return t * t * (3 - 2 * t);
    }

    /// <summary>The island's shape: a hill in the middle, a shore all round.</summary>
    static float Shape(float x, float z)
    {
        float far = MathF.Sqrt((x - 512) * (x - 512) + (z - 512) * (z - 512));
        return 24 + 66 * Smooth(1 - far / 160) - 30 * Smooth((far - 370) / 110);
    }

    Terrain MakeGround()
    {
        float[] bumps = new float[Side * Side];
        for (int step = 64; step >= 8; step /= 2)
            AddBumps(bumps, step);

        AddPlace(bumps, 512, 512);
        AddPlace(bumps, 752, 572);
        for (int i = 0; i < 12; i++)
        {
            bool inner = i < 4;
            V3 d = SimMath.Euler(0, inner ? 45 + i * 90 : i * 45, 0) * new V3(0, 0, inner ? 170 : 340);
            AddPlace(bumps, 512 + d.X, 512 + d.Z);
        }

        ushort[] heights = new ushort[Side * Side];
        for (int i = 0; i < heights.Length; i++)
        {
            float x = i % Side * 2, z = i / Side * 2, y = Shape(x, z) + bumps[i];
            foreach (V3 p in Places)
            {
                float far = MathF.Sqrt((x - p.X) * (x - p.X) + (z - p.Z) * (z - p.Z));
                y = SimMath.Lerp(p.Y, y, Smooth((far - 48) / 40));
            }
            heights[i] = (ushort)Math.Clamp((y + 50) / 200 * 65535, 0, 65535);
        }
        return new Terrain(Cells, 2, -50, 150, heights);
    }

    void AddPlace(float[] bumps, float x, float z) =>
        Places.Add(new V3(x, MathF.Max(13, Shape(x, z) + bumps[(int)(z / 2) * Side + (int)(x / 2)] * 0.5f), z));

    void AddBumps(float[] heights, int step)
    {
        int knots = Cells / step + 2;
        float[] knot = new float[knots * knots];
        for (int i = 0; i < knot.Length; i++)
            knot[i] = dice.Range(-1, 1) * step * 0.14f;
        for (int i = 0; i < heights.Length; i++)
        {
            int x = i % Side, z = i / Side, at = z / step * knots + x / step;
            float u = Smooth((float)(x % step) / step), v = Smooth((float)(z % step) / step);
            heights[i] += SimMath.Lerp(SimMath.Lerp(knot[at], knot[at + 1], u), SimMath.Lerp(knot[at + knots], knot[at + knots + 1], u), v);
        }
    }

    void BuildPlace(int number)
    {
        V3 middle = Places[number];
        float turn = number % 2 == 0 ? 0 : dice.Range(0, 180);
        for (int i = 0; i < 9; i++)
        {
            V3 plot = SimMath.Euler(0, turn, 0) * new V3((i % 3 - 1) * 26, 0, (i / 3 - 1) * 24);
            BuildHouse(middle + plot, turn + (number % 3 == 0 ? dice.Range(-30, 30) : 0));
        }
        for (int i = 0; i < 25; i++)
        {
            float x = middle.X + dice.Range(-45, 45), z = middle.Z + dice.Range(-45, 45);
            Start(new V3(x, Terrain.HeightAt(x, z), z), dice.Range(0, 180));
            Box(-dice.Range(0.4f, 2), -0.5f, -0.3f, dice.Range(0.4f, 2), dice.Range(0.5f, 2), 0.3f, Furniture);
        }
    }

    void Start(V3 at, float turn)
    {
        corner = at;
        yaw = turn;
    }

    /// <summary>A box by two corners in the space of the present house.</summary>
    void Box(float x0, float y0, float z0, float x1, float y1, float z1, int layer = Houses)
    {
        V3 size = new(x1 - x0, y1 - y0, z1 - z0);
        if (size.X < 0.01f || size.Y < 0.01f || size.Z < 0.01f)
            return;
        V3 middle = new((x0 + x1) / 2, (y0 + y1) / 2, (z0 + z1) / 2);
        Node n = new("Box") { Static = true, Layer = layer, Position = corner + SimMath.Euler(0, yaw, 0) * middle, Euler = new V3(0, yaw, 0) };
        n.Add<BoxCollider>().Size = size;
        Count++;
    }

    /// <summary>A wall along x or z, with a door in it unless <paramref name="door"/> is below 0.</summary>
    void BuildWall(bool alongX, float from, float to, float at, float bottom, float top, float door)
    {
        void Piece(float a, float b, float low, float high)
        {
            if (alongX)
                Box(a, low, at - Wall, b, high, at + Wall);
            else
                Box(at - Wall, low, a, at + Wall, high, b);
        }

        if (door < 0)
        {
            Piece(from, to, bottom, top);
            return;
        }
        Piece(from, door - Door / 2, bottom, top);
        Piece(door + Door / 2, to, bottom, top);
        Piece(door - Door / 2, door + Door / 2, bottom + 2.3f, top);
    }

    void BuildHouse(V3 middle, float turn)
    {
        float width = dice.Range(10, 19), depth = dice.Range(8.5f, 15);
        Start(middle - SimMath.Euler(0, turn, 0) * new V3(width / 2, 0, depth / 2), turn);
        Box(0, -1.5f, 0, width, 0.2f, depth);
        int floors = 1 + (int)(dice.Next() % 4);
        const float StairsFrom = 1.9f, StairsTo = StairsFrom + 4.5f;
        for (int f = 0; f < floors; f++)
        {
            float low = 0.2f + f * Floor, high = low + Floor - Slab;
            bool bottom = f == 0;
            BuildWall(true, 0, width, Wall, low, high, bottom || dice.Next() % 3 == 0 ? dice.Range(3, width - 2) : -1);
            BuildWall(true, 0, width, depth - Wall, low, high, bottom && dice.Next() % 2 == 0 ? dice.Range(3, width - 2) : -1);
            BuildWall(false, Wall * 2, depth - Wall * 2, Wall, low, high, bottom ? dice.Range(3, depth - 3) : -1);
            BuildWall(false, Wall * 2, depth - Wall * 2, width - Wall, low, high, -1);
            if (width > 12)
                BuildWall(false, 2.2f, depth - 2.2f, width * 0.55f, low, high, dice.Range(3.2f, depth - 3.2f));

            // Flights lie on alternating sides, and the slab above is open over them.
            float near = f % 2 == 0 ? 0.3f : depth - 0.3f - Stairs, far = near + Stairs;
            for (int i = 0; i < 15; i++)
                Box(StairsFrom + 0.3f * i, low + (i > 2 ? 0.2f * (i - 2) : 0), near, StairsFrom + 0.3f * (i + 1), low + 0.2f * (i + 1), far);
            Box(0, high, 0, StairsFrom, high + Slab, depth);
            Box(StairsTo, high, 0, width, high + Slab, depth);
            Box(StairsFrom, high, 0, StairsTo, high + Slab, near);
            Box(StairsFrom, high, far, StairsTo, high + Slab, depth);
        }
        for (int i = 0; i < 3; i++)
        {
            float x = dice.Range(3, width - 3), z = dice.Range(3, depth - 3);
            Box(x, 0.2f, z, x + dice.Range(0.5f, 1.2f), dice.Range(0.6f, 1.4f), z + dice.Range(0.5f, 1.2f), Furniture);
        }
    }

    void GrowWild(Mesh[] stones)
    {
        float x = dice.Range(80, 944), z = dice.Range(80, 944);
        V3 at = new(x, Terrain.HeightAt(x, z), z);
        if (at.Y < 9 || Places.Exists(p => SimMath.Distance(p, at) < 50))
            return;
        if (Count % 5 != 0)
        {
            Start(at, dice.Range(0, 180));
            Box(-0.2f, -1, -0.2f, 0.2f, 7, 0.2f, Plants);
            return;
        }
        Node n = new("Stone") { Static = true, Layer = Stones, Position = at + new V3(0, dice.Range(-0.5f, 0.8f), 0), Euler = new V3(0, dice.Range(0, 360), 0) };
        n.Add<MeshCollider>().Mesh = stones[Count / 5 % stones.Length];
        Count++;
    }

    /// <summary>An eight-sided stone whose sides are cut into four, again and again, and pushed about.</summary>
    Mesh MakeStone(int cuts)
    {
        List<V3> corners = [new(1, 0, 0), new(-1, 0, 0), new(0, 1, 0), new(0, -1, 0), new(0, 0, 1), new(0, 0, -1)];
        List<int> sides = [0, 2, 4, 4, 2, 1, 1, 2, 5, 5, 2, 0, 4, 3, 0, 1, 3, 4, 5, 3, 1, 0, 3, 5];
        for (int cut = 0; cut < cuts; cut++)
        {
            Dictionary<(int, int), int> middles = [];
            List<int> smaller = [];
            for (int i = 0; i < sides.Count; i += 3)
            {
                int a = sides[i], b = sides[i + 1], c = sides[i + 2], ab = Middle(a, b), bc = Middle(b, c), ca = Middle(c, a);
                smaller.AddRange([a, ab, ca, ab, b, bc, ca, bc, c, ab, bc, ca]);
            }
            sides = smaller;

            int Middle(int a, int b)
            {
                (int, int) key = (Math.Min(a, b), Math.Max(a, b));
                if (!middles.TryGetValue(key, out int i))
                {
                    middles[key] = i = corners.Count;
                    corners.Add(SimMath.Unit(corners[a] + corners[b]));
                }
                return i;
            }
        }
        Mesh mesh = new() { Name = "Stone", Vertices = [.. corners.Select(c => c * dice.Range(1.2f, 2.2f))] };
        mesh.SetTriangles(0, [.. sides]);
        return mesh;
    }
}
