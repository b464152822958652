namespace LastCamp.Game.FrameSync;

/// <summary>
/// Gives the orders of a battle. Whoever decides one has it: the battle server, where they land in the open frame, and single play,
/// where they are carried out at once. Clients have none. On the server it also gathers what people do, closes a frame for each logic
/// interval of real time, carries it out and sends it.
/// </summary>
public partial class SyncServerGameFrame : ComponentSingleton<SyncServerGameFrame>
{
    /// <summary>Seconds that a battle makes up for.</summary>
    const double LongestStall = 0.3;

    readonly ClosedFrames closed = new();
    readonly BattleCmdMsgList frame = new();

    /// <summary>What players and bots do in the open frame, in the order in which it came.</summary>
    List<CharBattleCmdList> played = [], running = [];

    double serverStartFrameTime;
    long lived, openedAt;

    /// <summary>The number of the open frame; all below it are closed.</summary>
    public int CurrentFrame => closed.Count;

    /// <summary>Bytes that the battle keeps for those who come late.</summary>
    public long KeptBytes => closed.Size;

    internal Paces Paces { get; } = new();
    internal OwnTime OwnTime { get; } = new();
    internal Whereabouts Whereabouts { get; } = new();
    internal Claims Claims { get; } = new();
    internal Refusals Refusals { get; } = new();

    public bool isStart { get; private set; }

    /// <summary>Commands from clients are dropped.</summary>
    public bool receivePaused;

    /// <summary>The players' commands of the running frame are left out.</summary>
    public bool skipFrame;

    /// <summary>Seconds until the open frame closes.</summary>
    public double UntilNextFrame => serverStartFrameTime < 0 ? 0 : serverStartFrameTime + GameSettings.Instance.fixDeltaTime * (CurrentFrame + 1.0) - Time.RealSeconds;

    /// <summary>Opens the first frame, and the port for the players.</summary>
    public virtual void StartFrame()
    {
        closed.Clear();
        played.Clear();
        open.CmdList.Clear();
        guests.Clear();
        Paces.Clear();
        OwnTime.Clear();
        Whereabouts.Clear();
        Claims.Clear();
        Refusals.Clear();
        receivePaused = skipFrame = false;
        serverStartFrameTime = -1;
        lived = 0;
        logins.Clear();
        openedAt = Wires.Now;
        SyncPlayerStateShot.instance.OpenSnapshot();
        ObjManager.Instance.ResetClock();
        isStart = ServerMgr.Instance?.StartServer() == true;
        ServerMgr.Instance?.Broadcast(Ready());
    }

    public virtual void StopFrame()
    {
        receivePaused = true;
        isStart = false;
        SyncPlayerStateShot.instance.CloseSnapshot();
    }

    /// <summary>Files a command of a bot, or of a player whom the server corrects.</summary>
    public virtual void addServerEventCmd(int pvpId, BattleCmdMsg msg)
    {
        // What one bot does in a frame stands together; a person's lists keep their numbers.
        if (played.Count > 0 && played[^1] is { SendId: 0 } last && last.PvpId == pvpId)
            last.CmdList.Add(msg);
        else
            AddFrameCmd(new CharBattleCmdList { PvpId = pvpId, CmdList = { msg } });
    }

    protected override void Tick()
    {
        if (!isStart)
            return;
        if (serverStartFrameTime < 0)
            serverStartFrameTime = Time.RealSeconds;
        // After a longer one it goes on from where it stood still: nobody could see or do anything meanwhile, but all would run on.
        if (UntilNextFrame < -LongestStall)
            serverStartFrameTime -= UntilNextFrame;
        CtrlManager.Instance?.doUpdate();
        // After a stall several are due.
        while (isStart && UntilNextFrame <= 0)
            RunFrame();
        NoteSilence();
        DropStrangers();
        SendFrames();
    }

    void AddFrameCmd(CharBattleCmdList list)
    {
        if (isStart)
            played.Add(list);
    }

    /// <summary>Closes the open frame and carries it out. What this leads to lands in the next one.</summary>
    void RunFrame()
    {
        (running, played) = (played, running);
        CharBattleCmdList orders = CloseFrame();
        if (!skipFrame)
            SyncCmd.ExecuteCmd(running);
        skipFrame = false;
        ObjManager.Instance.RunFrame();
        Whereabouts.Note(ObjManager.Instance.GetCharOnList());
        Paces.Follow(ObjManager.Instance.GetCharOnList());
        lived += ObjManager.Instance.GetCharOnList().Count;
        if (Settings.UseNetSyncState)
            SyncPlayerStateShot.instance.PlayerStateShotCheck();

        // Only now, as the verdicts of this side travel with what it judged.
        if (orders.CmdList.Count > 0)
            frame.CmdList.Add(orders);
        frame.CmdList.AddRange(running);
        foreach (CharBattleCmdList list in frame.CmdList)
            list.CurFrame = CurrentFrame;
        closed.Add(frame);
        frame.CmdList.Clear();
        running.Clear();
    }
}
