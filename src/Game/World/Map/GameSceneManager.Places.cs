using System.Globalization;

namespace LastCamp.Game.World;

public sealed partial class GameSceneManager
{
    const int PerCell = 10;

    /// <summary>Guns that lie in the map, hidden until the mode puts them out.</summary>
    public readonly List<Weapon_GunData> weaponDataList = [];

    public readonly List<WeaponPoint> weaponPoints = [];
    public readonly List<Node> itemPointList = [];
    public readonly List<Node> BoxPointList = []; // where boxes may stand

    /// <summary>The gun that only air drops bring in this battle.</summary>
    public ExcelData.AirWeaponItem? airWeaponItem;

    // What lies on the ground in battle royale, by its footprint.
    public RectQuadTree<Item>? wpQuadTree;
    public RectQuadTree<Item>? itemQuadTree;
    public RectQuadTree<Node>? itemPointListQuadTree;
    public RectQuadTree<Node>? ladderQuadTree;

    public readonly List<ItemsRefresh> itemRDatas = [];

    /// <summary>The ways that bots patrol, each with its points in order.</summary>
    public readonly List<List<PatrolPosDisplay>> RoadList = [];

    public readonly List<PatrolPosDisplay> PatrolPosList = [];

    readonly List<Portal> portals = [];

    /// <summary>Files the ladders and portals of the map.</summary>
    public void initSceneBuildQuadTree(float x, float y, float height, float width)
    {
        const float CellSize = 5;
        ladderQuadTree?.Clear();
        ladderQuadTree = new RectQuadTree<Node>(PerCell, CellSize, new Rect(x, y, width, height));
        List<Node> ladders = ListPool<Node>.Get();
        Node.WithTag(TagHelper.Ladder, ladders);
        foreach (Node ladder in ladders)
        {
            V3 corner = ladder.Get<BoxCollider>() is { } box ? box.Bounds.Center - box.Bounds.Half : ladder.Position - new V3(1, 0, 1);
            ladderQuadTree.Insert(ladder, new Rect(corner.X, corner.Z, 2, 2));
        }
        ListPool<Node>.Release(ladders);
        CollectPortals();
    }

    public void CollectPortals()
    {
        portals.Clear();
        Component.All(portals);
    }

    /// <summary>Makes room for the loot of a battle royale.</summary>
    public void initQuadTree(float width, float height)
    {
        if (GameSettings.Instance.modeType != GameEnum.BattleModeType.BattleRoyale)
            return;
        const float CellSize = 2;
        var whole = new Rect(0, 0, width, height);
        wpQuadTree?.Clear();
        wpQuadTree = new RectQuadTree<Item>(PerCell, CellSize, whole);
        itemQuadTree?.Clear();
        itemQuadTree = new RectQuadTree<Item>(PerCell, CellSize, whole);
        itemPointList.Clear();
        BoxPointList.Clear();
        itemPointListQuadTree = new RectQuadTree<Node>(PerCell, CellSize, whole);
    }

    public void ClearQuadTree()
    {
        wpQuadTree?.Clear();
        itemQuadTree?.Clear();
        itemPointListQuadTree?.Clear();
        ladderQuadTree?.Clear();
        wpQuadTree = itemQuadTree = null;
        itemPointListQuadTree = ladderQuadTree = null;
        itemPointList.Clear();
        BoxPointList.Clear();
        airWeaponItem = null;
    }

    public IReadOnlyList<Portal> GetPortals() => portals;

    public Portal? GetOriginPortal(int id, int instanceId) => portals.Find(p => p.Id == id && p.InstanceId == instanceId);

    /// <summary>The other end.</summary>
    public Portal? GetTargetPortal(int id, int instanceId) => portals.Find(p => p.Id == id && p.InstanceId != instanceId);

    /// <summary>Collects the ways that bots patrol.</summary>
    public void initPathFinder()
    {
        ClearPathFinder();
        List<Node> roads = ListPool<Node>.Get();
        Node.WithTag(TagHelper.Road, roads);
        foreach (Node road in roads)
        {
            List<PatrolPosDisplay> points = [];
            road.AllBelow(points, inactive: false);
            SortPatrolPosDisplay(points);
            for (int i = 0; i < points.Count; i++)
            {
                points[i].beforePos = i > 0 ? points[i - 1] : null;
                points[i].nextPos = i + 1 < points.Count ? points[i + 1] : null;
            }
            RoadList.Add(points);
        }
        ListPool<Node>.Release(roads);
        Component.All(PatrolPosList);
    }

    /// <summary>Orders the points of a road by the numbers that are their names; a name without a number counts as 0.</summary>
    public static void SortPatrolPosDisplay(List<PatrolPosDisplay> points) =>
        points.InsertionSort((a, b) => Number(a).CompareTo(Number(b)));

    public void ClearPathFinder()
    {
        PatrolPosList.Clear();
        RoadList.Clear();
    }

    /// <summary>Notes which weapons the map has, and hides them.</summary>
    public void LoadSceneWeaponInfo()
    {
        int known = weaponDataList.Count;
        Component.All(weaponDataList);
        for (int i = known; i < weaponDataList.Count; i++)
            weaponDataList[i].Node.Active = false;
        List<GunDisplay> markers = [];
        Component.All(markers);
        foreach (GunDisplay marker in markers)
        {
            weaponPoints.Add(new WeaponPoint(marker.ItemID, marker.Node.Position, marker.Node.Rotation));
            marker.DestroyNow();
        }
    }

    public void ClearSceneWeaponInfo()
    {
        weaponDataList.Clear();
        weaponPoints.Clear();
    }

    static int Number(PatrolPosDisplay point)
    {
        if (!int.TryParse(point.Node.Name, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number))
            DebugLog.LogError("A point of a road needs a number for a name:", point.Node.Path);
        return number;
    }
}
