using System.Text;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace LastCamp.Engine.Desktop;

/// <summary>Shapes texts of all scripts and draws their letters.</summary>
public sealed class DesktopGlyphs : Glyphs, IDisposable
{
    const float NarrowWidth = 0.82f;
    const int MostShapes = 4000;

    readonly FontFaces faces = new();
    readonly GlyphAtlas atlas = new();
    readonly Dictionary<SKTypeface, SKShaper> shapers = [];
    readonly Dictionary<(SKTypeface, int, bool), SKFont> fonts = [];
    readonly Dictionary<ShapeKey, Shape> shapes = [];

    readonly record struct ShapeKey(string Text, Font Font, int Pixels64);

    readonly record struct Letter(SKTypeface Face, SKFont Font, ushort Glyph, V2 At);

    sealed record Shape(Letter[] Letters, float Width);

    public override (float Rise, float Fall) Height(Font font, float pixels)
    {
        SKFontMetrics m = FontOf(faces.Of(font), pixels, font == Font.Display).Metrics;
        return (m.CapHeight > 0 ? m.CapHeight : -m.Ascent, 0);
    }

    public override float Width(ReadOnlySpan<char> text, Font font, float pixels) => text.IsEmpty ? 0 : Of(text, font, pixels).Width;

    public override void Place(ReadOnlySpan<char> text, Font font, float pixels, List<Glyph> into)
    {
        if (text.IsEmpty)
            return;
        foreach (Letter l in Of(text, font, pixels).Letters)
        {
            GlyphAtlas.Entry e = atlas.Get(new GlyphAtlas.Key(l.Face, l.Glyph, (int)(pixels * 64), font == Font.Display), l.Font);
            if (e.Page is not null)
                into.Add(new Glyph(e.Page, new V2(MathF.Round(l.At.X), MathF.Round(l.At.Y)) + e.At, e.Size, e.From, e.To, Coloured: false));
        }
    }

    Shape Of(ReadOnlySpan<char> text, Font font, float pixels)
    {
        var key = new ShapeKey(text.ToString(), font, (int)(pixels * 64));
        if (shapes.TryGetValue(key, out Shape? known))
            return known;
        if (shapes.Count >= MostShapes)
            shapes.Clear();
        return shapes[key] = Make(key.Text, font, pixels);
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
            for (int i = 0; i < run.Codepoints.Length; i++)
                letters.Add(new Letter(face, sized, (ushort)run.Codepoints[i], new V2(x + run.Points[i].X, -run.Points[i].Y)));
            x += run.Width;
            at = end;
        }
        return new Shape([.. letters], x);
    }

    /// <summary>The part of a text that one face can draw.</summary>
    int RunEnd(string text, int from, Font font, out SKTypeface face)
    {
        Rune.DecodeFromUtf16(text.AsSpan(from), out Rune first, out int used);
        face = faces.For(font, first.Value);
        int at = from + used;
        while (at < text.Length)
        {
            Rune.DecodeFromUtf16(text.AsSpan(at), out Rune next, out used);
            if (next.Value != ' ' && !ReferenceEquals(faces.For(font, next.Value), face))
                break;
            at += used;
        }
        return at;
    }

    SKFont FontOf(SKTypeface face, float pixels, bool narrow)
    {
        var key = (face, (int)(pixels * 64), narrow);
        if (!fonts.TryGetValue(key, out SKFont? font))
        {
            font = new SKFont(face, pixels) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, ScaleX = narrow ? NarrowWidth : 1 };
            fonts[key] = font;
        }
        return font;
    }

    public void Dispose()
    {
        foreach (SKShaper s in shapers.Values)
            s.Dispose();
        foreach (SKFont f in fonts.Values)
            f.Dispose();
        faces.Dispose();
    }
}
