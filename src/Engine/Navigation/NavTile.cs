namespace LastCamp.Engine;

/// <summary>
/// One square of the map on its way to polygons: at each point of a fine grid the floors on which the walker fits,
/// and the cells whose four corners are such floors within a step of each other. Each thread uses one for all its squares.
/// </summary>
sealed class NavTile
{
    public const float Spacing = 0.2f;
    public const int Cells = 160;
    public const float Size = Cells * Spacing;

    const float Radius = 0.35f, Height = 1.9f, Step = 0.45f;

    /// <summary>The cosine of the steepest slope, 45 degrees.</summary>
    const float Steepest = 0.7071f;

    /// <summary>Characters swim in deeper water.</summary>
    const float Wading = 1.2f;

    /// <summary>How far beyond the tile its points are asked, to know their neighbours.</summary>
    const int Ring = 2;
    const int Side = Cells + 1 + 2 * Ring;

    /// <summary>Points are asked about solids in groups of this many along each side: open land is quickly done.</summary>
    const int Group = 8;
    const int Groups = (Side + Group - 1) / Group;

    readonly NavScene scene;
    readonly int[] columns = new int[Side * Side + 1];
    readonly bool[] nearSolids = new bool[Groups * Groups];
    readonly List<Surface> column = [];
    Floor[] floors = new Floor[Side * Side * 2];
    int floorCount;
    int[] east = [], north = [], cellAt = [];

    struct Floor
    {
        public float Y;

        /// <summary>The walker fits. Other floors still tell where ledges are.</summary>
        public bool IsFree;
        public bool IsTerrain;

        /// <summary>The number of its point, or -1.</summary>
        public int Point;
    }

    /// <summary>A corner of cells, by its place in the grid of the whole map.</summary>
    public struct Point
    {
        public int X, Z;
        public float Y;
        public bool IsTerrain;
    }

    /// <summary>A square between four points: low corner, then round against the clock seen from above with z up.</summary>
    public struct Cell
    {
        public int A, B, C, D;

        /// <summary>Neighbours towards high x, low x, high z and low z, or -1.</summary>
        public int East, West, North, South;

        /// <summary>Cells of different kinds never share a polygon: terrain, level floor, and the four directions of stairs.</summary>
        public byte Kind;
    }

    public NavTile(NavScene scene) => this.scene = scene;

    public int StartX { get; private set; }
    public int StartZ { get; private set; }

    /// <summary>The first <see cref="PointCount"/> are valid.</summary>
    public Point[] Points { get; private set; } = new Point[Side * Side];
    public int PointCount { get; private set; }

    /// <summary>The first <see cref="CellCount"/> are valid.</summary>
    public Cell[] All { get; private set; } = new Cell[Side * Side];
    public int CellCount { get; private set; }

    /// <summary>Looks at one square of the map.</summary>
    public void Fill(int x, int z)
    {
        StartX = x * Cells;
        StartZ = z * Cells;
        floorCount = PointCount = CellCount = 0;
        FindSolids();
        if (!FindFloors())
            return;
        DropLedges();
        NumberPoints();
        JoinCells();
    }

    /// <summary>The square of the distance of two points, seen from above.</summary>
    public long Squared(int a, int b)
    {
        long x = Points[a].X - Points[b].X, z = Points[a].Z - Points[b].Z;
        return x * x + z * z;
    }

    /// <summary>Above 0 when c lies to the left of the line from a to b.</summary>
    public long Turn(int a, int b, int c) =>
        (long)(Points[b].X - Points[a].X) * (Points[c].Z - Points[a].Z) - (long)(Points[b].Z - Points[a].Z) * (Points[c].X - Points[a].X);

    void FindSolids()
    {
        // Solids half a metre away still matter for ledges.
        const float Near = 0.6f;
        for (int i = 0; i < nearSolids.Length; i++)
        {
            V3 low = new((StartX - Ring + i % Groups * Group) * Spacing, -1e6f, (StartZ - Ring + i / Groups * Group) * Spacing);
            nearSolids[i] = scene.HasSolids(new Extent(low - new V3(Near), low + new V3(Group * Spacing + Near, 2e6f, Group * Spacing + Near)));
        }
    }

