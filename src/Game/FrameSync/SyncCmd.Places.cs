namespace LastCamp.Game.FrameSync;

// A device has its own player ahead of the server. With his commands comes where he stands on it, and all others take that over by the same steps,
// so that they agree. What the server doesn't believe, it takes out of the list before the list goes on.
static partial class SyncCmd
{
    /// <summary>Whoever stood on something that moves, or was thrown, may be anywhere for so many frames.</summary>
    const int Grace = 15;

    /// <summary>Metres from a portal to whoever has just come out of it, or is about to.</summary>
    const float BesidePortal = 40;

    /// <summary>Squared; whoever ends farther from the place that his device tells has met a wall on the server.</summary>
    const float Blocked = 0.25f;

    const int MostLegs = 4;

    /// <summary>Metres. A platform carries whoever is on it, though his device has it a little higher or lower. Farther off, he has never been on it there, or has got off.</summary>
    const float OffPlatform = 4;

    static Paces? Paces => SyncServerGameFrame.Instance?.Paces;
    static Refusals Refusals => SyncServerGameFrame.Instance!.Refusals;

    /// <summary>
    /// Nobody climbs, swims, runs up a wall, throws his hook or is thrown where the server doesn't have him, or where there is nothing to do it on: that
    /// would take him to it. While somebody runs straight on, his device doesn't say where that takes him, so his place is taken over before he is refused.
    /// </summary>
    static void TakePlaceAndStarts(Player player, CharBattleCmdList list, int first = 0)
    {
        int far = Follows || player.charData.Is_AI ? -1 : FindFarStart(list, first, player.nodeTrans.Position);
        if (far < 0)
        {
            TakePlace(player, list);
            return;
        }
        BattleCmdMsg start = list.CmdList[far];
        list.CmdList.RemoveAt(far);
        TakePlaceAndStarts(player, list, far);
        V3 here = player.nodeTrans.Position;
        if (Footholds.Allow(start, here))
            list.CmdList.Insert(far, start);
        else if (IsOutdated(player, list))
            Refusals.Correct(player, "hold", $"{start} at {here}");
        else
            Refusals.Refuse(player, "hold", $"{start} at {here}");
    }

    static int FindFarStart(CharBattleCmdList list, int first, V3 here)
    {
        for (int i = first; i < list.CmdList.Count; i++)
        {
            if (!Footholds.Allow(list.CmdList[i], here))
                return i;
        }
        return -1;
    }

    static void TakePlace(Player player, CharBattleCmdList list)
    {
        CharData data = player.charData;
        if (data.Is_AI || data.isBeginNoCtrl || player.GetCurStateID() is GameEnum.CharState.Char_AirShip or GameEnum.CharState.Char_Dead
            || data.currentBaseAction is nameof(Parachuting) or nameof(ParachutingFollow))
        {
            Paces?.Forget(data.PvpId);
            return;
        }
        if (CmdContains(list, SynCmdType.SyncSpringJump))
            data.onPortalFrame = Now;
        if (!Follows && IsOutdated(player, list))
            list.PosX = list.PosY = list.PosZ = 0;
        V3 target = MathHelper.VectorIToVectorF(list.PosX, list.PosY, list.PosZ);
        if (!Follows && player.nodeTrans.Parent is not null)
        {
            data.onMoveCubeFrame = Now;
            Paces?.Forget(data.PvpId);
            if (SimMath.Distance(target, player.nodeTrans.Position) < OffPlatform)
            {
                list.PosX = list.PosY = list.PosZ = 0;
                return;
            }
        }
        if (target == default || (!Follows && !Judge(player, list, ref target)))
            return;
        player.nodeTrans.Position = target;
        // On his own device he has come down from a jump before he pressed these keys.
        if (player.GetMovePart().jumpState == GameEnum.JumpState.JumpFall && player.IsGrounded(true))
            player.GetMovePart().jumpToGround();
    }

    /// <summary>His device sent it before it heard of the last correction.</summary>
    static bool IsOutdated(Player player, CharBattleCmdList list) => list.Fix != player.charData.corrections;

