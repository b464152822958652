namespace LastCamp.Game.FrameSync;

/// <summary>A key, or anything else that a character does with a kind and two numbers. The kinds are those of <see cref="GameEnum.KeyInput"/>.</summary>
public partial class CmdEvt_KeyState : CmdEvt<CmdEvt_KeyState>
{
    const int SelfKnockDownDamage = 999;

    /// <summary>Behind the places for the verdict of the server.</summary>
    const int AtReserve = 7;

    /// <summary>A second value of a skill's key: on the device of whoever pressed it the skill isn't ready, so it must not begin elsewhere.</summary>
    internal const int NotReady = 1;

    /// <summary>A first value of a skill's key: the battle never saw it begin.</summary>
    internal const int NeverBegun = 2;

    public int keyType;
    public int value1;
    public int value2;

    // The gun that a count of rounds is of, those fired out of it, and those in the bag.
    int gun, fired, reserve;

    public CmdEvt_KeyState() : base(SynCmdType.KeyState, CharEvent.On_KeyState) { }

    protected CmdEvt_KeyState(SynCmdType type, bool predicted) : base(type, CharEvent.On_KeyState, predicted) { }

    internal CmdEvt_KeyState Set(int keyType, int value1, int value2)
    {
        this.keyType = keyType;
        this.value1 = value1;
        this.value2 = value2;
        gun = fired = reserve = 0;
        return this;
    }

    /// <summary>The skill that the key is for.</summary>
    protected ISkill? Asked => keyType switch
    {
        GameEnum.KeyInput.Skill_1 => character!.GetSkillPart().ActiveSkill,
        GameEnum.KeyInput.Skill_2 => character!.GetSkillPart().UltimateSkill,
        _ => null,
    };

    /// <summary>Says how many rounds the own device has counted, and when.</summary>
    internal CmdEvt_KeyState Count(Gun counted)
    {
        (value1, value2) = (counted.gunD.CurrentMagzine, ObjManager.CurrRenderFrameId);
        (gun, fired, reserve) = (counted.getItemPvpId(), counted.RoundsFired, counted.gunD.CurrentBackMagzine);
        return this;
    }

    public override void DoCmdEvent()
    {
        if (value1 == NeverBegun && Asked is { } asked)
        {
            // Nobody has pressed a key: it would take him off a wall.
            if (asked is Skill skill && character!.IsAhead)
                skill.GiveBack(value2 / 1000f, SyncGameFrame.Instance!.Lead.Heard);
            return;
        }
        base.DoCmdEvent();
        if (keyType == GameEnum.KeyInput.Grappling && value1 != 0)
            character?.DropUnthrownHook();
        if (keyType == GameEnum.KeyInput.Rescue && character?.charData.isBeginNoCtrl == false)
            character.TakeHold(value1);
    }

    public override bool Do_CmdEvent()
    {
        Player player = character!;
        CharData data = player.charData;
        bool free = !data.isBeginNoCtrl;
        switch (keyType)
        {
            case GameEnum.KeyInput.Squat:
            case GameEnum.KeyInput.Roll:
            case GameEnum.KeyInput.Skill_1:
            case GameEnum.KeyInput.Skill_2:
            case GameEnum.KeyInput.Grappling:
            case GameEnum.KeyInput.Parachuting:
            case GameEnum.KeyInput.Rescue:
            case GameEnum.KeyInput.DisplayAction:
                return free;
            case GameEnum.KeyInput.Reload:
                return free && !data.hideReloadBtn;
            case GameEnum.KeyInput.CgWeapon:
                return !data.hideCgWeaponBtn;
            case GameEnum.KeyInput.Freelook:
                LookFreely(player, data);
                return free;
            case GameEnum.KeyInput.CameraAngleSync:
                (data.cameraAngleH, data.cameraAngleV) = (value1 / 1000f, value2 / 1000f);
                // He aims now where he had only looked, so his shots fly there for all.
                if (!data.IsPlayedHere || SyncClientGameFrame.CatchesUp)
                    player.cameraCtrl?.SetHV(data.cameraAngleH, data.cameraAngleV);
                return free;
            case GameEnum.KeyInput.RavlenChoose:
                player.GetBuffPart().addBuff(value1, 0, 0);
                return free;
            case GameEnum.KeyInput.CancelAction:
                if (free)
                    ReturnToRest(player, data, value1);
                return free;
            case GameEnum.KeyInput.LeaveDowned:
                if (free && data.currentBaseAction == GameEnum.ActionLabel.BeRescued)
                {
                    ReturnToRest(player, data);
                    EventCenter.sendForLua(SystemEvent.ON_RESCUE_BROKEN, value1, data.PvpId, value2 != 0);
                }
                (ObjManager.Instance.GetCharacterByPvpId(value1)?.GetSkillPart().currentBaseAction as Rescue)?.Leave(player);
                return free;
            case GameEnum.KeyInput.Suicide:
                if (free && data.serverDead == GameEnum.CharDeadState.Live)
                    KnockDown(player, data);
                return free;
            case GameEnum.KeyInput.SwitchGrenadeMode:
                SwitchGrenadeMode(player, data);
                return free;
            case GameEnum.KeyInput.BreakFollowing:
                return free && FollowParachute(player, data);
            case GameEnum.KeyInput.ChangeParachutLeader:
                HandOverLead(data);
                return true;
            default:
                return true;
        }
    }

