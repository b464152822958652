namespace LastCamp.Game.Actions.Framework;

/// <summary>
/// Keeps a squad member beside its leader while both fall from the sky. Near the ground it looks for obstacles and lets go
/// in front of one. Runs in the leader's late pass.
/// </summary>
public sealed class Linker_Pos_Offset : Linker
{
    Player? owner;
    Player? other;
    V3 place;
    bool setViewObj;
    bool startRayCheck;
    bool onlyShown;

    static V3 Up => new(0, 1, 0);

    /// <param name="isNetObj">Another program moves the follower; this one only shows it.</param>
    public Linker_Pos_Offset initData(Player linker, Player target, V3 offset, bool isNetObj)
    {
        owner = linker;
        other = target;
        place = offset;
        onlyShown = isNetObj;
        setViewObj = false;
        startRayCheck = false;
        return this;
    }

    /// <summary>The leader comes near the ground.</summary>
    public void StartRayChecker() => startRayCheck = true;

    /// <summary>The follower's body takes the leader's pose, as in free fall.</summary>
    public void SetState(bool setView) => setViewObj = setView;

    public override bool doLink()
    {
        if (owner is not { isDead: false, charData.isToFarNoSync: false } follower || other is not { isDead: false } leader)
            return true;
        Node node = follower.nodeTrans;
        node.Rotation = leader.nodeTrans.Rotation;
        V3 point = leader.nodeTrans.Position + node.Right * place.X + Up * place.Y + node.Forward * place.Z;
        if (onlyShown || !startRayCheck)
            node.Position = point;
        else if (IsBlocked(follower, point))
            return true;
        return false;
    }

    public override void Show(float seconds)
    {
        if (setViewObj && owner is { isDead: false } follower && other is { isDead: false } leader)
            CopyPose(follower, leader);
    }

    protected override void Unlink() => owner = other = null;

    /// <summary>Goes on to the point unless something is in the way.</summary>
    static bool IsBlocked(Player follower, V3 point)
    {
        V3 way = point - follower.nodeTrans.Position;
        var ray = new Ray(follower.nodeTrans.Position, SimMath.Normalize(way));
        float length = way == default ? 0 : 1;
        if (PhysicsHelper.SphereCast(ray, follower.characterController.Radius, out _, length, LayerHelper.GetGroundLayerMask()))
        {
            follower.GetCmdPart().On_KeyState(GameEnum.KeyInput.BreakFollowing, 0, 0);
            return true;
        }
        MoveFlags met = follower.OnCharacterControllerMove(way);
        if (met == MoveFlags.None)
            return false;
        follower.GetEvent().send(CharEvent.Move_Collide, met);
        return true;
    }

    static void CopyPose(Player follower, Player leader)
    {
        int posY = Animator.Id("PosY");
        if (follower.GetAniBasePart().GetAnimator() is { } shown && leader.GetAniBasePart().GetAnimator() is { } model)
            shown.Set(posY, model.Get(posY));
        if (follower.viewNode is { } body && leader.viewNode is { } other)
            body.trans.LocalRotation = other.trans.LocalRotation;
    }
}
