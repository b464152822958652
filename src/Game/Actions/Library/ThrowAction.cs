namespace LastCamp.Game.Actions.Library;

/// <summary>
/// Holding something ready in the raised hand, to let it fly. The viewer sees a line to where it will go and a mark there, and the body
/// faces the camera.
/// </summary>
public abstract class ThrowAction : PlayerAction
{
    protected const int ThrowLayer = 4;
    const int Mark = 49;

    protected LineEffect? lineEffect;
    protected EffectBase? hitEffect;

    /// <summary>Who moves with it always runs.</summary>
    public void CheckState()
    {
        if (!Data.isMoving || Mover.jumping)
            return;
        int state = player.GetCurStateID();
        if (state == GameEnum.CharState.Char_Crouch && Data.currentBaseAction != nameof(CrouchRun))
            Start(nameof(CrouchRun));
        else if (state == GameEnum.CharState.Char_Idle && Data.currentBaseAction != nameof(Run))
            Start(nameof(Run));
    }

    protected void HoldReady(int line)
    {
        Mover.faceToRotation = false;
        ShowFloat(AnimatorParameter.WeaponType, 0);
        EndEffects();
        if (GameSettings.IsServerPort)
            return;
        lineEffect = ObjManager.Instance.CreatEffectById(line, null, GameEnum.EffectType.LineEffect, true) as LineEffect;
        hitEffect = ObjManager.Instance.CreatEffectById(Mark, null, GameEnum.EffectType.Effect, true);
        hitEffect?.initView("");
    }

    void EndEffects()
    {
        lineEffect?.Dead();
        lineEffect = null;
        hitEffect?.Dead();
        hitEffect = null;
    }

    public override void executeSwichAction()
    {
        EndEffects();
        Mover.faceToRotation = true;
        ShowFloat(AnimatorParameter.WeaponType, AnimHelper.GetWeaponType(player));
        player.AniPlay("Empty", 0, 1, 1, 0.15f, ThrowLayer);
    }

    public override void onRecycle()
    {
        EndEffects();
        base.onRecycle();
    }
}
