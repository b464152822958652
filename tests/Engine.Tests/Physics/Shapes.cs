/*
 * Builds the nodes, colliders and meshes that the tests put into their scenes. The collider
 * methods begin with On, which makes a placed node, and then add one collider and set its shape,
 * so a call leaves a live collider in the entered peer. Sheet and Stone only make meshes, which
 * Triangles can bring into the scene.
 */
namespace LastCamp.Engine.Tests;

/// <summary>Puts colliders where a test needs them.</summary>
static class Put
{
    public const int Solid = 13;

    public static BoxCollider Box(V3 at, V3 size, V3 euler = default, int layer = Solid, bool still = true)
    {
        BoxCollider c = On(at, euler, layer, still).Add<BoxCollider>();
        c.Size = size;
        return c;
    }

    public static SphereCollider Ball(V3 at, float radius, int layer = Solid, bool still = true)
    {
        SphereCollider c = On(at, default, layer, still).Add<SphereCollider>();
        c.Radius = radius;
        return c;
    }

    public static CapsuleCollider Rod(V3 at, float radius, float height, int axis = 1, V3 euler = default, int layer = Solid, bool still = true)
    {
        CapsuleCollider c = On(at, euler, layer, still).Add<CapsuleCollider>();
        c.Radius = radius;
        c.Height = height;
        c.Axis = axis;
        return c;
    }

    public static MeshCollider Triangles(Mesh mesh, V3 at, V3 euler = default, int layer = Solid, bool still = true)
    {
        MeshCollider c = On(at, euler, layer, still).Add<MeshCollider>();
        c.Mesh = mesh;
        return c;
    }

    /// <summary>Ground with a height for each whole metre; <paramref name="height"/> lies between -50 and 50.</summary>
    public static TerrainCollider Ground(int cells, Func<int, int, float> height, Func<int, int, bool>? hole = null)
    {
        ushort[] heights = new ushort[(cells + 1) * (cells + 1)];
        // Heights belong to corners, cells + 1 a side, and are stored in 65535 steps over 100 m,
        // about 1.5 mm each: height 0 becomes 32767.5 and rounds to 32768. Holes belong to cells
        // instead.
        for (int i = 0; i < heights.Length; i++)
            heights[i] = (ushort)MathF.Round((height(i % (cells + 1), i / (cells + 1)) + 50) / 100 * 65535);
        bool[]? holes = hole is null ? null : [.. Enumerable.Range(0, cells * cells).Select(i => hole(i % cells, i / cells))];
        TerrainCollider c = On(default, default, 20, still: true).Add<TerrainCollider>();
        c.Terrain = new Terrain(cells, 1, -50, 50, heights, holes);
        return c;
    }

    /// <summary>A level square of two triangles, seen from above.</summary>
    public static Mesh Sheet(float size)
    {
        float h = size / 2;
        Mesh m = new() { Vertices = [new V3(-h, 0, -h), new V3(-h, 0, h), new V3(h, 0, h), new V3(h, 0, -h)] };
        // The corners run clockwise as seen from above, which makes the upper side the front.
        m.SetTriangles(0, [0, 1, 2, 0, 2, 3]);
        m.SetUV(0, [new V2(0, 0), new V2(0, 1), new V2(1, 1), new V2(1, 0)]);
        return m;
    }

    /// <summary>A closed stone of many triangles, about 2 m across.</summary>
    public static Mesh Stone(int around = 8, int rows = 5)
    {
        // Corners 0 and 1 are the poles; rows - 1 rings follow from index 2, the lowest first. The
        // defaults give 2 + 4 * 8 = 34 corners.
        List<V3> corners = [new V3(0, -1, 0), new V3(0, 1, 0)];
        for (int row = 1; row < rows; row++)
        {
            for (int i = 0; i < around; i++)
            {
                V3 d = SimMath.Euler(-90 + 180f * row / rows, 360f * i / around, 0) * new V3(0, 0, -1);
                // Each ring corner draws from Chance, so the shape depends on the seed, and
                // whatever draws next gets later numbers.
                corners.Add(d * Chance.Range(0.8f, 1.2f));
            }
        }
        List<int> sides = [];
        for (int i = 0; i < around; i++)
        {
            // next wraps to 0 so that the last side closes the seam. last is the first corner of
            // the top ring, 2 + 3 * 8 = 26 by default.
            int next = (i + 1) % around, last = 2 + (rows - 2) * around;
            sides.AddRange([0, 2 + next, 2 + i, 1, last + i, last + next]);
            for (int row = 0; row < rows - 2; row++)
            {
                int a = 2 + row * around + i, b = 2 + row * around + next, c = a + around, d = b + around;
                sides.AddRange([a, b, c, b, d, c]);
            }
        }
        Mesh m = new() { Vertices = [.. corners] };
        m.SetTriangles(0, [.. sides]);
        return m;
    }

    static Node On(V3 at, V3 euler, int layer, bool still) => new("Shape") { Position = at, Euler = euler, Layer = layer, Static = still };
}
