namespace LastCamp.Game.World;

public sealed partial class GameSceneManager
{
    readonly SpawnList red = new(), blue = new(), free = new();
    readonly OrderedDictionary<int, List<BornPoint>> RoyaleBornPoints = [];

    public void AddBornPoint(BornType type, float pos_x, float pos_y, float pos_z, float rotY) =>
        Spawns((int)type).Points.Add(new BornPoint(new V3(pos_x, pos_y, pos_z), rotY));

    public void AddRoyaleBornPoint(int group, float pos_x, float pos_y, float pos_z, float rotY)
    {
        if (!RoyaleBornPoints.TryGetValue(group, out List<BornPoint>? points))
            RoyaleBornPoints[group] = points = [];
        points.Add(new BornPoint(new V3(pos_x, pos_y, pos_z), rotY));
    }

    public void ClearBornPoint()
    {
        red.Clear();
        blue.Clear();
        free.Clear();
        RoyaleBornPoints.Clear();
    }

    /// <summary>The camp's next point in a shuffled order that repeats, so that nobody appears on another's place, nor beside a rival.</summary>
    public BornPoint GetNextPos(int camp) => Spawns(camp).Next(camp);

    public BornPoint GetNext_RedBornPoint() => GetNextPos((int)BornType.Red);
    public BornPoint GetNext_BlueBornPoint() => GetNextPos((int)BornType.Blue);
    public BornPoint GetNext_FreeBornPoint() => GetNextPos((int)BornType.Free);

    public void RandomBornPointOrder()
    {
        red.Shuffle();
        blue.Shuffle();
        free.Shuffle();
    }

    public BornPoint GetRandomPos(int camp) => Spawns(camp).Any();

    public BornPoint GetRandom_RedBronPoint() => red.Any();
    public BornPoint GetRandom_BlueBronPoint() => blue.Any();
    public BornPoint GetRandom_FreeBronPoint() => free.Any();

    /// <summary>One of the groups in which a battle royale may begin; -1 without any.</summary>
    public int RandomRoyaleGroup() =>
        RoyaleBornPoints.Count == 0 ? -1 : RoyaleBornPoints.GetAt(Chance.Int(0, RoyaleBornPoints.Count)).Key;

    public BornPoint GetRoyalePoint(int group, int index) =>
        RoyaleBornPoints.TryGetValue(group, out List<BornPoint>? points) && (uint)index < (uint)points.Count ? points[index] : default;

    /// <summary>A point of the group that nobody has yet; -1 when all are taken.</summary>
    public int RandomRoyalePointIndex(int group, List<int> excludeIndex)
    {
        if (!RoyaleBornPoints.TryGetValue(group, out List<BornPoint>? points))
            return -1;
        List<int> left = ListPool<int>.Get();
        for (int i = 0; i < points.Count; i++)
        {
            if (!excludeIndex.Contains(i))
                left.Add(i);
        }
        int chosen = left.Count == 0 ? -1 : left[Chance.Int(0, left.Count)];
        ListPool<int>.Release(left);
        return chosen;
    }

    /// <summary>Scripts of old ask for it; the safe zone itself knows better.</summary>
    public V3 getSecurityZonesPoint(float pos_x, float pos_y, float pos_z, float dic, float randomRadius) => V3.One;

    SpawnList Spawns(int camp) => camp switch
    {
        (int)BornType.Red => red,
        (int)BornType.Blue => blue,
        _ => free,
    };
}
