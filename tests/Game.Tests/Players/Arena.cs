namespace LastCamp.Game.Tests.Players;

/// <summary>A flat field for a battle without window: floor, registry and players, entered until disposed.</summary>
sealed class Arena : IDisposable
{
    readonly Peer peer;
    readonly double frame;
    readonly int pictures;

    /// <param name="pictures">Engine frames for each logic frame.</param>
    public Arena(GameEnum.BattleModeType mode = GameEnum.BattleModeType.TeamMode, int pictures = 1, bool windowed = false)
    {
        peer = new Peer(new PeerSettings { Headless = !windowed });
        using Peer.Scope _ = peer.Enter();
        LogSink sink = peer.Get<LogSink>();
        sink.ToConsole = false;
        sink.Written += (level, line) =>
        {
            if (level != Level.Info && !line.StartsWith("There is no sound bank", StringComparison.Ordinal))
                Problems.Add(line);
        };
        Chance.Seed(1);
        Settings = GameSettings.Instance;
        Settings.modeType = mode;
        Settings.FrameRate = 15 * pictures;
        Settings.ResetFrame();
        frame = Settings.fixDeltaTime / pictures;
        this.pictures = pictures;
        peer.Get<ExcelStore>().Read(File.ReadAllText(Path.Combine(Paths.Packaged, "ServerOnly", "config.txt")));
        RandomSeed.inst.Init(7, 1000);

        var boot = new Node("boot") { KeepOnLoad = true };
        boot.Add<CtrlManager>().Init();
        boot.Add<CameraManager>();
        boot.Add<GameSceneManager>();
        boot.Add<DataManager>();
        Registry = boot.Add<ObjManager>();
        Registry.Init();
        boot.Add<SyncServerGameFrame>();
        OngoingBattle.On(boot);

        BoxCollider floor = new Node("floor") { Layer = (int)ELayer.Terrain, Position = new V3(500, -0.5f, 500) }.Add<BoxCollider>();
        floor.Size = new V3(1000, 1, 1000);
    }

    public GameSettings Settings { get; }
    public ObjManager Registry { get; }

    /// <summary>Warnings and errors, in order, but for the sounds, which the arena does without.</summary>
    public List<string> Problems { get; } = [];

    public Peer.Scope Enter() => peer.Enter();

    /// <summary>Loads what designers author beside the tables: hits, guns and timelines.</summary>
    public void LoadData()
    {
        using Peer.Scope _ = peer.Enter();
        var boot = new Node("content") { KeepOnLoad = true };
        PatchManager patches = boot.Add<PatchManager>();
        GameAssetManager assets = boot.Add<GameAssetManager>();
        assets.setLocalUrlFun(patches.GetSignedFileLocalURL);
        assets.ABManifest = AssetBundleConst.AssetBundleFolder;
        Routine loading = assets.StartRoutine(Load());
        if (!SpinWait.SpinUntil(() => { peer.RunFrame(0); return loading.Done; }, TimeSpan.FromSeconds(30)))
            throw new TimeoutException("The content does not load");

        System.Collections.IEnumerator Load()
        {
            yield return patches.Initialize("");
            yield return assets.LoadManifest();
            yield return DataManager.Instance!.ReLoadAllData();
        }
    }

    public Player Join(V3 at, int camp = 1, float yaw = 0, GameEnum.CtrlType control = GameEnum.CtrlType.NetCtrl, int id = -1)
    {
        using Peer.Scope _ = peer.Enter();
        Player player = Registry.CreatPlayer("Avatar/Fighter", null, control, id, true);
        player.charData.camp = camp;
        player.trans.Position = at;
        player.trans.Euler = new V3(0, yaw, 0);
        player.BeBronOnGrond();
        return player;
    }

    /// <summary>Runs whole logic frames.</summary>
    public void Run(int logicFrames = 1) => RunPictures(logicFrames * pictures);

    public void RunPictures(int count)
    {
        for (int i = 0; i < count; i++)
            peer.RunFrame(frame);
    }

    /// <summary>Runs one logic frame, and puts everything where it leaves them.</summary>
    public void RunWhole()
    {
        using Peer.Scope _ = peer.Enter();
        int last = ObjManager.CurrRenderFrameId;
        do
            peer.RunFrame(frame);
        while (ObjManager.CurrRenderFrameId == last);
        Registry.PutBack();
    }

    /// <summary>Holds keys, named and separated by blanks, and mouse buttons until told otherwise.</summary>
    public void Hold(string keys, params MouseButton[] buttons)
    {
        var input = new InputFrame();
        foreach (string key in keys.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            input.Keys.Add(Enum.Parse<Key>(key));
        input.Buttons.UnionWith(buttons);
        Feed(input);
    }

    public void Feed(InputFrame input)
    {
        using Peer.Scope _ = peer.Enter();
        Input.Feed(input);
    }

    public void Dispose() => peer.Dispose();
}
