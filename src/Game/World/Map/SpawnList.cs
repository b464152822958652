namespace LastCamp.Game.World;

/// <summary>The places where one camp appears.</summary>
sealed class SpawnList
{
    int[]? order;
    int next;

    public List<BornPoint> Points { get; } = [];

    public void Clear()
    {
        Points.Clear();
        order = null;
    }

    public void Shuffle()
    {
        order = new int[Points.Count];
        for (int i = 0; i < order.Length; i++)
            order[i] = i;
        order.RandomOrder();
        next = 0;
    }

    public BornPoint Next()
    {
        if (Points.Count == 0)
            return default;
        if (order?.Length != Points.Count)
            Shuffle();
        BornPoint point = Points[order![next]];
        next = (next + 1) % order.Length;
        return point;
    }

    public BornPoint Any() => Points.Count == 0 ? default : Points[Chance.Int(0, Points.Count)];
}
