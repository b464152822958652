namespace LastCamp.Engine;

/// <summary>Opens films; only a program with a window can.</summary>
public sealed class Films
{
    /// <summary>Null for what is no film.</summary>
    public Func<byte[], IFilm?>? Open { get; set; }
}
