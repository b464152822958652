namespace LastCamp.Engine;

sealed partial class NavGround
{
    /// <summary>An end of a path may lie this far off the ground.</summary>
    public const float Reach = 0.5f;

    /// <summary>Counts the way ahead a little more than the way behind: a fraction longer, many times faster.</summary>
    const float Haste = 1.3f;

    readonly SearchNode[] nodes;
    readonly int[] open;
    int openCount, search;

    /// <summary>The links of the way found last, from the goal back to the start.</summary>
    int[] way = new int[256];

    struct SearchNode
    {
        /// <summary>Where the way enters the polygon.</summary>
        public V3 At;
        public float Walked, Expected;
        public int From, Link;

        /// <summary>The search that wrote the rest.</summary>
        public int Search;

        /// <summary>The place in the heap of open polygons, or -1 when done.</summary>
        public int Place;
    }

    public PathState Path(int start, V3 from, V3 to, List<V3> into)
    {
        PathState state = PathState.Complete;
        int goal = Nearest(to, Reach, out V3 end);
        if (goal < 0 || parts[goal] != parts[start])
        {
            state = PathState.Partial;
            goal = Nearest(to, 1e6f, out end, parts[start]);
        }
        int length = Search(start, from, goal, end);
        Pull(start, from, end, length, into);
        Straighten(into);
        return state;
    }

    /// <summary>Finds the polygons between two points, and gives the number of links between them.</summary>
    int Search(int start, V3 from, int goal, V3 to)
    {
        search++;
        openCount = 0;
        nodes[start] = new SearchNode { At = from, Link = -1, From = -1, Search = search };
        open[openCount++] = start;
        while (openCount > 0)
        {
            int q = TakeBest();
            if (q == goal)
                break;
            V3 at = nodes[q].At;
            float walked = nodes[q].Walked;
            for (int k = firstLinks[q]; k < firstLinks[q + 1]; k++)
            {
                ref NavLink link = ref links[k];
                ref SearchNode n = ref nodes[link.To];
                bool seen = n.Search == search;
                if (seen && n.Place < 0)
                    continue;
                V3 gate = Enter(link, at, to);
                float length = walked + SimMath.Distance(at, gate);
                if (seen && length >= n.Walked)
                    continue;
                n.At = gate;
                n.Walked = length;
                n.Expected = length + SimMath.Distance(gate, to) * Haste;
                n.From = q;
                n.Link = k;
                if (!seen)
                {
                    n.Search = search;
                    n.Place = openCount;
                    open[openCount++] = link.To;
                }
                Raise(n.Place);
            }
        }

        int count = 0;
        for (int q = goal; q != start; q = nodes[q].From)
        {
            if (count == way.Length)
                Array.Resize(ref way, count * 2);
            way[count++] = nodes[q].Link;
        }
        return count;
    }

    /// <summary>Where the straight line to the goal crosses a gap, else the gap's nearer end.</summary>
    static V3 Enter(in NavLink link, V3 at, V3 to)
    {
        float left = Side(at, to, link.Left), right = Side(at, to, link.Right);
        if (left > 0 != right > 0)
            return link.Left + (link.Right - link.Left) * (left / (left - right));
        return MathF.Abs(left) < MathF.Abs(right) ? link.Left : link.Right;
    }

    /// <summary>Ties go to the lower number, so that every peer finds the same way.</summary>
    bool IsBetter(int a, int b) =>
        nodes[a].Expected < nodes[b].Expected || (nodes[a].Expected == nodes[b].Expected && a < b);

    void Raise(int place)
    {
        int q = open[place];
        while (place > 0)
        {
            int above = (place - 1) >> 1;
            if (!IsBetter(q, open[above]))
                break;
            open[place] = open[above];
            nodes[open[place]].Place = place;
            place = above;
        }
        open[place] = q;
        nodes[q].Place = place;
    }

    int TakeBest()
    {
        int best = open[0], q = open[--openCount], place = 0;
        while (true)
        {
            int below = 2 * place + 1;
            if (below >= openCount)
                break;
            if (below + 1 < openCount && IsBetter(open[below + 1], open[below]))
                below++;
            if (!IsBetter(open[below], q))
                break;
            open[place] = open[below];
            nodes[open[place]].Place = place;
            place = below;
        }
        if (openCount > 0)
        {
            open[place] = q;
            nodes[q].Place = place;
        }
        nodes[best].Place = -1;
        return best;
    }
}
