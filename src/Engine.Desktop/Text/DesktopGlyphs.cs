/*
 * Lays out text and supplies the pictures of its letters. Width and Place both go through Of,
 * which keeps finished shapes by sized font and text; on a miss, Make cuts the text into runs of
 * one face each and shapes them with HarfBuzz. Place then moves the letters onto the pixel grid
 * and fetches their pictures from the atlas. The shapers, fonts and shapes are unguarded caches,
 * so calls must not overlap.
 */
using System.Text;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace LastCamp.Engine.Desktop;

/// <summary>Shapes texts of all scripts and draws their letters.</summary>
public sealed class DesktopGlyphs : Glyphs, IDisposable
{
    const float NarrowWidth = 0.82f;
    const int MostShapes = 4000;
    const float Shifts = 4, LargeLetters = 32;

    /// <summary>Sizes go by these parts of a pixel, so that a window that is dragged larger does not make letters without end.</summary>
    const float SizeSteps = 4;

    readonly FontFaces faces = new();
    readonly GlyphAtlas atlas = new();
    readonly Dictionary<SKTypeface, SKShaper> shapers = [];
    readonly Dictionary<(SKTypeface, int, bool), SKFont> fonts = [];
    /// <summary>
    /// The outer key is the font object, so this relies on FontOf returning the same one for the
    /// same face, size and width.
    /// </summary>
    readonly Dictionary<SKFont, Dictionary<string, Shape>> shapes = [];
    int shapeCount;

    readonly record struct Letter(SKFont Font, ushort Glyph, V2 At);

    sealed record Shape(Letter[] Letters, float Width);

    public override Texture Page => atlas.Page;

    public override float Height(Font font, float pixels)
    {
        SKFontMetrics m = FontOf(faces.Of(font), pixels, font == Font.Display).Metrics;
        // Some faces state no height for capitals. Skia counts upward as negative, so the ascent
        // is negated.
        return m.CapHeight > 0 ? m.CapHeight : -m.Ascent;
    }

    public override float Width(ReadOnlySpan<char> text, Font font, float pixels) => text.IsEmpty ? 0 : Of(text, font, pixels).Width;

    public override void Place(ReadOnlySpan<char> text, Font font, float pixels, List<Glyph> into)
    {
        if (text.IsEmpty)
            return;
        foreach (Letter l in Of(text, font, pixels).Letters)
        {
            // Small letters are kept in several shifts between two pixels, or their gaps look uneven.
            float x = pixels < LargeLetters ? MathF.Round(l.At.X * Shifts) / Shifts : MathF.Round(l.At.X), whole = MathF.Floor(x);
            // The key holds only the shift within a pixel. At 10.6 a small letter goes to 10.5,
            // whole pixel 10 and shift 0.5; a large one goes to 11 with shift 0, so it needs a
            // single picture.
            GlyphAtlas.Entry e = atlas.Get(new GlyphAtlas.Key(l.Font, l.Glyph, x - whole));
            // An entry without a page has nothing to draw. Later letters keep their places, which
            // were fixed in shaping.
            if (e.Page is not null)
                into.Add(new Glyph(e.Page, new V2(whole, MathF.Round(l.At.Y)) + e.At, e.Size, e.From, e.To));
        }
    }

    Shape Of(ReadOnlySpan<char> text, Font font, float pixels)
    {
        SKFont sized = FontOf(faces.Of(font), pixels, font == Font.Display);
        // The lookup by span spares making a string when the shape is known.
        if (shapes.TryGetValue(sized, out Dictionary<string, Shape>? known) && known.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text, out Shape? shape))
            return shape;
        if (++shapeCount > MostShapes)
        {
            // The whole cache goes at once. The inner dictionary goes with it, so known must be
            // null or the new shape would be stored where nobody looks; the count restarts at 1
            // for that shape.
            shapes.Clear();
            (shapeCount, known) = (1, null);
        }
        string line = text.ToString();
        return (known ?? (shapes[sized] = []))[line] = Make(line, font, pixels);
    }

    Shape Make(string text, Font font, float pixels)
    {
        List<Letter> letters = [];
        float x = 0;
        int at = 0;
        while (at < text.Length)
        {
            int end = RunEnd(text, at, font, out SKTypeface face);
            SKFont sized = FontOf(face, pixels, font == Font.Display);
            if (!shapers.TryGetValue(face, out SKShaper? shaper))
                shapers[face] = shaper = new SKShaper(face);
            SKShaper.Result run = shaper.Shape(text[at..end], sized);
            // Points are relative to the run, so the width of the earlier runs is added. Skia's Y
            // grows downward and is turned to grow upward.
            for (int i = 0; i < run.Codepoints.Length; i++)
                letters.Add(new Letter(sized, (ushort)run.Codepoints[i], new V2(x + run.Points[i].X, -run.Points[i].Y)));
            x += run.Width;
            at = end;
        }
        return new Shape([.. letters], x);
    }

    /// <summary>The part of a text that one face can draw.</summary>
    int RunEnd(string text, int from, Font font, out SKTypeface face)
    {
        // At least one character is consumed, even for half a surrogate pair, which decodes as the
        // replacement character. This keeps the loop in Make moving.
        Rune.DecodeFromUtf16(text.AsSpan(from), out Rune first, out int used);
        face = faces.For(font, first.Value);
        int at = from + used;
        while (at < text.Length)
        {
            Rune.DecodeFromUtf16(text.AsSpan(at), out Rune next, out used);
            // A space stays in the run whatever face it would get, so words in a fallback script
            // are shaped together.
            if (next.Value != ' ' && !ReferenceEquals(faces.For(font, next.Value), face))
                break;
            at += used;
        }
        return at;
    }

    SKFont FontOf(SKTypeface face, float pixels, bool narrow)
    {
        // Sizes are rounded down to quarters: 17.3 gives 69 steps, which is 17.25. The minimum of
        // one step keeps a size of zero from reaching Skia.
        int steps = Math.Max(1, (int)(pixels * SizeSteps));
        var key = (face, steps, narrow);
        if (!fonts.TryGetValue(key, out SKFont? font))
        {
            font = new SKFont(face, steps / SizeSteps)
            {
                Subpixel = true,
                LinearMetrics = true,
                Edging = SKFontEdging.Antialias,
                Hinting = SKFontHinting.Slight,
                ForceAutoHinting = true,
                ScaleX = narrow ? NarrowWidth : 1,
            };
            fonts[key] = font;
        }
        return font;
    }

    /// <summary>
    /// Shapers and fonts go first, as they use the typefaces that faces holds.
    /// </summary>
    public void Dispose()
    {
        foreach (SKShaper s in shapers.Values)
            s.Dispose();
        foreach (SKFont f in fonts.Values)
            f.Dispose();
        faces.Dispose();
    }
}
