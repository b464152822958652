namespace LastCamp.Game.FrameSync;

/// <summary>
/// How far and how high devices have taken their players of late. A device goes on while its network stands still, and then tells all of that at
/// once. But in the long run it takes nobody farther than the server's speed for him, and nobody stays in the air.
/// </summary>
sealed class Paces
{
    /// <summary>Metres; on lines that delay by 300 ms, lose every seventh datagram and stand still for four seconds, it was 11.4 at most.</summary>
    const float MostAtOnce = 15;

    /// <summary>Logic frames; whoever isn't heard for longer stands still on his device, too.</summary>
    const int LongestWalk = 30;

    /// <summary>Metres in a frame; a dash, which a device may have begun while its player still stands on the server.</summary>
    const float Least = 0.25f;

    /// <summary>A device's clock may run a little faster.</summary>
    const float Slack = 1.03f;

    /// <summary>Metres by which a device may lift its player above his way on the server, until he stands; the two have a jump in different frames.</summary>
    const float MostLifted = 5;

    /// <summary>Metres above a jump from where he stood last, or above his way on the server. His device may have got him onto a step.</summary>
    const float MostAboveJump = 1;

    /// <summary>What whoever has been thrown begins with, as he flies long and fast.</summary>
    const float Thrown = -10;

    /// <summary>Everybody in the air falls at least at this share of his speed on the server, as his device may have begun later.</summary>
    const float LeastFall = 0.25f;

    /// <summary>Metres that count of a fall at a time: on the server he falls on while nothing is heard of his device.</summary>
    const float MostHung = 1;

    /// <summary>Metres from a ladder to whoever hangs on it, and from the water up to whoever comes out of it.</summary>
    const float ArmsLength = 1;

    readonly Dictionary<int, Pace> all = []; // by player

    public void Clear() => all.Clear();

    /// <summary>
    /// Whether a device may have taken its player to a place. It went there from the last one that it told, wherever he has gone on the server since,
    /// unless the battle has moved him or given him a new life.
    /// </summary>
    public bool Allows(Player player, V3 place, out V3 from)
    {
        (int id, int now) = (player.charData.PvpId, ObjManager.CurrRenderFrameId);
        if (!all.TryGetValue(id, out Pace pace) || pace.Frame < player.Info?.CreatedFrameId)
            pace = new Pace(null, MostAtOnce, 0, now, player.nodeTrans.Position.Y);
        from = pace.Place ?? player.nodeTrans.Position;
        float speed = Math.Max(Least, SimMath.Length(player.GetMovePart().GetNextMoveSpeedDic()));
        // A device tells nothing while its player runs straight on, which he does on the server, too. After a silence it tells all of it at once.
        SyncServerGameFrame server = SyncServerGameFrame.Instance!;
        float inSilence = speed * Slack * Math.Min(LongestWalk, server.OwnTime.Silence(id)), most = MostAtOnce + inSilence + SimMath.Distance(from, player.nodeTrans.Position);
        float left = Math.Min(most, pace.Left + speed * Slack * (now - pace.Frame)) - SimMath.Distance(from, place);
        // On the server he doesn't fall as long as he holds the ladder that his device has left.
        float hung = player.GetCurStateID() == GameEnum.CharState.Char_Ladder ? Math.Min(MostHung, Least * (now - pace.Frame)) : 0;
        float lifted = Lifted(player, pace.Lifted + hung, from, place);
        float jumped = lifted <= 0 ? 0 : place.Y - Math.Max(player.nodeTrans.Position.Y, pace.Stood + HighestJump(player.charData));
        Refusals refusals = server.Refusals;
        if (!refusals.Within("steps ahead", MostAtOnce - left, MostAtOnce) | !refusals.Within("lifted", lifted, MostLifted) | !refusals.Within("above a jump", jumped, MostAboveJump))
            return false;
        all[id] = new Pace(place, Math.Min(left, MostAtOnce + inSilence), lifted, now, lifted == 0 ? place.Y : pace.Stood);
        return true;
    }

    /// <summary>The battle itself has moved somebody, so his way goes on from where he is now.</summary>
    public void Forget(int pvpId)
    {
        if (all.TryGetValue(pvpId, out Pace pace))
            all[pvpId] = pace with { Place = null };
    }

    /// <summary>Once in each frame. Whoever rides on something is moved by the battle, and stands.</summary>
    public void Follow(List<Player> players)
    {
        for (int i = 0; i < players.Count; i++)
        {
            int id = players[i].charData.PvpId;
            if (players[i].nodeTrans.Parent is not null && all.TryGetValue(id, out Pace pace))
                all[id] = pace with { Place = null, Lifted = Math.Min(pace.Lifted, 0) };
        }
    }

    /// <summary>The battle has thrown somebody.</summary>
    public void Throw(int pvpId)
    {
        if (all.TryGetValue(pvpId, out Pace pace))
            all[pvpId] = pace with { Place = null, Lifted = Thrown };
    }

    /// <summary>A jump, and one more in the air.</summary>
    static float HighestJump(CharData data)
    {
        GameSettings settings = GameSettings.Instance;
        float gravity = Math.Max(0.1f, -data.GravityPower) * settings.FrameSpeedRate / settings.fixDeltaTime;
        return (data.jumpPower * data.jumpPower + data.doubleJumpPower * data.doubleJumpPower) / (2 * gravity);
    }

    static float Lifted(Player player, float before, V3 from, V3 place)
    {
        // A hook pulls him, or a blow has thrown him.
        if (player.charData is { currentUpLayerAction: GameEnum.ActionLabel.UseGrapple, HookFlies: true, HookHolds: true } || player.GetCurStateID() == GameEnum.CharState.Char_Hurt)
            before = Math.Min(before, Thrown);
        float here = player.nodeTrans.Position.Y;
        float least = here < from.Y ? Math.Max(SimMath.Lerp(from.Y, here, LeastFall), from.Y - MostHung) : here;
        float lifted = Math.Max(Math.Min(before, 0), before + place.Y - least);
        return lifted == 0 || IsCarried(player, from, place) ? 0 : lifted;
    }

    /// <summary>
    /// On the ground, if he can have walked to it; in water, on a wall, or at a ladder: whoever rests right below its top on his device has climbed over it
    /// on the server, and falls. Whoever has taken hold of one, or swims, doesn't take it along into the air.
    /// </summary>
    static bool IsCarried(Player player, V3 from, V3 place)
    {
        V3 way = place - from;
        return player.GetCurStateID() == GameEnum.CharState.Char_WallRun
            || (player is { AssistComponet: { } probe } && player.GetCurStateID() == GameEnum.CharState.Char_Swimming && place.Y <= probe.CurrentWaterPosY + ArmsLength)
            || Physics.Capsule(place, place + new V3(0, 1, 0), ArmsLength, LayerHelper.LadderLayerMask)
            || (way.Y <= SimMath.Length(way with { Y = 0 }) + player.characterController.StepOffset && player.OnGround(place) is not null);
    }

    readonly record struct Pace(V3? Place, float Left, float Lifted, int Frame, float Stood);
}
