using System.Diagnostics;

namespace LastCamp.Bench.Camp;

/// <summary>A camp as its owner opens it, with names and battles of its own. It can be killed and opened again.</summary>
sealed class CampProcess(int port, params string[] options) : IDisposable
{
    static readonly string Program = typeof(Service.Camp).Assembly.Location;

    readonly DirectoryInfo data = Directory.CreateTempSubdirectory("camp-");
    Process? process;

    public static string BattleServer => Path.Combine(Path.GetDirectoryName(Program)!, "BattleServer.dll");

    /// <summary>What it tells its owner; called on any thread.</summary>
    public Action<string>? Said { get; init; }

    public Process Process => process ?? throw new InvalidOperationException("The camp is closed.");

    public async Task Open()
    {
        var open = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        var start = new ProcessStartInfo("dotnet", [Program, "--port", $"{port}", "--data", data.FullName, .. options]) { RedirectStandardInput = true, RedirectStandardOutput = true };
        process = new Process { StartInfo = start };
        process.OutputDataReceived += (_, line) =>
        {
            if (line.Data is null)
                open.TrySetException(new IOException("The camp did not open."));
            else if (line.Data.Contains(" is open", StringComparison.Ordinal))
                open.TrySetResult();
            Said?.Invoke(line.Data ?? "");
        };
        process.Start();
        process.BeginOutputReadLine();
        await open.Task;
    }

    /// <summary>Ends it as if the power had failed; battles go on.</summary>
    public void Kill(bool withBattles = false)
    {
        Process.Kill(withBattles);
        Process.WaitForExit();
        Process.Dispose();
        process = null;
    }

    public void Dispose()
    {
        if (process is not null)
            Kill(withBattles: true);
        data.Delete(recursive: true);
    }
}
