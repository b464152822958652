/*
 * Turns loose polygons with corners on a grid into the finished arrays of a NavData. Join runs the
 * steps in the order they need: Link fills the list of links of each polygon, FindParts floods
 * along those links, and Build copies what is left under new numbers. Link first pairs sides whose
 * ends match exactly; sides along a grid line that find no match go to JoinOpposite, which links
 * them where they overlap.
 */
namespace LastCamp.Engine;

/// <summary>Joins the polygons of all tiles into one mesh: finds neighbours, numbers the connected parts, and drops the smallest.</summary>
sealed class NavJoiner
{
    /// <summary>
    /// Sides that merely lie opposite are joined when their heights, at the middle of the overlap,
    /// differ by no more than this.
    /// </summary>
    const float Step = 0.45f;

    /// <summary>Nobody needs to walk on less than this.</summary>
    const float SmallestPart = 2;

    readonly NavScene scene;
    readonly List<NavPolygon> polygons;
    readonly List<NavLink>[] links;

    /// <summary>A side along a grid line that has no exact counterpart; on a tile's border, several may lie opposite.</summary>
    struct Side
    {
        /// <summary>
        /// Low and High are grid numbers along the line, in that order whichever way the side runs;
        /// Rises keeps the direction.
        /// </summary>
        public int Polygon, Low, High;
        public bool Rises;
        public float LowY, HighY;
    }

    NavJoiner(NavScene scene, List<NavPolygon> polygons)
    {
        this.scene = scene;
        this.polygons = polygons;
        links = new List<NavLink>[polygons.Count];
        for (int i = 0; i < links.Length; i++)
            links[i] = [];
    }

    public static NavData Join(NavScene scene, List<NavPolygon> polygons)
    {
        NavJoiner joiner = new(scene, polygons);
        joiner.Link();
        return joiner.Build(joiner.FindParts());
    }

    static V3 Place(NavTile.Point p) => new(p.X * NavTile.Spacing, p.Y, p.Z * NavTile.Spacing);

    void Link()
    {
        // This must hold the sides of all polygons before the first look-up, as a neighbour may
        // come later in the list.
        Dictionary<(int, int, float, int, int, float), int> exact = [];
        SortedDictionary<(bool AlongX, int Line), List<Side>> lines = [];
        for (int q = 0; q < polygons.Count; q++)
        {
            NavTile.Point[] p = polygons[q].Corners;
            for (int i = 0; i < p.Length; i++)
            {
                NavTile.Point a = p[i], b = p[(i + 1) % p.Length];
                exact[(a.X, a.Z, a.Y, b.X, b.Z, b.Y)] = q;
            }
        }
        for (int q = 0; q < polygons.Count; q++)
        {
            NavTile.Point[] p = polygons[q].Corners;
            for (int i = 0; i < p.Length; i++)
            {
                NavTile.Point a = p[i], b = p[(i + 1) % p.Length];
                // A neighbour has the same side with its ends swapped. Corners run against the
                // clock, so b is the left end seen from inside: in a square from (0, 0) by (1, 0)
                // to (1, 1), the way out across x = 1 has (1, 1) on its left.
                if (exact.TryGetValue((b.X, b.Z, b.Y, a.X, a.Z, a.Y), out int other))
                    links[q].Add(new NavLink { To = other, Left = Place(b), Right = Place(a) });
                else if (a.Z == b.Z)
                    AddSide(lines, (true, a.Z), q, a.X, b.X, a.Y, b.Y);
                else if (a.X == b.X)
                    AddSide(lines, (false, a.X), q, a.Z, b.Z, a.Y, b.Y);
            }
        }
        // Lines come in the order of their keys, so links are added in the same order on each run.
        foreach (((bool alongX, int line), List<Side> sides) in lines)
            JoinOpposite(sides, alongX, line);
    }

    static void AddSide(SortedDictionary<(bool, int), List<Side>> lines, (bool, int) line, int polygon, int from, int to, float fromY, float toY)
    {
        if (!lines.TryGetValue(line, out List<Side>? sides))
            lines[line] = sides = [];
        bool rises = from < to;
        sides.Add(new Side
        {
            Polygon = polygon,
            Low = Math.Min(from, to),
            High = Math.Max(from, to),
            Rises = rises,
            LowY = rises ? fromY : toY,
            HighY = rises ? toY : fromY,
        });
    }