    bool IsNearSolids(int i, int j) => nearSolids[j / Group * Groups + i / Group];

    bool FindFloors()
    {
        bool any = false;
        for (int j = 0; j < Side; j++)
        {
            for (int i = 0; i < Side; i++)
            {
                columns[j * Side + i] = floorCount;
                any |= FindFloors((StartX + i - Ring) * Spacing, (StartZ + j - Ring) * Spacing, IsNearSolids(i, j));
            }
        }
        columns[Side * Side] = floorCount;
        return any;
    }

    /// <summary>Adds the floors at one point, lowest first.</summary>
    bool FindFloors(float x, float z, bool hasSolids)
    {
        bool hasGround = scene.GroundAt(x, z, out Surface ground);
        if (!hasSolids)
        {
            bool walkable = hasGround && ground.Up >= Steepest;
            if (walkable)
                AddFloor(ground, isFree: true);
            return walkable;
        }

        column.Clear();
        float water = scene.Cross(x, z, column);
        if (hasGround)
            column.Add(ground);
        SortByHeight(column);

        int first = floorCount;
        bool any = false;
        for (int k = 0; k < column.Count; k++)
        {
            Surface s = column[k];
            if (s.Up < Steepest)
                continue;
            bool free = s.Y > water - Wading && !IsCovered(column, k)
                && scene.IsFree(new V3(x, s.Y + Step + Radius, z), new V3(x, s.Y + Height - Radius, z), Radius);
            any |= free;
            // Of two floors closer than a step, the upper one is walked on.
            for (int q = floorCount - 1; free && q >= first && s.Y - floors[q].Y <= Step; q--)
                floors[q].IsFree = false;
            AddFloor(s, free);
        }
        return any;
    }

    void AddFloor(in Surface s, bool isFree)
    {
        if (floorCount == floors.Length)
            Array.Resize(ref floors, floorCount * 2);
        floors[floorCount++] = new Floor { Y = s.Y, IsFree = isFree, IsTerrain = s.IsTerrain };
    }

    static void SortByHeight(List<Surface> column)
    {
        for (int k = 1; k < column.Count; k++)
        {
            Surface s = column[k];
            int q = k;
            for (; q > 0 && column[q - 1].Y > s.Y; q--)
                column[q] = column[q - 1];
            column[q] = s;
        }
    }

    /// <summary>When the next surface above faces up too, the floor lies inside a solid.</summary>
    static bool IsCovered(List<Surface> column, int floor)
    {
        float y = column[floor].Y;
        for (int k = floor + 1; k < column.Count; k++)
        {
            bool facesUp = column[k].Up > 0;
            if (column[k].Y >= y + 0.001f)
                return facesUp;
            if (facesUp)
                return true;
        }
        return false;
    }

    /// <summary>A higher floor beside a point that is no step would catch the walker on its edge.</summary>
    void DropLedges()
    {
        for (int j = Ring; j < Side - Ring; j++)
        {
            for (int i = Ring; i < Side - Ring; i++)
            {
                if (!IsNearSolids(i, j))
                    continue;
                int column = j * Side + i;
                for (int k = columns[column]; k < columns[column + 1]; k++)
                {
                    if (floors[k].IsFree && IsBesideLedge(column, floors[k].Y))
                        floors[k].IsFree = false;
                }
            }
        }
    }

    bool IsBesideLedge(int column, float y)
    {
        for (int v = -Ring; v <= Ring; v++)
        {
            for (int u = -Ring; u <= Ring; u++)
            {
                float squared = (u * u + v * v) * Spacing * Spacing;
                if (squared is 0 or > 0.2501f)
                    continue;
                float step = MathF.Max(Step, MathF.Sqrt(squared) + 0.05f);
                int beside = column + v * Side + u;
                for (int k = columns[beside]; k < columns[beside + 1]; k++)
                {
                    if (floors[k].Y > y + step && floors[k].Y < y + 1.5f)
                        return true;
                }
            }
        }
        return false;
    }

