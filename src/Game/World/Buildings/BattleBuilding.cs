namespace LastCamp.Game.World;

/// <summary>
/// Something of the map that can be opened: a box, a crate, what the dead leave. One action at a time runs on it; the row of its table names
/// the first one and that of opening it. Only the side that decides opens it and fills it.
/// </summary>
[AutoRegistLua]
public class BattleBuilding : ActionObj, ILinkJudgePart
{
    const int OpenSound = 48;
    const float SeenFrom = 100, OpenLength = 1.167f;

    /// <summary>Metres from whoever opens it, and from its foot to what he looks at.</summary>
    const float Reach = 3, Middle = 0.4f;

    /// <summary>Its row in the table of buildings.</summary>
    public int BattleBoxId;

    public bool isWeapon;

    LinkJudgePart? linkJudgePart;

    public BattleBuilding() => charType = GameEnum.ObjType.BattleBuilding;

    public BuildingData buildingData { get; private set; } = null!;

    protected static bool IsFollower => GameSettings.isMultiplayer && !GameSettings.IsServerPort;

    public override void initData()
    {
        base.initData();
        buildingData = nodeTrans.AddMissingComponent<BuildingData>();
        objData = buildingData;
        SeeDic = SeenFrom;
        // People walk into its body, so that stays also where nobody looks.
        serverUseViewBody = noChkCameraDic = ChkCameraSetRanderVisibe = true;
        buildingData.init(this);
        MovePart move = GetMovePart();
        move.faceToRotation = false;
        move.useGravityPower = false;
        string first = buildingData.excelData?.InitAction ?? "";
        Act(first.Length > 0 ? first : GameEnum.ActionLabel.BatBuildingDefault);
    }

    public override void onViewLoadFin()
    {
        base.onViewLoadFin();
        DoAniOpen();
    }

    /// <summary>Shows on the body whether it is open.</summary>
    protected virtual void DoAniOpen()
    {
        bool open = buildingData.isOpen;
        GetAniBasePart().GetAnimationCtrl()?.play(open ? "Open" : "Close", open ? 1 : 0, 1, 0, open ? OpenLength : 0);
    }

    public override void Update()
    {
        base.Update();
        linkJudgePart?.SynUpdate();
    }

    public override void LateUpdate() => linkJudgePart?.LateUpdate();

    // Only buildings that move or count are updated.
    public void addToUpdateList() => ObjManager.Instance.BuildingPool.addToUpdateList(this);
    public void delToUpdateList() => ObjManager.Instance.BuildingPool.delToUpdateList(this);

    public LinkJudgePart GetLinkJudgePart()
    {
        if (linkJudgePart is null)
        {
            linkJudgePart = new LinkJudgePart();
            linkJudgePart.Init(this, Dead);
        }
        return linkJudgePart;
    }

    public int getBuildingPvpId() => buildingData ? buildingData.BuildingPvpId : 0;

    /// <summary>Tells the clients how the building stands.</summary>
    public void ServerSyncSend() =>
        SyncServerGameFrame.Instance?.addSyncBuildingCmd(getBuildingPvpId(), nodeTrans.Position, buildingData.isCanOpen, buildingData.isOpen);

    public override void Dead()
    {
        delToUpdateList();
        SyncServerGameFrame.Instance?.addBuildingDead(getBuildingPvpId());
    }

    /// <summary>What the end of the building brings with it, on every peer.</summary>
    public virtual void syncOnDead() { }

    public virtual void AddToPlayerNearChest(Player player)
    {
        if (player.nearChestList.Contains(this))
            return;
        player.nearChestList.Add(this);
        EventCenter.sendForNative(SystemEvent.ON_NEAR_CHESTBOX_CHANGE);
    }

    public virtual void DelToPlayerNearChest(Player player)
    {
        if (!player.nearChestList.Contains(this))
            return;
        EventCenter.sendForNative(SystemEvent.ON_NEAR_CHESTBOX_CHANGE);
        player.nearChestList.Remove(this);
    }

    public bool chkNearPlayer(Player player) => player.getBodyDic(nodeTrans.Position, 0, false) <= buildingData.ColRadius;

    public virtual bool chkCanOpen() => buildingData && buildingData.isCanOpen;

    /// <summary>Somebody can open it from where he is.</summary>
    internal bool IsWithinReach(Player player) => chkCanOpen() && SimMath.Distance(player.trans.Position, trans.Position) <= Reach && IsSeenBy(player);

    /// <summary>Neither wall nor floor lies between.</summary>
    internal bool IsSeenBy(Player player) =>
        !PhysicsHelper.Linecast(player.charData.getCharBodyPos(0), trans.Position + new V3(0, Middle, 0), out Hit wall, LayerHelper.GetCameraLayerMask())
        || wall.Collider.Node.IsBelow(nodeTrans);

    public virtual void OpenBox(Player? player)
    {
        buildingData.isCanOpen = false;
        if (buildingData.excelData is not { OpenAciton.Length: > 0 })
        {
            CreatItem();
            return;
        }
        if (player is not null && player.isCamTarget())
            SoundManager.PlaySound(OpenSound, nodeTrans, true);
        doOpenAction();
    }

    /// <summary>Starts the action that opens the building and, at its own time, fills it.</summary>
    public virtual void doOpenAction()
    {
        if (buildingData.excelData is { OpenAciton.Length: > 0 } row)
            Act(row.OpenAciton);
    }

    /// <summary>Opens the building for good, once.</summary>
    public virtual void CreatItem() => TryOpen();

    /// <summary>Opens on every device in the same frame; false when it was open already, or when another side fills it.</summary>
    protected bool TryOpen()
    {
        if (buildingData.isOpen)
            return false;
        buildingData.isOpen = true;
        ServerSyncSend();
        return !IsFollower;
    }

    public override void onRecycle()
    {
        OrderedDictionary<int, BattleBuilding> filed = ObjManager.Instance.BattleBuildingDic;
        if (filed.GetValueOrDefault(getBuildingPvpId()) == this)
            filed.Remove(getBuildingPvpId());
        linkJudgePart?.Init(this, Dead);
        base.onRecycle();
    }

    public override void onRelease()
    {
        linkJudgePart?.Release();
        linkJudgePart = null;
        base.onRelease();
    }
}
