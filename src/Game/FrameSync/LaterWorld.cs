using System.Collections;

namespace LastCamp.Game.FrameSync;

/// <summary>
/// The same battle once more, some seconds later, in a program of its own without menus, scripts and hands. It gets all frames that this one
/// gets; so a death can be seen again by just looking there, and nothing has to be rewound. Its pictures take the place of the battle's.
/// </summary>
public sealed class LaterWorld : ComponentSingleton<LaterWorld>
{
    const float Picture = 1 / 60f;

    /// <summary>So many frames it makes up for in one picture.</summary>
    const int MostAtOnce = 30;

    /// <summary>This program needs one: somebody takes part in a battle of rounds, and wants to see replays.</summary>
    public static bool IsWanted =>
        GameSettings.isMultiplayer && !GameSettings.IsServerPort && GameSettings.Instance.modeType != GameEnum.BattleModeType.BattleRoyale
        && SyncClientGameFrame.Instance is not FollowingFrames && SyncDeadReplay.Wanted;

    readonly Peer here = Peer.Current;
    Peer? there;
    int behind;

    /// <summary>How much of the next frame slow motion has held back.</summary>
    float held;

    float rested;
    bool shown;

    /// <summary>Through whose eyes it is seen.</summary>
    int seer;

    /// <summary>The last frame that has run there.</summary>
    public int Frame { get; private set; } = -1;

    /// <summary>It goes no further than to this frame, as what comes then may be shown later.</summary>
    public int? WaitsAt { get; set; }

    /// <summary>Loads the map again, a step a frame.</summary>
    public IEnumerator Load()
    {
        Leave();
        Open();
        while (!Runs(static () => BattleBoot.Instance!.Ready))
            yield return null;
        StartBattle();
        while (!Runs(static () => BattleManager.Instance!.Status == BattleManager.SceneStatus.Battling))
            yield return null;
        Begin();
        DrawOnce();
        ClientMgr server = ClientMgr.Instance!;
        server.Register<BattleLoginInBack>((_, message) => Tell(message, static (frames, m) => frames.Enter(m)));
        server.Register<SyncPlayerInfo>((_, message) => Tell(message, static (frames, m) => frames.OnSyncPlayerInfo(null!, m)));
        server.Register<SelectCharMsg>((_, message) => Tell(message, static (frames, m) => frames.OnSelectCharMsg(null!, m)));
        server.Register<SyncSnapshotInfo>((_, message) => Tell(message, static (frames, m) => frames.OnSyncSnapshot(null!, m)));
        server.Register<BattleCmdMsgList>((_, message) => Tell(message, static (frames, m) => frames.OnRecievedBattleCmdList(null!, m)));
    }

    /// <summary>Follows the battle here, which stands between this frame and the next. Unseen, it needs no pictures between frames.</summary>
    internal void Follow(int frame, float between, float seconds)
    {
        if (there is null)
            return;
        if (shown)
            SlowDown(seconds);
        (int due, float share) = between < held ? (frame - behind - 1, between - held + 1) : (frame - behind, between - held);
        int goal = Math.Min(due, WaitsAt ?? int.MaxValue);
        rested += seconds;
        if (!shown && goal <= Frame)
            return;
        using (there.Enter())
        {
            there.Get<AppState>().ScreenSize = here.Get<AppState>().ScreenSize;
            there.Get<Drawing>().Paused = !shown || here.Get<Drawing>().Paused;
            Run(goal, goal == due ? share : 1, rested);
            if (shown)
                Watch();
        }
        rested = 0;
    }

    /// <summary>The frames come as slowly as the end of a round wants to be seen there.</summary>
    void SlowDown(float seconds)
    {
        float scale;
        using (there!.Enter())
            scale = Time.Scale;
        held += seconds / GameSettings.Instance.fixDeltaTime * (1 - scale);
        behind += (int)held;
        held -= (int)held;
    }

    void Run(int goal, float between, float seconds)
    {
        SyncGameFrame.Instance!.Follow(goal, between);
        there!.RunFrame(seconds);
        Frame = ObjManager.CurrRenderFrameId - 1;
    }

    /// <summary>Shows what happens there from now on, as this fighter sees it; before his round, or his life, there is nothing to see.</summary>
    internal void Show(int pvpId, int lastFrame)
    {
        WaitsAt = null;
        using (there!.Enter())
        {
            for (int frame = Frame + 1; frame < lastFrame && ObjManager.Instance.GetCharacterByPvpId(pvpId) is null; frame++)
                Run(frame, 1, Picture);
        }
        behind = SyncGameFrame.Instance!.LastFrame - Frame;
        Turn(true);
        int quality = GameQualitySettings.Level;
        using Peer.Scope _ = there.Enter();
        // The player may have chosen another one since the map was loaded there.
        GameQualitySettings.SetQualityLevel(quality);
        seer = pvpId;
        Watch();
    }

