using System.Globalization;

namespace LastCamp.Client;

/// <summary>What was written behind the program's name.</summary>
sealed class StartOptions(string[] args)
{
    public bool Watch => Array.IndexOf(args, "--watch") >= 0;

    /// <summary>Prints how long each stage of drawing takes.</summary>
    public bool Measure => Array.IndexOf(args, "--measure") >= 0;

    /// <summary>The tier of quality, from 0; below it the stored one, or what fits the device.</summary>
    public int Tier => Number("tier", -1);

    /// <summary>Frames of equal length, so many a second; 0 follows the clock.</summary>
    public int Rate => Number("fps", 0);

    public (int Width, int Height) Size
    {
        get
        {
            string[] parts = Text("size", "1280x720").Split('x');
            return parts.Length == 2 && int.TryParse(parts[0], out int w) && int.TryParse(parts[1], out int h) && w > 0 && h > 0 ? (w, h) : (1280, 720);
        }
    }

    /// <summary>The seconds of the battle whose pictures are stored. With some, nothing else is drawn.</summary>
    public List<int> Shots =>
        [.. Text("shot", "").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(s => int.TryParse(s, out int at) ? at : -1).Where(static s => s >= 0).Order()];

    public int Number(string name, int usual) =>
        int.TryParse(Text(name, ""), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : usual;

    public string Text(string name, string usual)
    {
        int at = Array.IndexOf(args, "--" + name);
        return at >= 0 && at + 1 < args.Length ? args[at + 1] : usual;
    }
}
