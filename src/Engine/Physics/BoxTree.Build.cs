/*
 * Builds and changes a tree of boxes with four lanes to a node, all in one array. Build sorts item
 * numbers in place: AddNode splits a range into up to four parts through Cut and BestCut, and
 * calls itself for parts of several items. Later Refit, Remove and Insert change single lanes and
 * Raise carries the new box towards the root, while SetItem leaves that to RefitAll. A child of 0
 * or more is a node, and an item is stored as ~item, so 7 becomes -8.
 */
using System.Runtime.Intrinsics;

namespace LastCamp.Engine;

sealed unsafe partial class BoxTree
{
    const int Bins = 12;

    /// <summary>Below this depth ranges are simply halved, so that no path is longer than the stacks of the searches.</summary>
    const int DeepestCut = 24;
    /// <summary>
    /// Halving from DeepestCut on adds at most 31 levels for any int count, so Build stays within
    /// this; only Insert can go deeper.
    /// </summary>
    const int Deepest = 56;

    /// <summary>
    /// Item numbers, reordered by Cut so that every part of a node is one unbroken range. Entries
    /// of centers must be swapped along with them.
    /// </summary>
    int[] items = [];
    /// <summary>
    /// Min + Max, which is twice the centre; cuts are measured on the same doubled scale, so
    /// halving would change nothing.
    /// </summary>
    V3[] centers = [];
    /// <summary>
    /// Where each item lies, as node * 4 + lane: 13 is node 3, lane 1. An item that isn't in the
    /// tree has -1. Parent in a node is written the same way, with -1 for the root.
    /// </summary>
    int[] places = [];

    struct Range
    {
        public int From, Count;
        public Extent Box;
    }

    /// <summary>True when so much was inserted deep down that the tree should be built anew.</summary>
    public bool IsWorn { get; private set; }

    /// <summary>The summed surface of all inner boxes: the smaller, the faster the searches. Known after <see cref="RefitAll"/>.</summary>
    public float Spread { get; private set; }

    /// <summary>Builds the tree over some of the numbered boxes. With <paramref name="moves"/> they can be moved and removed later.</summary>
    public void Build(ReadOnlySpan<Extent> boxes, ReadOnlySpan<int> chosen, bool moves)
    {
        int count = chosen.Length;
        nodeCount = 0;
        IsWorn = false;
        if (moves)
        {
            if (places.Length < boxes.Length)
                places = new int[boxes.Length];
            Array.Fill(places, -1);
        }
        if (count == 0)
            return;

        if (items.Length < count)
        {
            items = new int[count + count / 4];
            centers = new V3[items.Length];
        }
        // Every node splits its range into at least two parts, so count items need at most count -
        // 1 nodes, and a single item needs one.
        if (nodes.Length < count)
            nodes = new Node4[count + count / 4];
        Range all = new() { Count = count };
        for (int i = 0; i < count; i++)
        {
            items[i] = chosen[i];
            centers[i] = boxes[chosen[i]].Min + boxes[chosen[i]].Max;
        }
        all.Box = BoxOf(boxes, 0, count);
        AddNode(boxes, all, -1, 0, moves);
        if (moves)
        {
            // AddNode has already set the inner boxes; this pass is needed for Spread.
            RefitAll();
        }
        else
        {
            // A tree that isn't going to change needs no room for sorting, and its nodes are
            // trimmed to the number used.
            items = [];
            centers = [];
            Array.Resize(ref nodes, nodeCount);
        }
    }

