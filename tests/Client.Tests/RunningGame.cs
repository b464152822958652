using System.Diagnostics;

namespace LastCamp.Client.Tests;

/// <summary>The player's program as a process of its own, known only by what anybody could see: its log, its terminal, its exit code.</summary>
sealed class RunningGame : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(15), Glance = TimeSpan.FromMilliseconds(50);

    readonly string home = Directory.CreateTempSubdirectory("lastcamp-client-").FullName;
    readonly ProcessStartInfo start;
    Process process;
    Task<string> output, complaints;
    int linesSeen;

    /// <summary>Nobody watches, and several programs share a machine: few pictures a second are enough.</summary>
    const string FewPictures = """{"setting_2201":15}""";

    public RunningGame(Desk desk, string options, params (string Name, string Value)[] environment)
        : this(desk, options, FewPictures, environment) { }

    /// <summary>"settings" are those of an earlier run, as the game stores them.</summary>
    public RunningGame(Desk desk, string options, string settings, (string Name, string Value)[] environment)
    {
        File.WriteAllText(SettingsFile, settings);
        start = new ProcessStartInfo("dotnet", $"\"{AppContext.GetData("LastCamp.Client")}\" --home \"{home}\" --size {Desk.Width}x{Desk.Height} {options}")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["DISPLAY"] = desk.Name, ["SDL_VIDEO_DRIVER"] = "x11", ["SDL_AUDIO_DRIVER"] = "dummy" },
        };
        foreach ((string name, string value) in environment)
            start.Environment[name] = value;
        (process, output, complaints) = Start();
    }

    public string[] Log => File.Exists(LogFile) ? File.ReadAllLines(LogFile) : [];

    /// <summary>Settings and profile as the game has stored them.</summary>
    public string Stored => File.ReadAllText(SettingsFile);

    string SettingsFile => Path.Combine(home, "prefs.json");
    string LogFile => Path.Combine(home, "game.log");

    /// <summary>Ends the program as if the power had failed, and starts it again.</summary>
    public void CrashAndStartAgain()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        // Else the old run's lines would answer for the new one until that has opened its own log.
        File.Delete(LogFile);
        linesSeen = 0;
        (process, output, complaints) = Start();
    }

    /// <summary>Waits for a screen that has opened since the last one waited for.</summary>
    public void AwaitScreen(string screen, Action? meanwhile = null) => Await($"the screen {screen}", () =>
    {
        int at = Array.FindIndex(Log, linesSeen, line => line.Contains($"Screen {screen} "));
        if (at >= 0)
            linesSeen = at + 1;
        else
            meanwhile?.Invoke();
        return at >= 0;
    });

    /// <summary>Gives up at the first error line, and when the program is gone.</summary>
    public void Await(string what, Func<bool> reached)
    {
        var waited = Stopwatch.StartNew();
        while (!reached())
        {
            AssertNoErrorLine();
            if (process.HasExited)
                Assert.Fail($"The game ended with {process.ExitCode} before {what}:\n{complaints.Result}");
            if (waited.Elapsed > Patience)
                Assert.Fail($"Waited in vain for {what}:\n{string.Join('\n', Log.TakeLast(20))}");
            Thread.Sleep(Glance);
        }
    }

    public (int Code, string Output, string Complaints) AwaitEnd()
    {
        Assert.True(process.WaitForExit(Patience), "The game does not end.");
        return (process.ExitCode, output.Result, complaints.Result);
    }

    public void AssertEndsWell()
    {
        (int code, _, string said) = AwaitEnd();
        Assert.True(code == 0, $"The game ended with {code}:\n{said}");
        AssertNoErrorLine();
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        Directory.Delete(home, recursive: true);
    }

    (Process, Task<string>, Task<string>) Start()
    {
        Process started = Process.Start(start)!;
        return (started, started.StandardOutput.ReadToEndAsync(), started.StandardError.ReadToEndAsync());
    }

    void AssertNoErrorLine() => Assert.Equal("", string.Join('\n', Log.Where(static line => line.StartsWith("Error:", StringComparison.Ordinal))));
}
