namespace LastCamp.Engine;

/// <summary>The picture of a letter and where it stands, in pixels from the start of its line's foot.</summary>
public readonly record struct Glyph(Texture Picture, V2 At, V2 Size, V2 From, V2 To, bool Coloured);

/// <summary>Measures and draws letters; the desktop program brings one. Without it texts have a guessed size and are not seen.</summary>
public abstract class Glyphs
{
    /// <summary>How far letters of a font rise above and fall below their foot, in pixels.</summary>
    public abstract (float Rise, float Fall) Height(Font font, float pixels);

    public abstract float Width(ReadOnlySpan<char> text, Font font, float pixels);

    /// <summary>Adds the letters of one line.</summary>
    public abstract void Place(ReadOnlySpan<char> text, Font font, float pixels, List<Glyph> into);
}
