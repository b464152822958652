namespace LastCamp.Game.Actions.Library;

/// <summary>Hit while lying or skimming the ground: a small bounce, then lying still.</summary>
public sealed class HurtLie : ThrownAction
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        TakeHit(frame);
        Lie();
        onBeginHurtLieUp(frame);
    }

    public void onBeginHurtLieUp(int frame)
    {
        if (hitDataHurt is { knockDown: false, closeUpNumb: false } hit)
            Bounce(hit);
        player.SetCharacterCtrlHeight(Data.BodyHeight * 0.25f, false);
        if (!Data.lowFLy && player.IsGrounded(false))
            onHurtLieToGround();
    }

    void Bounce(HitBox_Serializable hit)
    {
        float up = hit.powerY * 0.2f;
        if (up == 0 && Data.lowFLy)
            up = 2;
        if (up == 0)
            return;
        Launch(up, up > 0 && hit.powerYAspeed == 0 ? Mover.GravityPower : hit.powerYAspeed);
        if (hit.powerY != 0 && hit.powerZ != 0 && hit.powerZAspeed != 0)
            Push(hit.powerZ, hit.powerZAspeed);
        onBeginHurLieUpAni();
    }

    public void onBeginHurLieUpAni() => PlayOnce("HurtLieUp", 0.133f, speed, 0.1f);

    protected override void Fall() => onHurtLieFall();
    protected override void Land() => onHurtLieToGround();

    public void onHurtLieFall() => PlayOnce("HurtLieFall", 0.1f, speed, 0.15f);

    public void onHurtLieToGround()
    {
        StopMove(jumpToo: false);
        Data.lowFLy = false;
        PlayOnce("HurtLieOnGround", 0.5f, speed, 0.15f);
    }

    public override void Update()
    {
        base.Update();
        if (!Data.lowFLy)
            CountLying();
        else if (player.IsGrounded(false))
            onHurtLieToGround();
    }

    public override void executeSwichAction()
    {
        StopMove(jumpToo: false);
        if (player.GetSkillPart().NextBaseActionName is not (nameof(HurtUp) or nameof(HurtLie) or nameof(Dead)))
            player.SetCharacterCtrlHeight(Data.BodyHeight, false);
    }

    public override void onRecycle()
    {
        player?.StopShockCrampFrame();
        base.onRecycle();
    }
}
