namespace LastCamp.Game.World;

/// <summary>Finds objects of the world by their footprints. Each lies in the smallest cell that holds it whole.</summary>
public sealed class QuadTree : PoolObj
{
    public const int MAX_OBJECTS = 20, MAX_LEVELS = 12;

    readonly List<ObjBase> objects = [];
    readonly QuadTree?[] nodes = new QuadTree?[4];
    int level;
    Rect bounds;

    public void initQuad(int level, Rect bounds) => (this.level, this.bounds) = (level, bounds);

    public void Clear()
    {
        objects.Clear();
        foreach (QuadTree? node in nodes)
            node?.recycleSelfImm();
        Array.Clear(nodes);
    }

    public override void onRecycle() => Clear();

    public void Insert(ObjBase obj)
    {
        if (CellOf(obj.rect) is { } cell)
        {
            cell.Insert(obj);
            return;
        }
        objects.Add(obj);
        if (objects.Count <= MAX_OBJECTS || level >= MAX_LEVELS || nodes[0] is not null)
            return;
        Split();
        ObjBase[] all = [.. objects];
        objects.Clear();
        foreach (ObjBase one in all)
            (CellOf(one.rect)?.objects ?? objects).Add(one);
    }

    /// <summary>Adds all that may lie in a place, some neighbours included.</summary>
    public List<ObjBase> Retrieve(List<ObjBase> found, Rect place)
    {
        found.AddRange(objects);
        foreach (QuadTree? node in nodes)
        {
            if (node is { bounds: var cell } && cell.X <= place.XMax && cell.XMax >= place.X && cell.Y <= place.YMax && cell.YMax >= place.Y)
                node.Retrieve(found, place);
        }
        return found;
    }

    /// <summary>The child that holds a footprint whole.</summary>
    QuadTree? CellOf(Rect place) => Array.Find(nodes, node => node is { bounds: var cell }
        && place.X >= cell.X && place.Y >= cell.Y && place.XMax <= cell.XMax && place.YMax <= cell.YMax);

    void Split()
    {
        (float x, float y, float width, float height) = (bounds.X, bounds.Y, bounds.Width / 2, bounds.Height / 2);
        Rect[] cells = [new(x + width, y, width, height), new(x, y, width, height), new(x, y + height, width, height), new(x + width, y + height, width, height)];
        for (int i = 0; i < nodes.Length; i++)
        {
            nodes[i] = ObjectPool.get<QuadTree>(nameof(QuadTree));
            nodes[i]!.initQuad(level + 1, cells[i]);
        }
    }
}