    int AddNode(ReadOnlySpan<Extent> boxes, in Range range, int parent, int depth, bool moves)
    {
        Span<Range> parts = stackalloc Range[4];
        parts[0] = range;
        int count = 1;
        // Cuts the costliest part, surface times items, until there are four or only single items
        // are left. Five items may end as 2, 1, 1, 1: three lanes hold items and the pair gets a
        // node of its own.
        while (count < 4)
        {
            int widest = -1;
            // Below zero, so that parts without any surface are still cut.
            float best = -1;
            for (int i = 0; i < count; i++)
            {
                float worth = parts[i].Box.Area * parts[i].Count;
                if (parts[i].Count > 1 && worth > best)
                {
                    best = worth;
                    widest = i;
                }
            }
            if (widest < 0)
                break;
            Range cut = parts[widest];
            int left = Cut(boxes, cut, depth);
            parts[widest] = new Range { From = cut.From, Count = left, Box = BoxOf(boxes, cut.From, left) };
            parts[count++] = new Range { From = cut.From + left, Count = cut.Count - left, Box = BoxOf(boxes, cut.From + left, cut.Count - left) };
        }

        // Taken before the children are made, so a parent always has a lower number than its
        // children. RefitAll depends on that.
        int node = NewNode(parent);
        for (int lane = 0; lane < count; lane++)
        {
            Range part = parts[lane];
            int child;
            if (part.Count == 1)
            {
                int item = items[part.From];
                child = ~item;
                if (moves)
                    places[item] = node * 4 + lane;
            }
            else
            {
                child = AddNode(boxes, part, node * 4 + lane, depth + 1, moves);
            }
            SetLane(node, lane, child, part.Box);
        }
        return node;
    }

    int NewNode(int parent)
    {
        // This may replace the array, so no reference into nodes may be held across a call.
        if (nodeCount == nodes.Length)
            Array.Resize(ref nodes, nodes.Length * 2);
        nodes[nodeCount].Parent = parent;
        // The array may still hold nodes of an earlier build, so all lanes are emptied first.
        for (int lane = 0; lane < 4; lane++)
            SetLane(nodeCount, lane, Empty, Extent.None);
        return nodeCount++;
    }

    Extent BoxOf(ReadOnlySpan<Extent> boxes, int from, int count)
    {
        Extent all = Extent.None;
        for (int i = from; i < from + count; i++)
            all.Add(boxes[items[i]]);
        return all;
    }

    /// <summary>Sorts a range into two and gives the length of the first.</summary>
    int Cut(ReadOnlySpan<Extent> boxes, in Range range, int depth)
    {
        int from = range.From, end = from + range.Count, half = range.Count / 2;
        // A pair can only become one and one. In the deep case the items keep their order and are
        // split by number alone.
        if (range.Count == 2 || depth >= DeepestCut)
            return half;
        (int axis, float cut) = BestCut(boxes, range);
        // Coinciding centres give no plane to cut at, yet the range must still shrink.
        if (axis < 0)
            return half;

        // Everything before left is below the cut, everything after right is not. An item swapped
        // in from the right is tested next, as left stays where it is.
        int left = from, right = end - 1;
        while (left <= right)
        {
            if (centers[left][axis] < cut)
            {
                left++;
                continue;
            }
            (items[left], items[right]) = (items[right], items[left]);
            (centers[left], centers[right]) = (centers[right], centers[left]);
            right--;
        }
        // Rounding can put all items on one side. An empty part would leave the other as long as
        // before, so the range is halved instead.
        return left == from || left == end ? half : left - from;
    }

    /// <summary>Where a path is least likely to meet both sides. No axis when all centres are one point.</summary>
    (int Axis, float At) BestCut(ReadOnlySpan<Extent> boxes, in Range range)
    {
        int from = range.From, end = from + range.Count;
        Extent spread = Extent.None;
        // Bins are laid over the centres, not the boxes, so that large boxes don't leave the outer
        // bins empty.
        for (int i = from; i < end; i++)
            spread.Add(centers[i]);
        V3 size = spread.Max - spread.Min;

        Span<int> counts = stackalloc int[Bins];
        Span<Extent> bins = stackalloc Extent[Bins];
        (int Axis, float At) cut = (-1, 0);
        float least = float.MaxValue;
        for (int axis = 0; axis < 3; axis++)
        {
            float low = spread.Min[axis];
            if (size[axis] <= 0)
                continue;
            // Slightly less than 12 bins' worth, so that the highest centre stays in bin 11: with
            // a size of 6 it comes to 11.9988, where a full 12 would point past the end.
            float scale = Bins * 0.9999f / size[axis];
            counts.Clear();
            bins.Fill(Extent.None);
            for (int i = from; i < end; i++)
            {
                int bin = (int)((centers[i][axis] - low) * scale);
                counts[bin]++;
                // The whole box counts, since a side's surface depends on how far its boxes reach.
                bins[bin].Add(boxes[items[i]]);
            }
            (int first, float cost) = CheapestCut(counts, bins);
            if (cost < least)
                (least, cut) = (cost, (axis, low + first / scale));
        }
        return cut;
    }

