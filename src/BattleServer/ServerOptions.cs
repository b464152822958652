using LastCamp.Game.App;

namespace LastCamp.BattleServer;

/// <summary>Which battle this program hosts, and under which port.</summary>
sealed class ServerOptions
{
    public const string Help = """
        Last Camp, battle server: hosts one battle, and ends some seconds after it.
          --port 6666       players join with: ./play --join ADDRESS:PORT --name NAME
          --mode 10004      the mode's number
          --map 0           the map's number; 0 for the first of the mode
          --bots 8          so many bots take part; in a battle royale they fill all places
          --level 1         how good they are, from 0 to 4
          --players 1       the battle begins when so many people have come
          --wait 0          so many seconds at most, if they have been announced; 0 for the mode's own time
          --seconds 0       how long a round lasts; 0 for the mode's own time
          --log             prints all that happens, not only what goes wrong
          --help            this text
        """;

    /// <exception cref="FormatException">An option is unknown, or its value is of no use.</exception>
    public ServerOptions(string[] words)
    {
        Line = new CommandLine(words);
        Line.Check(Help);
        int port = Line.Number("port", GameConst.BattlePort);
        Port = port is > 0 and <= ushort.MaxValue ? (ushort)port : throw new FormatException("--port takes a number from 1 to 65535.");
    }

    public CommandLine Line { get; }
    public ushort Port { get; }
}
