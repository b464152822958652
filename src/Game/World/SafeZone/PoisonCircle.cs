namespace LastCamp.Game.World;

/// <summary>
/// A safe zone that closes in stages. All circles are drawn when it begins, from the shared random table, so that every peer has the same.
/// The side that decides lets each step happen; on the battle server it becomes a command that all peers run in the same frame.
/// </summary>
[AutoRegistLua]
[KeptAs<RePlayPoisonCircleDataInfo>(ByHand = "SceneID Index OutterCenterX OutterCenterY OutterCenterZ InnerCenterX InnerCenterY InnerCenterZ "
    + "ShrinkStartX ShrinkStartY ShrinkStartZ ShrinkStartRadius SafeAreas Outter Inner ShrinkStart")]
public sealed partial class PoisonCircle : Component
{
    const int Ring = 8;
    const float RingHeight = 1000;

    public int ID;
    public List<PoisonCircleParameters> parameters = [];
    public List<SafeArea> safeAreas = [];

    V3 lastCenter;
    float shrinkStartRadius, lastRadius;

    /// <summary>A step was sent as a command and has not come back yet.</summary>
    bool switchingStatus;

    int lastDamageFrameId;
    EffectBase? circleModel;

    public int CurrentIndex { get; private set; }
    public V3 OutterCenter { get; private set; }
    public float OutterRadius { get; private set; }
    public V3 InnerCenter { get; private set; }
    public V3 ShrinkStartCenter { get; private set; }
    public float InnerRadius { get; private set; }
    public PoisonCircleStatus Status { get; private set; }
    public int LastActionFrameId { get; private set; } = -1;
    public float ShrinkTime => Stage.ShrinkTime;

    /// <summary>How long the present state lasts; 0 when nothing follows.</summary>
    public float StatusKeepTime => Status switch
    {
        PoisonCircleStatus.Stay => Stage.SafeTime,
        PoisonCircleStatus.Shrink => Stage.ShrinkTime,
        _ => IsLast ? 0 : parameters[CurrentIndex + 1].WaitingTime,
    };

    public float StatusRestTime => IsOver ? 0 : StatusKeepTime - Elapsed;

    /// <summary>Seconds until the circle of a stage begins to close; 0 once it has.</summary>
    public float SecondsToShrink(int index)
    {
        index = Math.Min(index, parameters.Count - 1);
        if (CurrentIndex > index || (CurrentIndex == index && Status != PoisonCircleStatus.Stay))
            return 0;
        float seconds = MathF.Max(StatusRestTime, 0);
        if (Status == PoisonCircleStatus.Stay && CurrentIndex < index)
            seconds += Stage.ShrinkTime;
        for (int i = CurrentIndex + 1; i <= index; i++)
            seconds += parameters[i].SafeTime + (i < index ? parameters[i].ShrinkTime : 0);
        return seconds;
    }

    PoisonCircleParameters Stage => parameters[CurrentIndex];
    bool IsLast => CurrentIndex >= parameters.Count - 1;

    /// <summary>Nothing follows; a zone of one stage never closes at all.</summary>
    public bool IsOver => IsLast && Status is PoisonCircleStatus.None or PoisonCircleStatus.ShrinkEnd;

    float Elapsed => ObjManager.Instance.GetTimeDiff(LastActionFrameId);
    static int Now => ObjManager.CurrRenderFrameId;

    protected override void OnActivate() => GameLooper.AddLogicUpdate(LogicUpdate);

    protected override void OnDeactivate() => GameLooper.RemoveLogicUpdate(LogicUpdate);

    protected override void OnDispose()
    {
        circleModel?.recycleSelfImm();
        circleModel = null;
    }

