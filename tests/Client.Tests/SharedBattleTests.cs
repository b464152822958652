using System.Diagnostics;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace LastCamp.Client.Tests;

/// <summary>Real programs in a real battle on one machine: a server, and people at screens of their own.</summary>
public sealed class SharedBattleTests
{
    const int Port = 47_211;
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    [LinuxFact]
    public void Two_people_share_a_battle_and_one_whose_program_is_killed_comes_back_as_himself()
    {
        using Process server = Process.Start("dotnet", $"\"{AppContext.GetData("LastCamp.BattleServer")}\" --port {Port} --bots 4 --players 2");
        try
        {
            AwaitServer(server);
            using Desk one = new(), other = new();
            using var stays = new RunningGame(one, $"--join 127.0.0.1:{Port} --name Ada");
            using var returns = new RunningGame(other, $"--join 127.0.0.1:{Port} --name Ben");
            stays.AwaitScreen("HUD");
            returns.AwaitScreen("HUD");
            string number = Number(returns);
            Assert.NotEqual(Number(stays), number);

            returns.CrashAndStartAgain();
            returns.AwaitScreen("HUD");
            Assert.Equal(number, Number(returns));
            other.CloseWindow();
            returns.AssertEndsWell();
            one.CloseWindow();
            stays.AssertEndsWell();
        }
        finally
        {
            server.Kill();
        }
    }

    [Fact]
    public void A_server_that_cannot_start_tells_why()
    {
        using var taken = new UdpClient(0, AddressFamily.InterNetwork);
        int port = ((IPEndPoint)taken.Client.LocalEndPoint!).Port;
        (string Options, string Told)[] cases =
        [
            ("--prot 1", "no option --prot"),
            ("--mode 1", "no mode 1"),
            ("--mode 20001", "no mode 20001"),
            ("--map 99", "no map 99"),
            ("--level 5", "no level 5"),
            ("", $"port can't be opened:  {port}"),
        ];
        Process[] servers = [.. cases.Select(one => Process.Start(
            new ProcessStartInfo("dotnet", $"\"{AppContext.GetData("LastCamp.BattleServer")}\" --port {port} {one.Options}") { RedirectStandardError = true })!)];
        foreach ((Process server, (_, string told)) in servers.Zip(cases))
        {
            Assert.Contains(told, server.StandardError.ReadToEnd());
            server.WaitForExit();
            Assert.InRange(server.ExitCode, 1, 2);
        }
    }

    static void AwaitServer(Process server)
    {
        var waited = Stopwatch.StartNew();
        while (!IPGlobalProperties.GetIPGlobalProperties().GetActiveUdpListeners().Any(static open => open.Port == Port))
        {
            Assert.False(server.HasExited, "The battle server has ended.");
            Assert.True(waited.Elapsed < Patience, "The battle server does not open its port.");
            Thread.Sleep(100);
        }
    }

    /// <summary>Under which number a player takes part, as his own log tells.</summary>
    static string Number(RunningGame game)
    {
        const string Word = "own number:";
        string? line = null;
        game.Await("the server's welcome", () => (line = game.Log.FirstOrDefault(static l => l.Contains(Word))) is not null);
        return line!.Split(Word)[1].Trim().Split(' ')[0];
    }
}
