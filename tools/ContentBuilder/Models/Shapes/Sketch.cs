using System.Runtime.InteropServices;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Draws a model piece by piece with a pen of colour and finish. Each piece is a closed solid with bevelled edges; at lower detail
/// the same strokes give fewer triangles. Lengths are metres, y is up, z the front.
/// </summary>
/// <param name="seed">Decides how colours vary from face to face.</param>
/// <param name="detail">0 is the finest level, 2 the coarsest.</param>
sealed partial class Sketch(int seed = 1, int detail = 0)
{
    readonly List<Corner> corners = [];
    M4 at = M4.Identity;
    int trims;
    uint faces = (uint)seed * 7919;

    internal int Detail => detail;

    /// <summary>What was drawn with a <see cref="Surface"/>.</summary>
    internal List<Solid> Solids { get; } = [];
    internal int TriangleCount => corners.Count / 3;

    /// <summary>Where it shines, and how brightly.</summary>
    internal List<(V3 At, float Strength)> Lamps { get; } = [];

    /// <summary>Where smoke rises or a fire burns, by the names of the templates below "Effect/Map".</summary>
    internal List<(V3 At, string Name)> Effects { get; } = [];

    /// <summary>Boxes that nobody can look through.</summary>
    internal List<Occluder> Occluders { get; } = [];

    // The pen.
    internal Rgba Color = Rgba.White;
    internal Finish Finish;

    /// <summary>How far the brightness of faces differs, as a share.</summary>
    internal float Vary = 0.04f;

    /// <summary>The following faces keep even their bluntest edges, as split stone does.</summary>
    internal bool Crisp;

    /// <summary>The material of leaves, flags and other sheets that are seen from both sides.</summary>
    internal const int Sheets = 1;

    /// <summary>Which material the following pieces get: 0 for solid things.</summary>
    internal int Part;

    /// <summary>Which bones move the following pieces.</summary>
    internal BoneUse Bones;

    /// <summary>Chooses the bones of each corner by its place in the finished model, in place of <see cref="Bones"/>.</summary>
    internal Func<V3, BoneUse>? BonesAt;

    /// <summary>
    /// The physics material of the following pieces: each becomes a solid that is hit where it is seen. Without one they are trimmings, and one
    /// passes through.
    /// </summary>
    internal string Surface = "";

    /// <summary>Bends what is drawn, before it is placed.</summary>
    internal Func<V3, V3>? Bend;

    /// <summary>Chooses the colour for the following pieces.</summary>
    internal Sketch Paint(int rgb, float gloss = 0, float glow = 0, float translucency = 0, float wind = 0)
    {
        Color = Rgba.Hex(rgb);
        Finish = Finish.Of(wind, translucency, glow, gloss);
        return this;
    }

    /// <summary>Draws something at another place, turned and scaled; a negative scale mirrors it.</summary>
    internal void In(V3 place, V3 euler, V3 scale, Action draw) => In(M4.Place(place, SimMath.Euler(euler), scale), draw);

    internal void In(in M4 place, Action draw)
    {
        M4 before = at;
        at = place * before;
        draw();
        at = before;
    }

    /// <summary>Lights up what stands near a place.</summary>
    internal void Shine(V3 place, float strength) => Lamps.Add((at.Point(place), strength));

    /// <summary>Where loot may lie.</summary>
    internal List<Find> Finds { get; } = [];

    /// <summary>A place for an item, or for a chest that is opened from its front, which looks along <paramref name="yaw"/>.</summary>
    internal void Find(V3 place, float yaw = 0, bool isChest = false) =>
        Finds.Add(new Find(at.Point(place), Heading(SimMath.Euler(0, yaw, 0) * V3.UnitZ), isChest));

    /// <summary>Where doors hang that open by themselves.</summary>
    internal List<Doorway> Doorways { get; } = [];

    /// <summary>A door whose way out is z.</summary>
    internal void Doorway(V3 sill, int color) => Doorways.Add(new Doorway(at.Point(sill), Heading(V3.UnitZ), color));

    /// <summary>The yaw in the finished model of a direction as seen from here.</summary>
    float Heading(V3 ahead) => SimMath.Atan2(at.Direction(ahead).X, at.Direction(ahead).Z) * SimMath.Degrees;

    internal void Emit(V3 place, string effect) => Effects.Add((at.Point(place), effect));

    /// <summary>Where the present origin lies in the finished model.</summary>
    internal V3 Origin => at.Translation;

    /// <summary>A box that one runs into and that others draw, to within a hand's breadth.</summary>
    internal void Hit(V3 center, V3 size) => NoteBox(center, size);

