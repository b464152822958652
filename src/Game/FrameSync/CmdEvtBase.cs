namespace LastCamp.Game.FrameSync;

/// <summary>
/// One kind of input of one character: holds its values, turns them into a message for the frame stream and applies them
/// when a frame carries them. A record is reused for every command of its kind.
/// </summary>
public abstract class CmdEvtBase : PoolObj
{
    readonly SynCmdType type;
    readonly bool predicted;
    readonly bool merged;

    protected CmdEvtBase(SynCmdType type, bool predicted = false, bool merged = false)
    {
        this.type = type;
        this.predicted = predicted;
        this.merged = merged;
    }

    /// <summary>The event raised on the character's bus and handed to its state.</summary>
    public string cmd = "";

    public Player? character;

    /// <summary>The own client applies the command one frame early and skips the server's echo.</summary>
    public bool isClientFirstCmd;

    /// <summary>The last number given to a predicted command.</summary>
    public int clientFirstIndex;

    /// <summary>The highest number already applied on the own client.</summary>
    public int lastCmdIndex;

    /// <summary>A newer command takes the place of an older one that still waits to be sent.</summary>
    public bool mergeSameCmd;

    /// <summary>True while the values are in use; a command of the same kind raised meanwhile needs a record of its own.</summary>
    internal bool Applying { get; private set; }

    /// <summary>The record whose place this one takes until it has run.</summary>
    internal CmdEvtBase? Outer { get; set; }

    public virtual void init(Player obj, string cmdEum)
    {
        character = obj;
        cmd = cmdEum;
        isClientFirstCmd = predicted;
        mergeSameCmd = merged;
    }

    public override void onGet()
    {
        resetClientFirst();
        isClientFirstCmd = predicted;
        mergeSameCmd = merged;
    }

    public override void onRecycle()
    {
        character = null;
        Outer = null;
    }

    public override void onRelease() => onRecycle();

    public void resetClientFirst()
    {
        clientFirstIndex = 0;
        lastCmdIndex = 0;
    }

    /// <summary>Raises the record's values as a command: applied at once in single play, sent or filed in a frame otherwise.</summary>
    public void OnCmdEvent(bool isServerSync)
    {
        if (character is not { } player || SyncDeadReplay.isDeadRePlay)
            return;
        if (GameSettings.Instance.playMode != GameEnum.PlayMode.MultiplayerMode)
        {
            DoCmdEvent();
            return;
        }

        CharData data = player.charData;
        if (data.isMyPlayer && player.GetCurStateID() != GameEnum.CharState.Char_Dead)
        {
            if (!GameSettings.IsServerPort && SyncClientGameFrame.Instance is { } client)
                Send(client, data.PvpId);
            return;
        }
        if (!GameSettings.IsServerPort || !(isServerSync || data.ctrlType == GameEnum.CtrlType.AiCtrl))
            return;
        if (creatCmd() is { } filed)
            SyncServerGameFrame.Instance?.addServerEventCmd(data.PvpId, filed);
    }

    void Send(SyncClientGameFrame client, int pvpId)
    {
        if (creatCmd() is not { } message)
            return;
        if (isClientFirstCmd)
            client.AddToClientFirstCmdList(pvpId, message);
        if (mergeSameCmd && client.GetSameCmd(message) is { } older)
            OnClientMergeSameCmdInOneList(older, message);
        client.AddToSendCmdList(message);
    }

    /// <summary>Applies a predicted kind, unless the own client has applied this very command already.</summary>
    public virtual void DoClientFirstCmdEvent(int newClientFirstIndex)
    {
        if (!isClientFirstCmd || character is not { } player)
            return;
        if (player.charData.isMyPlayer && !SyncDeadReplay.isDeadRePlay)
        {
            // After a restart the server resends our old commands; new ones must count on from there.
            clientFirstIndex = Math.Max(clientFirstIndex, newClientFirstIndex);
            if (lastCmdIndex >= newClientFirstIndex)
                return;
            lastCmdIndex = newClientFirstIndex;
        }
        DoCmdEvent();
    }

    /// <summary>Applies the values; only when they let the command through do the character's listeners and its state see it.</summary>
    public virtual void DoCmdEvent()
    {
        if (character is not { } player)
            return;
        Applying = true;
        try
        {
            if (!Do_CmdEvent())
                return;
            sendEvent();
            player.GetFSM()?.OnEvent(cmd, this);
        }
        finally
        {
            Applying = false;
        }
    }

    public virtual void sendEvent() => character?.GetEvent().send(cmd, this);

    /// <summary>The kind's own effect; false ends the command here.</summary>
    public virtual bool Do_CmdEvent() => true;

    /// <summary>The values as a message for the frame stream, or none for a kind that never travels.</summary>
    public virtual BattleCmdMsg? creatCmd()
    {
        var message = new BattleCmdMsg { CmdType = type };
        if (isClientFirstCmd)
            message.ClientFirstIdx = ++clientFirstIndex;
        Encode(message);
        return message;
    }

    /// <summary>Folds an older command that was not sent yet into the newer one.</summary>
    public virtual void OnClientMergeSameCmdInOneList(BattleCmdMsg oldCmd, BattleCmdMsg newCmd) { }

    protected virtual void Encode(BattleCmdMsg m) { }

    /// <summary>Real quantities travel in thousandths, cut toward zero.</summary>
    protected static int Milli(float v) => (int)(v * 1000);

    protected static int Flag(bool v) => v ? 1 : 0;
}

/// <summary>A command kind whose listeners get it as its own class.</summary>
public abstract class CmdEvt<TSelf>(SynCmdType type, bool predicted = false, bool merged = false)
    : CmdEvtBase(type, predicted, merged)
    where TSelf : CmdEvt<TSelf>
{
    public override void sendEvent() => character?.GetEvent().send(cmd, (TSelf)this);
}
