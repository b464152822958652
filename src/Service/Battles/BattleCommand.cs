using System.Diagnostics;
using System.Text.RegularExpressions;

namespace LastCamp.Service.Battles;

/// <summary>
/// Starts a battle server as a process: our own program, or any command that runs it elsewhere with the options behind it.
/// It outlives the camp, so that a restart costs nobody his battle.
/// </summary>
sealed partial class BattleCommand : IBattleServers
{
    const int LongestLine = 300;

    // How systems tell that a program was ended by the signals 9 and 15.
    const int Killed = 137, Terminated = 143;

    const string Crash = "Unhandled exception";

    readonly string program;
    readonly string[] words;

    /// <summary>Without a command it is the battle server that lies beside this program.</summary>
    public BattleCommand(string command)
    {
        string[] all = [.. Word().Matches(command).Select(static m => m.Value.Replace("\"", ""))];
        if (all.Length == 0)
            all = ["dotnet", Path.Combine(AppContext.BaseDirectory, "BattleServer.dll")];
        (program, words) = (all[0], all[1..]);
    }

    public Action Start(IReadOnlyList<string> options, Action<string> ended)
    {
        var start = new ProcessStartInfo(program, [.. words, .. options]) { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true };
        // Ctrl+C is for the camp; there a battle server must not hear it.
        if (OperatingSystem.IsWindows())
            start.CreateNewProcessGroup = true;
        var process = new Process { StartInfo = start };
        try
        {
            process.Start();
            _ = Attend(process, ended);
        }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            ended(e.Message);
        }
        return () =>
        {
            try
            {
                process.Kill(entireProcessTree: true);
            }
            catch (Exception e) when (e is System.ComponentModel.Win32Exception or InvalidOperationException or AggregateException)
            {
                // It has ended by itself, or was never there.
            }
        };
    }

    static async Task Attend(Process process, Action<string> ended)
    {
        string last = "";
        process.StandardInput.Close();
        process.OutputDataReceived += static (_, _) => { };
        process.ErrorDataReceived += (_, line) =>
        {
            // Further in, and after a crash, stands only where it went wrong. Warnings end nothing.
            if (line.Data is { Length: > 0 } told && !char.IsWhiteSpace(told[0]) && !told.StartsWith($"{Engine.Level.Warning}:", StringComparison.Ordinal) && !last.StartsWith(Crash, StringComparison.Ordinal))
                last = told[..Math.Min(told.Length, LongestLine)];
        };
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
        await process.WaitForExitAsync();
        ended(process.ExitCode is Killed or Terminated ? "Somebody killed it, or the system did, as it does when memory runs out."
            : last.Length > 0 ? last
            : $"It said nothing; its exit code is {process.ExitCode}.");
        process.Dispose();
    }

    [GeneratedRegex("""("[^"]*"|[^\s"])+""")]
    private static partial Regex Word();
}
