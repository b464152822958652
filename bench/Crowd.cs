/*
 * Builds the same map in every run inside its own Peer and moves a crowd about on it. The
 * constructor makes the ground, then the towns, then the bodies, and that order matters: places
 * take their height from the ground, and bodies look for gaps between the pieces. After that, Walk
 * moves the bodies by one frame per call. The ground has dice of its own, while everything else
 * draws from one shared sequence, so a draw added in one place changes all that is drawn after it.
 */
namespace LastCamp.Bench;

/// <summary>
/// A large map with a hundred characters: ground of 1024 x 1024 m, 10,000 fixed colliders, half of them in towns,
/// and bodies of some sixty nodes with thirteen colliders each.
/// </summary>
sealed class Crowd : IDisposable
{
    public const int Size = 1024;
    public const int Characters = 100;
    public const int Fixed = 10_000;
    public const int HurtLayer = 16;

    /// <summary>What characters can't walk through.</summary>
    public const int Scenery = 0x07502290;

    const int TerrainLayer = 20;

    readonly Dice dice = new(11);
    /// <summary>
    /// All zero at first, so a body only sinks until Walk finds it still and gives it a direction.
    /// </summary>
    readonly V3[] headings = new V3[Characters];
    readonly int[] framesStill = new int[Characters];

    public Crowd(bool withBodies = true)
    {
        Peer = new Peer();
        using (Peer.Enter())
        {
            Ground = MakeGround();
            Node ground = new("Ground") { Layer = TerrainLayer, Static = true };
            ground.Add<TerrainCollider>().Terrain = Ground;
            MakeTowns();
            for (int i = 0; withBodies && i < Characters; i++)
                Bodies.Add(MakeBody(i));
        }
    }

    /// <summary>Finds the walkable ground, which takes some seconds, and lets bots use it.</summary>
    public NavData AddWays()
    {
        NavData data = NavBaker.Bake();
        NavMesh.Add(data, default, Q.Identity);
        return data;
    }

    public Peer Peer { get; }
    public Terrain Ground { get; }
    public List<CharacterController> Bodies { get; } = [];

    public void Dispose() => Peer.Dispose();

    /// <summary>A place in or near one of the towns, on the ground.</summary>
    public V3 TownPlace(Dice d)
    {
        // Twenty towns in five columns 200 m apart and four rows 250 m apart. Town 13 is column 3,
        // row 2, so its middle is x = 700, z = 620. Even with the scatter, places stay well clear
        // of the border that turns walkers.
        uint town = d.Next() % 20;
        float x = 100 + town % 5 * 200 + d.Range(-50, 50), z = 120 + town / 5 * 250 + d.Range(-50, 50);
        return new V3(x, Ground.HeightAt(x, z), z);
    }

    /// <summary>Everybody walks on for one logic frame. Who is blocked turns, and who can't get out of a corner starts anew.</summary>
    public void Walk()
    {
        for (int i = 0; i < Bodies.Count; i++)
        {
            CharacterController body = Bodies[i];
            V3 before = body.Node.Position;
            body.Move(headings[i] + new V3(0, body.Grounded ? -0.2f : -0.4f, 0));
            V3 after = body.Node.Position;
            // A full step is 0.4 m, so 0.15 m or less means blocked. Height counts in the
            // distance, so a falling body passes as moving. Within 5 m of the border a body is
            // turned even if it moved.
            if (SimMath.Distance(before, after) > 0.15f && after.X is > 5 and < Size - 5 && after.Z is > 5 and < Size - 5)
            {
                framesStill[i] = 0;
                continue;
            }
            // The sixteenth bad frame in a row moves the body elsewhere; one good step starts the
            // count again.
            if (++framesStill[i] > 15)
            {
                body.Node.Position = FreePlace();
                framesStill[i] = 0;
            }
            float angle = dice.Range(0, 360);
            headings[i] = SimMath.Euler(0, angle, 0) * new V3(0, 0, 0.4f);
            body.Node.Rotation = SimMath.Euler(0, angle, 0);
        }
    }

