/*
 * Tells clients what changed about a player, by comparing him on the server with what was last
 * told, and brings him to the same state on a client. SyncCheck hands differences to
 * SyncPlayerStateShot; OnServerSync and OnServerPosSync take such samples in, and
 * SyncCameraOutPlayer puts away enemy bots whose samples have stopped. On the server stateInfo and
 * posInfo hold the last sample told, the yardstick for the next comparison. Both ways in call Wake
 * first, as it notes the frame from which that silence is counted.
 */
namespace LastCamp.Game.FrameSync;

/// <summary>
/// A player's part in the samples beside the frames: the server notices what changed about him, and a client brings him there. Off unless the
/// settings ask for it.
/// </summary>
public sealed class NetSyncPart
{
    /// <summary>Logic frames between two looks at where somebody is who stays on the ground.</summary>
    public const int UPDATE_FRAME_GAP = 4;

    /// <summary>Frames after which an enemy bot without a sample is out of sight, and after which one in sight is told again.</summary>
    const int OutOfSight = 200, ToldAgain = 100;

    /// <summary>Metres: more is no walk, less can't be seen.</summary>
    const float Leap = 30, Noticed = 0.01f;

    /// <summary>
    /// Null when the owner is no Player, and after Release; SyncCheck and both OnServer methods
    /// then return at once.
    /// </summary>
    Player? player;
    PlayerSyncState stateInfo = new();
    PlayerSyncPos posInfo = new();
    /// <summary>
    /// The frame in which a place was last told, from which ToldAgain is counted.
    /// </summary>
    int toldAt;

    public NetSyncPart(Character owner)
    {
        player = owner as Player;
        reset();
    }

    static int Now => ObjManager.CurrRenderFrameId;

    /// <summary>
    /// Forgets the last samples. IsGround starts as true, so a fighter who simply stands on the
    /// ground is no change that has to be told.
    /// </summary>
    public void reset()
    {
        int id = player?.charData.PvpId ?? 0;
        stateInfo = new PlayerSyncState { PvpId = id, IsGround = true };
        posInfo = new PlayerSyncPos { PvpId = id };
    }

    public void Release() => player = null;

    /// <summary>On the server, at the end of each logic frame.</summary>
    public void SyncCheck()
    {
        if (!GameSettings.Instance.UseNetSyncState || player is not { } own || own.charData.isBeginNoCtrl || own.GetCurStateID() == GameEnum.CharState.Char_AirShip)
            return;
        PlayerSyncState state = StateOf(own);
        // The state is looked at without waiting for a turn. stateInfo is replaced in the same
        // call, or the same change would be told again in the next frame.
        if (!state.Equals(stateInfo))
            SyncPlayerStateShot.instance.OnePlayerCheck(own, stateInfo = state);
        // Spreads the looks over four frames by battle id: player 6 has his turn in frames 102 and
        // 106. Whoever jumps, is dead or hangs on a parent node doesn't wait for it.
        bool isDue = own.charData.PvpId % UPDATE_FRAME_GAP == Now % UPDATE_FRAME_GAP;
        if (!isDue && !own.GetMovePart().IsJumping() && own.GetCurStateID() != GameEnum.CharState.Char_Dead && own.nodeTrans.Parent is null)
            return;
        PlayerSyncPos place = PlaceOf(own);
        // The old jump flag goes in for the comparison, so that only place and camera count; the
        // true one replaces it before the sample is told.
        place.IsJumping = posInfo.IsJumping;
        // Whoever stands still must not look lost.
        if (place.Equals(posInfo) && Now - toldAt < ToldAgain)
            return;
        place.IsJumping = own.GetMovePart().IsJumping();
        // Somebody told in his turn at frame 1000, and still since, is told again at 1100, long
        // before OutOfSight has passed.
        toldAt = Now;
        SyncPlayerStateShot.instance.OnePlayerPoCheck(own, posInfo = place);
    }

    /// <summary>
    /// Wake comes before the second check, so even a fighter whose state is left as this client has
    /// it counts as heard of.
    /// </summary>
    public void OnServerSync(PlayerSyncState told)
    {
        if (player is not { } own)
            return;
        Wake(own);
        if (own.charData.isMyPlayer || own.isCamTarget() || FollowsTheWatched(own))
            return;
        stateInfo = told;
        own.setVisNeedFall(told.IsNeedFall);
        own.setVisGounded(told.IsGround);
        CharData data = own.charData;
        // The running parachute action is switched only when the mode differs and he is in the
        // air, so a repeated sample doesn't switch it again.
        if (data.isParachuteMode != told.IsParachuteMode)
        {
            data.isParachuteMode = told.IsParachuteMode;
            if (!told.IsGround && own.GetSkillPart().currentBaseAction is Parachuting flight)
                flight.SwitchParachuteMode(0);
        }
        own.weaponSystem.setVBlockedAim(told.IsAimBlocked);
        MovePart move = own.GetMovePart();
        // The server has him on the ground while he still jumps here, so he is put into the fall
        // and checked at once.
        if (move.IsJumping() && told.IsGround && data.currentBaseAction is not (nameof(Parachuting) or nameof(ParachutingFollow)))
        {
            move.jumpState = GameEnum.JumpState.JumpFall;
            move.chkJump();
        }
        own.moveflags = (MoveFlags)told.Moveflags;
        own.endMoveflagsEvent();
    }

