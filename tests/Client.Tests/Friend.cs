using System.Diagnostics;

namespace LastCamp.Client.Tests;

/// <summary>A player's screen, hands and program.</summary>
sealed class Friend : IDisposable
{
    /// <summary>Where buttons are, as shares of the screen.</summary>
    static readonly (double X, double Y) Players = (0.857, 0.069), InviteFirst = (0.878, 0.276), Join = (0.886, 0.294);

    /// <summary>Longer than a busy machine needs: where "Play" was, the next click means a change of mind.</summary>
    static readonly TimeSpan BetweenTries = TimeSpan.FromSeconds(20);

    readonly Desk desk = new();

    public Friend() => Game = new RunningGame(desk, "");
    public Friend(string settings, params (string Name, string Value)[] environment) => Game = new RunningGame(desk, "", settings, environment);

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
    public void Hold(string key, bool down = true) => desk.Hold(key, down);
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

    /// <summary>Invites the first who is there, and he comes.</summary>
    public void TeamUpWith(Friend other)
    {
        Click(Players);
        Game.AwaitScreen("Players");
        Until("an invitation", () => other.Sees("Invitation"), () => Click(InviteFirst));
        Until("a team", () => Hears("JoinTeamPush"), () => other.Click(Join));
        Press("Escape");
    }

    /// <summary>Tries now and then, as people do when nothing happens.</summary>
    public void Until(string what, Func<bool> reached, Action tries)
    {
        var waited = Stopwatch.StartNew();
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
