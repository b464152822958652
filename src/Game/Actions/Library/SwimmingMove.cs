namespace LastCamp.Game.Actions.Library;

/// <summary>Swimming along with free hands: the weapon is on the back and the body turns where it goes.</summary>
public sealed class SwimmingMove() : SwimmingAction(Stick.Both)
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        Weapons.UnEquipWeapon();
        StopMove(jumpToo: true);
        SetSwimSpeed(player.GetRunSpeed());
        Float(along: true);
        Data.isMoving = true;
        PlayLoop("SwimmingMove", 2, speed, 0.15f, frame);
        player.StartMove();
        ShowRipples(57, attached: true);
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        EaseHeight();
        MoveRipples();
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt) => player.MoveByEvt(evt);

    public override void onJoyUp(CmdEvt_Joy_Up evt) => Start(nameof(Swimming));

    public override void executeSwichAction()
    {
        if (player.GetSkillPart().NextBaseActionName != nameof(SwimmingSlowMove))
            Weapons.EquipWeapon();
        base.executeSwichAction();
        Data.isMoving = false;
    }
}