    void JoinOpposite(List<Side> sides, bool alongX, int line)
    {
        sides.Sort(static (a, b) => a.Low != b.Low ? a.Low.CompareTo(b.Low) : a.Polygon.CompareTo(b.Polygon));
        for (int i = 0; i < sides.Count; i++)
        {
            // The list is sorted by Low, so the first side that begins at or past the end of this
            // one ends the search.
            for (int j = i + 1; j < sides.Count && sides[j].Low < sides[i].High; j++)
            {
                Side a = sides[i], b = sides[j];
                int low = Math.Max(a.Low, b.Low), high = Math.Min(a.High, b.High);
                float middle = (low + high) * 0.5f;
                // Neighbours run along their border in opposite directions. The test for an empty
                // overlap must stand before the heights, as Place divides by the length of the
                // side. Sides from 0 to 8 and from 5 to 12 overlap from 5 to 8 and are compared at
                // 6.5.
                if (a.Rises == b.Rises || a.Polygon == b.Polygon || high <= low
                    || MathF.Abs(Place(a, middle, alongX, line).Y - Place(b, middle, alongX, line).Y) > Step)
                {
                    continue;
                }
                AddLink(a, b.Polygon, low, high, alongX, line);
                AddLink(b, a.Polygon, low, high, alongX, line);
            }
        }
    }

    /// <summary>
    /// A side that rises ends at its high end, which is thus the left one, as in Link. The heights
    /// are those of the polygon that the link leads out of.
    /// </summary>
    void AddLink(in Side from, int to, int low, int high, bool alongX, int line) => links[from.Polygon].Add(new NavLink
    {
        To = to,
        Left = Place(from, from.Rises ? high : low, alongX, line),
        Right = Place(from, from.Rises ? low : high, alongX, line),
    });

    V3 Place(in Side s, float at, bool alongX, int line)
    {
        float u = at * NavTile.Spacing, v = line * NavTile.Spacing;
        (float x, float z) = alongX ? (u, v) : (v, u);
        // Terrain need not run straight between the ends of a side, so its height is looked up;
        // otherwise it is a mix of both ends.
        float y = polygons[s.Polygon].IsTerrain && scene.GroundAt(x, z, out Surface ground)
            ? ground.Y
            : s.LowY + (s.HighY - s.LowY) * ((at - s.Low) / (s.High - s.Low));
        return new V3(x, y, z);
    }

    /// <summary>The number of each polygon's connected part, or -1 when the part is too small.</summary>
    int[] FindParts()
    {
        int[] part = new int[polygons.Count];
        // -2 stands for not yet reached, so that it differs from the -1 of a dropped part.
        Array.Fill(part, -2);
        List<int> members = [];
        int count = 0;
        for (int q = 0; q < part.Length; q++)
        {
            if (part[q] != -2)
                continue;
            members.Clear();
            members.Add(q);
            part[q] = count;
            float area = 0;
            // The list grows while it is walked; the loop ends when no link leads to a new
            // polygon.
            for (int i = 0; i < members.Count; i++)
            {
                area += polygons[members[i]].Area;
                foreach (NavLink l in links[members[i]])
                {
                    if (part[l.To] != -2)
                        continue;
                    part[l.To] = count;
                    members.Add(l.To);
                }
            }
            if (area >= SmallestPart)
            {
                // Only a part that stays uses up its number, so there are no holes: areas of 10,
                // 1.5 and 6 give 0, -1 and 1.
                count++;
                continue;
            }
            foreach (int m in members)
                part[m] = -1;
        }
        return part;
    }

    NavData Build(int[] part)
    {
        // The new numbers must be complete before links are copied, since a link may lead to a
        // later polygon. Parts of 0, -1, 0 and 1 give the numbers 0, -1, 1 and 2.
        int[] number = new int[part.Length];
        int count = 0;
        for (int q = 0; q < part.Length; q++)
            number[q] = part[q] < 0 ? -1 : count++;

        List<int> firsts = [0], firstLinks = [0], parts = [];
        List<V3> corners = [];
        List<NavLink> all = [];
        List<V2> heights = [];
        List<byte> onTerrain = [];
        for (int q = 0; q < part.Length; q++)
        {
            if (part[q] < 0)
                continue;
            V3[] own = [.. polygons[q].Corners.Select(Place)];
            corners.AddRange(own);
            firsts.Add(corners.Count);
            // The sort keeps equal ones in order, so the result is always the same.
            foreach (NavLink l in links[q].OrderBy(static l => l.To).ThenBy(static l => l.Left.X).ThenBy(static l => l.Left.Z))
                all.Add(l with { To = number[l.To] });
            firstLinks.Add(all.Count);
            parts.Add(part[q]);
            onTerrain.Add((byte)(polygons[q].IsTerrain ? 1 : 0));
            heights.Add(HeightsOf(polygons[q], own));
        }
        return new NavData
        {
            Firsts = [.. firsts],
            Corners = [.. corners],
            FirstLinks = [.. firstLinks],
            Links = [.. all],
            Parts = [.. parts],
            Heights = [.. heights],
            OnTerrain = [.. onTerrain],
        };
    }

    V2 HeightsOf(NavPolygon polygon, V3[] corners)
    {
        Extent box = Extent.None;
        foreach (V3 c in corners)
            box.Add(c);
        V2 range = new(box.Min.Y, box.Max.Y);
        // The corners bound the height of any other polygon, but terrain can go beyond them, so
        // the scene is asked about the whole box.
        return polygon.IsTerrain ? scene.GroundRange(box, range) : range;
    }
}
