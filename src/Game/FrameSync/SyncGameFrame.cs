namespace LastCamp.Game.FrameSync;

/// <summary>
/// A client's clock: runs the frames that the server has closed as soon as they have come, but for a reserve that evens out an uneven
/// network, and lets the picture glide between the last two.
/// </summary>
public class SyncGameFrame : ComponentSingleton<SyncGameFrame>
{
    public const int MIN_FRAME_SPEED = 1, MAX_FRAME_SPEED = 16;

    /// <summary>So many frames behind, a client only catches up: hands rest, and nobody hears what passes.</summary>
    const int Far = 10;

    /// <summary>After a gap of the network up to so many missed frames are shown, so many times as fast as usual: nobody finds himself elsewhere at once. More are only run.</summary>
    const int MostShown = 45, QuickMotion = 6;

    /// <summary>Seconds. Less would only make more datagrams.</summary>
    const double SendGap = 0.03, LongestSilence = 0.5;

    /// <summary>Seconds without a new frame after which the player is told that the network is silent, and how many of them a single picture may count: a longer one was slow itself.</summary>
    const float Patience = 0.5f, LongestWait = 0.25f;

    readonly SyncFrameWindow syncFrameWindow = new();
    readonly FrameClock clock = new();
    int _currRenderFrameId, endRenderFrameId = -1;
    int frameSpeed = 1;
    int missedFrom, enteredAt;
    bool isBack;
    double lastSent;
    float silence;

    public bool isStart { get; private set; }

    /// <summary>The players' commands of the running frame are left out.</summary>
    public bool skipFrame;

    /// <summary>The newest frame that the server is known to have closed.</summary>
    public int ServerEndFrameId;

    /// <summary>Logic frames by which the shown battle stays behind what has arrived.</summary>
    public int DriftFactor = 1;

    /// <summary>Milliseconds that own commands take to the server and back, smoothed.</summary>
    public int AvgDelay => syncFrameWindow.getAvgDelay();

    /// <summary>The last frame that may run.</summary>
    public int EndRenderFrameId
    {
        get => endRenderFrameId;
        set
        {
            endRenderFrameId = value;
            ServerEndFrameId = Math.Max(ServerEndFrameId, value);
        }
    }

    /// <summary>How many times faster than usual the frames follow each other.</summary>
    public int FrameSpeed
    {
        get => frameSpeed;
        set
        {
            frameSpeed = Math.Clamp(value, MIN_FRAME_SPEED, MAX_FRAME_SPEED);
            ResetStartTime(_currRenderFrameId);
        }
    }

    /// <summary>Seconds since the last new frame.</summary>
    internal float SilentFor => silence;

    /// <summary>What the own player is ahead with.</summary>
    internal OwnLead Lead { get; } = new();

    public SyncFrameWindow GetSyncFrameWindow() => syncFrameWindow;
    public int getSendId() => syncFrameWindow.getSendId();

    /// <summary>The battle is so far ahead that it is only caught up with.</summary>
    public bool isFastPlay() => endRenderFrameId - _currRenderFrameId > Far;

    /// <summary>How much of what was missed has run since the last login; 1 for who has been up to date since, even if a slow picture holds him up.</summary>
    public float CaughtUp => isBack || IsNear ? 1 : (float)(_currRenderFrameId - missedFrom) / (ServerEndFrameId - missedFrom);

    bool IsNear => ServerEndFrameId - _currRenderFrameId <= Far;

    /// <summary>The frame that runs was closed before the server let this player in. What he did in it has been told.</summary>
    internal bool RunsOldFrame { get; private set; }

    public void StartFrame()
    {
        reSet();
        syncFrameWindow.reset();
        skipFrame = false;
        isStart = true;
    }

    public void reSet()
    {
        _currRenderFrameId = 0;
        endRenderFrameId = -1;
        ServerEndFrameId = missedFrom = enteredAt = 0;
        frameSpeed = 1;
        clock.Reset();
        ObjManager.Instance.ResetClock();
        SyncPlayerStateShot.instance.Reset();
    }

    public void StopFrame()
    {
        isStart = false;
        Silence(0);
    }

    /// <summary>From now on a frame counts as due at this moment.</summary>
    public void ResetStartTime(int frame) => clock.Set(frame, Time.RealSeconds);

    /// <summary>The last frame that has run.</summary>
    public int LastFrame => _currRenderFrameId - 1;

    /// <summary>Lets another program's clock lead from now on: the battle runs up to a frame, and the picture lies so far after it.</summary>
    internal void Follow(int frame, float between)
    {
        clock.Lead(frame, between);
        EndRenderFrameId = Math.Min(frame, syncFrameWindow.mMaxValidateFrameIndex);
    }

    /// <summary>All before this frame is known from a snapshot.</summary>
    internal void Resume(int frame)
    {
        syncFrameWindow.Skip(frame);
        _currRenderFrameId = missedFrom = ObjManager.CurrRenderFrameId = frame;
        EndRenderFrameId = frame - 1;
    }

