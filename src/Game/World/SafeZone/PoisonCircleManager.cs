namespace LastCamp.Game.World;

/// <summary>Owns the safe zones of a battle; usually there is one at a time. Questions go to the first.</summary>
[AutoRegistLua]
public sealed class PoisonCircleManager : ComponentSingleton<PoisonCircleManager>
{
    int circleIndex;

    public OrderedDictionary<int, PoisonCircle> circles { get; } = [];
    public PoisonCircle? FirstCircle { get; private set; }

    public static PoisonCircleStatus CircleStatus => Instance?.FirstCircle?.Status ?? PoisonCircleStatus.None;

    /// <summary>Seconds until a ring begins to close; 0 once it has.</summary>
    public static float SecondsToShrink(int index) => Instance?.FirstCircle?.SecondsToShrink(index) ?? float.MaxValue;

    public int GetNextCircleID() => ++circleIndex;

    public PoisonCircle? GetCircle(int circleId) => circles.GetValueOrDefault(circleId);

    /// <summary>Makes a zone of the stages that mode and scene have; null when there are none.</summary>
    public PoisonCircle? CreateCircle(int sceneId, int circleId)
    {
        DebugLog.Log("Rings begin on map", sceneId, circleId);
        List<PoisonCircleParameters> stages = Stages(sceneId);
        if (stages.Count == 0)
            return null;
        stages.Sort(static (a, b) => a.Id.CompareTo(b.Id));
        if (stages.Count > 1)
            stages[1].WaitingTime = stages[0].SafeTime;

        PoisonCircle circle = new Node("PoisonCircle").Add<PoisonCircle>();
        circle.ID = circleId;
        circle.parameters = stages;
        circles[circleId] = circle;
        FirstCircle ??= circle;
        EventCenter.sendForLua(SystemEvent.ON_POISON_CIRCLE_BEGIN, circleId);
        return circle;
    }

    public void DestroyCircle(int circleId)
    {
        if (!circles.Remove(circleId, out PoisonCircle? circle))
            return;
        DebugLog.Log("The rings are gone:", circleId);
        circle.Node.DestroyNow();
        FirstCircle = circles.Count > 0 ? circles.GetAt(0).Value : null;
        EventCenter.sendForLua(SystemEvent.ON_POISON_CIRCLE_END, circleId);
    }

    public void DestroyAllCircle()
    {
        foreach (PoisonCircle circle in circles.Values)
            circle.Node.DestroyNow();
        circles.Clear();
        FirstCircle = null;
    }

    protected override void OnDispose() => DestroyAllCircle();

    public bool InCircle(Character? character) => character is not null && InCircle(character.trans.Position);

    /// <summary>Where the gas isn't; null while there is none.</summary>
    public Haven? Haven => FirstCircle is { Status: not PoisonCircleStatus.None } zone ? new Haven(zone.OutterCenter, zone.OutterRadius) : null;

    public bool InCircle(V3 position) => Haven?.Holds(position) != false;

    public bool InNextCircle(V3 position) =>
        FirstCircle is not { Status: not PoisonCircleStatus.None } zone || MathHelper.HorizontalDistance(zone.InnerCenter, position) <= zone.InnerRadius;

    static List<PoisonCircleParameters> Stages(int sceneId) => (GameEnum.BattleModeType?)ExcelData.Match.Find(BattleData.Instance.ModeID)?.ModeType switch
    {
        GameEnum.BattleModeType.TeamMode or GameEnum.BattleModeType.SpecialTraining => [.. ExcelData.SpecialTraining.Values
            .Where(row => row.SceneID == sceneId)
            .Select(static row => Stage(row.Id, row.CircleRadius, row.FindPointRadius, row.PoisonSafeTime, row.CircleMoveTime, row.PoisonDamage))],
        GameEnum.BattleModeType.BattleRoyale => [.. ExcelData.BattleRoyale.Values
            .Where(row => row.SceneID == sceneId)
            .Select(static row => Stage(row.Id, row.CircleRadius, row.FindPointRadius, row.PoisonSafeTime, row.CircleMoveTime, row.PoisonDamage))],
        _ => [],
    };

    static PoisonCircleParameters Stage(int id, int radius, int findPointRadius, int safeTime, int shrinkTime, int damage) => new()
    {
        Id = id,
        Radius = radius,
        FindPointRadius = findPointRadius,
        SafeTime = safeTime,
        ShrinkTime = shrinkTime,
        Damage = damage,
    };
}
