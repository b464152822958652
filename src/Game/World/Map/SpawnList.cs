namespace LastCamp.Game.World;

/// <summary>The places where one camp appears.</summary>
sealed class SpawnList
{
    /// <summary>Rivals farther away than this don't matter.</summary>
    const float RoomEnough = 25;

    int[]? order;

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
    }

    /// <summary>The next place in order, unless a rival is near: then whichever of the next ones has the most room. It is the last in order from now on.</summary>
    public BornPoint Next(int camp)
    {
        if (Points.Count == 0)
            return default;
        if (order?.Length != Points.Count)
            Shuffle();
        int chosen = 0;
        float most = 0;
        // The later half was given out not long ago: a mate may still stand there.
        for (int i = 0; i < (order!.Length + 1) / 2 && most < RoomEnough; i++)
        {
            float free = ObjManager.Instance.MetresToRival(Points[order[i]].position, camp);
            if (free > most)
                (chosen, most) = (i, free);
        }
        int place = order[chosen];
        order.AsSpan(chosen + 1).CopyTo(order.AsSpan(chosen));
        order[^1] = place;
        return Points[place];
    }

    public BornPoint Any() => Points.Count == 0 ? default : Points[Chance.Int(0, Points.Count)];
}
