namespace LastCamp.Game.World;

/// <summary>
/// Sends planes over the map at fixed times, each of which drops a crate inside the safe zone. Every peer flies the same planes; only the side
/// that decides makes the crates.
/// </summary>
[AutoRegistLua]
public sealed class AirDropManager : ComponentSingleton<AirDropManager>
{
    const int Crate = 500000001;
    const float Height = 200;

    /// <summary>Logic frames after the begin at which planes start.</summary>
    public readonly List<int> NextAirDropFrameIdList = [];

    public int currentAirIndex;
    public int BeginFrameID;
    public bool start;
    public AirShipAirDrop? CurrentAirShip;

    // The way of the last plane
    public V3 StartPoint;
    public V3 EndPoint;

    protected override void OnActivate() => GameLooper.AddLogicUpdate(LogicUpdate);

    protected override void OnDeactivate() => GameLooper.RemoveLogicUpdate(LogicUpdate);

    protected override void OnDispose() => CurrentAirShip = null;

    public void BeginAirDrop()
    {
        start = true;
        BeginFrameID = ObjManager.CurrRenderFrameId;
        currentAirIndex = 0;
        NextAirDropFrameIdList.Clear();
        foreach (int seconds in ExcelHelper.instance.NextAirDropTime)
            NextAirDropFrameIdList.Add(seconds * GameSettings.Instance.FixFrameRate);
    }

    public bool isStart() => start;
    public void EndAirDrop() => start = false;

    public void LogicUpdate(float dt)
    {
        if (!start)
            return;
        if (currentAirIndex >= NextAirDropFrameIdList.Count)
        {
            start = false;
            currentAirIndex = 0;
            return;
        }
        if (ObjManager.CurrRenderFrameId < BeginFrameID + NextAirDropFrameIdList[currentAirIndex])
            return;
        currentAirIndex++;
        Launch();
    }

    void Launch()
    {
        V3 drop = FindSafeAreaPoint();
        V3 heading = PoisonCircle.Heading(RandomSeed.inst.GetRandom(GameEnum.RandomType.AirDrop));
        ExcelData.MapItem? map = ExcelData.Map.Find(BattleData.Instance.SceneID);
        V2 center = map?.Center is [float x, float z, ..] ? new V2(x, z) : default;
        MathHelper.CalculatePointIntersectBetweenLineAndCircle(center, map?.Radius ?? 0, new V2(drop.X, drop.Z), new V2(heading.X, heading.Z), out V2 from, out V2 to);
        StartPoint = new V3(from.X, Height, from.Y);
        EndPoint = new V3(to.X, Height, to.Y);
        if (ObjManager.Instance.CreatObjBase(AirShip.Model, null, 0, GameEnum.ObjType.AirShipAirDrop, true, false) is not AirShipAirDrop plane)
            return;
        plane.noChkCameraDic = true;
        plane.initView("");
        plane.nodeTrans.Position = StartPoint;
        CurrentAirShip = plane;
        plane.StartToMove(new V3(drop.X, Height, drop.Z), EndPoint);
        EventCenter.sendForLua(SystemEvent.ON_AIR_DROP_SHIP__CREATE);
    }

    /// <summary>A point well inside the zone, but not in its middle.</summary>
    public V3 FindSafeAreaPoint()
    {
        if (PoisonCircleManager.Instance?.FirstCircle is not { } zone)
        {
            DebugLog.LogError("There is no ring to find a place in");
            return V3.One;
        }
        RandomSeed seed = RandomSeed.inst;
        float turn = seed.GetRandom(GameEnum.RandomType.AirDrop), share = seed.GetRandom(GameEnum.RandomType.AirDrop);
        float radius = zone.OutterRadius, distance = radius * share * 0.5f + radius * 0.3f;
        V3 point = zone.OutterCenter + PoisonCircle.Heading(turn) * distance;
        DebugLog.Log($"A place in ring {zone.CurrentIndex}, {distance} m from its middle {zone.InnerCenter}: {point}");
        return point;
    }

    /// <summary>Drops a crate.</summary>
    public void CreatAirBox(V3 safePoint)
    {
        RandomSeed seed = RandomSeed.inst;
        SyncServerGameFrame.Instance?.addCreatOneBuilding(GameSceneManager.Instance!.getBuildPvpId(), Crate, safePoint, 360 * seed.GetRandom(GameEnum.RandomType.ServerBattleScenes));
        if (!GameSettings.IsServerPort)
            EventCenter.sendForLua(SystemEvent.ON_AIR_DROP_CREATE, safePoint);
    }
}