    /// <summary>A place under open sky on the ground of a town.</summary>
    V3 FreePlace()
    {
        while (true)
        {
            // The ball starts 20 m above p and goes down 19.5 m, so its underside ends 0.6 m above
            // the ground and level ground is no hit. The loop ends only with a clear place.
            V3 p = TownPlace(dice) + new V3(0, 0.5f, 0);
            // Stones are hollow, so the sky decides who stands in one.
            if (!Physics.Sphere(p + new V3(0, 20, 0), 0.4f, new V3(0, -1, 0), out _, 19.5f, Scenery))
                return p;
        }
    }

    static Terrain MakeGround()
    {
        const int Cells = Size / 2, Side = Cells + 1;
        Dice dice = new(5);
        float[] heights = new float[Side * Side];
        // Six layers of noise add up, with knots from 64 down to 2 cells apart and heights in
        // proportion: about 23 m either way for the first, 0.72 m for the last. The sum stays
        // under 46 m, inside Low and High.
        for (int step = 64; step >= 2; step /= 2)
        {
            // The last point, x = 512, lies on knot 8 at step 64 and still reads knot 9, so ten
            // knots are needed.
            int knots = Cells / step + 2;
            float[] knot = new float[knots * knots];
            for (int i = 0; i < knot.Length; i++)
                knot[i] = dice.Range(-1, 1) * step * 0.36f;
            for (int z = 0; z < Side; z++)
            {
                for (int x = 0; x < Side; x++)
                {
                    int i = x / step, j = z / step;
                    float u = (float)x / step - i, v = (float)z / step - j;
                    // Flattens the slope at the knots, so that no creases show there. At x = 100
                    // and step 64, i is 1 and u goes from 0.5625 to about 0.59.
                    u = u * u * (3 - 2 * u);
                    v = v * v * (3 - 2 * v);
                    float near = SimMath.Lerp(knot[j * knots + i], knot[j * knots + i + 1], u);
                    float far = SimMath.Lerp(knot[(j + 1) * knots + i], knot[(j + 1) * knots + i + 1], u);
                    heights[z * Side + x] += SimMath.Lerp(near, far, v);
                }
            }
        }
        const float Low = -100, High = 100;
        return new Terrain(Cells, 2, Low, High, [.. heights.Select(h => (ushort)Math.Clamp((h - Low) / (High - Low) * 65535, 0, 65535))]);
    }

    void MakeTowns()
    {
        // Each cut turns one side into four, so the stones have 32, 128 or 512 triangles.
        Mesh[] rocks = [.. Enumerable.Range(0, 12).Select(i => MakeRock(i < 4 ? 1 : i < 10 ? 2 : 3))];
        // Each of these layers has its bit in Scenery, so the cast in FreePlace finds the pieces.
        int[] layers = [7, 13, 13, 13, 24, 25, 26, 13];
        for (int i = 0; i < Fixed; i++)
        {
            V3 place = TownPlace(dice);
            // Even pieces give up their town place for one anywhere on the map, though its draws
            // are spent all the same.
            if (i % 2 == 0)
            {
                place = new V3(dice.Range(5, Size - 5), 0, dice.Range(5, Size - 5));
                place.Y = Ground.HeightAt(place.X, place.Z);
            }
            Node n = new("Piece") { Static = true, Layer = layers[i % layers.Length], Position = place + new V3(0, dice.Range(-0.3f, 3), 0) };
            n.Euler = i % 4 == 0 ? new V3(dice.Range(0, 360), dice.Range(0, 360), 0) : new V3(0, dice.Range(0, 360), 0);
            if (i % 5 == 4)
                n.Add<MeshCollider>().Mesh = rocks[i / 5 % rocks.Length];
            else
                n.Add<BoxCollider>().Size = new V3(dice.Range(0.4f, 8), dice.Range(0.2f, 6), dice.Range(0.2f, 8));
        }
    }

