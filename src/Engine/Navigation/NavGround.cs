/*
 * Holds one map's polygons at their place in the world and finds the ground nearest to a point.
 * The constructor boxes each polygon for the tree; Nearest has the tree offer polygons to
 * NearestPolygon, which measures them with Clamp and keeps the closest. Unless the map is moved,
 * the arrays are those of the NavData itself, so they must not be written to.
 */
using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

/// <summary>Walkable ground that was added to the world: answers for one map.</summary>
sealed partial class NavGround
{
    readonly PhysicsWorld world = Peer.Current.Get<PhysicsWorld>();
    readonly int[] firsts, firstLinks, parts;
    readonly V3[] corners;
    readonly NavLink[] links;
    readonly byte[] onTerrain;
    readonly BoxTree tree = new();

    public NavGround(NavData data, V3 pos, Q rot)
    {
        firsts = data.Firsts;
        firstLinks = data.FirstLinks;
        parts = data.Parts;
        onTerrain = data.OnTerrain;
        corners = data.Corners;
        links = data.Links;
        bool moved = pos != default || rot != Q.Identity;
        if (moved)
        {
            V3 Put(V3 p) => pos + rot * p;
            corners = Array.ConvertAll(corners, Put);
            links = Array.ConvertAll(links, l => new NavLink { To = l.To, Left = Put(l.Left), Right = Put(l.Right) });
        }

        Extent[] boxes = new Extent[parts.Length];
        int[] all = new int[parts.Length];
        for (int q = 0; q < parts.Length; q++)
        {
            all[q] = q;
            boxes[q] = Extent.None;
            for (int i = firsts[q]; i < firsts[q + 1]; i++)
                boxes[q].Add(corners[i]);
            // Terrain may bulge past the corners; a box around the corners alone could hide such a
            // polygon from a search by height.
            boxes[q].Min.Y = MathF.Min(boxes[q].Min.Y, data.Heights[q].X + pos.Y);
            boxes[q].Max.Y = MathF.Max(boxes[q].Max.Y, data.Heights[q].Y + pos.Y);
        }
        tree.Build(boxes, all, moves: false);
        // A new node's 0 counts as not reached, since the first search has the number 2.
        nodes = new SearchNode[parts.Length];
    }

    /// <summary>The polygon nearest to a point, or -1; of one connected part only, if asked for.</summary>
    public int Nearest(V3 p, float max, out V3 on, int part = -1)
    {
        NearestPolygon nearest = new() { Ground = this, P = p, Part = part, Polygon = -1 };
        // Distances are compared squared. When nothing lies within max, the result is -1 and on is
        // left at its default.
        float best = max * max;
        tree.Near(p, ref best, ref nearest);
        on = nearest.On;
        return nearest.Polygon;
    }

    struct NearestPolygon : INearVisitor
    {
        public NavGround Ground;
        public V3 P, On;
        public int Part, Polygon;

        public void Meet(int item, ref float best)
        {
            if (Part >= 0 && Ground.parts[item] != Part)
                return;
            V3 on = Ground.Clamp(item, P);
            float d = SimMath.DistanceSquared(on, P);
            // Ties go to the lower number, so the order in which the tree offers polygons does not
            // matter.
            if (d > best || (d == best && Polygon >= 0 && Polygon < item))
                return;
            best = d;
            Polygon = item;
            On = on;
        }
    }

    /// <summary>Above 0 when p lies to the left of the line from a to b, seen from above with z up.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static float Side(V3 a, V3 b, V3 p) => (b.X - a.X) * (p.Z - a.Z) - (b.Z - a.Z) * (p.X - a.X);

    /// <summary>The point of a polygon that is nearest on the map, at the ground's height.</summary>
    V3 Clamp(int polygon, V3 p)
    {
        int end = firsts[polygon + 1];
        bool inside = true;
        float best = float.MaxValue;
        V3 on = p, a = corners[end - 1];
        for (int i = firsts[polygon]; i < end; i++)
        {
            V3 b = corners[i];
            // Only a side that p lies outside of can hold the nearest point. Such a side has some
            // length, else Side would be 0, so t does not divide by 0. From (0, 0) to (4, 0) with
            // p at (1, -2), Side is -8 and t is 0.25.
            if (Side(a, b, p) < 0)
            {
                inside = false;
                float x = b.X - a.X, z = b.Z - a.Z;
                float t = Math.Clamp(((p.X - a.X) * x + (p.Z - a.Z) * z) / (x * x + z * z), 0, 1);
                V3 q = new(a.X + x * t, a.Y + (b.Y - a.Y) * t, a.Z + z * t);
                float d = (q.X - p.X) * (q.X - p.X) + (q.Z - p.Z) * (q.Z - p.Z);
                if (d < best)
                {
                    best = d;
                    on = q;
                }
            }
            a = b;
        }
        if (onTerrain[polygon] != 0 && world.TerrainHeight(on, -1, out float height))
            on.Y = height;
        else if (inside)
            on.Y = HeightIn(polygon, p);
        return on;
    }

    /// <summary>
    /// Cuts the polygon into triangles that fan out from its first corner, and weighs the heights
    /// of the one under p.
    /// </summary>
    float HeightIn(int polygon, V3 p)
    {
        int first = firsts[polygon], end = firsts[polygon + 1];
        V3 a = corners[first];
        for (int i = first + 1; i < end - 1; i++)
        {
            V3 b = corners[i], c = corners[i + 1];
            float whole = Side(a, b, c);
            // A p to the left of the line from a to c belongs to a later triangle; the last one
            // takes p even if it lies a hair outside.
            if (whole <= 0 || (Side(a, c, p) > 1e-4f && i < end - 2))
                continue;
            // With a, b, c at (0, 0), (4, 0), (4, 4) and p at (3, 1), whole is 16, b weighs 8/16
            // and c 4/16; heights of 0, 2 and 4 give 2.
            return a.Y + (b.Y - a.Y) * (Side(a, p, c) / whole) + (c.Y - a.Y) * (Side(a, b, p) / whole);
        }
        return a.Y;
    }
}
