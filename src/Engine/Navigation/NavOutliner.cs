namespace LastCamp.Engine;

/// <summary>
/// Turns a tile's cells into convex polygons: regions without holes, their outlines with few corners,
/// triangles, and of these pieces as large as stay convex.
/// </summary>
sealed class NavOutliner
{
    /// <summary>How far, in squares of the grid's spacing, a simplified line may leave the exact one.</summary>
    const float BetweenRegions = 0.19f * 0.19f / (NavTile.Spacing * NavTile.Spacing);
    const float IntoWall = 0.1f * 0.1f / (NavTile.Spacing * NavTile.Spacing);
    const float FromWall = 0.3f * 0.3f / (NavTile.Spacing * NavTile.Spacing);
    const float Exact = 1e-6f;

    // What lies beyond a piece of outline, when it is no other region of the tile.
    const int Wall = -1;
    const int SouthBorder = -2;
    const int EastBorder = -3;
    const int NorthBorder = -4;
    const int WestBorder = -5;

    readonly NavTile tile;
    readonly List<NavMerger.Triangle> triangles = [];
    NavTile.Point[] points = [];
    NavTile.Cell[] cells = [];
    int cellCount;

    int[] regionOf = [], rowOf = [];
    int regions;

    // The outline of the present region: for each point on it the next one, and what lies beyond.
    int[] next = [], beyond = [];
    readonly List<int> ring = [], ringBeyond = [], outline = [], chain = [];

    public NavOutliner(NavTile tile) => this.tile = tile;

    /// <summary>The polygons of the square that the tile looked at last.</summary>
    public List<NavPolygon> Outline()
    {
        points = tile.Points;
        cells = tile.All;
        cellCount = tile.CellCount;
        if (cellCount == 0)
            return [];
        if (regionOf.Length < cellCount)
        {
            regionOf = new int[cells.Length];
            rowOf = new int[cells.Length];
        }
        if (next.Length < tile.PointCount)
        {
            next = new int[points.Length];
            beyond = new int[points.Length];
        }
        triangles.Clear();
        regions = FindRegions();
        CutRegions();
        return new NavMerger(tile, triangles).Merge();
    }

    /// <summary>Rows of cells of one kind, joined upwards while exactly one row meets one: such regions never have holes.</summary>
    int FindRegions()
    {
        Array.Fill(rowOf, -1, 0, cellCount);
        List<int> firstCell = [];
        for (int c = 0; c < cellCount; c++)
        {
            if (rowOf[c] >= 0 || (cells[c].West >= 0 && cells[cells[c].West].Kind == cells[c].Kind))
                continue;
            for (int q = c; q >= 0 && cells[q].Kind == cells[c].Kind; q = cells[q].East)
                rowOf[q] = firstCell.Count;
            firstCell.Add(c);
        }

        // Rows are numbered from south to north, so the row below already has its region.
        int rows = firstCell.Count, count = 0;
        int[] above = new int[rows], below = new int[rows], rowBelow = new int[rows], regionOfRow = new int[rows];
        for (int r = 0; r < rows; r++)
        {
            int last = -1;
            for (int q = firstCell[r]; q >= 0 && rowOf[q] == r; q = cells[q].East)
            {
                int south = cells[q].South;
                if (south < 0 || cells[south].Kind != cells[q].Kind || rowOf[south] == last)
                    continue;
                last = rowBelow[r] = rowOf[south];
                below[r]++;
                above[last]++;
            }
        }
        for (int r = 0; r < rows; r++)
            regionOfRow[r] = below[r] == 1 && above[rowBelow[r]] == 1 ? regionOfRow[rowBelow[r]] : count++;
        for (int c = 0; c < cellCount; c++)
            regionOf[c] = regionOfRow[rowOf[c]];
        return count;
    }

    void CutRegions()
    {
        var members = new List<int>[regions];
        for (int r = 0; r < regions; r++)
            members[r] = [];
        for (int c = 0; c < cellCount; c++)
            members[regionOf[c]].Add(c);

        for (int r = 0; r < regions; r++)
        {
            FollowOutline(r, members[r]);
            byte kind = cells[members[r][0]].Kind;
            int before = triangles.Count;
            Simplify(exactWalls: false);
            if (CutEars(kind))
                continue;
            // Simplified lines of a narrow region may cross; exact walls don't.
            triangles.RemoveRange(before, triangles.Count - before);
            Simplify(exactWalls: true);
            CutEars(kind);
        }
    }

    void FollowOutline(int region, List<int> members)
    {
        int start = -1;
        foreach (int c in members)
        {
            NavTile.Cell cell = cells[c];
            int x = points[cell.A].X - tile.StartX, z = points[cell.A].Z - tile.StartZ;
            Edge(cell.A, cell.B, z == 0 ? SouthBorder : Beyond(cell.South));
            Edge(cell.B, cell.C, x == NavTile.Cells - 1 ? EastBorder : Beyond(cell.East));
            Edge(cell.C, cell.D, z == NavTile.Cells - 1 ? NorthBorder : Beyond(cell.North));
            Edge(cell.D, cell.A, x == 0 ? WestBorder : Beyond(cell.West));
        }

        ring.Clear();
        ringBeyond.Clear();
        int at = start;
        do
        {
            ring.Add(at);
            ringBeyond.Add(beyond[at]);
            at = next[at];
        }
        while (at != start && ring.Count <= tile.PointCount);

        int Beyond(int cell) => cell < 0 ? Wall : regionOf[cell];

        void Edge(int a, int b, int other)
        {
            if (other == region)
                return;
            next[a] = b;
            beyond[a] = other;
            if (start < 0 || a < start)
                start = a;
        }
    }

