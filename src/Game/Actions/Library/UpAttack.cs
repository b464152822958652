namespace LastCamp.Game.Actions.Library;

/// <summary>A strike with the arms alone: the nearest enemy ahead, in reach and not behind a wall, takes one hit.</summary>
public sealed class UpAttack : PlayerAction
{
    const int RiotWeaponId = 102990001;
    const float ArmsLength = 3;
    const int StrikeLayer = 4;
    const int FlinchLayer = 2;

    bool _doHurt;

    public UpAttack() => totalFrame = FramesNear(0.667f);

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        CheckState();
        // A fast swimmer has it on his back.
        if (Data.unEquipWeapon)
            Weapons.EquipWeapon();
        _doHurt = false;
        SyncServerGameFrame.Instance?.Claims.Strike(player, nameof(UpAttack), RiotWeaponId, ArmsLength);
        player.nodeTrans.Rotation = SimMath.Euler(0, Data.cameraAngleH, 0);
        player.ChangeBodyRotateImm();
        Mover.faceToRotation = false;
        PlayAttackAnim();
    }

    /// <summary>A swimmer may have come ashore, where a blade wants the whole body.</summary>
    bool StrikesSo => Data.Swims || Weapons.getMelee()?.meleeData.NormalAttackActionLabel == nameof(UpAttack);

    /// <summary>Nobody dashes while striking, or swims with his arms.</summary>
    public void CheckState()
    {
        if (Data.currentBaseAction == nameof(Dash))
            Start(nameof(Run));
        else if (Data.currentBaseAction == nameof(SwimmingMove))
            Start(nameof(SwimmingSlowMove));
    }

    public void PlayAttackAnim()
    {
        ShowFloat(AnimatorParameter.WeaponType, 0);
        bool isFirst = RandomSeed.inst.GetRandom(Data.PvpId) < 0.5f;
        string clip = Weapons.getMelee()?.ItemId == RiotWeaponId
            ? isFirst ? "Attacks_1_Riot" : "Attacks_2_Riot"
            : isFirst ? "Attacks_1_Sword" : "Attacks_2_Sword";
        player.AniPlay(clip, 0, 0.667f, 1, 0, StrikeLayer);
        SoundManager.PlayAt(player, GameSoundId.Swing);
    }

    public override void Update()
    {
        base.Update();
        CheckState();
        if (!_doHurt && currentFrameInt == totalFrame / 2)
        {
            _doHurt = true;
            DoHurt();
        }
        if (currentFrameInt <= 0.9f * totalFrame)
            return;
        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        if (isFinish())
            Start(Data.Btn_Fire && StrikesSo ? nameof(UpAttack) : nameof(UpIdle));
    }

    public void DoHurt()
    {
        if (Weapons.getMelee() is not { } melee || !ExcelData.MeleeWp.TryGetValue(melee.ItemId, out ExcelData.MeleeWpItem? row))
            return;
        if (FindTarget(row.AttackRange, row.AttackAngle) is not { } target)
            return;

        int dirX = (int)MathF.Round(MyMath.reAngle(player.nodeTrans.Euler.Y + 180));
        DamageHelper.Battle_DefaultMode_ActionDamage(nameof(UpAttack), dirX, player, target, RiotWeaponId, target.RuleBone(HumanBone.Chest));
        target.AniPlay(Flinch(target, player.nodeTrans.Position - target.nodeTrans.Position), 0, 0.333f, 1, 0.15f, FlinchLayer);
    }

    Player? FindTarget(float reach, float cone)
    {
        V3 here = player.nodeTrans.Position;
        V3 ahead = Rig.Node.Forward with { Y = 0 };
        V3 spine = player.RuleBone(HumanBone.Spine);
        float best = reach * reach;
        Player? target = null;
        List<Player> all = ObjManager.Instance.playerOnList;
        for (int i = 0; i < all.Count; i++)
        {
            Player other = all[i];
            if (!CanBeHit(other))
                continue;
            V3 to = other.nodeTrans.Position - here;
            float distance = SimMath.LengthSquared(to);
            if (distance >= best || SimMath.Angle(to with { Y = 0 }, ahead) >= cone / 2
                || PhysicsHelper.Linecast(other.RuleBone(HumanBone.Spine), spine, LayerHelper.GetGrenadeBarrierLayerMask()))
                continue;
            best = distance;
            target = other;
        }
        return target;
    }

    /// <summary>Camp 0 is no team and protects nobody.</summary>
    bool CanBeHit(Player other) =>
        other != player && !other.isRecycleState
        && !other.charData.isBeginNoCtrl && !other.charData.beGod
        && (other.charData.camp == 0 || other.charData.camp != Data.camp)
        && other.charData.serverDead != GameEnum.CharDeadState.Dead;

    static string Flinch(Player target, V3 from)
    {
        V3 facing = target.nodeTrans.Forward;
        float angle = SimMath.Angle(from, facing);
        if (angle < 45)
            return "Hurt";
        if (angle >= 135)
            return "Hurt_B";
        return SimMath.Cross(facing, from).Y > 0 ? "Hurt_L" : "Hurt_R";
    }

    public override void executeSwichAction()
    {
        ShowFloat(AnimatorParameter.WeaponType, AnimHelper.GetWeaponType(player));
        player.AniPlay("Empty", 0, 1, 1, 0.15f, StrikeLayer);
        Mover.faceToRotation = true;
    }
}
