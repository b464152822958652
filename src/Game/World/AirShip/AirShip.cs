namespace LastCamp.Game.World;

/// <summary>
/// Flies everybody over the map in a straight line. While it is inside the course circle people may jump; whoever stays is pushed out at its end.
/// </summary>
[AutoRegistLua]
[KeptAs<RePlayAirShipDataInfo>(ByHand = "Exist StartPositionX StartPositionY StartPositionZ EndPositionX EndPositionY EndPositionZ Players MaxSeatIndex Start End Pace Flown")]
public sealed partial class AirShip : Component
{
    public const string Model = "Item/AirShip/AirShip";
    const int Trail = 14;

    public float MovedTime;

    V3 moveDirection;
    float maxMoveTime;
    bool isFinished;
    GameAssetRequest? request;
    Node? airShipObj;
    EffectBase? effect;

    public AirShipStatus Status { get; private set; }
    public V3 ParachutingStartPoint { get; private set; }
    public V3 ParachutingEndPoint { get; private set; }
    public V3 StartPosition { get; private set; }
    public V3 EndPosition { get; private set; }
    public float Speed { get; private set; }
    public float ParachutingStartTime { get; private set; }
    public float ParachutingEndTime { get; private set; }

    protected override void OnCreate()
    {
        GameLooper.AddLogicUpdate(OnLogicUpdate);
        ObjManager.ShowEvenly(Node);
        if (!GameSettings.IsServerPort)
            LoadAirShip();
    }

    protected override void OnDispose()
    {
        GameLooper.RemoveLogicUpdate(OnLogicUpdate);
        BeforeDestroy();
    }

    /// <summary>Sets the course and works out when it crosses the course circle of the map.</summary>
    public void initData(V3 startPos, V3 endPos, float speed)
    {
        StartPosition = startPos;
        EndPosition = endPos;
        Speed = speed;
        MovedTime = 0;
        isFinished = false;
        V3 way = endPos - startPos;
        maxMoveTime = SimMath.Length(way) / speed;
        moveDirection = SimMath.Normalize(way);
        Node.Rotation = SimMath.Look(moveDirection);

        V3 center = default;
        float radius = 0;
        if (ExcelData.Map.Find(BattleData.Instance.SceneID) is { Center: [float x, float z, ..] } map)
        {
            center = new V3(x, 0, z);
            radius = map.CourseRadius;
        }
        else
        {
            DebugLog.LogError("The air ship needs the row of its map:", BattleData.Instance.SceneID);
        }
        V3 middle = (startPos + endPos) / 2, back = -moveDirection;
        float off = MathHelper.HorizontalDistance(middle, center);
        float half = MathF.Sqrt(MathF.Max(0, radius * radius - off * off));
        V3 a = middle + back * half, b = middle - back * half;
        float timeA = MathHelper.HorizontalDistance(a, startPos) / speed, timeB = MathHelper.HorizontalDistance(b, startPos) / speed;
        bool inOrder = timeA < timeB;
        (ParachutingStartPoint, ParachutingEndPoint) = inOrder ? (a, b) : (b, a);
        (ParachutingStartTime, ParachutingEndTime) = inOrder ? (timeA, timeB) : (timeB, timeA);
        Status = AirShipStatus.FlyIn;
    }

    /// <summary>Puts the ship where it is after so many seconds.</summary>
    internal void FlyOn(float seconds)
    {
        MovedTime = seconds;
        isFinished = MovedTime >= maxMoveTime;
        Node.Position = StartPosition + moveDirection * (Speed * MovedTime);
        Status = MovedTime > ParachutingEndTime ? AirShipStatus.FlyOut : MovedTime > ParachutingStartTime ? AirShipStatus.Parachuting : AirShipStatus.FlyIn;
    }

    void OnLogicUpdate(float dt)
    {
        if (isFinished || maxMoveTime <= 0)
            return;
        AirShipStatus before = Status;
        FlyOn(MathF.Min(MovedTime + ObjManager.CurrentTweenDeltaTime, maxMoveTime));
        if (Status != before && Status == AirShipStatus.Parachuting)
        {
            EventCenter.sendForNative(SystemEvent.ON_AIR_SHIP_PARACHUTING_START);
        }
        else if (Status != before)
        {
            RemoveAllPlayers();
            EventCenter.sendForNative(SystemEvent.ON_AIR_SHIP_PARACHUTING_END);
        }
        if (isFinished)
            EventCenter.sendForNative(SystemEvent.ON_AIR_SHIP_MOVE_FINISHED);
    }

    public void LoadAirShip() => request = GameAssetManager.Instance?.LoadAsset<Template>(Model, found =>
    {
        if (found.Length == 0 || found[0] is not Template template || !Node)
            return;
        airShipObj = template.Copy(Node);
        airShipObj.LocalPosition = default;
        airShipObj.LocalRotation = Q.Identity;
        airShipObj.LocalScale = V3.One;
        effect?.recycleSelfImm();
        effect = MakeTrail(airShipObj);
    });

    /// <summary>What the ship and the drop planes leave behind them in the sky.</summary>
    internal static EffectBase MakeTrail(Node hull)
    {
        EffectBase trail = ObjManager.Instance.CreatEffectById(Trail, null, GameEnum.EffectType.Effect, true);
        trail.SetParent(hull, true);
        trail.nodeTrans.LocalPosition = new V3(0, -6.3f, 0);
        trail.nodeTrans.LocalRotation = SimMath.Euler(0, -90, 0);
        trail.initView("");
        return trail;
    }

    /// <summary>Lets go of everything that would end with the ship's node.</summary>
    public void BeforeDestroy()
    {
        DetachPassengers();
        if (effect is { } trail && trail.nodeTrans)
        {
            trail.SetParent(null, false);
            trail.recycleSelfImm();
        }
        effect = null;
        if (airShipObj)
            airShipObj.DestroyNow();
        airShipObj = null;
        request?.Unload();
        request = null;
    }
}
