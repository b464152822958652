/*
 * Answers what lies above, below and around a point of the map, from solids copied out of their
 * colliders once. The constructor splits them: height fields are asked directly, all others
 * through a box tree whose item numbers are indices into the solids array. Each query hands the
 * tree a visitor struct of its own that holds its input and result, so queries share only data
 * that is not written after construction. A full column takes both GroundAt and Cross, since
 * neither sees the other's surfaces.
 */
namespace LastCamp.Engine;

/// <summary>What a column of the map crosses: floors, ceilings and water, from below to above.</summary>
struct Surface
{
    public float Y;

    /// <summary>How steep it is: 1 faces up, -1 faces down.</summary>
    public float Up;
    public bool IsTerrain;
}

/// <summary>A still picture of colliders that several threads may ask at once.</summary>
sealed class NavScene
{
    const int Water = 1 << 4;

    readonly Solid[] solids;
    readonly Solid[] grounds;
    readonly BoxTree tree = new();

    public NavScene(IEnumerable<Collider> colliders)
    {
        List<Solid> still = [], terrains = [];
        Extent whole = Extent.None;
        foreach (Collider c in colliders)
        {
            Solid s = default;
            c.Fill(ref s);
            (s.Surface is HeightField ? terrains : still).Add(s);
            whole.Add(s.Extent);
        }
        solids = [.. still];
        grounds = [.. terrains];
        Extent = whole;

        Extent[] boxes = [.. solids.Select(static s => s.Extent)];
        int[] all = [.. Enumerable.Range(0, solids.Length)];
        tree.Build(boxes, all, moves: false);
    }

    public Extent Extent { get; }

    /// <summary>
    /// Goes by boxes alone and counts water too, so true only means that a closer look is needed.
    /// Terrain is not in the tree and doesn't count.
    /// </summary>
    public bool HasSolids(in Extent box)
    {
        AnySolid any = default;
        return tree.Visit(box, ref any);
    }

    /// <summary>The terrain's height at a point, and how steep its steepest triangle near there is.</summary>
    public bool GroundAt(float x, float z, out Surface surface)
    {
        // The first terrain without a hole here wins, in the order of the colliders. Terrains are
        // shifted by their place but not turned, so only the place is taken off and its height
        // added back.
        foreach (ref readonly Solid s in grounds.AsSpan())
        {
            HeightField field = (HeightField)s.Surface!;
            float u = x - s.Place.X, v = z - s.Place.Z;
            if (field.IsHole(u, v))
                continue;
            surface = new Surface { Y = s.Place.Y + field.HeightAt(u, v), Up = field.IsGentleAround(u, v) ? 1 : field.SteepnessAt(u, v), IsTerrain = true };
            return true;
        }
        surface = default;
        return false;
    }

    /// <summary>A range of heights, widened by the terrain's grid points in and around a box.</summary>
    public V2 GroundRange(in Extent box, V2 range)
    {
        // X is the lowest height and Y the highest. The range can only grow, and without terrain
        // it comes back unchanged.
        foreach (ref readonly Solid s in grounds.AsSpan())
        {
            V2 own = ((HeightField)s.Surface!).RangeIn(new Extent(box.Min - s.Place, box.Max - s.Place));
            range = new V2(MathF.Min(range.X, own.X + s.Place.Y), MathF.Max(range.Y, own.Y + s.Place.Y));
        }
        return range;
    }

    /// <summary>Adds all surfaces of solids that a vertical line crosses, and gives the height of water there, if any.</summary>
    public float Cross(float x, float z, List<Surface> into)
    {
        // Without water the level stays at float.MinValue, so a test for floors too deep under
        // water passes at any height. Surfaces are appended in the order of the visit, so the
        // caller clears and sorts the list.
        Column column = new() { Solids = solids, X = x, Z = z, Into = into, WaterLevel = float.MinValue };
        tree.Visit(new Extent(new V3(x, -1e6f, z), new V3(x, 1e6f, z)), ref column);
        return column.WaterLevel;
    }

