using System.Diagnostics;
using LastCamp.Engine.Desktop;
using LastCamp.Game.App;
using LastCamp.Game.DevTools;
using LastCamp.Game.Net;
using LastCamp.Game.Script;

namespace LastCamp.Bench;

/// <summary>
/// One run of the program by somebody restless among others: he asks people into his team, looks for battles, changes his mind, and loses one
/// link after the other. Whatever he does, he must find himself in the camp or in a battle again.
/// </summary>
sealed class RestlessGuest : IDisposable
{
    const double Rate = 20, LongestOnTheWay = 300;

    /// <summary>Told whenever links break, which they do here on purpose.</summary>
    static readonly string[] Usual = ["Connecting", "The link to the battle is lost:", "The server ended the battle"];

    /// <summary>Screens that must go away by themselves.</summary>
    static readonly string[] Passing = ["Loading", "Found", "Queue", "Lost"];

    readonly string name, address, who;
    readonly SoakReport report;
    readonly Random dice;
    readonly RestlessHands hands;
    readonly RestlessWhims whims;
    readonly Peer peer;
    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly Dictionary<string, double> openSince = [];
    string screens = "";
    double nextDeed, pluggedInAt;

    public RestlessGuest(string name, string home, string address, int seed, SoakReport report, TextWriter? file)
    {
        (this.name, this.address, this.report) = (name, address, report);
        who = $"{name}, seed {seed}";
        dice = new Random(seed);
        hands = new RestlessHands(dice);
        whims = new RestlessWhims(dice, hands, report);
        peer = new Peer(new PeerSettings { Headless = false, Writable = home });
        using Peer.Scope _ = peer.Enter();
        peer.Get<Drawing>().Gpu = new RecordingGpu { Writes = false };
        peer.Set<Glyphs>(new DesktopGlyphs());
        Func<System.Net.Sockets.AddressFamily, IWire> open = Wires.Own.Open;
        Wires.Own.Open = family => new Plug(open(family), () => clock.Elapsed.TotalSeconds < pluggedInAt);
        TextWriter? lines = file is null ? null : TextWriter.Synchronized(file);
        LogSink log = peer.Get<LogSink>();
        log.ToConsole = false;
        log.Written += (level, line) =>
        {
            lines?.WriteLine($"{clock.Elapsed.TotalSeconds:0.00} {level}: {line}");
            if (level != Level.Info && !Array.Exists(Usual, word => line.Contains(word, StringComparison.Ordinal)))
                Fault($"{level}: {line}");
        };
    }

    /// <summary>Until this player has had enough of the program, or the evening is over.</summary>
    public void Play(Func<bool> isOver)
    {
        using Peer.Scope _ = peer.Enter();
        if (!GameMain.Launch())
        {
            Fault("The game did not start");
            return;
        }
        double enough = dice.Next(60, 900), last = 0;
        while (!App.IsQuitting && !isOver() && last < enough)
        {
            double early = last + 1 / Rate - clock.Elapsed.TotalSeconds;
            if (early > 0)
                Thread.Sleep(TimeSpan.FromSeconds(early));
            double now = clock.Elapsed.TotalSeconds;
            hands.Move(now);
            Input.Feed(hands.Frame);
            try
            {
                peer.RunFrame(now - last);
            }
            catch (Exception e)
            {
                Fault($"A frame threw {e}");
                return;
            }
            last = now;
            Look(now);
            if (!GameMain.Instance!.IsRunning)
                continue;
            if (!whims.Follow(now))
                Fault("A setting can't be changed");
            if (now >= nextDeed)
                Decide(now);
        }
    }

    public void Dispose() => peer.Dispose();

    void Look(double now)
    {
        string[] open = [.. Node.Find("UIRoot")?.Children.SelectMany(static layer => layer.Children).Select(static screen => screen.Name) ?? []];
        screens = string.Join(' ', open);
        foreach (string screen in openSince.Keys.Except(open).ToList())
            openSince.Remove(screen);
        foreach (string screen in open)
        {
            if (openSince.TryAdd(screen, now))
                report.Count($"screen-{screen}");
            else if (Passing.Contains(screen) && now - openSince[screen] > LongestOnTheWay)
            {
                Fault($"{screen} does not go away");
                openSince[screen] = double.MaxValue;
            }
        }
    }

    void Decide(double now)
    {
        nextDeed = now + 1 + dice.NextDouble() * 6;
        if (dice.Next(25) == 0)
        {
            report.Count("camp-links-cut");
            TcpSocketClient.Instance.CallCloseSocket();
        }
        if (openSince.ContainsKey("HUD") && dice.Next(12) == 0)
        {
            report.Count("battle-links-cut");
            pluggedInAt = now + dice.Next(1, 25);
        }
        if (LuaManager.Instance?.lua?.Run(Deed(), "soak") != true)
            Fault("A deed failed");
    }

    string Deed() => $"""
        local function any(list) return list[{dice.Next(1000)} % #list + 1] end
        local modes = Lists.keys(ExcelData.Match, function(row) return MatchService.hasBots(row.ModeId) and not MatchService.lacksMap(row.ModeId) end)
        if Flow.running then
            if {dice.Next(40)} == 0 and ViewHelper.isOpen "HUD" then Flow.askToLeave() end
        elseif ViewHelper.isOpen "Return" then
            return
        elseif Link.state == "off" then
            if Link.state ~= "connecting" and {dice.Next(2)} == 0 then
                Backend.set("offered", true)
                Backend.enter("{name}")
                ViewHelper.showView("Connect", "{address}")
            end
        elseif Link.state == "on" then
            any {"{"}
                function() PeopleService.here(function(all) if all[1] then TeamService.invite(any(all).FriendUid) end end) end,
                function() PeopleService.here(function(all) if all[1] then TeamService.apply(any(all).FriendUid) end end) end,
                function() PeopleService.here(function(all) if all[1] then PeopleService.befriend(any(all).FriendUid) end end) end,
                function() TeamService.ready(true) end,
                function() Backend.set("mode", any(modes)) end,
                function() Backend.set("character", any(CharacterService:all())) end,
                function() PeopleService.say "Hello, здравствуйте, 你好!" end,
                function() if {dice.Next(4)} == 0 then TeamService.leave() end end,
                function() if {dice.Next(3)} == 0 then TeamService.stopLooking() end end,
                Entry.play, Entry.play, Entry.play, Entry.play,
            {"}"}()
        end
        """;

    void Fault(string what) => report.Fault(what, $"{who}, second {clock.Elapsed.TotalSeconds:0.0}, screens {screens}");
}
