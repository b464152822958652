/*
 * Collects coloured triangles from simple shapes and turns them into one mesh. Color, Finish and
 * At act on whatever is added after they are set. Boxes, tubes and lumps all end in Triangle,
 * which places each triangle, turns it outwards and gives it a flat normal, while Leaves writes
 * its own soft normals. ToMesh then joins equal corners. The seed and the order of calls decide
 * the shades and the leaves.
 */
namespace LastCamp.Bench;

/// <summary>Puts simple solids together to a mesh: bevelled boxes, tubes, lumps and leaves.</summary>
sealed class Shaper(int seed = 1)
{
    /// <summary>
    /// These four lists grow together, one entry per corner, and three entries in a row are a
    /// triangle.
    /// </summary>
    readonly List<V3> places = [], normals = [];
    readonly List<Rgba> colors = [];
    readonly List<Finish> finishes = [];
    readonly Random random = new(seed);

    /// <summary>The colour and finish of what comes next.</summary>
    public Rgba Color { get; set; } = Rgba.White;
    public Finish Finish { get; set; }

    /// <summary>Where what comes next stands.</summary>
    public M4 At { get; set; } = M4.Identity;

    public int Triangles => places.Count / 3;

    public float Unit() => (float)random.NextDouble();
    public float Around(float v) => (Unit() * 2 - 1) * v;

    /// <summary>
    /// Replaces the whole finish, also the wind and translucency that Leaves leaves behind.
    /// </summary>
    public Shaper Paint(int color, float gloss = 0, float glow = 0)
    {
        Color = Rgba.Hex(color);
        Finish = Finish.Of(gloss: gloss, glow: glow);
        return this;
    }

    /// <summary>A triangle that faces away from a point, with its own shade of the colour.</summary>
    public void Triangle(V3 a, V3 b, V3 c, V3 inside, float shade = 1)
    {
        (a, b, c, inside) = (At.Point(a), At.Point(b), At.Point(c), At.Point(inside));
        // Taken after the move by At, so that the normal fits the placed triangle. One without
        // area has no normal and is dropped, as happens at the tip of a tube whose thin is 0.
        V3 n = SimMath.UnitNormal(a, b, c);
        if (n == default)
            return;
        // If the normal points towards the inside, two corners are swapped and the normal is
        // reversed with them. Callers need not mind the order of corners, only name a point behind
        // the face.
        if (SimMath.Dot(n, (a + b + c) / 3 - inside) < 0)
            (b, c, n) = (c, b, -n);
        foreach (V3 p in (ReadOnlySpan<V3>)[a, b, c])
        {
            places.Add(p);
            normals.Add(n);
            colors.Add(Color.Times(shade));
            finishes.Add(Finish);
        }
    }

    public void Quad(V3 a, V3 b, V3 c, V3 d, V3 inside)
    {
        // One shade for both halves, or the diagonal would show. The corners must go round the
        // edge in order.
        float shade = 1 + Around(0.04f);
        Triangle(a, b, c, inside, shade);
        Triangle(a, c, d, inside, shade);
    }

    /// <summary>A box whose edges catch the light; without a bevel it has 12 triangles, with one 44.</summary>
    public void Box(V3 center, V3 size, float bevel = 0)
    {
        V3 h = size / 2;
        // Stays below the smallest half, so that the faces keep some width: a box 0.1 thick gets
        // at most 0.045.
        float b = MathF.Min(bevel, MathF.Min(h.X, MathF.Min(h.Y, h.Z)) * 0.9f);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            for (int axis = 0; axis < 3; axis++)
                Quad(Corner(axis, s, -1, -1), Corner(axis, s, 1, -1), Corner(axis, s, 1, 1), Corner(axis, s, -1, 1), center);
            if (b <= 0)
                continue;
            foreach (int t in (ReadOnlySpan<int>)[-1, 1])
            {
                for (int axis = 0; axis < 3; axis++)
                {
                    int next = (axis + 1) % 3;
                    // The strip between two neighbouring faces, from the edge of one to the edge
                    // of the other. There are twelve of them, and eight corner triangles close the
                    // gaps between.
                    Quad(Face(axis, axis, s, t, -1), Face(axis, axis, s, t, 1), Face(next, axis, s, t, 1), Face(next, axis, s, t, -1), center);
                }
                foreach (int u in (ReadOnlySpan<int>)[-1, 1])
                    Triangle(Face(0, 0, s, t, u), Face(1, 0, s, t, u), Face(2, 0, s, t, u), center);
            }
        }