    /// <summary>An eight-sided stone whose sides are cut into four, again and again, and pushed about.</summary>
    Mesh MakeRock(int cuts)
    {
        List<V3> corners = [new(1, 0, 0), new(-1, 0, 0), new(0, 1, 0), new(0, -1, 0), new(0, 0, 1), new(0, 0, -1)];
        List<int> sides = [0, 2, 4, 4, 2, 1, 1, 2, 5, 5, 2, 0, 4, 3, 0, 1, 3, 4, 5, 3, 1, 0, 3, 5];
        for (int cut = 0; cut < cuts; cut++)
        {
            // Two sides share each edge, so its middle is kept under both corner numbers, smaller
            // first, and made once. With two copies, the random push would tear the stone open
            // there.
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
        // The waves share one turn for the whole stone, and only the last 0.05 is drawn per
        // corner. The radius ends between 1.05 and 2.15 m.
        float turn = dice.Range(0, 6);
        V3 Push(V3 c) => c * (1.6f + 0.3f * SimMath.Sin(c.X * 3 + turn) + 0.2f * SimMath.Cos(c.Z * 4 - turn) + dice.Range(-0.05f, 0.05f));
        Mesh mesh = new() { Name = "Rock", Vertices = [.. corners.Select(Push)] };
        mesh.SetTriangles(0, [.. sides]);
        return mesh;
    }

    CharacterController MakeBody(int number)
    {
        Node body = new($"Character {number}") { Layer = 11, Tag = "Player", Position = FreePlace() };
        CharacterController controller = body.Add<CharacterController>();
        // Half the height, so that the node's position is at the feet.
        controller.Center = new V3(0, 0.95f, 0);
        controller.Height = 1.9f;

        Node hips = Bone("Hips", body, 0, 1, 0), spine = Bone("Spine", hips, 0, 0.15f, 0), chest = Bone("Chest", spine, 0, 0.2f, 0), neck = Bone("Neck", chest, 0, 0.25f, 0);
        Hurt(Bone("Head", neck, 0, 0.12f, 0), 0.13f, 0.26f);
        Hurt(chest, 0.2f, 0.45f);
        Hurt(spine, 0.18f, 0.4f);
        Hurt(hips, 0.18f, 0.36f);
        // The sign mirrors the limbs. Four capsules on each side and four in the middle make
        // twelve; the controller is the thirteenth collider.
        foreach (int side in (int[])[-1, 1])
        {
            Node arm = Bone("UpperArm", Bone("Shoulder", chest, side * 0.1f, 0.2f, 0), side * 0.12f, 0, 0), lower = Bone("LowerArm", arm, side * 0.28f, 0, 0), hand = Bone("Hand", lower, side * 0.26f, 0, 0);
            Node leg = Bone("UpperLeg", hips, side * 0.1f, 0, 0), shin = Bone("LowerLeg", leg, 0, -0.45f, 0), foot = Bone("Foot", shin, 0, -0.43f, 0);
            Hurt(arm, 0.06f, 0.3f);
            Hurt(lower, 0.05f, 0.28f);
            Hurt(leg, 0.09f, 0.45f);
            Hurt(shin, 0.07f, 0.45f);
            Bone("Toes", foot, 0, 0, 0.15f);
            for (int finger = 0; finger < 5; finger++)
                Bone("Finger3", Bone("Finger2", Bone("Finger1", hand, side * 0.08f, 0, 0.02f * finger), side * 0.03f, 0, 0), side * 0.02f, 0, 0);
        }
        return controller;
    }

    static Node Bone(string name, Node parent, float x, float y, float z) =>
        new(name, parent) { Layer = HurtLayer, LocalPosition = new V3(x, y, z) };

    static void Hurt(Node bone, float radius, float height)
    {
        CapsuleCollider c = bone.Add<CapsuleCollider>();
        c.IsTrigger = true;
        c.Radius = radius;
        c.Height = height;
    }
}
