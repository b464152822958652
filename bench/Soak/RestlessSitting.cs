using System.Diagnostics;
using System.Globalization;
using LastCamp.Engine.Desktop;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.Script;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>
/// One run of the program with restless hands. Battles of all open modes are asked for, left at any moment or played to their end, and the
/// program is closed in the middle of whatever it does. Each start must lead into a battle.
/// </summary>
sealed class RestlessSitting : IDisposable
{
    /// <summary>Seconds of the clock for what other threads take part in.</summary>
    const double Patience = 180;

    const float FarBelow = -60;
    const double LongestHitch = 8;

    /// <summary>Each try is told as a warning, and random hands type hosts that nobody has.</summary>
    const string TriesToConnect = "Connecting";

    readonly SoakReport report;
    readonly Random dice;
    readonly RestlessHands hands;
    readonly RestlessWhims whims;
    readonly Peer peer;
    readonly Mixer mixer;
    readonly string name;
    readonly int rate, onlyMode;
    readonly bool stays;
    readonly RecordingGpu gpu = new() { Writes = false };
    readonly Holdings holdings = new();
    readonly Stopwatch waiting = new();
    Dictionary<string, int>? heardAfterFirst;
    Stage stage;
    string screens = "";
    double second, mixed, leaveAt;
    int battles, mode;

    enum Stage
    {
        Title, Camp, Starting, Battle, Leaving,
    }

    public RestlessSitting(string home, int seed, int start, int onlyMode, bool stays, SoakReport report)
    {
        this.onlyMode = onlyMode;
        this.stays = stays;
        this.report = report;
        name = $"seed {seed}, program {start}";
        dice = new Random(unchecked(seed * 7919 + start));
        hands = new RestlessHands(dice);
        whims = new RestlessWhims(dice, hands, report);
        int[] rates = [15, 20, 30, 45, 60];
        rate = rates[dice.Next(rates.Length)];
        peer = new Peer(new PeerSettings { Headless = false, Writable = home });
        using Peer.Scope _ = peer.Enter();
        peer.Get<Drawing>().Gpu = gpu;
        peer.Set<Glyphs>(new DesktopGlyphs());
        mixer = new SoundStage(peer).Mixer;
        LogSink log = peer.Get<LogSink>();
        log.ToConsole = false;
        log.Written += (level, line) =>
        {
            if (level != Level.Info && !line.Contains(TriesToConnect, StringComparison.Ordinal))
                Fault($"{level}: {line}");
        };
        Chance.Seed(dice.Next());
    }

    static bool IsLoading => IsOpen("Loading");
    static bool IsInCamp => !IsLoading && !IsOpen("Dialog") && !IsOpen("Welcome") && (IsOpen("Lobby") || IsOpen("Settlement"));

    /// <summary>Plays for as long as this player wants, or until the time is over and no battle is just beginning.</summary>
    public void Play(Func<bool> isTimeOver)
    {
        using Peer.Scope _ = peer.Enter();
        if (!GameMain.Launch())
        {
            Fault("The game did not start");
            return;
        }
        double enough = stays ? double.MaxValue : dice.Next(200, 1500);
        while (!App.IsQuitting && (stage == Stage.Starting || !isTimeOver() && second < enough) && Run())
            Decide();
        if (App.IsQuitting && stage == Stage.Starting)
            Fault("The program ended while a battle was starting");
        report.Count("game-seconds", (int)second);
    }

    public void Dispose() => peer.Dispose();

    bool Run()
    {
        hands.Move(second);
        Input.Feed(hands.Frame);
        // Now and then the machine has something else to do.
        double length = dice.Next(3000) == 0 ? dice.NextDouble() * LongestHitch : 1.0 / rate;
        try
        {
            peer.RunFrame(length);
        }
        catch (Exception e)
        {
            Fault($"A frame threw {e}");
            return false;
        }
        for (; mixed < second * Mixer.Rate; mixed += Mixer.Block)
            mixer.Next();
        second += length;
        if (IsLoading)
            Thread.Sleep(1);
        if (GameMain.Instance!.IsRunning && !whims.Follow(second))
            Fault("A setting can't be changed");
        return Follow();
    }

