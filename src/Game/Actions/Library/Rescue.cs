namespace LastCamp.Game.Actions.Library;

/// <summary>Helping a downed teammate up, until it is done, somebody moves away or the teammate is past help.</summary>
public sealed class Rescue : ReviveAction
{
    readonly DynamicDelegate.Callback<KillInfo> killed;
    Player? team;
    int teamPvpId;

    public Rescue() => killed = OnPlayerKilled;

    public override void InitAction(ObjBase owner)
    {
        base.InitAction(owner);
        EventCenter.eventDispatcher.addListener(SystemEvent.CHARACTER_ON_KILLED, killed);
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        teamPvpId = Data.LiftedPvpId;
        team = ObjManager.Instance.GetCharacterByPvpId(teamPvpId);
        if (team is null)
        {
            DebugLog.LogWarning("The mate to lift up is no longer there:", teamPvpId);
            Start(nameof(Stand));
            return;
        }
        Kneel(frame);
        Weapons.UnEquipWeapon();
    }

    public override void Update()
    {
        base.Update();
        if (IsPastHelp)
        {
            GetUp();
            return;
        }
        // One of the two may be ahead of the others on his own device, so only whoever decides measures the way.
        bool breaks = GameSettings.isCtrlPort && !isDone && IsTooFar;
        Count(teamPvpId, breaks);
        if (breaks)
            player.GetCmdPart().On_BreakOff();
    }

    bool IsPastHelp => team is not { isRecycleState: false } || team.charData.serverDead != GameEnum.CharDeadState.NearDead;

    bool IsTooFar => SimMath.Distance(player.nodeTrans.Position, team!.nodeTrans.Position) > (team.charData.GetRescueItem()?.RescueDistance ?? 0);

    /// <summary>The battle says that he has left his mate. On his own device he had run off before it heard that he kneels, so nothing has ended it there.</summary>
    internal void Leave(Player mate)
    {
        if (mate == team && !IsSwitchedOut)
            GetUp();
    }

    public void OnPlayerKilled(KillInfo kill)
    {
        if (player is not null && kill.victimPvpId == teamPvpId)
            GetUp();
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt) => Start(evt.isDash ? nameof(Dash) : nameof(Run));

    public override void executeSwichAction()
    {
        Forget();
        // Who walks away does so on his own device before the others see it, but his mate is left in one moment for all.
        if (GameSettings.isCtrlPort && team is { isRecycleState: false } && team.charData.currentBaseAction == nameof(BeRescued))
            team.GetCmdPart().On_LeaveDowned(Data.PvpId, IsTooFar);
        Weapons.EquipWeapon();
        if (player.isCamTarget())
            EventCenter.sendForLua(SystemEvent.ON_RESCUE_START, false);
        player.GetEvent().send(SystemEvent.ON_RESCUE_START, false);
    }

    public override void onRecycle()
    {
        EventCenter.eventDispatcher.removeListener(SystemEvent.CHARACTER_ON_KILLED, killed);
        team = null;
        base.onRecycle();
    }
}
