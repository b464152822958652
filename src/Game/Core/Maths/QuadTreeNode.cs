/*
 * Stores objects by the squares their rectangles reach, so that a search visits only the squares
 * near an area. A leaf collects objects in a list and splits into four children when it gets
 * crowded; an object crossing a middle line is then held by several leaves, and Search removes the
 * repeats. Removal runs down the same way and folds four empty children back into an empty leaf.
 * Nodes, lists and child arrays come from pools, so each must be handed back once and its
 * reference dropped.
 */
namespace LastCamp.Game.Core;

/// <summary>A square of a <see cref="RectQuadTree{T}"/>: either a list of things or four smaller squares.</summary>
sealed class QuadTreeNode<T> : PoolObj where T : class
{
    /// <summary>
    /// These are positions in branches; Cell, InsertBelow and the root's Insert all rely on the
    /// same numbering.
    /// </summary>
    const int TopLeft = 0, TopRight = 1, BottomLeft = 2, BottomRight = 3;

    RectQuadTree<T> tree = null!;
    /// <summary>
    /// Null marks a leaf. While it is set, objects is null.
    /// </summary>
    QuadTreeNode<T>[]? branches;
    /// <summary>
    /// Null when the leaf holds nothing, never an empty list, because IsEmpty and Remove judge by
    /// null alone.
    /// </summary>
    List<T>? objects;

    internal Rect rect { get; private set; }

    float MidX => rect.X + rect.Width / 2;
    float MidY => rect.Y + rect.Width / 2;

    internal static QuadTreeNode<T> Alloc(RectQuadTree<T> tree, Rect rect)
    {
        QuadTreeNode<T> node = ObjectPool.get<QuadTreeNode<T>>(typeof(QuadTreeNode<T>).FullName!);
        node.tree = tree;
        node.rect = rect;
        return node;
    }

    internal static void Free(QuadTreeNode<T> node) => node.recycleSelfImm();

    public override void onRecycle()
    {
        Clear();
        tree = null!;
    }

    void Clear()
    {
        DropObjects();
        if (branches is null)
            return;
        foreach (QuadTreeNode<T> child in branches)
            Free(child);
        // Wipes the references first, so the pooled array does not hold on to freed nodes.
        Array.Clear(branches);
        ArrayPoolHelper.Collect(branches);
        branches = null;
    }

    internal void Insert(T obj, Rect place)
    {
        if (branches is not null)
        {
            InsertBelow(branches, obj, place);
            return;
        }
        objects ??= ListPool<T>.Get();
        objects.Add(obj);
        // The width limit ends the splitting when many objects share one spot, since no split
        // could part them.
        if (objects.Count > tree.MaxObjects && rect.Width > tree.ExtendSize)
            Split(objects);
    }

    /// <summary>Hangs the former root into this larger square, with empty squares around it.</summary>
    internal void Insert(QuadTreeNode<T> old)
    {
        QuadTreeNode<T> at = this;
        while (true)
        {
            // By its centre: its corner may have been rounded to the other side of the middle.
            V2 center = old.rect.Center;
            bool left = center.X < at.MidX, bottom = center.Y < at.MidY;
            int slot = left ? (bottom ? BottomLeft : TopLeft) : bottom ? BottomRight : TopRight;
            // Goes down until half the width is about the old width, with slack for rounding. For
            // an old width of 10, a square of 40 fails (20 > 15) and gets four children of 20; the
            // chosen child passes (10 <= 15) and takes the old root into its slot.
            bool fits = at.rect.Width / 2 <= old.rect.Width * 1.5f;
            QuadTreeNode<T>[] children = at.branches = ArrayPoolHelper.Alloc<QuadTreeNode<T>>(4);
            for (int i = 0; i < children.Length; i++)
                children[i] = fits && i == slot ? old : Alloc(tree, at.Cell(i));
            if (fits)
                return;
            at = children[slot];
        }
    }

    /// <summary>Takes an object out; true when nothing is left here.</summary>
    internal bool Remove(T obj, Rect place)
    {
        if (branches is null)
        {
            // Touching counts here, so the test reaches every leaf that InsertBelow could have
            // chosen for the same rectangle. A different rectangle could miss copies.
            if (objects is not null && Intersect(place, rect))
            {
                objects.Remove(obj);
                if (objects.Count == 0)
                    DropObjects();
            }
            return objects is null;
        }

        bool empty = true;
        // &= evaluates its right side even when empty is already false, which matters because
        // later children may hold the object too.
        foreach (QuadTreeNode<T> child in branches)
            empty &= Intersect(place, rect) ? child.Remove(obj, place) : child.IsEmpty;
        if (empty)
            Clear();
        return empty;
    }

    internal void Search(Rect area, HashSet<T> found, List<T> inOrder)
    {
        if (!Intersect(area, rect))
            return;
        if (branches is not null)
        {
            foreach (QuadTreeNode<T> child in branches)
                child.Search(area, found, inOrder);
        }
        else if (objects is not null)
        {
            foreach (T obj in objects)
            {
                // Add is true only at the first meeting, so inOrder lists each object once, in the
                // order found. Objects are not tested against the area themselves; the whole leaf
                // counts.
                if (found.Add(obj))
                    inOrder.Add(obj);
            }
        }
    }

    /// <summary>Touching counts.</summary>
    internal static bool Intersect(Rect a, Rect b) =>
        a.XMin <= b.XMax && b.XMin <= a.XMax && a.YMin <= b.YMax && b.YMin <= a.YMax;

    bool IsEmpty => branches is null && objects is null;

    Rect Cell(int slot)
    {
        float half = rect.Width / 2;
        return new Rect(slot is TopLeft or BottomLeft ? rect.X : MidX, slot is BottomLeft or BottomRight ? rect.Y : MidY, half, half);
    }

    void Split(List<T> crowd)
    {
        QuadTreeNode<T>[] children = ArrayPoolHelper.Alloc<QuadTreeNode<T>>(4);
        for (int i = 0; i < children.Length; i++)
            children[i] = Alloc(tree, Cell(i));
        branches = children;
        objects = null;
        foreach (T obj in crowd)
        {
            // Asks the tree for the present rectangle; an object it has none for is not carried
            // into the children.
            if (tree.TryGetRect(obj, out Rect place))
                InsertBelow(children, obj, place);
        }
        // Only after the loop, which is still reading this list.
        ListPool<T>.Release(crowd);
    }

    /// <summary>Hands an object to every child it reaches; what lies exactly on a middle line belongs to the upper or right side.</summary>
    void InsertBelow(QuadTreeNode<T>[] children, T obj, Rect place)
    {
        // With the middle at 10, 4 to 10 goes left only, 8 to 12 goes to both sides, and a point
        // at 10 goes right through !left, so every object lands somewhere.
        bool left = place.XMin < MidX, right = place.XMax > MidX || !left;
        bool bottom = place.YMin < MidY, top = place.YMax > MidY || !bottom;
        if (left && bottom)
            children[BottomLeft].Insert(obj, place);
        if (left && top)
            children[TopLeft].Insert(obj, place);
        if (right && bottom)
            children[BottomRight].Insert(obj, place);
        if (right && top)
            children[TopRight].Insert(obj, place);
    }

    void DropObjects()
    {
        if (objects is null)
            return;
        ListPool<T>.Release(objects);
        objects = null;
    }
}