    /// <summary>The server alone decides where somebody is whose device has him elsewhere, and tells the others in his list.</summary>
    static bool Judge(Player player, CharBattleCmdList list, ref V3 target)
    {
        CharData data = player.charData;
        bool isThrown = IsThrown(data);
        if (isThrown)
            Paces?.Throw(data.PvpId);
        V3 from = player.nodeTrans.Position;
        if (isThrown && IsAtPortal(target))
            Paces!.Forget(data.PvpId);
        else if (!Paces!.Allows(player, target, out from))
        {
            Refusals.Refuse(player, "step", $"{data.currentBaseAction} from {from} to {target}, here at {player.nodeTrans.Position}");
            list.PosX = list.PosY = list.PosZ = 0;
            SendBack(player);
            return false;
        }
        if (isThrown || player.characterController is not { } body || data.currentBaseAction == nameof(WallRun))
            return true;
        // While his device wasn't heard, the server has let him go on, perhaps behind a wall. But he may have come by, or be near his last told place.
        V3 here = player.nodeTrans.Position, best = here;
        foreach (V3 start in (ReadOnlySpan<V3>)[here, SyncServerGameFrame.Instance!.Whereabouts.Nearest(player, target), from])
        {
            player.nodeTrans.Position = start;
            if (Reach(player, body, target))
                return true;
            if (SimMath.DistanceSquared(target, player.nodeTrans.Position) < SimMath.DistanceSquared(target, best))
                best = player.nodeTrans.Position;
        }
        player.nodeTrans.Position = best;
        if (SimMath.DistanceSquared(target, best) > Blocked)
        {
            Refusals.Correct(player, "place", $"{data.currentBaseAction} from {from} to {target}, here at {here}, reached {best}");
            SendBack(player);
        }
        Paces!.Forget(data.PvpId);
        (list.PosX, list.PosY, list.PosZ) = Kept.Thousandths(player.nodeTrans.Position);
        target = MathHelper.VectorIToVectorF(list.PosX, list.PosY, list.PosZ);
        return true;
    }

    /// <summary>
    /// Takes somebody to where his device has him. It has moved him in the pose that he had on it, which can be another on the server for a frame, and a
    /// capsule of another height hangs on an edge or is pushed out to the other side of a rail. So it's enough that nothing lies between.
    /// He may also have come over steps, or round a corner. False when he gets only near.
    /// </summary>
    static bool Reach(Player player, CharacterController body, V3 target)
    {
        Node node = player.nodeTrans;
        V3 best = node.Position;
        float least = float.MaxValue;
        bool isGrounded = body.Grounded;
        for (int i = 0; !body.HasWayTo(target); i++)
        {
            float off = SimMath.DistanceSquared(target, node.Position);
            if (off < least)
                (least, best) = (off, node.Position);
            if (i == MostLegs)
            {
                node.Position = best;
                return false;
            }
            V3 way = target - node.Position;
            body.Move(i % 2 == 0 ? way : way with { Y = Math.Min(way.Y, 0) } + MovePart.GroundPull);
            // The others only hear where he is, so nothing else may come of trying.
            body.Grounded = isGrounded;
        }
        node.Position = target;
        return true;
    }

    static bool IsThrown(CharData data) =>
        (data.onMoveCubeFrame != 0 && Now > data.onMoveCubeFrame && Now - data.onMoveCubeFrame <= Grace) || (data.onPortalFrame != 0 && Now - data.onPortalFrame <= Grace);

    static bool IsAtPortal(V3 place)
    {
        foreach (Portal end in GameSceneManager.Instance!.GetPortals())
        {
            if (SimMath.Distance(end.Node.Position, place) <= BesidePortal)
                return true;
        }
        return false;
    }

    /// <summary>The server keeps its own place of a character and tells his device, which counts the corrections from now on.</summary>
    internal static void SendBack(Player player)
    {
        player.charData.corrections++;
        Paces?.Forget(player.charData.PvpId);
        player.GetCmdPart().On_Sync_Pos(true);
    }

    /// <summary>
    /// Puts a player where he stood on the server when it carried out an order, and says where that is. On his own device he is ahead of that,
    /// but what he leaves behind must lie in one place for everybody.
    /// </summary>
    static MilliV3 Meet(Player player, MilliV3 at)
    {
        if (!Follows)
            at = player.nodeTrans.Position;
        player.nodeTrans.Position = at;
        return at;
    }

    static void Correct(Player player, BattleCmdMsg m)
    {
        CharData data = player.charData;
        if (!Follows)
            m.Value6 = data.corrections;
        // He has walked on since this was ordered.
        if (!Follows && m.SerValue1 == 0)
            (m.Value2, m.Value3, m.Value4) = Kept.Thousandths(player.nodeTrans.Position);
        (data.aIState, data.AI_Level) = ((GameEnum.AIState)m.Value1, m.Value5);
        if (m.SerValue1 == 1)
            player.Appear(new V3(m.Value2, m.Value3, m.Value4) / 1000);
        if (!data.isMyPlayer)
            return;
        data.corrections = m.Value6;
        SyncGameFrame.Instance?.Lead.Retrace(player, new V3(m.Value2, m.Value3, m.Value4) / 1000);
    }
}
