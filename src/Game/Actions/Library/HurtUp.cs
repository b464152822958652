namespace LastCamp.Game.Actions.Library;

/// <summary>Thrown into the air by a hit, or hit there. Lands on the back, or skims the ground and then lies.</summary>
public sealed class HurtUp : ThrownAction
{
    readonly Action skimmed;

    public HurtUp()
    {
        totalFrame = 100;
        skimmed = toHurtLieAction;
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        TakeHit(frame);
        onBeginHurtUp(frame);
        // Nothing threw the body up, so no landing will come.
        if (!Mover.jumping)
            Lie();
    }

    public void onBeginHurtUp(int frame)
    {
        if (hitDataHurt is { } hit)
            Throw(hit);
        player.GetSkillPart().slowResume(1);
        player.SetCharacterCtrlHeight(Data.BodyHeight * 0.5f, false);
        onBeginHurtUpAni();
    }

    void Throw(HitBox_Serializable hit)
    {
        if (Mover.jumping)
        {
            float up = hit.powerYAir * (Data.lowFLy ? 0.2f : 1);
            if (up != 0 || hit.powerYAirAspeed != 0)
                Launch(up, hit.powerYAirAspeed);
            if (!hit.airKnockOut && (hit.powerZAir != 0 || hit.powerZAspeed != 0))
                Push(hit.powerZAir, hit.powerZAirAspeed);
            return;
        }
        if (hit.powerY != 0 || hit.knockDown)
            Launch(hit.powerY, hit.powerYAspeed);
        Push(hit.powerZ, hit.powerZAspeed);
    }

    public void onBeginHurtUpAni()
    {
        // The end of the hit-stop lets the body fly on.
        if (StopFrames > 0)
            Mover.PauseMove();
        PlayOnce("HurtUp", 0.2f, speed, 0.07f);
    }

    protected override void Fall() => onHurtUpFall();
    protected override void Land() => onHurtUpToGround();

    public void onHurtUpFall() => PlayOnce("HurtUpFall", 0.267f, speed, 0.15f);

    public void onHurtUpToGround()
    {
        StopMove(jumpToo: false);
        if (hitDataHurt is null or { knockDown: true } or { closeUpNumb: true })
        {
            Lie();
            PlayOnce("HurtUp_OnGroundEnd", 0.533f, speed, 0.15f);
        }
        else
        {
            Data.lowFLy = true;
            PlayOnce("HurtUpToLowFly", 0.267f, speed * 1.5f, 0.15f, skimmed);
        }
    }

    public void toHurtLieAction()
    {
        if (!isRecycleState)
            StartNow(nameof(HurtLie));
    }

    public override void Update()
    {
        base.Update();
        FreezeOnce();
        CountLying();
    }

    public override void executeSwichAction()
    {
        Body.endAniAction = null;
        player.SetCharacterCtrlHeight(Data.BodyHeight, false);
        Mover.ResumeMove();
        StopMove(jumpToo: false);
    }
}