    /// <summary>Cuts the ring where the neighbour changes, and keeps few corners of each piece; both neighbours get the same ones.</summary>
    void Simplify(bool exactWalls)
    {
        outline.Clear();
        int count = ring.Count, first = -1;
        for (int i = 0; i < count && first < 0; i++)
        {
            if (ringBeyond[i] != ringBeyond[(i + count - 1) % count])
                first = i;
        }
        if (first < 0)
        {
            // One neighbour all round: cut at the two points farthest apart.
            long farthest = -1;
            int far = 0;
            for (int i = 0; i < count; i++)
            {
                long apart = tile.Squared(ring[0], ring[i]);
                if (apart > farthest)
                {
                    farthest = apart;
                    far = i;
                }
            }
            AddChain(0, far, exactWalls);
            AddChain(far, count, exactWalls);
            return;
        }
        for (int from = 0; from < count;)
        {
            int to = from + 1;
            while (to < count && ringBeyond[(first + to) % count] == ringBeyond[(first + from) % count])
                to++;
            AddChain(first + from, first + to, exactWalls);
            from = to;
        }
    }

    void AddChain(int from, int to, bool exactWalls)
    {
        chain.Clear();
        for (int i = from; i <= to; i++)
            chain.Add(ring[i % ring.Count]);
        bool wall = ringBeyond[from % ring.Count] == Wall, reversed = !wall && chain[0] > chain[^1];
        if (reversed)
            chain.Reverse();

        bool[] keep = new bool[chain.Count];
        keep[0] = keep[^1] = true;
        (float left, float right) = !wall ? (BetweenRegions, BetweenRegions) : exactWalls ? (Exact, Exact) : (IntoWall, FromWall);
        Keep(keep, 0, chain.Count - 1, left, right);

        int at = outline.Count;
        for (int i = 0; i < chain.Count; i++)
        {
            if (keep[i])
                outline.Add(chain[i]);
        }
        if (reversed)
            outline.Reverse(at, outline.Count - at);
        outline.RemoveAt(outline.Count - 1);
    }

    /// <summary>Keeps the point that lies farthest off the straight line, when it lies too far, and looks at both halves.</summary>
    void Keep(bool[] keep, int from, int to, float left, float right)
    {
        NavTile.Point a = points[chain[from]], b = points[chain[to]];
        long x = b.X - a.X, z = b.Z - a.Z, length = x * x + z * z;
        float worst = 1;
        int corner = -1;
        for (int i = from + 1; i < to; i++)
        {
            NavTile.Point p = points[chain[i]];
            long u = p.X - a.X, v = p.Z - a.Z, side = u * z - v * x, along = u * x + v * z;
            float off = along < 0 || length == 0 ? u * u + v * v
                : along > length ? (u - x) * (u - x) + (v - z) * (v - z)
                : (float)side * side / length;
            off /= side < 0 ? left : right;
            if (off > worst)
            {
                worst = off;
                corner = i;
            }
        }
        if (corner < 0)
            return;
        keep[corner] = true;
        Keep(keep, from, corner, left, right);
        Keep(keep, corner, to, left, right);
    }

    /// <summary>Cuts the outline into triangles, shortest cut first. False when it crosses itself.</summary>
    bool CutEars(byte kind)
    {
        List<int> p = outline;
        while (p.Count > 3)
        {
            int best = -1;
            long shortest = long.MaxValue;
            for (int i = 0; i < p.Count; i++)
            {
                int a = p[(i + p.Count - 1) % p.Count], b = p[i], c = p[(i + 1) % p.Count];
                long length = tile.Squared(a, c);
                if (length < shortest && tile.Turn(a, b, c) > 0 && IsEmpty(a, b, c))
                {
                    shortest = length;
                    best = i;
                }
            }
            if (best < 0)
                return false;
            triangles.Add(new NavMerger.Triangle(p[(best + p.Count - 1) % p.Count], p[best], p[(best + 1) % p.Count], kind));
            p.RemoveAt(best);
        }
        if (p.Count < 3 || tile.Turn(p[0], p[1], p[2]) <= 0)
            return false;
        triangles.Add(new NavMerger.Triangle(p[0], p[1], p[2], kind));
        return true;
    }

    bool IsEmpty(int a, int b, int c)
    {
        foreach (int q in outline)
        {
            if (q != a && q != b && q != c && tile.Turn(a, b, q) >= 0 && tile.Turn(b, c, q) >= 0 && tile.Turn(c, a, q) >= 0)
                return false;
        }
        return true;
    }
}