    /// <summary>The server has let this player in, and is at this frame.</summary>
    public void Enter(int serverFrame) => (ServerEndFrameId, enteredAt, missedFrom, isBack) = (serverFrame, serverFrame, _currRenderFrameId, false);

    public void OnRecievedBattleCmdList(BattleCmdMsgList msg)
    {
        ClosedFrames.Unpack(msg);
        int before = syncFrameWindow.mMaxValidateFrameIndex;
        if (!isStart || !syncFrameWindow.OnRecievedBattleCmdList(msg, GameSceneManager.Instance!.MypvpId) || syncFrameWindow.mMaxValidateFrameIndex == before)
            return;
        Silence(0);
        clock.Arrived(syncFrameWindow.mMaxValidateFrameIndex, Time.RealSeconds, inTime: !msg.IsBreakline);
        if (!clock.IsLed)
            EndRenderFrameId = syncFrameWindow.mMaxValidateFrameIndex;
    }

    protected override void Tick()
    {
        if (!isStart || endRenderFrameId < 0)
            return;
        Silence(silence + Math.Min(Time.UnscaledDelta, LongestWait));
        ObjManager objects = ObjManager.Instance;
        GameSettings settings = GameSettings.Instance;
        objects.PutBack();
        if (!isFastPlay())
            CtrlManager.Instance?.doUpdate();
        Send(beginsFrame: false);
        objects.calAvgDeltaTime(Time.Delta);
        clock.Advance(Time.RealSeconds);
        DriftFactor = Math.Clamp((int)Math.Round(clock.Reserve / settings.fixDeltaTime), 1, 15);
        int most = clock.IsLed || endRenderFrameId - _currRenderFrameId > MostShown ? settings.tryToExecMaxCount : (int)Math.Ceiling(Time.UnscaledDelta / settings.fixDeltaTime * QuickMotion);
        for (int i = 0; i < most && _currRenderFrameId <= endRenderFrameId && clock.IsDue(_currRenderFrameId, frameSpeed) && isStart; i++)
        {
            Send(beginsFrame: true);
            LogicUpdate();
            _currRenderFrameId++;
        }
        isBack |= IsNear;
        syncFrameWindow.Forget(_currRenderFrameId - settings.catchFrame);
        float between = clock.Between(_currRenderFrameId, frameSpeed);
        objects.doInterpolationUpdate(between, Time.Delta);
        objects.checkAllInView();
        LaterWorld.Instance?.Follow(LastFrame, between, Time.UnscaledDelta);
        SyncDeadReplay.instance.RelayUpdate(false);
    }

    void Silence(float seconds)
    {
        bool was = silence > Patience, isSilent = seconds > Patience;
        silence = seconds;
        if (was != isSilent)
            EventCenter.sendForLua(SystemEvent.BATTLE_NET_SILENT, isSilent);
    }

    /// <summary>
    /// What the hands are to begin leaves as the next frame begins, which lets them do so here: what is a frame apart on this device is so for all. All else
    /// leaves with the picture that saw it. Who holds the trigger is heard in each frame, as his gun rests elsewhere when he isn't. All others say now and
    /// then where they are: a leap or a lunge can have ended elsewhere for the server.
    /// </summary>
    void Send(bool beginsFrame)
    {
        double since = Time.RealSeconds - lastSent;
        SyncClientGameFrame client = SyncClientGameFrame.Instance!;
        // Whoever came back runs through what he did before, trigger and all: he stands there no more.
        if (ObjManager.MyPlayer is not { isRecycleState: false } own || beginsFrame != client.AsksHands || (!beginsFrame && since < SendGap) || _currRenderFrameId < enteredAt)
            return;
        if (client.SendBattleCmd(own.nodeTrans.Position, isHeard: since >= (own.charData.HoldsTrigger ? GameSettings.Instance.fixDeltaTime : LongestSilence)))
            lastSent = Time.RealSeconds;
    }

    /// <summary>One logic frame: what the battle ordered, what the players did, and what the own one does ahead of the server.</summary>
    void LogicUpdate()
    {
        RunsOldFrame = _currRenderFrameId < enteredAt;
        List<CharBattleCmdList>? lists = syncFrameWindow.getValidateFrameData(_currRenderFrameId);
        if (ObjManager.MyPlayer is { isRecycleState: false } own)
            Lead.Begin(_currRenderFrameId, own.nodeTrans.Position);
        if (lists is not null)
            SyncCmd.ExecuteSynStateCmd(lists);
        if (!skipFrame)
        {
            if (lists is not null)
                SyncCmd.ExecuteCmd(lists);
            if (SyncClientGameFrame.Instance?.ClientFirst is { CmdList.Count: > 0 } ahead)
            {
                Lead.Do(ahead);
                ahead.CmdList.Clear();
            }
        }
        skipFrame = false;
        ObjManager.Instance.RunFrame();
        if (GameSettings.Instance.UseNetSyncState && !SyncDeadReplay.isBeginToDeadPlay())
            SyncPlayerStateShot.instance.OnClientSyncPlayerState();
        RunsOldFrame = false;
    }
}