    /// <summary>What is drawn fills all of this box, so that nothing behind it is seen.</summary>
    internal void Hide(V3 center, V3 size)
    {
        (V3 place, Q turn, V3 whole) = Placed(center, size);
        Occluders.Add(new Occluder { Center = place, Turn = turn, Half = whole / 2 });
    }

    /// <summary>Draws something that one passes through, whatever it is made of. Afterwards the pen is as before.</summary>
    internal void Trim(Action draw)
    {
        (Rgba color, Finish finish, float vary, string surface, int part, bool crisp) = (Color, Finish, Vary, Surface, Part, Crisp);
        trims++;
        draw();
        trims--;
        (Color, Finish, Vary, Surface, Part, Crisp) = (color, finish, vary, surface, part, crisp);
    }

    internal void In(V3 place, float yaw, Action draw) => In(place, new V3(0, yaw, 0), V3.One, draw);
    internal void In(V3 place, V3 euler, Action draw) => In(place, euler, V3.One, draw);

    /// <summary>Draws something once on each side of x = 0.</summary>
    internal void Mirrored(Action draw)
    {
        draw();
        In(default, default, new V3(-1, 1, 1), draw);
    }

    /// <summary>A triangle; seen from outside its corners run clockwise.</summary>
    internal void Triangle(V3 a, V3 b, V3 c) => Face([a, b, c], Shade());

    /// <summary>A flat face with four corners; seen from outside they run clockwise.</summary>
    internal void Quad(V3 a, V3 b, V3 c, V3 d) => Face([a, b, c, d], Shade());

    /// <summary>A flat mark painted on something whose outside looks along <paramref name="outside"/>.</summary>
    internal void Mark(V3 outside, params ReadOnlySpan<V3> outline) => Face(outline[0] - outside, outline);

    /// <summary>An upright rectangle that looks along z.</summary>
    internal void Panel(float x0, float y0, float x1, float y1, float z) => Mark(V3.UnitZ, new(x0, y0, z), new(x1, y0, z), new(x1, y1, z), new(x0, y1, z));

    /// <summary>Something flat on a wall that looks along z. It has edges only at the finest level.</summary>
    internal void Board(float x0, float y0, float x1, float y1, float z, float thickness)
    {
        if (detail == 0)
            Block(new V3(x0, y0, z - thickness), new V3(x1, y1, z), 0);
        else
            Panel(x0, y0, x1, y1, z);
    }

    /// <summary>A triangle with a colour for each corner, seen from the side of <paramref name="outside"/>.</summary>
    internal void Blend(V3 outside, V3 a, V3 b, V3 c, Func<V3, Rgba> colorAt)
    {
        int first = TriangleCount;
        Mark(outside, a, b, c);
        Recolor(first, (place, _, _) => colorAt(place));
    }

    /// <summary>A flat face of a convex piece, whose inside tells where its front is.</summary>
    internal void Face(V3 inside, params ReadOnlySpan<V3> outline)
    {
        Span<V3> points = stackalloc V3[outline.Length];
        outline.CopyTo(points);
        V3 normal = SimMath.Cross(points[1] - points[0], points[2] - points[0]);
        if (points.Length > 3)
            normal += SimMath.Cross(points[2] - points[0], points[3] - points[0]);
        if (SimMath.Dot(normal, points[0] - inside) < 0)
            points.Reverse();
        Face(points, Shade());
    }

    /// <summary>A triangle whose normals are given: leaves take those of the whole crown.</summary>
    internal void Leaf(V3 a, V3 b, V3 c, V3 normal, Rgba color)
    {
        foreach (V3 p in (ReadOnlySpan<V3>)[a, b, c])
            corners.Add(new Corner { Place = Placed(p), Normal = SimMath.Normalize(at.Direction(normal)), Color = color, Finish = Finish, Part = Part, Bones = Bones, IsKept = true });
    }

    /// <summary>Changes the colours of what was drawn since <paramref name="first"/> triangles, by place and normal in the finished model.</summary>
    internal void Recolor(int first, Func<V3, V3, Rgba, Rgba> change)
    {
        foreach (ref Corner c in CollectionsMarshal.AsSpan(corners)[(first * 3)..])
            c.Color = change(c.Place, c.Normal, c.Color);
    }

    /// <summary>Adds a finished mesh at the present place.</summary>
    internal void Add(Mesh mesh)
    {
        for (int part = 0; part < mesh.Parts; part++)
        {
            int[] triangles = mesh.Triangles(part);
            for (int i = 0; i < triangles.Length; i += 3)
            {
                bool mirrored = IsMirrored;
                for (int k = 0; k < 3; k++)
                {
                    int v = triangles[i + (mirrored ? 2 - k : k)];
                    corners.Add(new Corner
                    {
                        Place = Placed(mesh.Vertices[v]),
                        Normal = SimMath.Normalize(at.Direction(mesh.Normals[v])),
                        Color = mesh.Colors[v],
                        Finish = mesh.Finishes[v],
                        Part = part,
                        IsKept = true,
                    });
                }
            }
        }
    }

