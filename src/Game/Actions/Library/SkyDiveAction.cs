namespace LastCamp.Game.Actions.Library;

/// <summary>The way from the sky to the ground: free fall, open parachute, and the hand-over to an ordinary fall.</summary>
public abstract class SkyDiveAction : PlayerAction
{
    /// <summary>Under the open parachute one looks up from the ground: to this pitch, by so many degrees a second.</summary>
    const float LandingPitch = -14, LandingTurn = 55;

    EffectBase? chestAirEffect;
    EffectBase? leftFoot2Effect;
    EffectBase? rightFoot2Effect;

    protected int fallFrame;

    /// <summary>The parachute has opened, and the player still looks at the ground.</summary>
    protected bool looksUp;

    protected SkyDiveAction()
    {
        actionType = GameEnum.ActionType.Skill;
        isLoop = true;
    }

    protected static ParachutingManager? Sky => ParachutingManager.Instance;

    protected bool HasLanded => isRecycleState || cancelPriorityLimit == GameEnum.CancelPriority.Stand_Move_Null;

    /// <summary>
    /// Does this program work out the flight itself? Only clients that get samples of other people from the server leave their flight to those.
    /// </summary>
    protected static bool IsFlownHere(Player who) =>
        !GameSettings.Instance.UseNetSyncState || GameSettings.IsServerPort || who.charData.Is_AI || who.IsSteeredHere;

    protected void LeaveGround()
    {
        if (!Data.Is_AI)
            player.GiveUpLead();
        StopMove(jumpToo: true);
        Mover.useGravityPower = false;
        player.StopSyncRot = true;
        if (GameSettings.IsServerPort && GameSettings.Instance.UseNetSyncState)
        {
            player.setVisGounded(false);
            player.setVisNeedFall(false);
            player.moveflags = MoveFlags.None;
        }
        Weapons.UnEquipWeapon();
        Rig.smooth = 3;
        Rig.SetTargetOffsets(Data.parachutingPivotOffset, Data.parachutingCamOffset);
    }

    /// <summary>Once, so that a player who then looks down again is left alone; done when he stands, however low the parachute has opened.</summary>
    protected void LookUp(float framesLeft)
    {
        if (!looksUp || !Data.IsPlayedHere || !player.IsSteeredHere)
            return;
        looksUp = Rig.angleV < LandingPitch;
        if (!looksUp)
            return;
        float pitch = SimMath.MoveTowards(Rig.angleV, LandingPitch, MathF.Max(LandingTurn * Step, (LandingPitch - Rig.angleV) / MathF.Max(framesLeft, 1)));
        Rig.SetHV(Rig.angleH, pitch);
        player.GetCmdPart().On_MouseMove(0, 0, Rig.angleH, pitch, 0, 0, 0);
    }

    protected V3 OverHead => player.nodeTrans.Position + new V3(0, 1, 0);

    protected void Land()
    {
        LookUp(0);
        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        Mover.doNeeFall(true);
    }

    protected void BackToGround()
    {
        Data.inBattleStateFrame = ObjManager.CurrRenderFrameId;
        // What his device has told of his place until now was said in the air.
        if (!Data.Is_AI)
            Data.corrections++;
        Mover.useGravityPower = true;
        Mover.faceToRotation = false;
        Mover.SetRotation(Data.cameraAngleH, true);
        Rig.smooth = 10;
        Rig.ResetTargetOffsets();
        Weapons.EquipWeapon();
    }

    protected static void ClearSky()
    {
        TextDisplay.Instance?.Destroy();
        if (GameSettings.IsServerPort)
            return;
        Look.Fog = true;
        GameQualitySettings.Flying = false;
    }

    protected void ShowMode(bool isOpen, int frame)
    {
        bool watched = player.isCamTarget();
        RecycleEffects();
        if (isOpen)
        {
            leftFoot2Effect = ClientSetEffect(player, 12, HumanBone.LeftFoot, false);
            rightFoot2Effect = ClientSetEffect(player, 12, HumanBone.RightFoot, false);
            if (watched)
            {
                EventCenter.sendForNativeLua(SystemEvent.ON_PARACHUTINGMODE_CHANGE);
                SoundManager.Play(40);
            }
            Body.Play("ParachuteToLand", Step * frame, 1.533f, speed, 0.15f, 1, true, false);
            return;
        }
        int air = watched ? 17 : Data.camp == CameraManager.Instance?.targetCamp ? 53 : 11;
        chestAirEffect = ClientSetEffect(player, air, HumanBone.Chest, true);
        if (watched)
            SoundManager.Play(39);
        PlayLoop("Parachuting", 0.533f, speed, 0, frame);
    }

    /// <summary>Ties an effect to the body, or to a bone for as long as this action runs.</summary>
    public EffectBase? ClientSetEffect(Player player, int effectId, HumanBone bone, bool baseTrans)
    {
        if (ObjManager.Instance.CreatEffectById(effectId, null, GameEnum.EffectType.Effect, false) is not { } made)
            return null;
        Linker linker = baseTrans
            ? BattlePool.get<Linker_EfCustom>(nameof(Linker_EfCustom)).initData(player, made, "")
            : BattlePool.get<Linker_EfParentAction>(nameof(Linker_EfParentAction)).initData(player, made, false, bone, name);
        player.GetLinkJudgePart().addLinker(linker);
        made.initView("");
        made.ShowEffect();
        return made;
    }

    public void RecycleEffects()
    {
        End(ref chestAirEffect);
        End(ref leftFoot2Effect);
        End(ref rightFoot2Effect);
    }

    static void End(ref EffectBase? effect)
    {
        effect?.Dead();
        effect = null;
    }

    public override void onRecycle()
    {
        RecycleEffects();
        base.onRecycle();
    }
}
