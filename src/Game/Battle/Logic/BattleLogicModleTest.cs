namespace LastCamp.Game.Battle;

/// <summary>Free play on a battle server whose mode has no rules: the fight is always on, nobody wins, and the dead come back at once.</summary>
public sealed class BattleLogicModleTest : IBattleLogic
{
    public BattlePhase Phase
    {
        get => BattlePhase.Battle;
        set { }
    }

    public ExcelData.MatchItem? config => null;
    public ExcelData.MapItem? mapConfig => null;

    readonly Subscriptions heard = new();

    static SyncServerGameFrame? Server => SyncServerGameFrame.Instance;
    static GameSceneManager Map => GameSceneManager.Instance!;

    public void Init()
    {
        int index = BattleLogicBase.Seed();
        Server?.StartFrame();
        Server?.addBattleBeginCmd(RandomSeed.inst.getBeginSeed(), index);
    }

    public void Start()
    {
        DebugLog.Log("A trial battle");
        Map.initPathFinder();
        OrderWeapons();
        SceneMarkers.DestroyWeapons();
        SceneMarkers.DestroyPlayers();
        SpawnMarkers.Read(royale: false);
        heard.Add<int, int>(SystemEvent.CHARACTER_ON_DEAD, onCharDead);
        heard.Add<int>(SystemEvent.PLAYER_ENTER, onCharEnter);
    }

    public void Update(float dt) { }

    public void Stop() { }

    public void Release() => heard.End();

    static void OrderWeapons()
    {
        if (!GameSettings.Instance.isDebugSyncMapMode)
            return;
        foreach (Weapon_GunData gun in Map.weaponDataList)
            BattleLogicBase.PutOut(gun.getItemId(), gun.Node.Position, gun.Node.Rotation);
    }

    static void onCharDead(int pvpId, int camp) => Server?.addCreatCharCmd(pvpId, camp, false);

    /// <summary>Whoever enters gets the character of his record.</summary>
    static void onCharEnter(int pvpId)
    {
        if (ObjManager.Instance.GetCharacterByPvpId(pvpId) is null && BattleData.Instance.GetPlayerByPvpId(pvpId) is { } player)
            Server?.addCreatCharCmd(player.PvpId, player.Camp, false);
    }
}
