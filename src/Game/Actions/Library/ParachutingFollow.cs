namespace LastCamp.Game.Actions.Library;

/// <summary>Flying down beside the squad's leader, whose linker does the steering. Any collision ends it.</summary>
public sealed class ParachutingFollow : SkyDiveAction
{
    /// <summary>How much farther out and back each row flies.</summary>
    const float Wide = 1.6f, Deep = 0.3f;

    const float FarDown = 30;

    readonly DynamicDelegate.Callback<MoveFlags> collides;
    Player? captain;
    Linker_Pos_Offset? linker;
    bool parachuteMode;

    public ParachutingFollow() => collides = onMoveCollided;

    Parachuting? CaptainsFlight => captain?.GetSkillPart().currentBaseAction as Parachuting;

    public override void InitAction(ObjBase owner)
    {
        base.InitAction(owner);
        parachuteMode = looksUp = false;
        owner.GetEvent().addListener(CharEvent.Move_Collide, collides);
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        fallFrame = ObjManager.CurrRenderFrameId;
        LeaveGround();
        if (player.isCamTarget())
        {
            EventCenter.sendForLua(SystemEvent.ON_BREAKFOLLOW_ENABLE, true);
            EventCenter.sendForNativeLua(SystemEvent.ON_AIR_STATE, true);
        }
        if (!SetCaptainData())
            return;
        SwitchParachuteMode(frame);
        if (!captain!.charData.JumpedByKey && Sky?.Ship is { } ship)
            Rig.angleH = ship.Node.Euler.Y - 180;
    }

    /// <summary>The first follower flies on the leader's left, the second on his right, others farther out: nobody between a leader and his camera.</summary>
    V3 PlaceBesideCaptain()
    {
        int before = 0;
        if (player.Info is { } own && BattleData.Instance.GetCamp(Data.camp) is { } camp)
        {
            // By places and battle ids, since the order of the members differs between the programs of a battle.
            foreach (PlayerBattleInfo mate in camp.players.Values)
            {
                if (!mate.IsLeader && (mate.OrderInTeam, mate.PvpId).CompareTo((own.OrderInTeam, own.PvpId)) < 0)
                    before++;
            }
        }
        int row = before / 2, side = before % 2 == 0 ? -1 : 1;
        return Data.ParachutingTeamOffset * new V3(side * (1 + Wide * row), 1, -1 - Deep * row);
    }

    /// <summary>Finds the leader's flight and hangs onto it; false while there is none.</summary>
    public bool SetCaptainData()
    {
        captain ??= ObjManager.Instance.GetCaptain(Data.PvpId);
        if (linker is not null)
            return true;
        if (captain is null || CaptainsFlight is null)
            return false;
        bool isNetObj = !IsFlownHere(captain) && !IsFlownHere(player);
        linker = BattlePool.get<Linker_Pos_Offset>(nameof(Linker_Pos_Offset)).initData(player, captain, PlaceBesideCaptain(), isNetObj);
        captain.GetLinkJudgePart().addLinker(linker);
        return true;
    }

    /// <summary>What the leader's camera shows needs no positions from outside.</summary>
    public bool getCaptainisCameraTarget() => captain is not null && captain.isCamTarget();

    public override void LateUpdate()
    {
        base.LateUpdate();
        if (!SetCaptainData())
            return;
        if (Body.curAniName is not ("ParachuteToLand" or "Parachuting"))
            SwitchParachuteMode(0);
        linker!.SetState(false);
        UpdatePosition();
        if (HasLanded)
            return;
        if (!captain!.charData.isParachuteMode)
        {
            linker.SetState(true);
            return;
        }
        Node? view = player.viewNode?.trans;
        if (view)
            view!.LocalRotation = Q.Identity;
    }

    public void UpdatePosition()
    {
        Rig.targetCamOffset = captain!.cameraCtrl.targetCamOffset;
        if (parachuteMode != captain.charData.isParachuteMode)
            SwitchParachuteMode(0);
        if (looksUp && CaptainsFlight is { } flight)
            LookUp(flight.FramesFor(MathF.Min(flight.MetresLeft, MetresToTouch())));
        if (captain.charData.currentBaseAction != nameof(Parachuting))
            Land();
        else if (CaptainsFlight is { CurrentFallHeight: < 0 })
            linker!.StartRayChecker();
    }

    /// <summary>On a slope he touches the ground before his leader lands.</summary>
    float MetresToTouch() =>
        PhysicsHelper.Raycast(OverHead, new V3(0, -1, 0), out Hit ground, FarDown, LayerHelper.GetParachutingLayerMask()) ? player.nodeTrans.Position.Y - ground.Point.Y : FarDown;

    public void SwitchParachuteMode(int frame)
    {
        if (GameSettings.IsServerPort)
            return;
        bool wasOpen = parachuteMode;
        parachuteMode = captain!.charData.isParachuteMode;
        looksUp = parachuteMode && (looksUp || !wasOpen);
        ShowMode(parachuteMode, frame);
    }

    public void onMoveCollided(MoveFlags flags)
    {
        if (flags != MoveFlags.None)
            Land();
    }

    /// <summary>Only now the leader is sure to be there.</summary>
    public override void OnReconnect() => SetCaptainData();

    public override void executeSwichAction()
    {
        if (player.isCamTarget())
        {
            EventCenter.sendForLua(SystemEvent.ON_BREAKFOLLOW_ENABLE, false);
            EventCenter.sendForNativeLua(SystemEvent.ON_AIR_STATE, false);
        }
        LetGo();
        RecycleEffects();
        // Broken off, the fall goes on alone.
        if (player.GetSkillPart().NextBaseActionName == nameof(Parachuting))
            return;
        BackToGround();
        if (player.isCamTarget())
            ClearSky();
    }

    void LetGo()
    {
        linker?.dispose();
        linker = null;
        captain = null;
    }

    public override void onRecycle()
    {
        LetGo();
        obj?.GetEvent().removeListener(CharEvent.Move_Collide, collides);
        base.onRecycle();
    }
}
