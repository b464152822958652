/*
 * Fit tries the full size on unbroken lines, then wrapping, then a smaller size, and each attempt
 * is a Break that fills the line list and Extent anew. Lines are ranges within the text, not
 * copies. Build places letters from the text, font, size and lines that the last Measure or Fit
 * left behind, so one of them must come first. Sizes and widths are in canvas units; scale turns
 * them into pixels for the source of letters.
 */
namespace LastCamp.Engine;

/// <summary>Breaks a text into lines, finds the size at which it fits, and places its letters.</summary>
sealed class TextLayout
{
    const float LineStep = 1.22f, SmallestSize = 24;

    /// <summary>Without a source of letters, each is taken to be this share of its size wide.</summary>
    const float GuessedWidth = 0.55f;

    const char FirstEasternLetter = '\u2E80';

    readonly List<(int From, int Length, float Width)> lines = [];
    readonly List<Glyph> glyphs = [];
    string text = "";
    Font font;
    float scale = 1;
    bool cutsWords;

    /// <summary>The size really used, in canvas units.</summary>
    internal float Size { get; private set; }

    internal V2 Extent { get; private set; }
    internal int Lines => lines.Count;

    /// <summary>The width of one line, in canvas units.</summary>
    internal static float WidthOf(ReadOnlySpan<char> line, Font font, float size, float scale) =>
        Peer.Current.Find<Glyphs>() is { } source ? source.Width(line, font, size * scale) / scale : line.Length * size * GuessedWidth;

    internal void Measure(string value, Font face, float size, float pixelsPerUnit)
    {
        (text, font, Size, scale) = (value, face, size, pixelsPerUnit);
        Break(float.PositiveInfinity);
    }

    internal void Fit(string value, Font face, float size, float pixelsPerUnit, V2 room, bool wrap, float shrink)
    {
        Measure(value, face, size, pixelsPerUnit);
        // Half a unit of excess is let through. A rectangle without width gives nothing to fit
        // into, so the text keeps its size.
        if (Extent.X <= room.X + 0.5f || room.X <= 0)
            return;
        if (wrap)
        {
            Break(room.X);
            // Wrapping at full size counts only if the height suffices and no word had to be cut;
            // otherwise smaller letters are tried.
            if (Extent.Y <= room.Y + 0.5f && !cutsWords)
                return;
        }
        // Size 28 with a shrink of 0.75 would give 21 but stops at 24, while a text of size 20
        // stays at 20. An unwrapped line of 280 units in a room of 265 gets 28 * 265 / 280 = 26.5,
        // so 26. The result may still be too big, which callers see from Extent.
        float least = MathF.Min(size, MathF.Max(size * shrink, SmallestSize));
        // Whole units: every size costs a set of letters.
        Size = wrap ? least : MathF.Max(least, MathF.Floor(size * room.X / Extent.X));
        Break(wrap ? room.X : float.PositiveInfinity);
    }

    internal void Build(MeshSink sink, V2 corner, V2 room, Align align, Rgba color)
    {
        if (Peer.Current.Find<Glyphs>() is not { } source)
            return;
        float pixels = Size * scale;
        float rise = source.Height(font, pixels);
        int column = (int)align % 3, row = (int)align / 3;
        float top = row == 0 ? room.Y : row == 1 ? (room.Y + Extent.Y) / 2 : Extent.Y;
        // The letters' height is centred in the line's step. At size 20, scale 1, top 40 and rise
        // 14 the step is 24.4, so 5.2 stays free above and below and the foot is at 20.8.
        float foot = (top - (Size * LineStep - rise / scale) / 2) * scale - rise;
        foreach ((int from, int length, float width) in lines)
        {
            float left = column == 0 ? 0 : column == 1 ? (room.X - width) / 2 : room.X - width;
            // Letters stand on whole pixels, or they blur.
            V2 start = new(MathF.Round((corner.X + left) * scale), MathF.Round(corner.Y * scale + foot));
            glyphs.Clear();
            source.Place(text.AsSpan(from, length), font, pixels, glyphs);
            foreach (Glyph g in glyphs)
            {
                sink.Use(g.Picture);
                V2 min = (start + g.At) / scale;
                sink.Quad(min, min + g.Size / scale, g.From, g.To, color);
            }
            // The foot itself stays unrounded, so rounding errors don't add up from line to line.
            foot -= Size * LineStep * scale;
        }
    }

    void Break(float room)
    {
        lines.Clear();
        cutsWords = false;
        float widest = 0;
        int at = 0;
        // The end itself counts as a start, so an empty text has one empty line and "a\n" has two.
        while (at <= text.Length)
        {
            int end = text.IndexOf('\n', at);
            if (end < 0)
                end = text.Length;
            BreakLine(at, end, room);
            at = end + 1;
        }
        foreach ((_, _, float width) in lines)
            widest = MathF.Max(widest, width);
        Extent = new V2(widest, lines.Count * Size * LineStep);
    }

    void BreakLine(int at, int end, float room)
    {
        while (true)
        {
            float whole = Width(at, end);
            // A single character stands even if it is too wide, since it can't be cut further.
            if (whole <= room || end - at <= 1)
            {
                lines.Add((at, end - at, whole));
                return;
            }
            int fits = at;
            for (int i = at + 1; i <= end; i++)
            {
                // A number keeps its sign, and scripts without spaces may break after any of their letters.
                bool mayBreak = i == end || (text[i] == ' ' && (i + 1 == end || text[i + 1] != '%')) || (text[i - 1] >= FirstEasternLetter && !char.IsHighSurrogate(text[i - 1]));
                if (!mayBreak)
                    continue;
                if (Width(at, i) > room)
                    break;
                fits = i;
            }
            // Stays set for the whole text once any line had no fitting place to break, and so
            // makes Fit shrink the letters.
            cutsWords |= fits == at;
            int cut = fits > at ? fits : LongestPart(at, end, room);
            lines.Add((at, cut - at, Width(at, cut)));
            at = cut;
            while (at < end && text[at] == ' ')
                at++;
            if (at >= end)
                return;
        }
    }

    int LongestPart(int at, int end, float room)
    {
        // Takes at least one character, whatever the room, so that BreakLine moves on each time.
        int cut = at + 1;
        while (cut < end && Width(at, cut + 1) <= room)
            cut++;
        return cut;
    }

    float Width(int from, int to) => WidthOf(text.AsSpan(from, to - from), font, Size, scale);
}
