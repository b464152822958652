using LastCamp.Engine;
using LastCamp.Game.App;

namespace LastCamp.Service;

/// <summary>What the owner of a camp has asked for.</summary>
sealed record ServiceOptions
{
    public const string Help = """
        Last Camp, the server
          --name NAME       what players see; this machine's name
          --port 9800       for players; the next one is for battle servers, ten to ninety-nine above it are for battles
          --wait 10         seconds until bots take the free places of a battle
          --data FOLDER     where names, friends and wins are kept
          --battle COMMAND  starts a battle server, here or elsewhere
          --host ADDRESS    where battle servers on other machines find this one; without it, only this machine can run them
          --help            this text
        """;

    public string Name { get; init; } = Environment.MachineName;
    public int Port { get; init; } = GameConst.SocketPort;
    public TimeSpan Wait { get; init; } = TimeSpan.FromSeconds(10);
    public required string Data { get; init; }
    public string Battle { get; init; } = "";
    public string Host { get; init; } = "";

    /// <summary>Where battle servers report.</summary>
    public int BattleDoor => Port + 1;

    /// <summary>The first of the ports in which battles are played.</summary>
    public int FirstBattle => Port + 10;

    /// <summary>How many players can be here at once.</summary>
    public int MostPlayers { get; init; } = 2000;

    /// <summary>How long fighters can still be changed once a battle is found; null leaves it to the mode.</summary>
    public TimeSpan? Choice { get; init; }

    /// <summary>How long a lost player keeps his place in a team.</summary>
    public TimeSpan KeepsPlace { get; init; } = TimeSpan.FromMinutes(2);

    /// <summary>How long a battle may go on without its server.</summary>
    public TimeSpan BattlePatience { get; init; } = TimeSpan.FromSeconds(60);

    /// <summary>How long a battle server may say nothing before it counts as lost. One that loads a large map is silent for a while.</summary>
    public TimeSpan BattleSilence { get; init; } = TimeSpan.FromSeconds(60);

    /// <exception cref="FormatException">An option is unknown, or its value is of no use.</exception>
    public static ServiceOptions From(CommandLine line)
    {
        line.Check(Help);
        var usual = new ServiceOptions { Data = Path.Combine(Paths.Home, "camp") };
        return usual with
        {
            Name = line.Text("name", usual.Name),
            Port = line.Number("port", usual.Port) is > 0 and < 65436 and int port ? port : throw new FormatException("--port takes a number from 1 to 65435."),
            Wait = TimeSpan.FromSeconds(line.Number("wait", (int)usual.Wait.TotalSeconds)),
            Data = line.Text("data", usual.Data),
            Battle = line.Text("battle"),
            Host = line.Text("host"),
        };
    }
}
