using LastCamp.Engine.Desktop;
using LastCamp.Game.App;
using LastCamp.Game.Script;
using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.Ui;

/// <summary>A person at the real game with the shipped content: he reads what screens say, presses keys and clicks. Nothing is drawn.</summary>
sealed class Sitting : IDisposable
{
    const double Frame = 1 / 15.0;

    /// <summary>Enough for screens and cards to come and go.</summary>
    const int Moment = 7;

    readonly TestFolder home = new();
    readonly InputFrame hands = new();
    TestPeer test = null!;

    /// <summary>Starts the game and waits for its title.</summary>
    public Sitting() => Start();

    /// <summary>Warnings and errors since the last start.</summary>
    public List<string> Problems => test.Problems;

    /// <summary>Keys and buttons put here stay held.</summary>
    public InputFrame Hands => hands;

    /// <summary>All widgets that are seen, back to front.</summary>
    public static IEnumerable<Graphic> Widgets => Node.Find("UIRoot")!.Children.SelectMany(layer => layer.Get<Canvas>()?.Graphics ?? []).Where(g => g);

    public static bool IsOpen(string screen) =>
        LuaManager.Instance?.lua?.GetFunction("ViewHelper.isOpen")?.Ask<bool>(screen) == true && Node.Find(screen) is not null;

    public static bool Says(string words) => Widgets.Any(g => g is Text text && text.Value == words);

    /// <summary>The foremost text with these words.</summary>
    public static Text Find(string words) => Widgets.OfType<Text>().LastOrDefault(t => t.Value == words) ?? throw new InvalidOperationException($"No screen says '{words}'");

    public static void RunScript(string line) => Assert.True(LuaManager.Instance!.lua!.Run(line, "test"), line);

    public Peer.Scope Enter() => test.Peer.Enter();

    /// <summary>Ends the game, starts it again and enters it; what it stored can be changed in between.</summary>
    public Peer.Scope Restart(Action? meanwhile = null)
    {
        test.Dispose();
        Start(meanwhile);
        return Enter();
    }

    public void Wait(float seconds) => Run((int)(seconds / Frame));

    public void WaitFor(string screen)
    {
        test.RunUntil(() => IsOpen(screen));
        Run(Moment);
    }

    public void WaitUntil(Func<bool> happened) => test.RunUntil(happened);

    public void Press(params ReadOnlySpan<Key> keys)
    {
        foreach (Key key in keys)
            Tap(hands.Keys, key);
    }

    /// <summary>Presses a key that leads to a screen.</summary>
    public void Press(Key key, string screen)
    {
        Press(key);
        WaitFor(screen);
    }

    public void Type(string text)
    {
        hands.Text = text;
        Run(1);
    }

    public void Look(V2 way)
    {
        hands.MouseMove = way;
        Run(Moment);
    }

    public void Point(V2 place)
    {
        hands.MousePosition = place;
        Run(2);
    }

    public void Click(string words) => Click(Find(words).Node);

    public void Click(Node widget)
    {
        Point(widget.Get<UIRect>()!.Bounds.Center);
        Tap(hands.Buttons, MouseButton.Left);
    }

    public void Drag(V2 from, V2 to)
    {
        Point(from);
        hands.Buttons.Add(MouseButton.Left);
        Run(1);
        Point(to);
        hands.Buttons.Clear();
        Run(1);
    }

    public void Dispose()
    {
        test.Dispose();
        home.Dispose();
    }

    void Start(Action? first = null)
    {
        test = new TestPeer(Tables.Packaged, home.Path, windowed: true);
        using Peer.Scope _ = Enter();
        test.Peer.Set<Glyphs>(new DesktopGlyphs());
        Audio.Recording = true;
        first?.Invoke();
        GameMain.Launch();
        WaitFor("Login");
    }

    void Tap<T>(HashSet<T> held, T button)
    {
        held.Add(button);
        Run(1);
        held.Remove(button);
        Run(Moment);
    }

    void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            Input.Feed(hands);
            test.Run(1, Frame);
            (hands.Text, hands.MouseMove) = ("", default);
        }
    }
}
