namespace LastCamp.Game.DevTools;

/// <summary>Looks round at any place of a map with a squad ahead, as a player sees it: the views by which a wide map's cost is measured.</summary>
public sealed class MapTour
{
    const int Squad = 4;
    const float EyeHeight = 2.1f, Ahead = 3.5f, Apart = 1.3f;

    readonly int others, seed;
    readonly DynamicDelegate.Callback loaded;

    /// <summary>To be made before the battle: it takes the born points away when it begins.</summary>
    public MapTour(int others, int seed = 1)
    {
        (this.others, this.seed, loaded) = (others, seed, FindPlaces);
        EventCenter.eventDispatcher.addListener(SystemEvent.BATTLE_ON_LOADING_END, loaded);
        Frame.Append(Phase.PostLateUpdate, Look);
    }

    /// <summary>All places at which people are born, then so many others on dry ground, the same for equal seeds.</summary>
    public List<V3> Places { get; } = [];

    /// <summary>On the ground.</summary>
    public V3 Place { get; set; }

    public float Yaw { get; set; }

    void FindPlaces()
    {
        EventCenter.eventDispatcher.removeListener(SystemEvent.BATTLE_ON_LOADING_END, loaded);
        List<Node> born = [];
        Node.WithTag(TagHelper.BornPoint, born);
        Places.AddRange(born.Select(b => b.Position));
        V3 low = Places.Aggregate(V3.Min), high = Places.Aggregate(V3.Max);
        var dice = new Random(seed);
        for (int left = others; left > 0;)
        {
            V3 p = new(SimMath.Lerp(low.X, high.X, dice.NextSingle()), high.Y, SimMath.Lerp(low.Z, high.Z, dice.NextSingle()));
            if (!Physics.Ray(p + new V3(0, 100, 0), -V3.UnitY, out Hit ground, 500, LayerHelper.GetGroundLayerMask() | LayerHelper.WaterLayerMask) || ground.Collider.Node.Tag != TagHelper.Terrain)
                continue;
            Places.Add(ground.Point);
            left--;
        }
    }

    void Look()
    {
        if (Camera.Main is not { } camera)
            return;
        camera.Node.Euler = new V3(4, Yaw, 0);
        camera.Node.Position = Place + new V3(0, EyeHeight, 0);
        V3 ahead = SimMath.Euler(0, Yaw, 0) * V3.UnitZ, right = SimMath.Euler(0, Yaw, 0) * V3.UnitX;
        List<Player> players = ObjManager.Instance.playerOnList;
        for (int i = 0; i < Squad && i < players.Count; i++)
            players[i].nodeTrans.Position = Place + ahead * (Ahead + i % 2) + right * ((i - 1.5f) * Apart);
    }
}