    int FloorNear(int column, float y, bool free)
    {
        for (int k = columns[column]; k < columns[column + 1]; k++)
        {
            if (MathF.Abs(floors[k].Y - y) <= Step && (!free || floors[k].IsFree))
                return k;
        }
        return -1;
    }

    /// <summary>Points need floor on all four sides, which keeps corners off ledges.</summary>
    void NumberPoints()
    {
        if (Points.Length < floorCount)
            Points = new Point[floorCount];
        for (int j = Ring; j < Side - Ring; j++)
        {
            for (int i = Ring; i < Side - Ring; i++)
            {
                int column = j * Side + i;
                for (int k = columns[column]; k < columns[column + 1]; k++)
                {
                    ref Floor f = ref floors[k];
                    f.Point = -1;
                    if (!f.IsFree || FloorNear(column - 1, f.Y, false) < 0 || FloorNear(column + 1, f.Y, false) < 0
                        || FloorNear(column - Side, f.Y, false) < 0 || FloorNear(column + Side, f.Y, false) < 0)
                    {
                        continue;
                    }
                    f.Point = PointCount;
                    Points[PointCount++] = new Point { X = StartX + i - Ring, Z = StartZ + j - Ring, Y = f.Y, IsTerrain = f.IsTerrain };
                }
            }
        }
    }

    void JoinCells()
    {
        if (east.Length < PointCount)
        {
            east = new int[Points.Length];
            north = new int[Points.Length];
            cellAt = new int[Points.Length];
        }
        if (All.Length < PointCount)
            All = new Cell[Points.Length];
        for (int p = 0; p < PointCount; p++)
        {
            int i = Points[p].X - StartX, j = Points[p].Z - StartZ, column = (j + Ring) * Side + i + Ring;
            east[p] = i < Cells ? PointNear(column + 1, Points[p].Y) : -1;
            north[p] = j < Cells ? PointNear(column + Side, Points[p].Y) : -1;
        }
        for (int p = 0; p < PointCount; p++)
        {
            cellAt[p] = -1;
            int b = east[p], d = north[p];
            if (b < 0 || d < 0 || north[b] < 0 || north[b] != east[d])
                continue;
            cellAt[p] = CellCount;
            All[CellCount++] = new Cell { A = p, B = b, C = north[b], D = d, West = -1, South = -1 };
        }
        for (int c = 0; c < CellCount; c++)
        {
            ref Cell cell = ref All[c];
            cell.East = cellAt[cell.B];
            cell.North = cellAt[cell.D];
            if (cell.East >= 0)
                All[cell.East].West = c;
            if (cell.North >= 0)
                All[cell.North].South = c;
        }
        for (int c = 0; c < CellCount; c++)
            All[c].Kind = KindOf(c);
    }

    int PointNear(int column, float y)
    {
        int k = FloorNear(column, y, true);
        return k < 0 ? -1 : floors[k].Point;
    }

    /// <summary>Terrain, or else the direction in which the floor climbs over about 1.5 m.</summary>
    byte KindOf(int c)
    {
        ref Cell cell = ref All[c];
        if (Points[cell.A].IsTerrain && Points[cell.B].IsTerrain && Points[cell.C].IsTerrain && Points[cell.D].IsTerrain)
            return 0;
        float x = Climb(c, alongX: true), z = Climb(c, alongX: false);
        if (MathF.Abs(x) < 0.3f && MathF.Abs(z) < 0.3f)
            return 1;
        return (byte)(MathF.Abs(x) >= MathF.Abs(z) ? x > 0 ? 2 : 3 : z > 0 ? 4 : 5);
    }

    float Climb(int c, bool alongX)
    {
        int ahead = c, back = c, steps = 0;
        for (int k = 0; k < 3; k++)
        {
            int next = alongX ? All[ahead].East : All[ahead].North, before = alongX ? All[back].West : All[back].South;
            if (next >= 0)
            {
                ahead = next;
                steps++;
            }
            if (before >= 0)
            {
                back = before;
                steps++;
            }
        }
        return steps < 2 ? 0 : (Points[All[ahead].A].Y - Points[All[back].A].Y) / (steps * Spacing);
    }
}
