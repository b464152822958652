namespace LastCamp.Client.Tests;

/// <summary>Friends with the real program, on screens of their own, in a real camp.</summary>
public sealed class CampTests : IDisposable
{
    /// <summary>Where buttons are, as shares of the screen.</summary>
    static readonly (double X, double Y) Players = (0.857, 0.069), InviteFirst = (0.878, 0.276), Join = (0.886, 0.294), Play = (0.84, 0.9);

    readonly RunningCamp camp = new();
    readonly List<Friend> friends = [];

    public void Dispose()
    {
        friends.ForEach(static friend => friend.Dispose());
        camp.Dispose();
    }

    [LinuxFact]
    public void Two_friends_and_a_third_meet_see_the_same_result_and_the_team_plays_again()
    {
        using var wire = new Relay(camp.Port);
        for (int i = 0; i < 3; i++)
            friends.Add(new Friend());
        // A window needs a moment after it got the focus until it hears keys.
        friends.ForEach(static friend => friend.Focus());
        (Friend marlo, Friend nadia, Friend tomas) = (friends[0], friends[1], friends[2]);
        marlo.Come("marlo", camp.Port);
        nadia.Come("nadia", wire.Port);

        marlo.Click(Players);
        marlo.Game.AwaitScreen("Players");
        marlo.Until("an invitation", () => nadia.Sees("Invitation"), () => marlo.Click(InviteFirst));
        marlo.Until("a team", () => marlo.Hears("JoinTeamPush"), () => nadia.Click(Join));
        marlo.Press("Escape");
        tomas.Come("tomas", camp.Port);
        nadia.Until("a ready friend", () => marlo.Hears("TeamReadyPush"), () => nadia.Click(Play));
        tomas.Click(Play);
        marlo.Until("the team's search", () => marlo.Hears("TeamJoinMatchPush"), () => marlo.Click(Play));
        tomas.Until("a search alone", () => tomas.Hears("TeamJoinMatchPush"), () => tomas.Click(Play));

        nadia.Game.AwaitScreen("Loading");
        wire.Cut();
        nadia.Game.Await("a mended link", () => nadia.Hears("ReconnectPush"));
        friends.ForEach(static friend => friend.Game.AwaitScreen("HUD"));
        friends.ForEach(static friend => friend.Game.AwaitScreen("Settlement"));
        string[] results = [.. friends.Select(static friend => friend.Result)];
        Assert.All(["marlo", "nadia", "tomas"], name => Assert.Contains(name, results[0]));
        Assert.All(results, result => Assert.Equal(results[0], result));

        int before = marlo.Count("TeamReadyPush");
        nadia.Until("a friend who is ready again", () => marlo.Count("TeamReadyPush") > before, () => nadia.Press("Return"));
        marlo.Until("the next search", () => marlo.Count("TeamJoinMatchPush") > 1, () => marlo.Press("Return"));
        marlo.Game.AwaitScreen("HUD");
        nadia.Game.AwaitScreen("HUD");

        // The camp comes back while they fight, knows them, and gets the result.
        camp.CrashAndOpenAgain();
        foreach (Friend friend in (Friend[])[marlo, nadia])
        {
            friend.Game.AwaitScreen("Settlement");
            friend.Game.Await("the second result", () => friend.Count("UserSettlement") == 2);
        }
    }

    /// <summary>A player's screen, hands and program.</summary>
    sealed class Friend : IDisposable
    {
        static readonly TimeSpan BetweenTries = TimeSpan.FromSeconds(3);

        readonly Desk desk = new();

        public Friend() => Game = new RunningGame(desk, "");

        public RunningGame Game { get; }

        /// <summary>What everybody has done in the last battle, in an order that doesn't depend on who looks at it.</summary>
        public string Result => Game.Log.Last(static line => line.Contains("Result: ")).Split("Result: ")[1].Split(" - ")[0];

        public bool Sees(string screen) => Game.Log.Any(line => line.Contains($"Screen {screen} "));
        public bool Hears(string news) => Count(news) > 0;
        public int Count(string news) => Game.Log.Count(line => line.Contains($"Camp: {news} "));

        public void Focus()
        {
            Game.Await("a window", () => desk.ShowsWindow);
            desk.FocusWindow();
        }

        public void Press(string key) => desk.Press(key);
        public void Click((double X, double Y) button) => desk.Click(button.X, button.Y);

        public void Come(string name, int port)
        {
            Game.AwaitScreen("Login");
            desk.Type(name);
            // A click could overtake the letters: both may be in the same picture.
            desk.Press("Down");
            desk.Press("Down");
            desk.Press("Return");
            Game.AwaitScreen("Connect");
            desk.Type($"127.0.0.1:{port}");
            desk.Press("Return");
            Game.AwaitScreen("Lobby");
        }

        /// <summary>Tries now and then, as people do when nothing happens.</summary>
        public void Until(string what, Func<bool> reached, Action tries)
        {
            var waited = System.Diagnostics.Stopwatch.StartNew();
            TimeSpan next = TimeSpan.Zero;
            Game.Await(what, () =>
            {
                if (reached())
                    return true;
                if (waited.Elapsed >= next)
                {
                    tries();
                    next = waited.Elapsed + BetweenTries;
                }
                return false;
            });
        }

        public void Dispose()
        {
            Game.Dispose();
            desk.Dispose();
        }
    }
}
