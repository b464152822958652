/*
 * Copies the corners of a mesh, scaled, into one flat array and builds a box tree over it once, in
 * the constructor. A triangle's number is its place in that array: the tree's items, Corners and
 * UVAt share this numbering. Searches arrive through Follow and Visit of the base class;
 * FollowTree and VisitTree wrap the caller's struct in an adapter that turns a number from the
 * tree into three corners.
 */
namespace LastCamp.Engine;

/// <summary>The triangles of a mesh at one scale, shared by all colliders that show it at that scale.</summary>
sealed class TriangleMesh : TriangleSurface
{
    readonly Mesh mesh;
    readonly Corner3[] triangles;
    readonly BoxTree tree = new();
    readonly bool isMirrored;

    struct Corner3
    {
        public V3 A, B, C;
    }

    public TriangleMesh(Mesh mesh, V3 scale)
    {
        this.mesh = mesh;
        V3[] corners = mesh.Vertices;
        List<Corner3> all = [];
        // A mirrored mesh would show its inside.
        isMirrored = scale.X * scale.Y * scale.Z < 0;
        for (int part = 0; part < mesh.Parts; part++)
        {
            int[] index = mesh.Triangles(part);
            // Indices left over at the end of a part make no triangle: seven give two.
            for (int i = 0; i + 2 < index.Length; i += 3)
            {
                // As uint a negative index becomes huge, so one comparison catches both ends of
                // the range. A single bad index drops the entire mesh and leaves an empty surface.
                if (Math.Max((uint)index[i], Math.Max((uint)index[i + 1], (uint)index[i + 2])) >= (uint)corners.Length)
                {
                    Log.Write(Level.Error, "A triangle has a corner that doesn't exist", mesh);
                    triangles = [];
                    return;
                }
                V3 a = corners[index[i]] * scale, b = corners[index[i + 1]] * scale, c = corners[index[i + 2]] * scale;
                all.Add(isMirrored ? new Corner3 { A = a, B = c, C = b } : new Corner3 { A = a, B = b, C = c });
            }
        }
        triangles = [.. all];

        Extent[] boxes = new Extent[triangles.Length];
        int[] items = new int[triangles.Length];
        Extent whole = Extent.None;
        for (int i = 0; i < triangles.Length; i++)
        {
            boxes[i] = Extent.Of(triangles[i].A, triangles[i].B, triangles[i].C);
            whole.Add(boxes[i]);
            items[i] = i;
        }
        // With nothing added, whole would still be Extent.None, so an empty mesh gets the default
        // extent instead.
        Extent = triangles.Length == 0 ? default : whole;
        tree.Build(boxes, items, moves: false);
    }

    public override Extent Extent { get; }

    public override bool IsEmpty => triangles.Length == 0;

    public override void Corners(int triangle, out V3 a, out V3 b, out V3 c)
    {
        ref Corner3 t = ref triangles[triangle];
        a = t.A;
        b = t.B;
        c = t.C;
    }

    /// <summary>The picture coordinate of a point on a triangle.</summary>
    public V2 UVAt(int triangle, V3 p)
    {
        // Parts lie one after another in the array, so their lengths are taken off until the
        // number falls inside one. Triangle 5 starts at index 15; after a part of 12 indices it is
        // index 3 of the next.
        V2[] uv = mesh.UV(0);
        int first = triangle * 3, part = 0;
        while (part < mesh.Parts && first >= mesh.Triangles(part).Length)
            first -= mesh.Triangles(part++).Length / 3 * 3;
        if (uv.Length < mesh.Vertices.Length || part == mesh.Parts)
            return default;

        int[] index = mesh.Triangles(part);
        ref Corner3 t = ref triangles[triangle];
        // Weights come from areas, and p must be in the scaled space of the stored corners. For A
        // (0,0,0), B (1,0,0), C (0,1,0) and p (0.25,0.5,0), b is 0.25, c is 0.5, and A keeps 0.25.
        V3 n = SimMath.Cross(t.B - t.A, t.C - t.A);
        float whole = SimMath.LengthSquared(n);
        // A triangle without area would divide by zero.
        if (whole == 0)
            return uv[index[first]];
        float b = SimMath.Dot(SimMath.Cross(p - t.A, t.C - t.A), n) / whole, c = SimMath.Dot(SimMath.Cross(t.B - t.A, p - t.A), n) / whole;
        // The corners of a mirrored mesh were swapped.
        if (isMirrored)
            (b, c) = (c, b);
        return uv[index[first]] * (1 - b - c) + uv[index[first + 1]] * b + uv[index[first + 2]] * c;
    }

    public void FollowTree<T>(V3 o, V3 d, float radius, float max, ref T path) where T : struct, ITrianglePath
    {
        // The adapter holds a copy of the struct, so it is copied back after the search; otherwise
        // the caller would never see the hit.
        Path<T> items = new() { Triangles = triangles, Inner = path };
        tree.Follow(o, d, radius, ref max, ref items);
        path = items.Inner;
    }

    public bool VisitTree<T>(in Extent box, ref T visitor) where T : struct, ITriangleVisitor
    {
        Visitor<T> items = new() { Triangles = triangles, Inner = visitor };
        bool ended = tree.Visit(box, ref items);
        visitor = items.Inner;
        return ended;
    }

    struct Path<T> : IPathVisitor where T : struct, ITrianglePath
    {
        public Corner3[] Triangles;
        public T Inner;

        public void Meet(int item, ref float max)
        {
            ref Corner3 t = ref Triangles[item];
            // max goes on by reference, so a hit shortens the rest of the tree search.
            Inner.Meet(item, t.A, t.B, t.C, ref max);
        }
    }

    struct Visitor<T> : IBoxVisitor where T : struct, ITriangleVisitor
    {
        public Corner3[] Triangles;
        public T Inner;

        public bool Meet(int item)
        {
            ref Corner3 t = ref Triangles[item];
            return Inner.Meet(item, t.A, t.B, t.C);
        }
    }
}