    /// <summary>
    /// Tells whether a rod with round ends touches no solid; water and terrain don't block it. For
    /// a floor at 0, NavTile asks from 0.8 to 1.55 with radius 0.35, which covers 0.45 to 1.9.
    /// </summary>
    public bool IsFree(V3 low, V3 high, float radius)
    {
        Rod rod = new() { Solids = solids, Low = low, High = high, Radius = radius };
        return !tree.Visit(Extent.OfRod(low, high, radius), ref rod);
    }

    struct AnySolid : IBoxVisitor
    {
        public readonly bool Meet(int item) => true;
    }

    struct Rod : IBoxVisitor
    {
        public Solid[] Solids;
        public V3 Low, High;
        public float Radius;

        public readonly bool Meet(int item)
        {
            ref Solid s = ref Solids[item];
            return s.Layer != Water && s.MeetsRod(Low, High, Radius);
        }
    }

    struct Column : IBoxVisitor
    {
        public Solid[] Solids;
        public float X, Z, WaterLevel;
        public List<Surface> Into;

        public bool Meet(int item)
        {
            ref Solid s = ref Solids[item];
            Extent box = s.Extent;
            // Both rays start 1 beyond the box, so that they begin outside the solid.
            V3 top = new(X, box.Max.Y + 1, Z), bottom = new(X, box.Min.Y - 1, Z), down = new(0, -1, 0);
            if (s.Kind == SolidKind.Surface)
            {
                // A triangle surface may be crossed many times, so it gathers each crossing
                // instead of one way in and one way out.
                ColumnTriangles triangles = new() { Ray = new RayFrame(s.ToLocal(top), s.DirToLocal(down)), Top = top.Y, Into = Into, Water = float.MinValue, IsWater = s.Layer == Water };
                s.Surface!.Follow(s.ToLocal(top), s.DirToLocal(down), 0, top.Y - bottom.Y, ref triangles);
                WaterLevel = MathF.Max(WaterLevel, triangles.Water);
                return false;
            }

            // One ray from above finds the top and one from below the underside: a box from 0 to 3
            // is entered 1 below the start at 4 and left 1 above the start at -1. Hollows between
            // the two go unnoticed.
            float enter = s.Ray(top, down, Shapes.Miss, out _), leave = s.Ray(bottom, -down, Shapes.Miss, out _);
            if (enter == Shapes.Miss || leave == Shapes.Miss)
                return false;
            if (s.Layer == Water)
            {
                // Water adds no surfaces, only its top, and the highest water on the line counts.
                WaterLevel = MathF.Max(WaterLevel, top.Y - enter);
                return false;
            }
            Into.Add(new Surface { Y = top.Y - enter, Up = s.RayNormal(top, down, enter, -1).Y });
            Into.Add(new Surface { Y = bottom.Y + leave, Up = s.RayNormal(bottom, -down, leave, -1).Y });
            return false;
        }
    }

    struct ColumnTriangles : ITrianglePath
    {
        public RayFrame Ray;
        public float Top, Water;
        public bool IsWater;
        public List<Surface> Into;

        /// <summary>
        /// Leaves max alone, because triangles farther down the line are wanted too, not just the
        /// nearest.
        /// </summary>
        public void Meet(int triangle, V3 a, V3 b, V3 c, ref float max)
        {
            if (!Ray.Crosses(a, b, c, out float t, out _))
                return;
            // The normal and the ray are both in the solid's own space, so their product needs no
            // turning back: a floor's normal against the downward ray gives -1, hence Up 1, and a
            // ceiling gets -1.
            if (IsWater)
                Water = MathF.Max(Water, Top - t);
            else
                Into.Add(new Surface { Y = Top - t, Up = -SimMath.Dot(SimMath.UnitNormal(a, b, c), Ray.Direction) });
        }
    }
}
