namespace LastCamp.Game.World;

/// <summary>
/// The one registry of everything in a battle: it owns the pools, finds things by battle id and by what a ray has hit, and updates them all
/// in one fixed order. Whoever else holds an object only refers to it.
/// </summary>
public sealed partial class ObjManager : ComponentSingleton<ObjManager>
{
    /// <summary>What moves by the battle's clock without being in a pool, such as platforms.</summary>
    readonly List<IUpdate> syncUpdateList = [];

    Player? myPlayer;

    /// <summary>The program's registry; every program that plays has one from its start.</summary>
    public static new ObjManager Instance => Peer.Current.Find<ObjManager>()!;

    /// <summary>The player of this device, if there is one.</summary>
    public static Player? MyPlayer => Instance.myPlayer;

    public MultipleOnListPool<ViewObj> ViewObjPool { get; private set; } = null!;
    public MultipleOnListPool<Player> PlayerPool { get; private set; } = null!;
    public MultipleOnListPool<ObjBase> ObjPool { get; private set; } = null!;

    public List<Player> GetCharOnList() => PlayerPool.getOnList();

    public OrderedDictionary<int, Player> PlayerDic { get; } = [];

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
        ObjPool = new("ObjPool");
        charDataNode = Keep("_____CharData");
        CharPoolNode = Keep("_____CharPoolNode");
        poolNode = Keep("_____PoolNode");
        poolNode.Position = new V3(200, -200, 200);
    }

    static Node Keep(string name) => new(name) { KeepOnLoad = true };
}