    /// <summary>Notes where the game is by now; false when it hangs.</summary>
    bool Follow()
    {
        screens = string.Join(' ', Node.Find("UIRoot")?.Children.SelectMany(static layer => layer.Children).Select(static screen => screen.Name) ?? []);
        switch (stage)
        {
            case Stage.Camp when IsLoading:
                Go(Stage.Starting);
                report.Count("starts");
                break;
            case Stage.Starting when BattleManager.Instance!.LogicStarted:
                Go(Stage.Battle);
                report.CountBattle(mode = BattleData.Instance.ModeID);
                break;
            case Stage.Starting when IsInCamp:
                Fault("A start led back into the camp");
                Go(Stage.Camp);
                break;
            case Stage.Battle when !BattleManager.Instance!.LogicStarted:
                Go(Stage.Leaving);
                break;
            case Stage.Title or Stage.Leaving when IsInCamp:
                Go(Stage.Camp);
                break;
        }
        if (stage is Stage.Starting or Stage.Leaving && waiting.Elapsed.TotalSeconds > Patience)
        {
            Fault($"The game hangs: {stage}");
            return false;
        }
        return true;
    }

    void Go(Stage next)
    {
        if (stage == Stage.Leaving)
        {
            CheckListeners();
            if (stays)
                holdings.Tell($"after battle {++battles}, the last of {mode}", gpu);
        }
        stage = next;
        waiting.Restart();
        leaveAt = second + next switch
        {
            Stage.Camp => dice.Next(60),
            Stage.Starting when dice.Next(8) == 0 => dice.NextDouble() * 3,
            Stage.Battle when stays => dice.Next(40),
            Stage.Battle => dice.Next(4) switch { 0 => double.MaxValue, 1 => dice.Next(12), _ => dice.Next(200) },
            _ => double.MaxValue,
        };
    }

    /// <summary>Random clicks alone would seldom find the way into a battle, and never leave one in any possible frame.</summary>
    void Decide()
    {
        if (stage == Stage.Battle)
            CheckOwnPlayer();
        if (second < leaveAt)
            return;
        if (stage == Stage.Battle)
        {
            BattleManager.Instance!.StopBattle();
        }
        else if (stage == Stage.Starting && BattleManager.Instance!.Status == BattleManager.SceneStatus.Loading)
        {
            BattleManager.Instance.StopBattle();
            report.Count("starts-broken-off");
            Go(Stage.Leaving);
        }
        else if (stage == Stage.Camp && IsInCamp)
        {
            AskForBattle();
        }
    }

    void AskForBattle()
    {
        string script = $"""
            local function any(list) return list[{dice.Next(1, 1000)} % #list + 1] end
            local open = {"{}"}
            for _, mode in ipairs(MatchService.all()) do
                if MatchService.canPlay(mode) and not MatchService.lacksMap(mode) then open[#open + 1] = mode end
            end
            Backend.set("mode", {onlyMode} > 0 and {onlyMode} or any(open))
            Backend.set("bots", any(MatchService.levels()))
            Backend.set("character", any(CharacterService:all()))
            Flow.start()
            """;
        if (LuaManager.Instance?.lua?.Run(script, "soak") != true)
            Fault("No battle could be asked for");
    }

    /// <summary>Whoever still hears an event after his battle has ended may wreck the next one.</summary>
    void CheckListeners()
    {
        Dictionary<string, int> heard = typeof(SystemEvent).GetFields().Select(static f => (string)f.GetValue(null)!).Distinct()
            .ToDictionary(static name => name, static name => EventCenter.eventDispatcher.GetDynamicDelegate(name, create: false)?.Count ?? 0);
        heardAfterFirst ??= heard;
        foreach ((string name, int listeners) in heard)
        {
            if (listeners > heardAfterFirst[name])
                Fault($"{name} is still heard by somebody of a battle that is over");
        }
    }

    void CheckOwnPlayer()
    {
        if (ObjManager.MyPlayer?.nodeTrans is not { } own || !own)
            return;
        if (!float.IsFinite(own.Position.X + own.Position.Y + own.Position.Z))
            Fault("The player stands nowhere");
        else if (own.Position.Y < FarBelow)
            Fault("The player fell out of the world");
    }

    // Lines of the log come from other threads, too.
    void Fault(string what) =>
        report.Fault(what, string.Create(CultureInfo.InvariantCulture, $"{name}, second {second:0.0} at {rate} pictures a second, {stage}, screens {screens}"));

    static bool IsOpen(string screen) => LuaManager.Instance?.lua?.GetFunction("ViewHelper.isOpen")?.Ask<bool>(screen) == true;
}
