namespace LastCamp.ContentBuilder;

/// <summary>How a sound is made: layers that are added up, then effects on the sum. Times are in milliseconds.</summary>
sealed record SoundRecipe
{
    internal required string Name { get; init; }
    internal double Length { get; init; }

    /// <summary>The loudest 400 ms in LUFS, and the ceiling of its peaks in dB.</summary>
    internal double Level { get; init; }
    internal double Peak { get; init; }

    internal bool Loop { get; init; }
    internal int Channels { get; init; }
    internal int Versions { get; init; }

    /// <summary>The whole is repeated so often, this far apart: bursts of shots.</summary>
    internal int Shots { get; init; }
    internal double Gap { get; init; }

    /// <summary>How far versions differ in pitch, in octaves.</summary>
    internal double Pitch { get; init; }

    internal required string[] Layers { get; init; }
    internal required string[] Bus { get; init; }
    internal required Track[] Tracks { get; init; }

    /// <summary>The length of a beat of the tracks.</summary>
    internal double Beat { get; init; }
}

/// <summary>An instrument, which is a layer with "{f}" and "{len}" left open, and its notes.</summary>
sealed record Track(string Play, string Notes, double Gain, double Pan);