    void LookFreely(Player player, CharData data)
    {
        data.isFreelook = value1 == 1;
        if (data.isFreelook && player.cameraCtrl is { } rig)
        {
            V3 ahead = rig.Node.Forward;
            ahead.Y = 0;
            data.FreelookForward = SimMath.Normalize(ahead);
        }
        player.GetMovePart().faceToRotation = !data.isFreelook;
    }

    static void ReturnToRest(Player player, CharData data, int rest = 0)
    {
        switch (rest)
        {
            case 2:
                player.ActAnyway(GameEnum.ActionLabel.AddIdle);
                break;
            case 1:
                player.ActAnyway(GameEnum.ActionLabel.UpIdle);
                break;
            case 0 when player.GetCurStateID() == GameEnum.CharState.Char_Idle:
                player.ActAnyway(GameEnum.ActionLabel.Stand);
                break;
            case 0 when player.GetCurStateID() == GameEnum.CharState.Char_Crouch:
                player.ActAnyway(GameEnum.ActionLabel.Crouch);
                break;
            case 0 when player.GetCurStateID() == GameEnum.CharState.Char_NearDeath
                && data.currentBaseAction is GameEnum.ActionLabel.RescueSelf or GameEnum.ActionLabel.BeRescued:
                player.Act(player.GetMovePart().isMoving ? GameEnum.ActionLabel.NearDeathMove : GameEnum.ActionLabel.NearDeath);
                break;
        }
    }

    static void KnockDown(Player player, CharData data) => player.DoSynHurt(new SynHurtInfo
    {
        atkerPvpId = data.PvpId,
        damage = SelfKnockDownDamage,
        isDead = GameEnum.CharDeadState.NearDead,
    });

    void SwitchGrenadeMode(Player player, CharData data)
    {
        if (data.currentUpLayerAction == GameEnum.ActionLabel.UseGrenade
            && player.GetSkillPart().getCurrentAction(GameEnum.ActionLabel.UseGrenade) is not UseGrenade { Ready: true })
            return;
        data.GrenadeLowMode = value1 == 1;
    }

    bool FollowParachute(Player player, CharData data)
    {
        if (data.currentBaseAction == GameEnum.ActionLabel.ParachutingFollow)
        {
            player.ActAnyway(GameEnum.ActionLabel.Parachuting);
            return true;
        }
        if (player.Info is { } info)
        {
            info.FollowParachut = value1 != 0;
            if (player.isCamTarget())
                TellFollowButton();
        }
        return true;
    }

    void HandOverLead(CharData data)
    {
        PlayerBattleInfo? own = BattleData.Instance.GetPlayerByPvpId(data.PvpId);
        PlayerBattleInfo? next = BattleData.Instance.GetPlayerByPvpId(value1);

        // Only to the own team: two leaders in one and none in the other would strand both.
        if (own is null || next is null || !own.IsLeader || own.TeamId != next.TeamId)
            return;
        own.TakeLead(false);
        next.TakeLead(true);
        if (GameSettings.IsServerPort || data.camp != CameraManager.Instance!.targetCamp)
            return;
        EventCenter.sendForLua(SystemEvent.ON_CHANGE_PARACHUTE_LEADER);
        TellFollowButton();
    }

    static void TellFollowButton()
    {
        EventCenter.sendForLua(SystemEvent.ON_BREAKFOLLOW_ENABLE, false);
        EventCenter.sendForLua(SystemEvent.ON_PARACHUTING_ENABLE, ParachutingManager.Instance?.Parachutable == true);
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref keyType);
        v.Next(ref value1);
        v.Next(ref value2);
        v.Next(ref gun);
        v.Next(ref fired);
        v.Go(AtReserve);
        v.Next(ref reserve);
    }
}

public sealed partial class CmdPart
{
    public void On_KeyState(int keyType, int value1, int value2) => Raise(Input<CmdEvt_KeyState>()?.Set(keyType, value1, value2));

    /// <summary>Tells how many rounds are left in a gun.</summary>
    internal void On_Rounds(Gun gun) => Raise(Input<CmdEvt_KeyState>()?.Set(GameEnum.KeyInput.SyncBullet, 0, 0).Count(gun));

    /// <summary>The battle ends what the character does.</summary>
    public void On_BreakOff() => Raise(Input<CmdEvt_KeyState>()?.Set(GameEnum.KeyInput.CancelAction, 0, 0), isServerSync: true);

    /// <summary>
    /// His device has used a skill that never began on the server, as he had fallen already, or his hands were busy. It costs him nothing, and he can use it
    /// again as soon as the battle lets him.
    /// </summary>
    internal void On_NeverBegun(int key, Skill skill) =>
        Raise(Open<CmdEvt_KeyState>()?.Set(key, CmdEvt_KeyState.NeverBegun, (int)(skill.Wait * 1000)), isServerSync: true);

    /// <summary>The battle ends the help that this character gets, from whom and whether because they are too far apart.</summary>
    public void On_LeaveDowned(int helperPvpId, bool tooFar) =>
        Raise(Input<CmdEvt_KeyState>()?.Set(GameEnum.KeyInput.LeaveDowned, helperPvpId, tooFar ? 1 : 0), isServerSync: true);

    public void Do_KeyState(int keyType, int value1, int value2, int index) => Apply(Open<CmdEvt_KeyState>()?.Set(keyType, value1, value2));
}
