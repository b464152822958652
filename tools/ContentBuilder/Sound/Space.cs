namespace LastCamp.ContentBuilder;

/// <summary>A place that throws sound back.</summary>
/// <param name="First">Milliseconds until the first reflections.</param>
/// <param name="Seconds">Until they have fallen by 60 dB.</param>
/// <param name="Bright">Their highest frequencies at the start, and <paramref name="Dark"/> at the end.</param>
/// <param name="Density">Reflections a second.</param>
/// <param name="Echoes">Single ones that stand out.</param>
sealed record Space(double First, double Seconds, double Bright, double Dark, double Density, (double Ms, double Strength)[] Echoes)
{
    internal static Space Of(string name) => name switch
    {
        "near" => new(2, 0.09, 6000, 2500, 900, []),
        "room" => new(4, 0.4, 6000, 2200, 2500, [(11, 0.5), (17, 0.4)]),
        "hall" => new(18, 1.9, 6000, 1500, 3000, [(23, 0.4), (37, 0.3)]),
        "field" => new(9, 1.3, 3800, 420, 2200, [(14, 0.45), (61, 0.3), (118, 0.22)]),
        "town" => new(12, 1.5, 4500, 700, 2600, [(31, 0.6), (74, 0.45), (133, 0.3)]),
        "far" => new(30, 2.4, 1500, 220, 2200, [(90, 0.6), (210, 0.45), (370, 0.3)]),
        _ => throw new FormatException($"There is no place '{name}'"),
    };
}
