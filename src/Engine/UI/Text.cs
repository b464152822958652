namespace LastCamp.Engine;

/// <summary>A text in a rectangle. One that is too long wraps if it may, and what still does not fit gets smaller, down to three quarters.</summary>
public class Text : Graphic
{
    const int RimCopies = 8;

    /// <summary>The share of its room that a line leaves free when it is cut: in a window of another size its letters may be wider.</summary>
    const float Spare = 0.01f;

    readonly TextLayout layout = new();
    string? capitals;

    public string Value
    {
        get;
        set
        {
            if (field == (value ?? ""))
                return;
            Set(ref field, value ?? "");
            capitals = null;
            // A row of an icon and its text stays in the middle.
            if (Node is { Parent: { } row } && !Gone(row))
                row.Get<LayoutGroup>()?.Ask();
        }
    } = "";

    public Font Font
    {
        get;
        set => Set(ref field, value);
    }

    public float Size
    {
        get;
        set => Set(ref field, value);
    } = 28;

    public Align Align
    {
        get;
        set => Set(ref field, value);
    } = Align.Left;

    public bool Wrap
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Too long texts shrink to this share of their size, but never below 24 units.</summary>
    public float Shrink
    {
        get;
        set => Set(ref field, value);
    } = 0.75f;

    /// <summary>A soft dark copy behind the letters, so that they read on any ground; 0 is none.</summary>
    public float Shade
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The shade runs all around the letters: for texts that stand in the world.</summary>
    public bool Rimmed
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Letters are drawn as capitals.</summary>
    public bool Capitals
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The room the text would like, without wrapping.</summary>
    public V2 Preferred
    {
        get
        {
            layout.Measure(Shown, Font, Size, Scale);
            return layout.Extent;
        }
    }

    /// <summary>Even at its smallest the text is wider than its rectangle, or has more lines than fit.</summary>
    public bool Overflows => Exceeds(1);

    internal override bool StandsOnPixels => true;

    string Shown => Capitals ? capitals ??= Value.ToUpperInvariant() : Value;
    float Scale => Canvas?.Scale ?? 1;

    /// <summary>How wide a line would be in this font and size.</summary>
    public float WidthOf(ReadOnlySpan<char> line) => TextLayout.WidthOf(line, Font, Size, Scale);

    /// <summary>Writes as much of a text as the rectangle holds even at its smallest size, and "…" for the rest.</summary>
    public void WriteCut(string text)
    {
        Value = text;
        // Only a settled layout knows how much room there is.
        UI.Rebuild(Rect);
        if (!Overflows)
            return;
        int fits = 1, tooLong = text.Length;
        while (tooLong - fits > 1)
        {
            int middle = (fits + tooLong) / 2;
            Value = Start(text, middle);
            if (Exceeds(Wrap ? 1 : -Spare * Rect.Extent.X))
                tooLong = middle;
            else
                fits = middle;
        }
        Value = Start(text, fits);
    }

    bool Exceeds(float tolerance)
    {
        layout.Fit(Shown, Font, Size, Scale, Rect.Extent, Wrap, Shrink);
        return layout.Extent.X > Rect.Extent.X + tolerance || (layout.Lines > 1 && layout.Extent.Y > Rect.Extent.Y + 1);
    }

    public override void Build(MeshSink sink)
    {
        if (Value.Length == 0)
            return;
        layout.Fit(Shown, Font, Size, Scale, Rect.Extent, Wrap, Shrink);
        V2 corner = Rect.Corner;
        if (Shade > 0)
        {
            Rgba dark = new(10, 14, 18, (byte)(Color.A * Shade * 255));
            float away = MathF.Max(1 / Scale, layout.Size * 0.06f);
            for (int i = 0; i < (Rimmed ? RimCopies : 1); i++)
            {
                float angle = 2 * MathF.PI * i / RimCopies;
                layout.Build(sink, corner - new V2(SimMath.Sin(angle), SimMath.Cos(angle)) * away, Rect.Extent, Align, dark);
            }
        }
        layout.Build(sink, corner, Rect.Extent, Align, Tint);
    }

    static string Start(string text, int length) => text[..(char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)].TrimEnd() + "…";
}
