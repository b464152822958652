namespace LastCamp.Game.Core;

/// <summary>
/// Finds things on the map by place: items, spawn points, ladders. A search gives all that may lie in a rectangle,
/// some neighbours included; the caller looks closer.
/// </summary>
public sealed class RectQuadTree<T> where T : class
{
    const float Epsilon = 0.000001f;

    readonly Dictionary<T, Rect> nodes = new(ReferenceEqualityComparer.Instance);
    readonly HashSet<T> found = new(ReferenceEqualityComparer.Instance);
    readonly List<T> foundInOrder = [];

    public RectQuadTree(int maxObject, float minCellSize)
    {
        MaxObjects = maxObject;
        MinCellSize = minCellSize;
    }

    public RectQuadTree(int maxObject, float minCellSize, Rect initRect) : this(maxObject, minCellSize)
    {
        if (!IsFinite(initRect))
        {
            Log.Write(Level.Error, $"Invalid map rectangle {initRect}");
            return;
        }
        float side = MathF.Max(minCellSize, ToPowerOfTwo(MathF.Max(initRect.Width, initRect.Height), minCellSize, toLarger: true));
        m_Root = QuadTreeNode<T>.Alloc(this, Rect.Around(initRect.Center, new V2(side, side)));
    }

    public int MaxObjects { get; }
    public float MinCellSize { get; }

    /// <summary>Cells up to this size don't split.</summary>
    internal float ExtendSize => MinCellSize + Epsilon;

    internal QuadTreeNode<T>? m_Root { get; private set; }

    public int Count => nodes.Count;

    public void Insert(T obj, Rect rect)
    {
        if (!IsFinite(rect))
        {
            Log.Write(Level.Error, $"Invalid Insert. {obj} lies at {rect}");
            return;
        }
        if (!nodes.TryAdd(obj, rect))
        {
            Log.Write(Level.Error, $"Invalid Insert. Already contain object {obj}");
            return;
        }

        m_Root ??= QuadTreeNode<T>.Alloc(this, ToNearestPowerOfTwo(rect, MinCellSize));
        if (!Holds(m_Root.rect, rect))
        {
            // Rounding may leave a touching rectangle outside without any need to grow.
            QuadTreeNode<T> old = m_Root;
            Rect grown = Expand(old.rect, Union(old.rect, rect));
            if (grown.Width > old.rect.Width)
            {
                m_Root = QuadTreeNode<T>.Alloc(this, grown);
                m_Root.Insert(old);
            }
        }
        m_Root.Insert(obj, rect);
    }

    /// <summary>False when the object was not here.</summary>
    public bool Remove(T obj)
    {
        if (!nodes.Remove(obj, out Rect rect))
            return false;
        m_Root?.Remove(obj, rect);
        return true;
    }

    public void Update(T obj, Rect rect)
    {
        if (Remove(obj))
            Insert(obj, rect);
        else
            Log.Write(Level.Error, $"Invalid update. QuadTree not contain object {obj}");
    }

    /// <summary>Appends all that may lie in the rectangle, each once.</summary>
    public void Search(Rect rect, List<T> results)
    {
        if (m_Root is null)
            return;
        m_Root.Search(rect, found, foundInOrder);
        results.AddRange(foundInOrder);
        found.Clear();
        foundInOrder.Clear();
    }

    public void Clear()
    {
        if (m_Root is not null)
            QuadTreeNode<T>.Free(m_Root);
        m_Root = null;
        nodes.Clear();
    }

    public void DrawBounds(Color color, float yMin, float yMax) { }

    internal bool TryGetRect(T obj, out Rect rect) => nodes.TryGetValue(obj, out rect);

    /// <summary>The next of 0 and ±base, ±2 base, ±4 base and so on, above or below.</summary>
    internal static float ToPowerOfTwo(float t, float cell, bool toLarger)
    {
        if (t == 0)
            return 0;
        // Away from zero is up for positive numbers and down for negative ones.
        bool away = toLarger == t > 0;
        float size = MathF.Abs(t);
        if (size < cell)
            return away ? MathF.CopySign(cell, t) : 0;
        float step = cell;
        while (step * 2 <= size)
            step *= 2;
        if (away && step < size)
            step *= 2;
        return MathF.CopySign(step, t);
    }

    internal static Rect ToNearestPowerOfTwo(Rect rect, float cell)
    {
        float x = ToPowerOfTwo(rect.XMin, cell, toLarger: false);
        float y = ToPowerOfTwo(rect.YMin, cell, toLarger: false);
        float side = MathF.Max(cell, ToPowerOfTwo(MathF.Max(rect.XMax - x, rect.YMax - y), cell, toLarger: true));
        return new Rect(x, y, side, side);
    }

    /// <summary>A square on the grid of the old one that holds the content too.</summary>
    internal static Rect Expand(Rect old, Rect content)
    {
        float x = old.XMin, y = old.YMin, side = old.Width;
        for (float step = old.Width; content.XMin < x; step *= 2)
            x -= step;
        for (float step = old.Height; content.YMin < y; step *= 2)
            y -= step;
        while (x + side < content.XMax || y + side < content.YMax)
            side *= 2;
        return new Rect(x, y, side, side);
    }

    static bool Holds(Rect outer, Rect inner) =>
        outer.XMin <= inner.XMin && outer.XMax >= inner.XMax && outer.YMin <= inner.YMin && outer.YMax >= inner.YMax;

    static Rect Union(Rect a, Rect b)
    {
        float x = MathF.Min(a.XMin, b.XMin), y = MathF.Min(a.YMin, b.YMin);
        return new Rect(x, y, MathF.Max(a.XMax, b.XMax) - x, MathF.Max(a.YMax, b.YMax) - y);
    }

    static bool IsFinite(Rect r) => float.IsFinite(r.XMin) && float.IsFinite(r.YMin) && float.IsFinite(r.XMax) && float.IsFinite(r.YMax);
}
