namespace LastCamp.Game.World;

/// <summary>
/// The one registry of everything in a battle: it owns the pools, finds things by battle id and by what a ray has hit, and updates them all
/// in one fixed order. Whoever else holds an object only refers to it.
/// </summary>
[AutoRegistLua]
public sealed partial class ObjManager : ComponentSingleton<ObjManager>
{
    /// <summary>What moves by the battle's clock without being in a pool, such as platforms.</summary>
    readonly List<IUpdate> syncUpdateList = [];

    Player? myPlayer;

    internal IReadOnlyList<IUpdate> MapParts => syncUpdateList;

    /// <summary>The program's registry; every program that plays has one from its start.</summary>
    public static new ObjManager Instance => Peer.Current.Find<ObjManager>()!;

    /// <summary>The player of this device, if there is one.</summary>
    public static Player? MyPlayer => Instance.myPlayer;

    public MultipleOnListPool<ViewObj> ViewObjPool { get; private set; } = null!;
    public MultipleOnListPool<Player> PlayerPool { get; private set; } = null!;

    /// <summary>Bullets, missiles, the areas of skills and all else that comes and goes quickly.</summary>
    public MultipleOnListPool<ObjBase> ObjPool { get; private set; } = null!;

    // Of these only the ones that move or count are updated; they see to that themselves.
    public MultipleOnListUpdatePool<Weapon> WeaponPool { get; private set; } = null!;
    public MultipleOnListUpdatePool<Item> ItemPool { get; private set; } = null!;
    public MultipleOnListUpdatePool<BattleBuilding> BuildingPool { get; private set; } = null!;

    public MultipleOnListPool<EffectBase> EffectPool { get; private set; } = null!;

    public List<Player> GetCharOnList() => PlayerPool.getOnList();

    public List<Weapon> GetWeaponOnList() => WeaponPool.getOnList();
    public List<Item> GetItemOnList() => ItemPool.getOnList();
    public List<BattleBuilding> GetBuildingOnList() => BuildingPool.getOnList();

    // By battle id. Whoever is recycled stays filed until another takes the id, and is passed over meanwhile.
    public OrderedDictionary<int, Player> PlayerDic { get; } = [];
    public OrderedDictionary<int, Weapon> WeaponDic { get; } = [];
    public OrderedDictionary<int, Item> ItemDic { get; } = [];
    public OrderedDictionary<int, BattleBuilding> BattleBuildingDic { get; } = [];

    /// <summary>The data of every battle id. It stays when a character goes, and comes back with the next under that id.</summary>
    public OrderedDictionary<int, CharData> charDataDic { get; } = [];

    // Where things lie while nobody needs them.
    public Node charDataNode { get; private set; } = null!;
    public Node CharPoolNode { get; private set; } = null!;
    public Node poolNode { get; private set; } = null!;
    public Node viewNode { get; private set; } = null!;

    public static void setMyPlayer(Player? player)
    {
        ObjManager own = Instance;
        if (own.myPlayer is { } before && before.charData != null)
            before.charData.isMyPlayer = false;
        own.myPlayer = player;
        if (player is not null)
            player.charData.isMyPlayer = true;
    }

    /// <summary>Sets the pools up, once when the program starts.</summary>
    public void Init()
    {
        ViewObjPool = new("ViewPool");
        viewNode = Keep("_____ViewNode");
        PlayerPool = new("PlayerPool");
        EffectPool = new("EffectPool");
        ObjPool = new("ObjPool");
        WeaponPool = new("WeaponPool");
        ItemPool = new("ItemPool");
        BuildingPool = new("BuildingPool");
        charDataNode = Keep("_____CharData");
        CharPoolNode = Keep("_____CharPoolNode");
        poolNode = Keep("_____PoolNode");
        poolNode.Position = new V3(200, -200, 200);
    }

    /// <summary>Sends everything back to its pool. The data of the characters stays, and the next battle begins on a whole frame.</summary>
    public void RecycleAll(bool immediate)
    {
        owed = 0;
        displaced.Clear();
        waiting.Clear();
        PlayerPool.recycleAll(immediate);
        BuildingPool.recycleAll(immediate);
        WeaponPool.recycleAll(immediate);
        ItemPool.recycleAll(immediate);
        ClearLookups();
        ObjPool.recycleAll(immediate);
        EffectPool.recycleAll(immediate);
    }

    /// <summary>Ends everything for good, with the data of the characters.</summary>
    public void ClearAll()
    {
        PlayerPool.clearAll();
        charDataDic.Clear();
        charDataNode.DestroyNow();
        charDataNode = Keep("_____CharData");
        BuildingPool.clearAll();
        WeaponPool.clearAll();
        ItemPool.clearAll();
        ClearLookups();
        ViewObjPool.clearAll();
        BattlePool.clearAll();
        ObjPool.clearAll();
        EffectPool.clearAll();
        justMade.Clear();
        justShown.Clear();
    }

    public string toString() =>
        ViewObjPool.toString() + PlayerPool.toString() + WeaponPool.toString() + ItemPool.toString() + EffectPool.toString()
        + ObjPool.toString() + BattlePool.Own.toString();

    void ClearLookups()
    {
        ItemDic.Clear();
        WeaponDic.Clear();
        PlayerDic.Clear();
        BattleBuildingDic.Clear();
    }

    static Node Keep(string name) => new(name) { KeepOnLoad = true };
}
