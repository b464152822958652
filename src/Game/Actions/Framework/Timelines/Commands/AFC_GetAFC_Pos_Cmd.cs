/*
 * Works out one point when its frame comes and stores it in the player's AFC_Pos, where it stays
 * until it is written again. The usual path takes a base point, drops it to the ground if asked,
 * adds the turned offset and cuts the result to the reach. Aiming at a focus target that isn't
 * there takes a shorter path: straight ahead, or on the ground in the camera's line of sight.
 */
namespace LastCamp.Game.Actions.Framework;

/// <summary>Chooses the point at which later commands of the timeline aim, move, fire and place things.</summary>
sealed class AFC_GetAFC_Pos_Cmd : AFC_Base_Cmd
{
    const int FocusTargetPoint = 5;
    const float BeforeWall = 0.5f, Deepest = 100;

    static V3 Up => new(0, 1, 0);

    public override void execute()
    {
        if (Player is not { } player)
        {
            LogNobody(noPlayer: true);
            return;
        }
        // Drawn before the branch below, even if that doesn't use it, so the random stream moves
        // on equally with and without a focus target.
        V3 offset = Spread(player);
        V3 here = player.nodeTrans.Position;
        float reach = Float("maxDic");
        int type = Int("posType");
        // Has to be settled here, because BasePoint reads the focus target without a null check.
        if (type == FocusTargetPoint && player.FocusTarget is null)
        {
            V3 ahead = player.charData.dirPos == default ? player.nodeTrans.Forward : player.charData.dirPos;
            player.charData.AFC_Pos = Bool("needGroundPos") ? GroundInSight(player, reach) : here + ahead * reach;
            return;
        }

        V3 point = BasePoint(player, type);
        // Before the offset is added, so that an offset upwards still counts from the ground.
        if (Bool("needGroundPos"))
            point = OnGround(point);
        point += Turned(player, type, offset);
        V3 way = point - here;
        // A reach of 0 means no limit. With a reach of 10, a point 25 away is pulled back along
        // the same line to 10.
        if (reach != 0 && SimMath.Length(way) > reach)
            point = here + SimMath.Normalize(way) * reach;
        player.charData.AFC_Pos = point;
    }

    /// <summary>The offset with its random part: six draws, always in this order.</summary>
    V3 Spread(Player player)
    {
        V3 offset = Vector("offset");
        V3 random = Vector("randomOffset");
        // Without a random part nothing is drawn, and the stream stays where it is.
        if (random == default)
            return offset;
        int stream = player.charData.PvpId;
        offset.X += RandomSeed.inst.GetRandom(stream) * random.X * RandomSeed.inst.GetRandomBranch(stream);
        offset.Y += RandomSeed.inst.GetRandom(stream) * random.Y * RandomSeed.inst.GetRandomBranch(stream);
        offset.Z += RandomSeed.inst.GetRandom(stream) * random.Z * RandomSeed.inst.GetRandomBranch(stream);
        return offset;
    }

    static V3 BasePoint(Player player, int type) => type switch
    {
        0 => player.nodeTrans.Position,
        1 => player.RuleBone(HumanBone.RightHand),
        2 => player.RuleBone(HumanBone.LeftHand),
        3 => player.RuleBone(HumanBone.Head),
        4 => player.RuleBone(HumanBone.Chest),
        FocusTargetPoint => player.FocusTarget!.nodeTrans.Position,
        6 => player.GetSkillPart().targetPos is var aimed && aimed != default ? aimed : player.nodeTrans.Position,
        _ => default,
    };

    /// <summary>
    /// The sphere starts 0.4 above the point and sinks 0.9, so with its radius of 0.2 it finds
    /// ground down to 0.7 below the point. If it meets none, the point is kept.
    /// </summary>
    static V3 OnGround(V3 point) =>
        PhysicsHelper.SphereCast(new Ray(point + Up * 0.4f, -Up), 0.2f, out Hit hit, 0.9f, LayerHelper.GetGroundLayerMask()) ? hit.Point + Up * 0.03f : point;

    /// <summary>The ground under the crosshair, or below the farthest point that can be reached there.</summary>
    static V3 GroundInSight(Player player, float reach)
    {
        V3 eye = player.cameraCtrl.Node.Position, ahead = player.cameraCtrl.Node.Forward;
        int ground = LayerHelper.GetGroundLayerMask();
        // Stops short of what the camera sees: ground at 8 gives 7.5. Closer than 0.5 it gives 0,
        // so the point never falls behind the camera.
        float away = PhysicsHelper.Raycast(eye, ahead, out Hit seen, reach, ground) ? MathF.Max(seen.Distance - BeforeWall, 0) : reach;
        V3 point = eye + ahead * away;
        return PhysicsHelper.Raycast(point, -Up, out Hit below, Deepest, ground) ? below.Point : point;
    }

    /// <summary>The offset as seen from the heading that the event asks for.</summary>
    V3 Turned(Player player, int type, V3 offset)
    {
        V3 heading = player.nodeTrans.Forward;
        // Case 2 leaves the offset in world axes, and a number not listed here drops it.
        switch (Int("offsetDirType"))
        {
            case 0:
                if (type == 1 && player.FocusTarget is { } faced)
                    heading = faced.nodeTrans.Forward;
                break;
            case 1:
                if (player.FocusTarget is { } target)
                    heading = target.nodeTrans.Position - player.nodeTrans.Position;
                break;
            case 2:
                return offset;
            default:
                return default;
        }
        // Only the direction on the plane counts, so the offset keeps its height. A target
        // straight above or below leaves no direction, and the player's own rotation is used
        // instead.
        heading.Y = 0;
        return (heading == default ? player.nodeTrans.Rotation : SimMath.Look(heading)) * offset;
    }
}
