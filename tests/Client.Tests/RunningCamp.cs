using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace LastCamp.Client.Tests;

/// <summary>A camp as its owner opens it, with ports and data of its own, and short battles that wait for whoever is late.</summary>
sealed class RunningCamp : IDisposable
{
    const int PortsAbove = 100, Highest = 65535;

    static readonly string Program = (string)AppContext.GetData("LastCamp.Service")!, BattleServer = Path.Combine(Path.GetDirectoryName(Program)!, "BattleServer.dll");

    readonly string data = Directory.CreateTempSubdirectory("lastcamp-camp-").FullName;
    Process process;

    public RunningCamp()
    {
        Port = FreePort();
        process = Open();
    }

    public int Port { get; }

    /// <summary>Ends the camp as if the power had failed, and opens it again. Its battles go on.</summary>
    public void CrashAndOpenAgain()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        process = Open();
    }

    public void Dispose()
    {
        process.Kill(entireProcessTree: true);
        process.WaitForExit();
        process.Dispose();
        Directory.Delete(data, recursive: true);
    }

    Process Open()
    {
        Process opened = Process.Start(new ProcessStartInfo("dotnet", [Program, "--port", $"{Port}", "--data", data, "--wait", "4", "--battle", $"dotnet \"{BattleServer}\" --seconds 10 --wait 900"])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        string? line;
        do
            line = opened.StandardOutput.ReadLine();
        while (line?.Contains("is open", StringComparison.Ordinal) == false);
        Assert.NotNull(line);
        // Nobody reads the rest, but a full pipe would stop the camp.
        _ = opened.StandardOutput.ReadToEndAsync();
        return opened;
    }

    static int FreePort()
    {
        while (true)
        {
            using var any = new TcpListener(IPAddress.Loopback, 0);
            any.Start();
            if (((IPEndPoint)any.LocalEndpoint).Port is <= Highest - PortsAbove and int port)
                return port;
        }
    }
}