        V3 Corner(int axis, int s, int t, int u) => Face(axis, axis, s, t, u);

        // The corner with signs s, t, u along three axes from one on, drawn in except along the face's own axis.
        V3 Face(int face, int from, int s, int t, int u)
        {
            // The signs are given from an axis on and wrap round: with from = 2, s is for Z, t for
            // X and u for Y. On a box of size 2 with bevel 0.1, the corner of the X face is at (1,
            // 0.9, 0.9).
            Span<float> sign = stackalloc float[3];
            sign[from] = s;
            sign[(from + 1) % 3] = t;
            sign[(from + 2) % 3] = u;
            V3 inner = h - new V3(b);
            return center + new V3(sign[0] * (face == 0 ? h.X : inner.X), sign[1] * (face == 1 ? h.Y : inner.Y), sign[2] * (face == 2 ? h.Z : inner.Z));
        }
    }

    /// <summary>A straight tube that may get thinner.</summary>
    public void Tube(V3 from, V3 to, float thick, float thin, int sides)
    {
        // The second direction must not be parallel to the tube, or the cross product vanishes; so
        // steep tubes use X and others Y. The two ends must differ.
        V3 along = SimMath.Normalize(to - from), side = SimMath.Normalize(SimMath.Cross(MathF.Abs(along.Y) > 0.8f ? V3.UnitX : V3.UnitY, along)), up = SimMath.Cross(along, side);
        for (int i = 0; i < sides; i++)
        {
            V3 a = Round(i), b = Round(i + 1);
            Quad(from + a * thick, from + b * thick, to + b * thin, to + a * thin, (from + to) / 2);
            // Each cap names the other end as its inside and so faces outwards. A side costs four
            // triangles, caps included.
            Triangle(from + a * thick, from + b * thick, from, to);
            Triangle(to + a * thin, to + b * thin, to, from);
        }

        V3 Round(int i) => side * SimMath.Cos(i * MathF.Tau / sides) + up * SimMath.Sin(i * MathF.Tau / sides);
    }

    /// <summary>A round lump with facets; 20 triangles, four times as many with each step of fineness.</summary>
    public void Lump(V3 center, V3 size, int fineness, Func<V3, float>? form = null)
    {
        // The twelve corners of an icosahedron, not yet of length 1; Split sees to that.
        ReadOnlySpan<V3> p = [new(-1, 1.618f, 0), new(1, 1.618f, 0), new(-1, -1.618f, 0), new(1, -1.618f, 0), new(0, -1, 1.618f), new(0, 1, 1.618f),
            new(0, -1, -1.618f), new(0, 1, -1.618f), new(1.618f, 0, -1), new(1.618f, 0, 1), new(-1.618f, 0, -1), new(-1.618f, 0, 1)];
        ReadOnlySpan<byte> faces = [0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11, 1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
            3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9, 4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1];
        for (int i = 0; i < faces.Length; i += 3)
            Split(p[faces[i]], p[faces[i + 1]], p[faces[i + 2]], fineness);

        void Split(V3 a, V3 b, V3 c, int left)
        {
            (a, b, c) = (SimMath.Normalize(a), SimMath.Normalize(b), SimMath.Normalize(c));
            if (left == 0)
            {
                Triangle(Out(a), Out(b), Out(c), center, 1 + Around(0.05f));
                return;
            }
            // The sums need no halving, because the next call brings them to length 1. Fineness
            // must not be negative, as only 0 ends the descent.
            V3 ab = a + b, bc = b + c, ca = c + a;
            Split(a, ab, ca, left - 1);
            Split(ab, b, bc, left - 1);
            Split(ca, bc, c, left - 1);
            Split(ab, bc, ca, left - 1);
        }

        // Size is measured from the center here, so a lump is twice as wide as a box of the same
        // size. Neighbours work out shared corners separately, so form must give the same answer
        // for the same direction, or gaps open.
        V3 Out(V3 d) => center + d * size * (form?.Invoke(d) ?? 1);
    }

    /// <summary>Leaves on the outside of a crown; they share its light, so that it stays one soft shape.</summary>
    public void Leaves(V3 center, V3 size, int count, float length, V3 crown, Rgba dark, Rgba light)
    {
        Finish = Finish.Of(wind: 0.35f, translucency: 0.75f);
        for (int i = 0; i < count; i++)
        {
            // The small lift keeps a draw of three zeros from having no direction.
            V3 d = SimMath.Normalize(new V3(Around(1), Around(1), Around(1)) + new V3(0, 0.001f, 0));
            V3 at = center + d * size * (0.9f + 0.22f * Unit()), wild = new(Around(0.5f), Around(0.5f), Around(0.5f));
            V3 facing = SimMath.Normalize(d + wild), across = SimMath.Normalize(SimMath.Cross(facing, wild + new V3(0.1f, 0.7f, 0.2f))), along = SimMath.Cross(facing, across);
            float l = length * (0.7f + 0.6f * Unit());
            // Mostly the direction from the crown's middle, not the leaf's own plane, with a
            // little lift upwards.
            V3 soft = SimMath.Normalize(SimMath.Normalize(at - crown) * 0.6f + d * 0.6f + new V3(0, 0.15f, 0));
            // From 1.5 m below the crown's middle to 1.5 m above, the colour goes from dark to
            // light; chance adds up to a quarter.
            Rgba color = Rgba.Mix(dark, light, SimMath.Clamp01((at.Y - crown.Y) / 3 + 0.5f) * 0.75f + 0.25f * Unit());
            // Two triangles make a kite, 2.1 l long and 1.1 l wide.
            Leaf(at - along * l, at + across * l * 0.55f, at + along * l * 1.1f);
            Leaf(at - along * l, at + along * l * 1.1f, at - across * l * 0.55f);

            void Leaf(V3 a, V3 b, V3 c)
            {
                foreach (V3 p in (ReadOnlySpan<V3>)[a, b, c])
                {
                    places.Add(At.Point(p));
                    normals.Add(soft);
                    colors.Add(color);
                    finishes.Add(Finish);
                }
            }
        }
    }

    public Mesh ToMesh(string name)
    {
        Dictionary<(V3, V3, Rgba, Finish), int> known = [];
        List<V3> corner = [], normal = [];
        List<Rgba> color = [];
        List<Finish> finish = [];
        int[] triangles = new int[places.Count];
        for (int i = 0; i < places.Count; i++)
        {
            // Corners are joined only if place, normal, colour and finish are all equal, so edges
            // between facets stay sharp. A quad whose halves agree needs four corners instead of
            // six.
            if (!known.TryGetValue((places[i], normals[i], colors[i], finishes[i]), out int at))
            {
                // The count before adding is the index the new corner is about to get.
                at = known[(places[i], normals[i], colors[i], finishes[i])] = corner.Count;
                corner.Add(places[i]);
                normal.Add(normals[i]);
                color.Add(colors[i]);
                finish.Add(finishes[i]);
            }
            triangles[i] = at;
        }
        var mesh = new Mesh { Name = name, Vertices = [.. corner], Normals = [.. normal], Colors = [.. color], Finishes = [.. finish] };
        mesh.SetTriangles(0, triangles);
        return mesh;
    }
}
