namespace LastCamp.Game.Actions.Library;

/// <summary>Getting up alone, for those who are allowed to.</summary>
public sealed class RescueSelf : ReviveAction
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        Kneel(frame);
    }

    public override void Update()
    {
        base.Update();
        Count(Data.PvpId);
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt) => Start(nameof(NearDeathMove));

    public override void executeSwichAction()
    {
        Forget();
        player.GetEvent().send(SystemEvent.ON_RESCUE_START, false);
        if (GameSettings.IsServerPort || !player.isCamTarget())
            return;
        EventCenter.sendForLua(SystemEvent.ON_RESCUE_START, false);
        if (Data.canHelpMySelf && Data.serverDead != GameEnum.CharDeadState.Live)
            EventCenter.sendForLua(SystemEvent.ON_NEARDEATH_TEAMMATE_AROUND, true);
    }
}
