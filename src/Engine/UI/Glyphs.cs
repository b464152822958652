namespace LastCamp.Engine;

/// <summary>Measures and draws letters; the desktop program brings one. Without it texts have a guessed size and are not seen.</summary>
public abstract class Glyphs
{
    /// <summary>The picture that holds most letters. Its first point is white.</summary>
    public abstract Texture Page { get; }

    /// <summary>How far capitals rise above their foot, in pixels.</summary>
    public abstract float Height(Font font, float pixels);

    public abstract float Width(ReadOnlySpan<char> text, Font font, float pixels);

    /// <summary>Adds the letters of one line.</summary>
    public abstract void Place(ReadOnlySpan<char> text, Font font, float pixels, List<Glyph> into);
}
