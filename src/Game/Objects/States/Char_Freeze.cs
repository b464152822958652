namespace LastCamp.Game.Objects;

/// <summary>Frozen: actions and movement stand still until the frost is over.</summary>
public sealed class Char_Freeze(StateMachine<Character> machine) : CharacterState(machine, GameEnum.CharState.Char_Freeze)
{
    const int IceEffect = 1008042;

    /// <summary>As good as for ever: the end of the frost ends it.</summary>
    const int StopFrames = 999999;

    EffectBase? effect;

    public override void Enter(object? param)
    {
        if (!GameSettings.IsServerPort)
            ShowIce();
        Char.GetSkillPart().OnHitStopFrame(StopFrames, 0, 0, 0, 0, true);
        Char.GetMovePart().StopMove(false, true, false);
        Owner?.weaponSystem.getActiveGun()?.StopFire();
        // Else whoever holds his trigger would have to let it go, and pull it again, once the frost is over.
        if (Char.GetSkillPart().currentUpAction is ScopeAiming sight)
            sight.StopShoot();
    }

    void ShowIce()
    {
        effect = BodyEffects.Hang(Char, IceEffect, null);
        Overrides block = Char.getMatBlock();
        block.Clear();
        Char.SetEdgeActive(true);
        block.Set(ShaderPropertyName.EdgeColorID, ColorHelper.freezeColor);
        block.Set(ShaderPropertyName.EdgeWidthID, 1.22f);
        block.Set(ShaderPropertyName.EdgePowerID, 1.09f);
        Char.setMatBlock();
    }

    public override void Leave()
    {
        if (!GameSettings.IsServerPort)
        {
            effect?.Dead();
            effect = null;
            Char.cancelHitBlink();
        }
        Char.GetSkillPart().stopFrameOver(true, true);
        if (!Char.NeedToMove)
            return;
        Act(Data.aimState != GameEnum.AimState.Null ? GameEnum.ActionLabel.Walk
            : Data.isDashing ? GameEnum.ActionLabel.Dash
            : GameEnum.ActionLabel.Run);
    }
}
