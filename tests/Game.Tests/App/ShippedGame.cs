using LastCamp.Game.App;
using LastCamp.Game.Script;
using LastCamp.Game.Tests.GameData;
using LastCamp.Game.Ui;

namespace LastCamp.Game.Tests.App;

/// <summary>The player's program with the shipped content, and scripts of the test's own in place of some.</summary>
sealed class ShippedGame : IDisposable
{
    const double Frame = 1 / 15.0;

    readonly (string Name, string Text)[] scripts;
    LuaState? patched;

    public ShippedGame(string? home = null, string? packaged = null, params (string Name, string Text)[] scripts)
    {
        this.scripts = scripts;
        Test = new TestPeer(packaged ?? Tables.Packaged, home, windowed: true);
    }

    public TestPeer Test { get; }
    public List<string> Problems => Test.Problems;

    public static LuaState? Lua => LuaManager.Instance?.lua;
    public static string Notice => Node.Find("NoticeView")?.Get<BuiltinNotice>() is { } shown ? $"{shown.message!.Value} {shown.detail!.Value}" : "";
    public static string Dialog => Node.Find("DialogView")?.Get<BuiltinDialog>()?.textMessage!.Value ?? "";

    public static bool IsOpen(string screen) => Node.Find(screen)?.Get<LuaBehaviour>() is not null;

    public void Dispose() => Test.Dispose();

    public void Run(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            Test.Run(1, Frame);
            // Between the start of the machine and that of the main module.
            if (Lua is { } lua && lua != patched)
                LuaFiles.Own.AddArchive("test", PackedContent.Zip(scripts));
            patched = Lua;
        }
    }

    public void RunUntil(Func<bool> happened) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Run();
        return happened();
    }, TimeSpan.FromMinutes(1)), string.Join('\n', Problems));

    public void Press(Key key)
    {
        Input.Feed(new InputFrame { Keys = { key } });
        Run();
        Input.Feed(new InputFrame());
        Run();
    }

    public void StartToTitle()
    {
        Assert.True(GameMain.Launch());
        RunUntil(() => IsOpen("Login"));
    }

    /// <summary>From the title, up to the frame in which the map begins to load.</summary>
    public void AskForBattle()
    {
        Run(5);
        Press(Key.Enter);
        RunUntil(() => IsOpen("Lobby"));
        Assert.True(Lua!.Run("assert(Flow.start())", "test"));
    }
}
