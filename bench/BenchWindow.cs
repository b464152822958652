using LastCamp.Engine.Desktop;

namespace LastCamp.Bench;

/// <summary>The window of a measurement. All its frames last equally long, and only warnings and errors are printed.</summary>
static class BenchWindow
{
    /// <summary>Opens it, lets something happen in it and closes it. Where there can be none, the measurement fails.</summary>
    internal static void Open((int Width, int Height) size, int rate, Action<DesktopProgram> happen, string soundFile = "", bool wholeLog = false, string? home = null)
    {
        using var peer = new Peer(new PeerSettings { Headless = false, Writable = home });
        var options = new DesktopOptions { Width = size.Width, Height = size.Height, FixedRate = rate, SoundFile = soundFile };
        using DesktopProgram? program = DesktopProgram.Open(peer, options, out string problem);
        if (program is null)
        {
            Measure.Fail(problem);
            return;
        }
        using Peer.Scope _ = peer.Enter();
        if (!wholeLog)
            ShowOnlyProblems(peer.Get<LogSink>());
        happen(program);
    }

    internal static void ShowOnlyProblems(LogSink log)
    {
        log.ToConsole = false;
        log.Written += static (level, line) =>
        {
            if (level != Level.Info)
                Console.Error.WriteLine($"{level}: {Log.Plain(line)}");
        };
    }
}