    /// <summary>Draws the circles of all stages.</summary>
    public void Init()
    {
        safeAreas.Clear();
        V3 center = MapCenter;
        float radius = parameters[0].Radius;
        safeAreas.Add(new SafeArea(center, radius));
        DebugLog.Log("First ring:", center, radius);
        RandomSeed seed = RandomSeed.inst;
        for (int i = 1; i < parameters.Count; i++)
        {
            float turn = seed.GetRandom(GameEnum.RandomType.PoisonCircle), share = seed.GetRandom(GameEnum.RandomType.PoisonCircle);
            float limit = MathF.Min(parameters[i].FindPointRadius, radius - parameters[i].Radius);
            center += Heading(turn) * (share * limit);
            radius = parameters[i].Radius;
            safeAreas.Add(new SafeArea(center, radius));
            DebugLog.Log("Ring", i, center, radius);
        }
    }

    internal static V3 Heading(float turn) => SimMath.Rotate(SimMath.Euler(0, 360 * turn, 0), new V3(0, 0, 1));

    static V3 MapCenter => ExcelData.Map.Find(BattleData.Instance.SceneID)?.Center is [float x, float z, ..] ? new V3(x, 0, z) : default;

    public void LogicUpdate(float dt)
    {
        CheckDamage();
        (lastCenter, lastRadius) = (OutterCenter, OutterRadius);
        HandleShrink();
    }

    protected override void LateTick()
    {
        if (!GameSettings.IsServerPort && Status != PoisonCircleStatus.None)
            ShowRing();
    }

    void CheckDamage()
    {
        if (Status == PoisonCircleStatus.None || Orders is null || ObjManager.Instance.GetTimeDiff(lastDamageFrameId) < Stage.DamageInterval)
            return;
        lastDamageFrameId = Now;
        List<Player> players = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            if (players[i].nodeTrans && MathHelper.HorizontalDistance(OutterCenter, players[i].nodeTrans.Position) >= OutterRadius)
                DamageHelper.Battle_DefaultMode_PoisonCircleDamage(Stage.Damage, players[i]);
        }
    }

    /// <summary>The border moves alike on every peer; only whoever decides the battle lets the next step begin.</summary>
    void HandleShrink()
    {
        if (LastActionFrameId == -1)
            LastActionFrameId = Now;
        if (IsOver)
            return;
        if (Status == PoisonCircleStatus.None)
            OpenWide();
        else if (Status == PoisonCircleStatus.Shrink)
            OnShrink();
        if (Orders is null || switchingStatus || Elapsed < StatusKeepTime)
            return;
        switch (Status)
        {
            case PoisonCircleStatus.Stay:
                Action_StartShrink();
                break;
            case PoisonCircleStatus.Shrink:
                Action_ShrinkFinished();
                break;
            default:
                Action_CreateCircle();
                break;
        }
    }

    void OpenWide()
    {
        OutterCenter = MapCenter;
        OutterRadius = Stage.Radius;
    }

    /// <summary>The ring that shows the border.</summary>
    public void LoadCircleModel()
    {
        circleModel = ObjManager.Instance.CreatEffectById(Ring, null, GameEnum.EffectType.Effect, true);
        circleModel.initView("");
    }

    public void SetPoisonCircleModelState(int state) { }

    void ShowRing()
    {
        if (circleModel is null)
            LoadCircleModel();
        if (circleModel!.nodeTrans is not { } ring || !ring)
            return;
        float share = ObjManager.Instance.Between, radius = SimMath.Lerp(lastRadius, OutterRadius, share);
        ring.Position = SimMath.Lerp(lastCenter, OutterCenter, share);
        ring.LocalScale = new V3(radius, RingHeight, radius);
    }

    /// <summary>A point that will stay safe, on the side from which somebody comes.</summary>
    public V3 getSecurityZonesPoint(V3 worldPosition, float dic, float randomRadius)
    {
        var way = new V3(worldPosition.X - InnerCenter.X, 0, worldPosition.Z - InnerCenter.Z);
        float far = MathF.Max(0, InnerRadius - dic), near = MathF.Max(0, far - randomRadius);
        return InnerCenter + SimMath.Normalize(way) * RandomSeed.inst.RandomMax(GameEnum.RandomType.AI, near, far);
    }
}
