using LastCamp.Game.App;
using LastCamp.Game.Script;
using LastCamp.Game.Tests.GameData;
using LastCamp.Game.Ui;

namespace LastCamp.Game.Tests.App;

/// <summary>The player's program with the shipped content, and scripts of the test's own in place of some.</summary>
sealed class ShippedGame : IDisposable
{
    readonly (string Name, string Text)[] scripts;
    LuaState? patched;

    public ShippedGame(string? home = null, string? packaged = null, params (string Name, string Text)[] scripts)
    {
        this.scripts = scripts;
        Test = new TestPeer(packaged ?? Tables.Packaged, home, windowed: true);
    }

    public TestPeer Test { get; }
    public List<string> Problems => Test.Problems;

    /// <summary>Frames a second.</summary>
    public int Rate { get; init; } = 15;

    /// <summary>True while programs outside take part: they don't answer faster because time flies here.</summary>
    public bool HasCompany { get; init; }

    /// <summary>Keys and buttons put here stay held; text and moves count for one frame.</summary>
    public InputFrame Hands { get; } = new();

    public static LuaState? Lua => LuaManager.Instance?.lua;
    public static string Notice => Node.Find("NoticeView")?.Get<BuiltinNotice>() is { } shown ? $"{shown.message!.Value} {shown.detail!.Value}" : "";
    public static string Dialog => Node.Find("DialogView")?.Get<BuiltinDialog>()?.textMessage!.Value ?? "";

    public static bool IsOpen(string screen) => Lua?.GetFunction("ViewHelper.isOpen")?.Ask<bool>(screen) == true && Node.Find(screen) is not null;

    public static void RunScript(string line) => Assert.True(Lua!.Run(line, "test"), line);

    public Peer.Scope Enter() => Test.Peer.Enter();

    public void Dispose() => Test.Dispose();

    public void Run(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            Input.Feed(Hands);
            Test.Run(1, 1.0 / Rate);
            (Hands.Text, Hands.MouseMove) = ("", default);
            // Between the start of the machine and that of the main module.
            if (Lua is { } lua && lua != patched)
                LuaFiles.Own.AddArchive("test", PackedContent.Zip(scripts));
            patched = Lua;
        }
    }

    public void Wait(double seconds) => Run((int)Math.Round(seconds * Rate));

    /// <summary>For what other threads take part in, such as loading.</summary>
    public void RunUntil(Func<bool> happened) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Run();
        if (HasCompany)
            Thread.Sleep(1000 / Rate);
        return happened();
    }, TimeSpan.FromMinutes(5)), string.Join('\n', Problems));

    public void Press(Key key) => Hold(Hands.Keys, key, frames: 1, after: 1);

    /// <summary>Holds a key or a button for some frames, and lets some more pass.</summary>
    public void Hold<T>(HashSet<T> held, T button, int frames, int after)
    {
        held.Add(button);
        Run(frames);
        held.Remove(button);
        Run(after);
    }

    public void StartToTitle()
    {
        Assert.True(GameMain.Launch());
        RunUntil(() => IsOpen("Login"));
        // Whoever is new would first be asked whether he wants to learn the game.
        RunScript("Backend.set('offered', true)");
    }

    /// <summary>From the title, up to the frame in which the map begins to load.</summary>
    public void AskForBattle()
    {
        Run(5);
        Press(Key.Enter);
        RunUntil(() => IsOpen("Lobby"));
        RunScript("assert(Flow.start())");
    }
}
