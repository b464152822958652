namespace LastCamp.Game.Combat;

/// <summary>An area on which strikes fall one after another, each on a new point of the ground.</summary>
public sealed class CruiseMissile : SpSyncObj
{
    const int StartArea = (int)GameEnum.MissileType.SyncCreatAtkArea, Strike = (int)GameEnum.MissileType.SyncCreatOneBullet;
    const int Tries = 20;
    const float RayFrom = 2, RayReach = 100, AboveGround = 0.01f;

    readonly List<V3> points = [];
    float sinceStrike, interval, age;
    float areaRadius, strikeRadius, leastDistance;
    bool works, started;
    int strikeId, strikes;

    public override bool Works => works;

    public CruiseMissile() => charType = GameEnum.ObjType.CruiseMissile;

    static V3 Up => new(0, 1, 0);

    public override void onGet()
    {
        started = works = false;
        points.Clear();
        base.onGet();
    }

    /// <summary>Asks for the start through the owner, so that it works from the same frame on everywhere.</summary>
    public void BeginAtkArea()
    {
        started = true;
        SkillSounds.Play(this, item?.SoundID ?? 0);
        Sync_Send(StartArea, 1, 0, 0, 0, 0);
    }

    public override void Sync_Cmd(int type, int value2, int value3, int value4, int value5, int value6)
    {
        if (type == StartArea && value2 == 1)
            Begin();
        else if (type == Strike)
            Drop(new V3(value2, value3, value4) / 1000);
        else
            base.Sync_Cmd(type, value2, value3, value4, value5, value6);
    }

    public override void Update()
    {
        base.Update();
        if (!started)
            BeginAtkArea();
        if (!works)
            return;
        age += ObjManager.CurrentTweenDeltaTime;
        sinceStrike += ObjManager.CurrentTweenDeltaTime;
        if (sinceStrike < interval)
            return;
        sinceStrike = 0;
        CreatOneBullet();
    }

    /// <summary>Chooses the next point, away from those before, and tells everybody.</summary>
    public void CreatOneBullet()
    {
        V3 point = default;
        for (int i = 0; i < Tries; i++)
        {
            V2 at = RandomSeed.inst.RandomCircle(GameEnum.RandomType.AI) * (areaRadius - strikeRadius);
            point = nodeTrans.Position + new V3(at.X, 0, at.Y);
            if (HasRoom(point))
                break;
        }
        points.Add(point);
        point = OnGround(point);
        Sync_Send(Strike, (int)(point.X * 1000), (int)(point.Y * 1000), (int)(point.Z * 1000), 0, 0);
    }

    /// <summary>Where the next strike falls here. Its owner's device only says when.</summary>
    internal V3 NextPoint() => OnGround(strikes < points.Count ? points[strikes] : nodeTrans.Position);

    static V3 OnGround(V3 point) =>
        PhysicsHelper.Raycast(point + Up * RayFrom, -Up, out Hit ground, RayReach, LayerHelper.GetGroundLayerMask()) ? ground.Point + Up * AboveGround : point;

    void Begin()
    {
        if (item is not { Value1: { Length: > 0 } what, Value2: { Length: > 3 } how })
            return;
        strikeId = what[0];
        interval = how[0] / 1000f;
        areaRadius = how[1] / 100f;
        strikeRadius = how[2] / 100f;
        leastDistance = how[3] / 100f;
        sinceStrike = age = strikes = 0;
        points.Clear();
        works = true;
    }

    void Drop(V3 at)
    {
        // The device of its owner calls them. A changed one might call more.
        if (!works || strikes * interval > age)
            return;
        strikes++;
        if (ObjManager.Instance.CreateSpecialObjById(strikeId, null, 0, true, false) is not { } strike)
            return;
        strike.nodeTrans.Position = at;
        strike.nodeTrans.LocalRotation = nodeTrans.LocalRotation;
        if (SyncOwner is { } owner)
            strike.setOwner(owner);
    }

    bool HasRoom(V3 point)
    {
        foreach (V3 before in points)
        {
            if (SimMath.Distance(before, point) < leastDistance)
                return false;
        }
        return true;
    }
}
