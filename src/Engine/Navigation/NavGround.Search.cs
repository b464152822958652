namespace LastCamp.Engine;

sealed partial class NavGround
{
    /// <summary>An end of a path may lie this far off the ground.</summary>
    public const float Reach = 0.5f;

    /// <summary>Counts the way ahead a little more than the way behind: a fraction longer, many times faster.</summary>
    const float Haste = 1.3f;

    /// <summary>So many metres in safety are better than one in danger.</summary>
    const float Danger = 5;

    readonly SearchNode[] nodes;

    /// <summary>A heap of polygons to look at. One that was reached again by a shorter way is in it twice; the later entry is passed over.</summary>
    Candidate[] open = new Candidate[1024];
    int openCount;

    /// <summary>Rises by two with each search: even marks polygons that were reached, odd those that are done.</summary>
    int search;

    /// <summary>The links of the way found last, from the goal back to the start.</summary>
    int[] way = new int[256];

    struct SearchNode
    {
        /// <summary>Where the way enters the polygon.</summary>
        public V3 At;
        public float Walked;

        /// <summary>The link by which it does.</summary>
        public int Link;
        public int Search;
    }

    struct Candidate
    {
        public float Expected;
        public int Polygon;

        /// <summary>Ties go to the lower number, so that every peer finds the same way.</summary>
        public readonly bool IsBefore(in Candidate other) =>
            Expected < other.Expected || (Expected == other.Expected && Polygon < other.Polygon);
    }

    public PathState Path(int start, V3 from, V3 to, List<V3> into, Haven? haven)
    {
        PathState state = PathState.Complete;
        int goal = Nearest(to, Reach, out V3 end);
        if (goal < 0 || parts[goal] != parts[start])
        {
            state = PathState.Partial;
            goal = Nearest(to, 1e6f, out end, parts[start]);
        }
        int length = Search(start, from, goal, end, haven);
        Pull(start, from, end, length, into);
        Straighten(into);
        return state;
    }

    /// <summary>Finds the polygons between two points, and gives the number of links between them.</summary>
    int Search(int start, V3 from, int goal, V3 to, Haven? haven)
    {
        search += 2;
        openCount = 0;
        nodes[start] = new SearchNode { At = from, Link = -1, Search = search };
        Add(new Candidate { Polygon = start });
        while (openCount > 0)
        {
            int q = TakeBest();
            ref SearchNode node = ref nodes[q];
            if (q == goal)
                break;
            if (node.Search != search)
                continue;
            node.Search = search + 1;
            V3 at = node.At;
            float walked = node.Walked;
            for (int k = firstLinks[q]; k < firstLinks[q + 1]; k++)
            {
                ref NavLink link = ref links[k];
                ref SearchNode n = ref nodes[link.To];
                if (n.Search == search + 1)
                    continue;
                V3 gate = Enter(link, at, to);
                float beyond = haven?.Beyond(gate) ?? 0;
                float length = walked + SimMath.Distance(at, gate) * (beyond > 0 ? Danger : 1);
                if (n.Search == search && length >= n.Walked)
                    continue;
                n = new SearchNode { At = gate, Walked = length, Link = k, Search = search };
                Add(new Candidate { Expected = length + (SimMath.Distance(gate, to) + beyond * (Danger - 1)) * Haste, Polygon = link.To });
            }
        }

        int count = 0;
        for (int q = goal; q != start; q = OwnerOf(nodes[q].Link))
        {
            if (count == way.Length)
                Array.Resize(ref way, count * 2);
            way[count++] = nodes[q].Link;
        }
        return count;
    }

    /// <summary>The polygon that a link leads out of.</summary>
    int OwnerOf(int link)
    {
        int low = 0, high = parts.Length;
        while (high - low > 1)
        {
            int middle = (low + high) >> 1;
            if (firstLinks[middle] <= link)
                low = middle;
            else
                high = middle;
        }
        return low;
    }

    /// <summary>Where the straight line to the goal crosses a gap, else the gap's nearer end.</summary>
    static V3 Enter(in NavLink link, V3 at, V3 to)
    {
        float left = Side(at, to, link.Left), right = Side(at, to, link.Right);
        if (left > 0 != right > 0)
            return link.Left + (link.Right - link.Left) * (left / (left - right));
        return MathF.Abs(left) < MathF.Abs(right) ? link.Left : link.Right;
    }

    void Add(Candidate c)
    {
        if (openCount == open.Length)
            Array.Resize(ref open, openCount * 2);
        int place = openCount++;
        while (place > 0)
        {
            int above = (place - 1) >> 1;
            if (!c.IsBefore(open[above]))
                break;
            open[place] = open[above];
            place = above;
        }
        open[place] = c;
    }

    int TakeBest()
    {
        int best = open[0].Polygon, place = 0;
        Candidate last = open[--openCount];
        while (true)
        {
            int below = 2 * place + 1;
            if (below >= openCount)
                break;
            if (below + 1 < openCount && open[below + 1].IsBefore(open[below]))
                below++;
            if (!open[below].IsBefore(last))
                break;
            open[place] = open[below];
            place = below;
        }
        open[place] = last;
        return best;
    }
}
