/*
 * Keeps the placed navigation meshes of a peer in a list and answers point and path queries across
 * them. A path query snaps its start to the nearest ground within reach and then hands the search
 * to that ground alone.
 */
namespace LastCamp.Engine;

/// <summary>The walkable grounds of a peer's maps.</summary>
sealed class NavWorld
{
    readonly List<(int Handle, NavGround Ground)> grounds = [];
    int lastHandle;

    public int Add(NavData data, V3 pos, Q rot)
    {
        if (!data)
        {
            Log.Write(Level.Error, "No navigation mesh to add");
            return 0;
        }
        // Handles count up from 1, so the 0 returned for missing data matches no entry.
        grounds.Add((++lastHandle, new NavGround(data, pos, rot)));
        return lastHandle;
    }

    public void Remove(int handle) => grounds.RemoveAll(g => g.Handle == handle);

    public NavGround? Nearest(V3 p, float max, out V3 on, out int polygon)
    {
        NavGround? best = null;
        on = p;
        polygon = -1;
        foreach ((_, NavGround ground) in grounds)
        {
            int found = ground.Nearest(p, max, out V3 at);
            // A tie keeps the ground added earlier, because only a strictly smaller distance
            // replaces the best.
            if (found < 0 || (best is not null && SimMath.DistanceSquared(at, p) >= SimMath.DistanceSquared(on, p)))
                continue;
            best = ground;
            on = at;
            polygon = found;
        }
        return best;
    }

    public PathState Path(V3 from, V3 to, List<V3> corners, Haven? haven)
    {
        corners.Clear();
        NavGround? ground = Nearest(from, NavGround.Reach, out V3 start, out int polygon);
        // The goal need only be near some ground, not the one under the start.
        return ground is null || Nearest(to, NavGround.Reach, out _, out _) is null
            ? PathState.Failed
            : ground.Path(polygon, start, to, corners, haven);
    }
}
