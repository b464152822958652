using LastCamp.Game.Render;

namespace LastCamp.Game.Tests.Battle;

/// <summary>A program that can play battles. With a window it does all that a shown battle does, but for the drawing itself.</summary>
sealed class BattleProgram : IDisposable
{
    readonly TestPeer test;
    readonly double frame;

    public BattleProgram(MapPack map, int pictures = 1, bool makesAnew = false) : this(map.Folder, pictures, makesAnew: makesAnew) { }

    public BattleProgram(string packaged, int pictures = 1, bool windowed = false, bool makesAnew = false)
    {
        test = new TestPeer(packaged, windowed: windowed, makesAnew: makesAnew);
        using Peer.Scope _ = test.Peer.Enter();
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        GameSettings settings = GameSettings.Instance;
        settings.FrameRate = settings.FixFrameRate * pictures;
        settings.ResetFrame();
        frame = settings.fixDeltaTime / pictures;
        if (windowed)
            RenderFeatures.Install();
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        test.RunUntil(() => boot.Ready);
        test.Problems.Clear();
    }

    List<string> Problems => test.Problems;
    public static BattleManager Manager => BattleManager.Instance!;

    public void RunFor(double seconds) => test.Run(1, seconds);

    public void Run(int frames = 1) => test.Run(frames, frame);

    /// <summary>Runs until something is so; fails when it takes longer than a battle may.</summary>
    public void RunUntil(Func<bool> happened, int frames = 30_000)
    {
        for (int i = 0; i < frames; i++)
        {
            if (happened())
                return;
            Run();
        }
        throw new TimeoutException("It did not happen. " + string.Join('\n', Problems));
    }

    /// <summary>Fails when anything was logged but plain news, or pictures that are not drawn yet.</summary>
    public void HadNoProblems()
    {
        string[] told = [.. Problems.Where(p => !p.Contains("BundleName: effect_"))];
        Assert.True(told.Length == 0, string.Join('\n', told));
    }

    public Peer.Scope Enter() => test.Peer.Enter();

    public void Dispose() => test.Dispose();
}
