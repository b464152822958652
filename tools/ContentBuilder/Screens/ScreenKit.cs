namespace LastCamp.ContentBuilder;

/// <summary>What all screens share: named colours and kinds of elements. A kind names components, their settings and parts of its own.</summary>
sealed class ScreenKit
{
    internal const string File = "assets/View/_kit.screen";

    readonly Dictionary<string, float[]> colours = [];
    readonly Dictionary<string, ScreenLine> kinds = [];

    internal static ScreenKit Read(Workbench bench)
    {
        var kit = new ScreenKit();
        foreach (ScreenLine line in ScreenLine.Read(bench.Text(File), File))
        {
            if (line.Words is ["colour", var name, var hex])
                kit.colours[name] = Hex(hex);
            else if (line.Words is ["kind", var kind, ..])
                kit.kinds[kind] = line;
            else
                bench.Error(line.At, "a line of the kit begins with 'colour' or 'kind'");
        }
        return kit;
    }

    internal ScreenLine? Kind(string name) => kinds.GetValueOrDefault(name);

    /// <summary>The colours for the scripts: <c>Colour.Gold</c>.</summary>
    internal string ColoursAsScript() =>
        $"Colour = {{\n{string.Concat(colours.Select(c => FormattableString.Invariant($"{c.Key}={{r={c.Value[0]},g={c.Value[1]},b={c.Value[2]},a=1}},\n")))}}}\n";

    /// <summary>A colour such as "Ink", "Ink/74" with its opacity in percent, or "#FFC45C"; null for none.</summary>
    internal float[]? Colour(string text)
    {
        string[] parts = text.Split('/');
        float[]? known = parts[0].StartsWith('#') ? Hex(parts[0][1..]) : colours.GetValueOrDefault(parts[0]);
        if (known is null || parts.Length == 1)
            return known;
        return float.TryParse(parts[1], System.Globalization.CultureInfo.InvariantCulture, out float percent) ? [known[0], known[1], known[2], percent / 100] : null;
    }

    static float[] Hex(string hex)
    {
        uint rgb = Convert.ToUInt32(hex, 16);
        return [(rgb >> 16 & 255) / 255f, (rgb >> 8 & 255) / 255f, (rgb & 255) / 255f, 1];
    }
}
