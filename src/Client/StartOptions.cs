using LastCamp.Game.App;

namespace LastCamp.Client;

/// <summary>What the person who starts the game has asked for.</summary>
sealed class StartOptions
{
    public const string Help = """
        Last Camp
          --size 1280x720   the window's size
          --fps N           every frame lasts 1/N s, whatever the clock says; without sound
          --sound FILE      writes the sound to a wave file in place of the speakers, also with --fps
          --home FOLDER     where settings and the log are kept
          --join HOST:PORT  goes straight into the battle of that server
          --name NAME       how others see you there
          --test MAP        goes straight into a map, such as TrainingMap, without menus
          --help            this text
          --watch           shows a battle of bots in place of the menus, with:
            --tier 0..3     the picture's quality
            --shot 20,45    draws and stores only the pictures at these seconds
            --out FOLDER    where they go
            --measure       times each stage of drawing
            --mode 10004  --map 0  --bots 10  --level 1  --seconds 0  --seed 1  --battles 1
        """;

    const int HighestTier = 3;

    /// <exception cref="FormatException">An option is unknown, or its value is of no use.</exception>
    public StartOptions(string[] words)
    {
        Line = new CommandLine(words);
        Line.Check(Help);
        (Width, Height) = Line.Size("size", 1280, 720);
        Tier = Line.Has("tier") ? Line.Number("tier", 0) : null;
        if (Tier > HighestTier)
            throw new FormatException($"--tier goes from 0 to {HighestTier}.");
        Rate = Line.Number("fps", 0);
        Shots = [.. Line.Numbers("shot", ',').Order()];
        ShotFolder = Line.Text("out", ".");
        Home = Line.Text("home", Paths.Home);
        if (Line.Has("join"))
            Server = ReadServer(Line.Text("join"));
    }

    public CommandLine Line { get; }
    public bool WantsHelp => Line.Has("help");
    public bool Watch => Line.Has("watch");
    public bool Measure => Line.Has("measure");

    /// <summary>The map that a developer tries out; empty for the game itself.</summary>
    public string TestMap => Line.Text("test", "");

    /// <summary>The battle server to join; none for the game's own menus.</summary>
    public (string Host, ushort Port)? Server { get; }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Null leaves it to the device.</summary>
    public int? Tier { get; }

    /// <summary>Frames of equal length, so many a second; 0 follows the clock.</summary>
    public int Rate { get; }

    public int[] Shots { get; }
    public string ShotFolder { get; }
    public string Home { get; }

    static (string, ushort) ReadServer(string text) =>
        Uri.TryCreate($"udp://{text}", UriKind.Absolute, out Uri? address) && address.Host.Length > 0 && address.AbsolutePath is "" or "/"
            ? (address.Host.Trim('[', ']'), address.IsDefaultPort ? (ushort)GameConst.BattlePort : (ushort)address.Port)
            : throw new FormatException($"--join takes an address and a port, like 192.168.0.10:{GameConst.BattlePort}.");
}
