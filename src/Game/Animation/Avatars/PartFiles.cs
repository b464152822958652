namespace LastCamp.Game.Animation;

/// <summary>The file names of body parts, each put together once: every new life asks for six.</summary>
sealed class PartFiles
{
    readonly Dictionary<(string, string), string> known = [];

    internal string Name(string skeleton, string part)
    {
        if (!known.TryGetValue((skeleton, part), out string? name))
            known[(skeleton, part)] = name = $"{skeleton}_{part}";
        return name;
    }
}