    /// <summary>Adds all that another one has drawn.</summary>
    internal void Add(Sketch other, V3 place)
    {
        foreach (Corner c in other.corners)
            corners.Add(c with { Place = c.Place + place });
    }

    /// <summary>Smooths edges below an angle and gives the mesh.</summary>
    internal Mesh ToMesh(string name, float smooth = 38)
    {
        Span<Corner> all = CollectionsMarshal.AsSpan(corners);
        Smoothing.Run(all, smooth);
        return MeshWelder.Weld(name, all, BonesAt is not null || Bones != default);
    }

    internal bool IsMirrored
    {
        get
        {
            V3 x = at.Direction(V3.UnitX), y = at.Direction(V3.UnitY), z = at.Direction(V3.UnitZ);
            return SimMath.Dot(SimMath.Cross(x, y), z) < 0;
        }
    }

    /// <summary>Makes a solid of what was drawn since a triangle.</summary>
    void NoteSolid(int first)
    {
        if (trims > 0 || Surface.Length == 0 || corners.Count == first * 3)
            return;
        Span<Corner> drawn = CollectionsMarshal.AsSpan(corners)[(first * 3)..];
        V3 low = drawn[0].Place, high = low;
        foreach (ref readonly Corner c in drawn)
            (low, high) = (V3.Min(low, c.Place), V3.Max(high, c.Place));
        V3 middle = (low + high) / 2;
        var places = new Dictionary<V3, int>();
        int[] triangles = new int[drawn.Length];
        for (int i = 0; i < triangles.Length; i++)
        {
            V3 p = drawn[i].Place - middle;
            if (!places.TryGetValue(p, out triangles[i]))
                places[p] = triangles[i] = places.Count;
        }
        var mesh = new Mesh { Vertices = [.. places.Keys] };
        mesh.SetTriangles(0, triangles);
        Solids.Add(new Solid(Surface, middle, Q.Identity, V3.One, mesh));
    }

    void NoteBox(V3 center, V3 size)
    {
        if (trims > 0 || Surface.Length == 0)
            return;
        (V3 place, Q turn, V3 whole) = Placed(center, size);
        Solids.Add(new Solid(Surface, place, turn, whole, null));
    }

    (V3 Place, Q Turn, V3 Size) Placed(V3 center, V3 size)
    {
        V3 x = at.Direction(V3.UnitX), y = at.Direction(V3.UnitY), z = at.Direction(V3.UnitZ);
        V3 scale = new(SimMath.Length(x), SimMath.Length(y), SimMath.Length(z));
        // A box looks the same from both sides, so a mirrored one is simply turned.
        V3 up = y / scale.Y, ahead = z / scale.Z;
        return (at.Point(center), SimMath.FromAxes(SimMath.Cross(up, ahead), up, ahead), V3.Abs(size) * scale);
    }

    /// <summary>Where a point lies in the finished model.</summary>
    internal V3 Placed(V3 p) => at.Point(Bend is null ? p : Bend(p));

    /// <summary>The brightness of the next face.</summary>
    float Shade() => 1 + Vary * ((Dice.Scramble(++faces) >> 8) * (2f / (1 << 24)) - 1);

    /// <summary>Neighbouring faces that shall look like one piece pass the same brightness.</summary>
    void Face(ReadOnlySpan<V3> outline, float shade)
    {
        Span<V3> p = stackalloc V3[outline.Length];
        for (int i = 0; i < p.Length; i++)
            p[i] = Placed(outline[i]);
        if (IsMirrored)
            p.Reverse();
        V3 whole = default;
        for (int i = 2; i < p.Length; i++)
            whole += SimMath.Cross(p[i - 1] - p[0], p[i] - p[0]);
        V3 normal = SimMath.Unit(whole);
        if (normal == default)
            return;
        Rgba color = Color.Times(shade);
        for (int i = 2; i < p.Length; i++)
        {
            if (SimMath.LengthSquared(SimMath.Cross(p[i - 1] - p[0], p[i] - p[0])) < 1e-14f)
                continue;
            foreach (V3 place in (ReadOnlySpan<V3>)[p[0], p[i - 1], p[i]])
                corners.Add(new Corner { Place = place, Normal = normal, Color = color, Finish = Finish, Part = Part, Bones = BonesAt?.Invoke(place) ?? Bones, IsKept = Crisp });
        }
    }
}
