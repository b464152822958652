namespace LastCamp.Game.Bots;

/// <summary>Lays out a map's walkable ground while the map is loaded, and finds ways over it for everybody who walks by himself.</summary>
public sealed class NavMeshSceneInstance : Component
{
    const float Same = 0.01f, Beside = 1;

    NavData? navMeshData;
    int instance;

    /// <summary>Kept for authored maps; ways lead over all ground.</summary>
    public int layerMask = -1;

    public bool added { get; private set; }

    public NavData? NavMeshData
    {
        get => navMeshData;
        set => navMeshData = value;
    }

    protected override void OnCreate() => AddToNavMesh();
    protected override void OnDispose() => RemoveFromNavMesh();

    public void AddToNavMesh()
    {
        RemoveFromNavMesh();
        if (!navMeshData)
            return;
        instance = NavMesh.Add(navMeshData, Node.Position, Node.Rotation);
        added = true;
    }

    public void RemoveFromNavMesh()
    {
        if (added)
            NavMesh.Remove(instance);
        added = false;
    }

    /// <summary>Writes the corners of a way into a list. A full search goes on from where a way ends short of its goal, at most <paramref name="maxTimes"/> ways in all.</summary>
    public static void FindWay(List<V3> output, V3 realFrom, V3 realTo, bool fullpath, int maxTimes, bool sampleClosestPoint, float sampleDistance, bool forceAddFinalPoint)
    {
        output.Clear();
        Search(output, realFrom, realTo, fullpath, maxTimes, sampleClosestPoint, sampleDistance);
        CheckWayOutput(output, realFrom, realTo, forceAddFinalPoint);
    }

    public static V3[] FindWay(V3 from, V3 to, bool fullpath, int maxTimes, bool sampleClosestPoint, float sampleDistance)
    {
        List<V3> corners = [];
        Search(corners, from, to, fullpath, maxTimes, sampleClosestPoint, sampleDistance);
        return [.. corners];
    }

    static V3 Begin(V3 from, float distance)
    {
        if (!NavMesh.Nearest(from, Beside, out V3 start) && !WayBack.Find(from, leaps: false, out start))
            NavMesh.Nearest(from, distance, out start);
        return start;
    }

    static bool IsOpen(V3 from, V3 to)
    {
        V3 chest = new(0, 1, 0);
        return !Physics.Line(from + chest, to + chest, out _, LayerHelper.GetGroundLayerMask());
    }

    static void Search(List<V3> output, V3 from, V3 to, bool fullpath, int maxTimes, bool sample, float distance)
    {
        if (sample)
        {
            V3 start = Begin(from, distance);
            // Where both are on the same roof or rock, he goes straight. What lies in the room below is not there.
            if (SimMath.Distance(start, from) > MathF.Max(Beside, SimMath.Distance(to, from)) && IsOpen(from, to))
            {
                output.Add(to);
                return;
            }
            from = start;
            if (NavMesh.Nearest(to, distance, out V3 end))
                to = end;
        }
        List<V3> part = Peer.Current.Get<WaySearch>().Part;
        Haven? haven = PoisonCircleManager.Instance?.Haven;
        PathState state = NavMesh.Path(from, to, part, haven);
        output.AddRange(part);
        for (int times = 1; fullpath && state == PathState.Partial && times < maxTimes; times++)
        {
            V3 reached = output[^1];
            state = NavMesh.Path(reached, to, part, haven);
            // The nearest point there is: searching from it again would only repeat it.
            if (state == PathState.Failed || part.Count < 2)
                return;
            output.AddRange(part);
        }
    }

    /// <summary>Leaves out the place where one stands, and ends the way at the wished place itself.</summary>
    public static void CheckWayOutput(List<V3> output, V3 from, V3 to, bool forceAddFinalPoint)
    {
        if (!forceAddFinalPoint)
            return;
        if (output.Count > 0 && SimMath.DistanceSquared(output[0], from) < Same * Same)
            output.RemoveAt(0);
        if (output.Count == 0 || SimMath.DistanceSquared(output[^1], to) > Same * Same)
            output.Add(to);
    }

    /// <summary>Memory for one search, used again by the next.</summary>
    sealed class WaySearch
    {
        public readonly List<V3> Part = [];
    }
}
