namespace LastCamp.Bench;

/// <summary>
/// A large map with a hundred characters: ground of 1024 x 1024 m with 10,000 fixed colliders,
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

    readonly Island island;
    readonly Dice dice = new(11);
    readonly V3[] headings = new V3[Characters];
    readonly int[] framesStill = new int[Characters];

    public Crowd(bool withBodies = true)
    {
        Peer = new Peer();
        using (Peer.Enter())
        {
            island = new Island(Fixed);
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
    public Terrain Ground => island.Terrain;
    public List<CharacterController> Bodies { get; } = [];

    public void Dispose() => Peer.Dispose();

    /// <summary>A place in or near one of the towns, on the ground, perhaps inside a house.</summary>
    public V3 TownPlace(Dice d)
    {
        V3 town = island.Places[(int)(d.Next() % island.Places.Count)];
        float x = town.X + d.Range(-50, 50), z = town.Z + d.Range(-50, 50);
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
            if (SimMath.Distance(before, after) > 0.15f && after.X is > 5 and < Size - 5 && after.Z is > 5 and < Size - 5)
            {
                framesStill[i] = 0;
                continue;
            }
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
            V3 p = TownPlace(dice) + new V3(0, 0.5f, 0);
            // Stones are hollow, so the sky decides who stands in one.
            if (!Physics.Sphere(p + new V3(0, 20, 0), 0.4f, new V3(0, -1, 0), out _, 19.5f, Scenery))
                return p;
        }
    }

    CharacterController MakeBody(int number)
    {
        Node body = new($"Character {number}") { Layer = 11, Tag = "Player", Position = FreePlace() };
        CharacterController controller = body.Add<CharacterController>();
        controller.Center = new V3(0, 0.95f, 0);
        controller.Height = 1.9f;

        Node hips = Bone("Hips", body, 0, 1, 0), spine = Bone("Spine", hips, 0, 0.15f, 0), chest = Bone("Chest", spine, 0, 0.2f, 0), neck = Bone("Neck", chest, 0, 0.25f, 0);
        Hurt(Bone("Head", neck, 0, 0.12f, 0), 0.13f, 0.26f);
        Hurt(chest, 0.2f, 0.45f);
        Hurt(spine, 0.18f, 0.4f);
        Hurt(hips, 0.18f, 0.36f);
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
