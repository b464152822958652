namespace LastCamp.Game.FrameSync;

/// <summary>A key that the own client applies before the server answers.</summary>
public sealed class CmdEvt_KeyStateClientFirst() : CmdEvt_KeyState(SynCmdType.KeyStateClientFirst, predicted: true)
{
    /// <summary>Stands in the last but one value: nothing comes of the key, or how somebody stood as he pressed that to crouch or get up.</summary>
    const int Idle = -2, Upright = 1, Crouched = 2;

    /// <summary>A second value of the key that takes something out of the bag: he puts away the grenade that he holds.</summary>
    const int PutsAway = 1;

    /// <summary>The skill that the key asks for.</summary>
    ISkill? Skill => value1 == 1 ? Asked : null;

    CommandState? State => character!.GetFSM()?.GetCurState() as CommandState;

    /// <summary>Nothing comes of it on his device, so nothing must on the server, where a gun may have been taken already.</summary>
    bool DoesNothing => keyType switch
    {
        GameEnum.KeyInput.CgWeapon => character!.GetCurStateID() == GameEnum.CharState.Char_NearDeath || (value1 is 1 or 2 && !character.weaponSystem.hasWeaponByPos(value1)),
        GameEnum.KeyInput.UseItem => State?.CanUse(character!, value1, value2) != true,
        GameEnum.KeyInput.Squat => State is GroundState { MayCrouch: false },
        GameEnum.KeyInput.Reload => State?.CanReload(character!) != true,
        GameEnum.KeyInput.Grappling => value1 == 0 && !character!.charData.isGrapplingSkill && !character.GetSkillPart().chkCancelLvActionSkill(GameEnum.ActionLabel.UseGrapple),
        _ => false,
    };

    public override BattleCmdMsg? creatCmd()
    {
        if (Skill is { } skill)
            value2 = character!.GetSkillPart().CanBegin(skill) ? 0 : NotReady;
        if (keyType == GameEnum.KeyInput.UseItem && HoldsGrenade(value1))
            value2 = PutsAway;
        if (keyType == GameEnum.KeyInput.Reload && character!.weaponSystem.getActiveGun() is { } gun)
            Count(gun);
        BattleCmdMsg? message = base.creatCmd();
        message?.SerValue6 = character!.charData.isMyPlayer && DoesNothing ? Idle : keyType == GameEnum.KeyInput.Squat ? Stance : 0;
        return message;
    }

    int GunInHand => character!.weaponSystem.getActiveGun()?.getItemPvpId() ?? 0;

    bool HoldsGrenade(int pvpId) => pvpId != 0 && character!.weaponSystem.ActiveGrenade?.getItemPvpId() == pvpId;

    int Stance => character!.GetCurStateID() == GameEnum.CharState.Char_Crouch ? Crouched : Upright;

    public override void DoCmdEvent()
    {
        bool isDue = Skill is not null && value2 != NotReady && !character!.charData.isBeginNoCtrl;
        base.DoCmdEvent();
        if (keyType == GameEnum.KeyInput.CgWeapon && character!.charData is { Btn_CGwp: true, currentUpLayerAction: not GameEnum.ActionLabel.ChangeWeapon })
            SyncServerGameFrame.Instance?.Claims.Miss(character);
        if (!isDue || !GameSettings.isMultiplayer || !Decides || Skill is not Skill { HasJustBegun: false } skill)
            return;
        SyncServerGameFrame.Instance!.Claims.Miss(character!);
        character!.GetCmdPart().On_NeverBegun(keyType, skill);
        Correct("skill", $"{skill.skillId} still waits {skill.liftTime} s, he is in {character!.charData.currentBaseAction} and {character.charData.currentUpLayerAction}");
    }

    internal override bool IsHonest(BattleCmdMsg m, int sender) => m.Value1 is GameEnum.KeyInput.Squat or GameEnum.KeyInput.Reload or GameEnum.KeyInput.CgWeapon
        or GameEnum.KeyInput.Skill_1 or GameEnum.KeyInput.Skill_2 or GameEnum.KeyInput.Grappling or GameEnum.KeyInput.Freelook or GameEnum.KeyInput.OpenBag
        or GameEnum.KeyInput.UseItem;

    /// <summary>It has happened already where it was raised.</summary>
    internal override bool Settle(BattleCmdMsg m)
    {
        if (m.SerValue6 == Idle)
            return false;
        // Whoever gets up on his device must not crouch on the server, because he was too busy there for the last such key; and so with a grenade.
        if (m.Value1 == GameEnum.KeyInput.Squat)
            return m.SerValue6 == 0 || m.SerValue6 == Stance;
        if (m.Value1 == GameEnum.KeyInput.UseItem)
            return HoldsGrenade(m.Value2) == (m.Value3 == PutsAway);
        if (m.Value1 == GameEnum.KeyInput.Reload)
        {
            // He may have taken another gun by now, which his device doesn't load.
            if (m.Value4 != GunInHand)
                return false;
            TakeCount(m);
        }
        return (m.Value1, m.Value2) is not (GameEnum.KeyInput.Grappling, 0) || SettleHook(m);
    }

    /// <summary>Whoever has an empty gun loads it whole, though he still holds the trigger. So server and device must have as many rounds of his.</summary>
    void TakeCount(BattleCmdMsg m)
    {
        if (character is { IsAhead: false } player && player.weaponSystem.getActiveGun() is { } gun && IsBelieved(gun, m))
            gun.TakeCount(m.Value2, m.Value5);
    }
}

public sealed partial class CmdPart
{
    public void On_KeyStateClientFirst(int keyType, int value1, int value2) => Raise(Input<CmdEvt_KeyStateClientFirst>()?.Set(keyType, value1, value2));
    public void Do_KeyStateClientFirst(int clientFirstIdx, int keyType, int value1, int value2) => Apply(Open<CmdEvt_KeyStateClientFirst>()?.Set(keyType, value1, value2), clientFirstIdx);
}
