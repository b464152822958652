namespace LastCamp.Game.Combat;

/// <summary>Walks to somebody and then rides along with him.</summary>
[AutoRegistLua]
public sealed class Follower : SpecialActionObj
{
    const float SeenFrom = 100, NearEnough = 5;

    readonly DynamicDelegate.Callback arrived;
    readonly List<V3> path = [];
    bool beginFollow;

    public Follower()
    {
        charType = GameEnum.ObjType.Follower;
        arrived = onMoveEnd;
    }

    public override void initData()
    {
        base.initData();
        SeeDic = SeenFrom;
        beginFollow = false;
        GetEvent().removeListener(CharEvent.Move_End, arrived);
        GetEvent().addListener(CharEvent.Move_End, arrived);
    }

    public void SetFollowTarget(V3 startPoint, ObjBase target)
    {
        nodeTrans.Position = startPoint;
        Target = target;
        beginFollow = true;
        moveSpeed = item is { Value1: [var speed, ..] } ? speed : moveSpeed;
    }

    public override void Update()
    {
        if (beginFollow && Target is { } target)
        {
            beginFollow = false;
            NavPathFind(target.nodeTrans.Position, false);
        }
        base.Update();
    }

    /// <summary>Sets out for a point, by the map's paths where there are any.</summary>
    public void NavPathFind(V3 endPoint, bool fullPathFind)
    {
        MovePart move = GetMovePart();
        move.useYspeed = true;
        path.Clear();
        NavMeshSceneInstance.FindWay(path, nodeTrans.Position, endPoint, fullPathFind, fullPathFind ? 10 : 5, true, fullPathFind ? 100 : 10, true);
        if (path.Count > 0 && SimMath.Distance(path[^1], endPoint) > NearEnough && IsAside(path[^1], endPoint))
            path.Add(endPoint);
        while (path.Count > 0 && !IsAside(nodeTrans.Position, path[0]))
            path.RemoveAt(0);
        if (path.Count > 0)
            move.StartMoveToByList(path);
        else
            move.StartMoveTo(endPoint, false, true);
    }

    public void onMoveEnd()
    {
        if (Target is not { isRecycleState: false } target)
            return;
        nodeTrans.SetParent(target.nodeTrans);
        nodeTrans.LocalPosition = default;
        nodeTrans.Forward = target.nodeTrans.Forward;
    }

    public override void onRecycle()
    {
        GetEvent().removeListener(CharEvent.Move_End, arrived);
        beginFollow = false;
        base.onRecycle();
    }

    static bool IsAside(V3 from, V3 to) => (to.X - from.X, to.Z - from.Z) != (0, 0);
}
