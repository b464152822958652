namespace LastCamp.Game.Objects;

public partial class Player
{
    /// <summary>Locks the controls before a battle or a round begins.</summary>
    public virtual void SetBeginNoBattleCtrl(bool noCtrl)
    {
        charData.isBeginNoCtrl = noCtrl;
        if (isCamTarget())
            EventCenter.sendForLua(SystemEvent.UI_BEGIN_NO_BATTLE_CTRL, noCtrl);
    }

    /// <summary>Goes on with the gait that stick and aim ask for; false when nothing asks for a move.</summary>
    public bool checkCanMove()
    {
        if (GetMovePart().jumping || charData.dirPos == default)
            return false;
        Act(charData.aimState != GameEnum.AimState.Null ? GameEnum.ActionLabel.Walk
            : charData.isDashing ? GameEnum.ActionLabel.Dash
            : GameEnum.ActionLabel.Run, [charData.dirPos, 0.3f]);
        return true;
    }

    /// <summary>Whether jump boards and portals act on the player now.</summary>
    public bool CanTrigger() => GetCurStateID() switch
    {
        GameEnum.CharState.Char_Hurt => !charData.lowFLy && !charData.isLie,
        GameEnum.CharState.Char_Idle or GameEnum.CharState.Char_Crouch => true,
        _ => false,
    };

    public bool CanUseSkill() => true;

    /// <summary>Scales look input by the player's sensitivity.</summary>
    public override float OnInputHandler(float x)
    {
        Gun? gun = weaponSystem.getActiveGun();
        if (gun is not null && charData.isScopeAiming)
            return x * gun.GetSensitity(gun.onFire);
        InputSetting settings = InputSetting.Instance;
        return x * (gun is { onFire: true } ? settings.fireSnsitivityTurn : settings.sensitivityTurn) / settings.defaultTurnSensity;
    }

    public override void OnInputMove(V2 delta)
    {
        if (weaponSystem.getActiveWeapon() is { isRecycleState: false } weapon)
            weapon.OnInputMove(delta.X, delta.Y);
    }
}