    public void OnServerPosSync(PlayerSyncPos told)
    {
        if (player is not { } own)
            return;
        Wake(own);
        // Narrower than for the state: his own player is left out only while the camera is on him,
        // and another watched fighter is still moved.
        if ((own.charData.isMyPlayer && own.isCamTarget()) || FollowsTheWatched(own))
            return;
        posInfo = told;
        V3 there = new V3(told.PosX, told.PosY, told.PosZ) / 1000;
        // Zero counts as no place. A watched fighter isn't moved in the middle of a jump, though
        // his sample is kept.
        if (there != default && !(own.isCamTarget() && own.GetMovePart().IsJumping()))
        {
            // A told 12345 is 12.345 metres. A gap of 30 or more is closed at once, one between
            // 0.01 and 30 is handed on as a move, and a smaller one is left.
            V3 way = there - own.nodeTrans.Position;
            if (SimMath.Length(way) >= Leap)
                own.nodeTrans.Position = there;
            else if (SimMath.Length(way) > Noticed)
                own.SyncMoveDic(way, told.IsJumping);
        }
        if (!own.isCamTarget() && own.cameraCtrl)
            own.cameraCtrl.setSyncPosState(new V3(told.CameraPosX, told.CameraPosY, told.CameraPosZ) / 1000, new V3(told.CameraForwardX, told.CameraForwardY, told.CameraForwardZ) / 1000, told.IsJumping);
    }

    /// <summary>Puts away the enemy bots that nobody has told this client of for a while.</summary>
    public void SyncCameraOutPlayer()
    {
        if (BattleManager.Instance?.BattlePhase != BattlePhase.Battle)
            return;
        foreach (Player bot in ObjManager.Instance.GetCharOnList())
        {
            CharData data = bot.charData;
            if (!data.Is_AI || bot == player || data.camp == player?.charData.camp)
                continue;
            // Parachuting, downed or dead bots stay, however old their sample is. Another one last
            // heard of at frame 1000 is put away at 1200.
            if (data.currentBaseAction is nameof(Parachuting) or nameof(ParachutingFollow) || bot.GetCurStateID() is GameEnum.CharState.Char_Dead or GameEnum.CharState.Char_NearDeath)
                data.isToFarNoSync = false;
            else if (!data.isToFarNoSync && Now - data.lastSynPosFrameId >= OutOfSight)
                PutAway(bot);
        }
    }

    /// <summary>
    /// The flag keeps SyncCameraOutPlayer from doing this again until Wake clears it.
    /// </summary>
    static void PutAway(Player bot)
    {
        bot.charData.isToFarNoSync = true;
        foreach (string rest in (ReadOnlySpan<string>)[GameEnum.ActionLabel.Stand, GameEnum.ActionLabel.UpIdle, GameEnum.ActionLabel.AddIdle])
            bot.ActAnyway(rest);
        MovePart move = bot.GetMovePart();
        move.useGravityPower = false;
        move.StopMove(false, true, true);
        bot.nodeTrans.Position = default;
    }

    /// <summary>Somebody is seen again, with his gun in hand.</summary>
    static void Wake(Player own)
    {
        CharData data = own.charData;
        data.lastSynPosFrameId = Now;
        // This asks for the flag as it was before the sample, so it may be cleared only
        // afterwards.
        if (data.isToFarNoSync && own.weaponSystem.getActiveGun() is null && own.weaponSystem.hasGun())
        {
            if (data.selectWp == 0)
                data.selectWp = 1;
            own.ChangeWeapon();
        }
        data.isToFarNoSync = false;
    }

    /// <summary>
    /// True for a fighter who parachutes behind a captain on whom the camera is; without a captain
    /// the comparison with true gives false.
    /// </summary>
    static bool FollowsTheWatched(Player own) =>
        own.charData.currentBaseAction == nameof(ParachutingFollow) && ObjManager.Instance.GetCaptain(own.charData.PvpId)?.isCamTarget() == true;

    static PlayerSyncState StateOf(Player own) => new()
    {
        PvpId = own.charData.PvpId,
        IsGround = own.getVisGounded(),
        IsNeedFall = own.getVisNeedFall(),
        Moveflags = (int)own.moveflags,
        IsAimBlocked = own.weaponSystem.getBlockedAim(),
        IsParachuteMode = own.charData.isParachuteMode,
    };

    /// <summary>
    /// Leaves IsJumping unset, as SyncCheck fills it in.
    /// </summary>
    static PlayerSyncPos PlaceOf(Player own)
    {
        V3 at = Up(own.nodeTrans.Position), eye = Up(own.cameraCtrl.Node.Position), ahead = Up(own.cameraCtrl.Node.Forward);
        return new PlayerSyncPos
        {
            PvpId = own.charData.PvpId,
            PosX = (int)at.X, PosY = (int)at.Y, PosZ = (int)at.Z,
            CameraPosX = (int)eye.X, CameraPosY = (int)eye.Y, CameraPosZ = (int)eye.Z,
            CameraForwardX = (int)ahead.X, CameraForwardY = (int)ahead.Y, CameraForwardZ = (int)ahead.Z,
        };
    }

    /// <summary>
    /// Rounds up to whole thousandths, so that the casts to int drop nothing more: 1.2341 becomes
    /// 1235, and -1.2345 becomes -1234. The error stays below what Noticed lets through.
    /// </summary>
    static V3 Up(V3 v) => new(MathF.Ceiling(v.X * 1000), MathF.Ceiling(v.Y * 1000), MathF.Ceiling(v.Z * 1000));
}
