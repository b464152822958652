namespace LastCamp.Game.Actions.Library;

/// <summary>An emote, with the weapon on the back, until its clip ends or the player moves.</summary>
public sealed class Display : PlayerAction
{
    readonly Action ended;
    bool isLoopAction;

    public Display() : base(Stick.Moved) => ended = OnAnimationEnd;

    /// <summary>The argument is the emote; without one it is that of the last key command.</summary>
    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: true);
        Weapons.UnEquipWeapon();
        int id = args.Count > 0 ? args[0].Int : player.GetCmdPart().CmdKeyState.value1;
        isLoopAction = ExcelData.CharacterAction.TryGetValue(id, out ExcelData.CharacterActionItem? row) && row.IsLoop;
        player.PlayAnim(id, ended);
    }

    public void OnAnimationEnd()
    {
        if (!isRecycleState && !isLoopAction)
            Start(nameof(Stand), [0.15f]);
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt) =>
        Start(IsAiming || IsThrowing ? nameof(Walk) : evt.isDash ? nameof(Dash) : nameof(Run));

    public override void executeSwichAction()
    {
        player.RecycleAnim();
        Weapons.EquipWeapon();
    }
}
