/*
 * Plays the real game through synthetic keys and mouse on a virtual screen, and judges it by its
 * log, stored settings, error output and exit code. xUnit builds a new instance for each test, so
 * no two tests share a desk or a run of random choices. A game is disposed at the end of its using
 * scope, before Dispose closes the screen it runs on. Screens have to be awaited in the order they
 * open, because AwaitScreen searches only the log lines after its last match.
 */
namespace LastCamp.Client.Tests;

/// <summary>The real program, used as a person would: by keys and mouse, in a window.</summary>
public sealed class PlayerTests : IDisposable
{
    /// <summary>
    /// Out of at most 1296 sampled points: 48 columns by 27 rows.
    /// </summary>
    const int ColorsOfAWorld = 300;
    const string Name = "ada";

    readonly Desk desk = new();
    readonly Random whim = new(1);

    public void Dispose() => desk.Dispose();

    [LinuxFact]
    public void A_newcomer_plays_a_whole_battle_starts_another_and_quits()
    {
        using var game = new RunningGame(desk, "--fps 5");
        GoIntoBattle(game);
        game.AwaitScreen("HUD");
        Assert.Contains(Name, game.Stored);
        game.Await("a picture of the map", () => desk.CountColors() > ColorsOfAWorld);
        desk.Hold("w");
        game.Await("the battle to take the mouse", () => desk.MouseIsHeld);
        desk.Hold("w", down: false);

        desk.Press("Escape");
        game.AwaitScreen("Pause");
        game.Await("the pause to free the mouse", () => !desk.MouseIsHeld);
        desk.Press("Escape");

        desk.Hold("w");
        // Fight runs at each poll, about every 50 milliseconds, until the screen is logged; "w"
        // stays down all the while.
        game.AwaitScreen("Settlement", meanwhile: Fight);
        LetGo();
        game.Await("the settlement to free the mouse", () => !desk.MouseIsHeld);

        // The search starts behind the Settlement line, so the first battle's Loading can't count
        // for the second.
        game.AwaitScreen("Loading", meanwhile: () => desk.Press("Return"));
        game.AwaitScreen("HUD");
        desk.CloseWindow();
        game.AssertEndsWell();
    }

    [LinuxFact]
    public void The_window_can_be_closed_while_the_game_starts()
    {
        using var game = new RunningGame(desk, "");
        // CloseWindow fails without a window under the pointer, so log lines alone are not enough.
        game.Await("the start", () => game.Log.Length > 1 && desk.ShowsWindow);
        desk.CloseWindow();
        game.AssertEndsWell();
    }

    [LinuxFact]
    public void The_window_can_be_closed_while_a_map_loads()
    {
        using var game = new RunningGame(desk, "");
        GoIntoBattle(game);
        desk.CloseWindow();
        game.AssertEndsWell();
    }

    [LinuxFact]
    public void Without_a_sound_device_the_game_says_so_once_and_goes_on()
    {
        using var game = new RunningGame(desk, "", ("SDL_AUDIO_DRIVER", "none"));
        game.AwaitScreen("Login");
        desk.CloseWindow();
        game.AssertEndsWell();
        Assert.Single(game.AwaitEnd().Complaints.Split('\n'), line => line.Contains("sound device"));
    }

    [LinuxFact]
    public void A_sound_device_that_fails_is_told_and_the_game_goes_on()
    {
        // Linux answers each write to /dev/full with "no space left", so the sound output fails
        // once the driver writes.
        using var game = new RunningGame(desk, "", ("SDL_AUDIO_DRIVER", "disk"), ("SDL_AUDIO_DISK_OUTPUT_FILE", "/dev/full"));
        game.AwaitScreen("Login");
        game.Await("the warning", () => game.Log.Any(static line => line.Contains("sound device is gone")));
        desk.CloseWindow();
        Assert.Equal(0, game.AwaitEnd().Code);
    }

    [LinuxFact]
    public void A_start_that_cannot_work_tells_why()
    {
        (string Options, string Variable, string Value, string Told)[] cases =
        [
            ("", "MESA_GL_VERSION_OVERRIDE", "3.3", "needs OpenGL 4.1"),
            ("", "DISPLAY", "", "No display"),
            ("--fsp 5", "LANG", "C", "no option --fsp"),
            ("--watch --seed one", "LANG", "C", "--seed takes whole numbers"),
            ("--watch --map 99", "LANG", "C", "no map 99"),
            ("--test Nowhere", "LANG", "C", "no map called  Nowhere"),
        ];
        foreach ((string options, string variable, string value, string told) in cases)
        {
            // The pair is set after RunningGame's defaults, so an empty DISPLAY replaces the
            // desk's name.
            using var game = new RunningGame(desk, options, (variable, value));
            (int code, _, string complaints) = game.AwaitEnd();
            // An unhandled .NET exception ends with 134 on Linux and fails here, even if its text
            // has the expected words.
            Assert.InRange(code, 1, 2);
            Assert.Contains(told, complaints);
        }
    }

    void GoIntoBattle(RunningGame game)
    {
        game.AwaitScreen("Login");
        desk.FocusWindow();
        // Both may come in the same frame: the name has to be there before the button takes it.
        desk.Type(Name);
        desk.Click(0.22, 0.64);
        game.AwaitScreen("Lobby");
        // He needs no lesson.
        game.AwaitScreen("Welcome");
        desk.Press("Escape");
        // The large button in the lower right corner.
        game.AwaitScreen("Loading", meanwhile: () => desk.Click(0.84, 0.9));
    }

    /// <summary>Runs about and tries every key there is, as newcomers do.</summary>
    void Fight()
    {
        ReadOnlySpan<string> keys = ["space", "Shift_L", "Control_L", "a", "d", "r", "e", "f", "q", "z", "n", "g", "h", "t", "x", "1", "2", "3", "Tab"];
        // The upper bound is exclusive: -300 to 300 pixels.
        desk.MoveMouse(whim.Next(-300, 301));
        // A button keeps its state until a later call changes it. The left one is down after about
        // one call in two, the right one after one in six.
        desk.Hold(Desk.LeftButton, down: whim.Next(2) == 0);
        desk.Hold(Desk.RightButton, down: whim.Next(6) == 0);
        if (whim.Next(3) == 0)
            desk.Press(keys[whim.Next(keys.Length)]);
    }

    /// <summary>
    /// Fight may leave buttons down, and the desk holds them until told otherwise.
    /// </summary>
    void LetGo()
    {
        desk.Hold("w", down: false);
        desk.Hold(Desk.LeftButton, down: false);
        desk.Hold(Desk.RightButton, down: false);
    }
}