    /// <summary>The first bin of the second side, and what the searches pay for it: the surface of each side times its boxes.</summary>
    static (int First, float Cost) CheapestCut(ReadOnlySpan<int> counts, ReadOnlySpan<Extent> bins)
    {
        Span<float> behind = stackalloc float[Bins];
        Extent sum = Extent.None;
        int count = 0;
        // Going backwards, behind[b] becomes the cost of bins b to 11, so the second loop can
        // price each cut with one addition.
        for (int b = Bins - 1; b > 0; b--)
        {
            sum.Add(bins[b]);
            count += counts[b];
            // One side alone is no cut.
            behind[b] = count == 0 ? float.PositiveInfinity : sum.Area * count;
        }

        (int First, float Cost) best = (0, float.MaxValue);
        sum = Extent.None;
        count = 0;
        for (int b = 1; b < Bins; b++)
        {
            sum.Add(bins[b - 1]);
            count += counts[b - 1];
            // Three boxes in a surface of 10 and two in a surface of 4 cost 30 + 8 = 38. An empty
            // side makes the cost infinite, which never beats the starting value.
            float cost = count == 0 ? float.PositiveInfinity : sum.Area * count + behind[b];
            if (cost < best.Cost)
                best = (b, cost);
        }
        return best;
    }

    void SetLane(int node, int lane, int child, in Extent box)
    {
        nodes[node].Child[lane] = child;
        SetBox(node, lane, box);
    }

    void SetBox(int node, int lane, in Extent box)
    {
        ref Node4 n = ref nodes[node];
        // Six rows of four, one row for each side of the boxes, so that NodeBox can take a side of
        // all lanes at once. The upper Y of lane 2 is at 16 + 2 = 18.
        n.Sides[lane] = box.Min.X;
        n.Sides[4 + lane] = box.Min.Y;
        n.Sides[8 + lane] = box.Min.Z;
        n.Sides[12 + lane] = box.Max.X;
        n.Sides[16 + lane] = box.Max.Y;
        n.Sides[20 + lane] = box.Max.Z;
    }

    Extent LaneBox(int node, int lane)
    {
        ref Node4 n = ref nodes[node];
        return new Extent(
            new V3(n.Sides[lane], n.Sides[4 + lane], n.Sides[8 + lane]),
            new V3(n.Sides[12 + lane], n.Sides[16 + lane], n.Sides[20 + lane]));
    }

    Extent NodeBox(int node)
    {
        ref float sides = ref nodes[node].Sides[0];
        return new Extent(
            new V3(Lowest(Row(ref sides, 0)), Lowest(Row(ref sides, 4)), Lowest(Row(ref sides, 8))),
            new V3(Highest(Row(ref sides, 12)), Highest(Row(ref sides, 16)), Highest(Row(ref sides, 20))));
    }

    static float Lowest(Vector128<float> v)
    {
        // Folds the four values twice: 5, 2, 7, 3 becomes 5, 2, 5, 2 and then 2 in every place.
        v = Vector128.MinNative(v, Vector128.Shuffle(v, Vector128.Create(2, 3, 0, 1)));
        return Vector128.MinNative(v, Vector128.Shuffle(v, Vector128.Create(1, 0, 3, 2))).ToScalar();
    }

    static float Highest(Vector128<float> v)
    {
        v = Vector128.MaxNative(v, Vector128.Shuffle(v, Vector128.Create(2, 3, 0, 1)));
        return Vector128.MaxNative(v, Vector128.Shuffle(v, Vector128.Create(1, 0, 3, 2))).ToScalar();
    }

    /// <summary>Moves one item's box and those above it.</summary>
    public void Refit(int item, in Extent box)
    {
        // The item must be in the tree: its place of -1 would otherwise lead to node -1, and the
        // array access throws.
        SetItem(item, box);
        Raise(places[item] >> 2);
    }

    /// <summary>Moves one item's box only; <see cref="RefitAll"/> must follow.</summary>
    public void SetItem(int item, in Extent box) => SetBox(places[item] >> 2, places[item] & 3, box);

