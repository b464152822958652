namespace LastCamp.Game.Actions.Framework;

/// <summary>Starts a label when the character presses or lets go of a key, or when the time for that is over.</summary>
sealed class AFC_ChkKeyInputToAction_Cmd : AFC_Base_Cmd
{
    readonly DynamicDelegate.Callback<CmdEvt_KeyState> keyInput;
    readonly Action timeOut;
    ObjBase? heard;
    LinKer_TimeOutToAcion? overlinker;

    public AFC_ChkKeyInputToAction_Cmd()
    {
        keyInput = onKeyInput;
        timeOut = ToAction;
    }

    public override void execute()
    {
        StopListening();
        if (Player is not { } player)
        {
            LogNobody(noPlayer: true);
            return;
        }
        float wait = Float("maxTimeToAcion");
        if (wait > 0)
        {
            overlinker = BattlePool.get<LinKer_TimeOutToAcion>(nameof(LinKer_TimeOutToAcion)).initData(CmdAction.FramesOf(wait), timeOut);
            player.GetLinkJudgePart().addLinker(overlinker);
        }
        heard = player;
        player.GetEvent().addListener(CharEvent.On_KeyState, keyInput);
    }

    public override void onSwitchCmd() => StopListening();
    public override void onReset() => StopListening();

    public override void StopListening()
    {
        heard?.GetEvent().removeListener(CharEvent.On_KeyState, keyInput);
        heard = null;
        overlinker?.dispose();
        overlinker = null;
    }

    void onKeyInput(CmdEvt_KeyState cmd)
    {
        if (cmd.keyType == Int("keyState") && cmd.value1 == Int("keyDownUp"))
            ToAction();
    }

    void ToAction()
    {
        if (heard is null)
            return;
        AllowAnything();
        // The start may send this action to its pool, and with it this command into its next use.
        LinKer_TimeOutToAcion? waiting = overlinker;
        overlinker = null;
        waiting?.dispose();
        Transit();
    }
}