    /// <summary>A new round, or a new life, gives him another body.</summary>
    void Watch()
    {
        if (ObjManager.Instance.GetCharacterByPvpId(seer) is { isRecycleState: false } body && CameraManager.Instance!.target != body)
            CameraManager.Instance.FocusPlayer(body);
    }

    internal void Hide()
    {
        using (there!.Enter())
        {
            SoundManager.StopAllWeapon();
            CameraManager.Instance!.FocusPlayer(null);
        }
        Turn(false);
        (behind, held) = (SyncDeadReplay.DeadCatchFrame, 0);
    }

    protected override void OnDispose() => Leave();

    void Begin()
    {
        using (there!.Enter())
            BattleManager.Instance!.StartLogic();
        behind = SyncDeadReplay.DeadCatchFrame;
        Turn(false);
    }

    /// <summary>The first picture takes long, as all in it is new to the graphics card. Now it lies behind the loading screen.</summary>
    void DrawOnce()
    {
        using Peer.Scope _ = there!.Enter();
        CameraManager.Instance!.CheckMainCamera();
        Drawing drawing = there.Get<Drawing>();
        drawing.Paused = false;
        there.RunFrame(Picture);
        drawing.Paused = true;
    }

    /// <summary>Makes one of the two worlds seen and heard, and the other not.</summary>
    void Turn(bool toLater)
    {
        here.Get<Drawing>().ShowsGuest = shown = toLater;
        ShowScreen(!toLater);
        using (there!.Enter())
        {
            ((FollowingFrames)SyncClientGameFrame.Instance!).Shown = toLater;
            ShowScreen(toLater);
        }
        using (toLater ? there.Enter() : here.Enter())
            here.Get<AudioFront>().Ears = CameraManager.Instance?.mainCameraTrans;
    }

    /// <summary>What lies over a fighter's whole view, such as poison and blood, is seen only with that view.</summary>
    static void ShowScreen(bool on) => CameraManager.Instance?.layerUIContent?.Get<Canvas>()?.Enabled = on;

    void Open()
    {
        PeerSettings own = here.Settings;
        GameSettings settings = GameSettings.Instance;
        there = new Peer(new PeerSettings { Headless = own.Headless, Packaged = own.Packaged, Writable = own.Writable, ReadsOnly = true });
        // What they have in common. Sounds are large.
        there.Set(here.Get<LogSink>());
        there.Set(here.Get<AudioFront>());
        there.Set(here.Get<SoundState>());
        there.Set(here.Find<Glyphs>());
        there.Set(here.Get<LocalCacheState>());
        Prefs.ShareWith(there);
        Drawing drawing = here.Get<Drawing>();
        int quality = GameQualitySettings.Level;
        using Peer.Scope _ = there.Enter();
        drawing.Guest = there.Get<Drawing>();
        (drawing.Guest.Gpu, drawing.Guest.Paused) = (drawing.Gpu, true);
        ComponentTypes.Register(typeof(LaterWorld).Assembly);
        RenderFeatures.Install();
        Boost.KeepPictureEffects();
        new Node(nameof(LaterWorld)).Add<BattleBoot>().Node.Add<FollowingFrames>();
        GameSettings.Instance.FrameRate = settings.FrameRate;
        GameSettings.Instance.ResetFrame();
        GameQualitySettings.SetQualityLevel(quality);
    }

    void StartBattle()
    {
        BattleData data = BattleData.Instance;
        string map = GameSettings.Instance.MapName;
        using Peer.Scope _ = there!.Enter();
        (BattleData.Instance.ModeID, BattleData.Instance.SceneID) = (data.ModeID, data.SceneID);
        GameSettings settings = GameSettings.Instance;
        (settings.playMode, settings.MapName, settings.tryToExecMaxCount) = (GameEnum.PlayMode.MultiplayerMode, map, MostAtOnce);
        BattleManager.Instance!.StartBattle(false, null);
    }

    void Leave()
    {
        if (there is null)
            return;
        if (shown)
            Turn(false);
        here.Get<Drawing>().Guest = null;
        there.Get<Drawing>().Gpu = null;
        there.Set<Glyphs>(null);
        there.Dispose();
        there = null;
    }

    bool Runs(Func<bool> isDone)
    {
        there!.RunFrame(Picture);
        using Peer.Scope _ = there.Enter();
        return isDone();
    }

    void Tell<T>(T message, Action<FollowingFrames, T> how)
    {
        // The message itself may have ended the battle, such as a refusal.
        if (there is null)
            return;
        using Peer.Scope _ = there.Enter();
        how((FollowingFrames)SyncClientGameFrame.Instance!, message);
    }
}