    void Raise(int node)
    {
        for (int parent = nodes[node].Parent; parent >= 0; parent = nodes[node].Parent)
        {
            Extent now = NodeBox(node), before = LaneBox(parent >> 2, parent & 3);
            // The lane above already has this box, so nothing further up can change. This holds
            // only if the boxes above were up to date before.
            if (now.Min == before.Min && now.Max == before.Max)
                return;
            node = parent >> 2;
            SetBox(node, parent & 3, now);
        }
    }

    /// <summary>Brings all inner boxes up to date in one pass; cheaper than item by item when many moved.</summary>
    public void RefitAll()
    {
        float spread = 0;
        // Children have higher numbers, so going down the array each node's lanes are final when
        // its turn comes. Node 0 has no lane above it and isn't part of Spread.
        for (int node = nodeCount - 1; node > 0; node--)
        {
            Extent box = NodeBox(node);
            int parent = nodes[node].Parent;
            SetBox(parent >> 2, parent & 3, box);
            // A node whose items were all removed has an inverted box, which has no surface to
            // count.
            if (box.Min.X <= box.Max.X)
                spread += box.Area;
        }
        Spread = spread;
    }

    public void Remove(int item)
    {
        int place = places[item];
        places[item] = -1;
        // The node stays even when its last item goes; Insert can fill the lane again.
        SetLane(place >> 2, place & 3, Empty, Extent.None);
        Raise(place >> 2);
    }

    /// <summary>Adds one item where the boxes grow least.</summary>
    public void Insert(int item, in Extent box)
    {
        if (places.Length <= item)
        {
            int before = places.Length;
            Array.Resize(ref places, Math.Max(item + 1, before * 2));
            // New places must read as not in the tree, not as node 0, lane 0.
            Array.Fill(places, -1, before, places.Length - before);
        }
        if (nodeCount == 0)
            NewNode(-1);

        int node = 0;
        for (int depth = 0; ; depth++)
        {
            (int free, int least, float growth) = LanesFor(node, box);
            // A free place here costs nothing more below, so only an inner box that hardly grows is better.
            if (free >= 0 && (least < 0 || nodes[node].Child[least] < 0 || growth > box.Area))
            {
                // For a box with a surface of 6, an inner box that grows by 2 is entered, while
                // one that grows by 7 loses to the free lane. An item in the least lane also
                // loses, as pairing with it would need a new node.
                Put(node, free, item, box);
                return;
            }

            int below = nodes[node].Child[least];
            if (below >= 0)
            {
                node = below;
                continue;
            }

            // No lane is free and the best one holds an item, so a new node takes over that lane
            // with both items.
            int made = NewNode(node * 4 + least);
            // The old item alone has just the box its lane had, so this changes nothing above; the
            // second Put raises the growth.
            Put(made, 0, ~below, LaneBox(node, least));
            nodes[node].Child[least] = made;
            Put(made, 1, item, box);
            // Stays set until the next Build; inserting goes on working meanwhile.
            IsWorn |= depth > Deepest;
            return;
        }
    }

    /// <summary>A free lane, and the one whose box would grow least; -1 where there is none.</summary>
    (int Free, int Least, float Growth) LanesFor(int node, in Extent box)
    {
        (int Free, int Least, float Growth) found = (-1, -1, float.MaxValue);
        for (int lane = 0; lane < 4; lane++)
        {
            if (nodes[node].Child[lane] == Empty)
            {
                found.Free = lane;
                continue;
            }
            Extent joined = LaneBox(node, lane);
            // An emptied inner node counts as 0, so its growth is the new box's whole surface.
            // That isn't more than box.Area, so Insert enters it even when a lane is free.
            float before = joined.Min.X <= joined.Max.X ? joined.Area : 0;
            joined.Add(box);
            float more = joined.Area - before;
            // On equal growth the lower lane wins.
            if (more < found.Growth)
                (found.Least, found.Growth) = (lane, more);
        }
        return found;
    }

    void Put(int node, int lane, int item, in Extent box)
    {
        SetLane(node, lane, ~item, box);
        // Also needed for an item that only moved down into a new node, or later calls would
        // change its old lane.
        places[item] = node * 4 + lane;
        Raise(node);
    }
}
