/*
 * Moves the player at dash speed until the push weakens, which leads to Run, or the stick is let
 * go, which leads to Stand. Where needCostDash is set, Update also runs a small state machine in
 * PayStamina: Dashing pays on each update, NoStaminaRun earns once a second. ChangePace follows a
 * change of state with the matching speed and clip.
 */
namespace LastCamp.Game.Actions.Library;

/// <summary>
/// The fast gait while the stick is pushed all the way. Where dashing costs stamina, an exhausted dash goes on at
/// running speed until half of the stamina is back.
/// </summary>
public sealed class Dash : RunningAction
{
    const float DashLength = 0.467f;
    const float DashBlend = 0.25f;

    float runTime;
    GameEnum.Dash_State state = GameEnum.Dash_State.Dashing;
    GameEnum.Dash_State lastState = GameEnum.Dash_State.Dashing;

    public Dash() : base(DashLength, DashBlend) => isCostStaminaAction = true;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: false);
        Data.isMoving = true;
        Data.isDashing = true;
        if (IsAiming)
        {
            StartNow(nameof(UpIdle));
            Mover.faceToRotation = true;
        }
        else
        {
            Rig.SetTargetOffsets(Data.standPivotOffset, Data.dashCamOffset);
        }
        // Both start equal, so the first update doesn't take the start for a change of state.
        state = lastState = GameEnum.Dash_State.Dashing;
        SetSpeed(player.GetDashSpeed());
        Go(frame, args);
    }

    public override void Update()
    {
        base.Update();
        if (Data.needCostDash)
            PayStamina();
    }

    void PayStamina()
    {
        runTime += Step;
        int now = ObjManager.CurrRenderFrameId;
        if (state == GameEnum.Dash_State.Dashing)
        {
            Data.inStaminaFrame = now;
            // The cost is rounded to whole points per update: 120 at a Step of 0.02 gives 2.4, so
            // 2 are taken.
            int cost = (int)MathF.Round(Step * Data.StamCost_Dash);
            // A remainder too small to pay for this update is forfeited, and the dash counts as
            // exhausted.
            if (Data.StaminaCur < cost)
            {
                state = GameEnum.Dash_State.NoStaminaRun;
                Data.StaminaCur = 0;
            }
            else
            {
                Data.StaminaCur -= cost;
            }
        }
        // inStaminaFrame holds the frame of the last payment or gain, so the first gain comes a
        // full second after the stamina ran out, never in the same update.
        if (state == GameEnum.Dash_State.NoStaminaRun && (now - Data.inStaminaFrame) * Step >= 1)
        {
            Data.inStaminaFrame = now;
            // The buff counts in ten-thousandths: 5000 makes the factor 1.5, and a StaminaRecover
            // of 15 then gives 22.5, rounded up to 23.
            Data.StaminaCur += (int)MathF.Ceiling((Data.PowerRecoverRateBuff / 10000f + 1) * Data.StaminaRecover);
            // Doubling the current value avoids halving an odd maximum: of 101, 51 points are
            // enough and 50 are not.
            if (Data.StaminaCur * 2 >= Data.StaminaMax)
                state = GameEnum.Dash_State.Dashing;
        }
        if (state != lastState)
            ChangePace();
    }

    void ChangePace()
    {
        // Remembered at once, since otherwise the clip would start again from its beginning on
        // each update.
        lastState = state;
        if (state == GameEnum.Dash_State.Dashing)
        {
            SetSpeed(player.GetDashSpeed());
            Body.Play("Dash", 0, DashLength, speed, DashBlend, 0, false, false);
        }
        else
        {
            player.showTipsNoStamina();
            SetSpeed(player.GetRunSpeed());
            Body.Play("Run", 0, 0.667f, speed, 0.15f, 0, false, false);
        }
    }

    public override void Show(float seconds)
    {
        if (Data.currentUpLayerAction != nameof(UseItem))
            ShowMovePoint();
        if (Data.needCostDash && state == GameEnum.Dash_State.NoStaminaRun)
            SetRunDirection();
    }

    public void SetRunDirection() => ShowRunDirection();

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        if (evt.isDash)
            player.MoveByEvt(evt);
        else
            Start(nameof(Run));
    }

    public override void onJoyUp(CmdEvt_Joy_Up evt)
    {
        if (runTime >= 0.6f)
            Start(nameof(Stand), ["E-STOP_Dash", 1.133f, 1f]);
        else
            Start(nameof(Stand));
    }

    public override void onRecycle()
    {
        runTime = 0;
        base.onRecycle();
    }
}
