namespace LastCamp.Game.Ui;

/// <summary>Four lines around the aim that part as shots spread, a dot, and the slanted marks of a hit.</summary>
[AutoRegistLua]
public sealed class Crosshair : Graphic
{
    const float LineLength = 17, LineWidth = 6, RimWidth = 13, MarkFrom = 20, MarkTo = 36, Strikes = 16;

    static readonly Rgba Bar = Rgba.Hex(0xFF5A3C);

    /// <summary>How far the lines begin from the middle.</summary>
    public float Spread
    {
        get;
        // Quarters of a unit are all that is seen.
        set => Set(ref field, MathF.Round(value * 4) / 4);
    } = 15;

    /// <summary>How clearly the marks of a hit stand there, from 0 to 1.</summary>
    public float Mark
    {
        get;
        set => Set(ref field, SimMath.Clamp01(value));
    }

    public Color MarkColor { get; set; } = Color.White;

    /// <summary>How far the marks still are from their place: they strike inwards, from 1 to 0.</summary>
    public float Blow
    {
        get;
        set => Set(ref field, SimMath.Clamp01(value));
    }

    /// <summary>Heads and kills get broader marks.</summary>
    public bool Strong { get; set; }

    /// <summary>A wall is in the gun's way: no shot will leave.</summary>
    public bool Barred
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Only a gun that is ready has lines.</summary>
    public bool Lines
    {
        get;
        set => Set(ref field, value);
    } = true;

    /// <summary>A sight has a dot of its own.</summary>
    public bool Dot
    {
        get;
        set => Set(ref field, value);
    } = true;

    public override void Build(MeshSink sink)
    {
        var rim = new Rgba(18, 28, 36, 255);
        if (Barred)
        {
            Spokes(sink, new V2(1, 1), 0, 21, RimWidth + 3, rim);
            Spokes(sink, new V2(1, 1), 0, 18, LineWidth + 3, Bar);
            return;
        }
        Cross(sink, RimWidth, rim);
        Cross(sink, LineWidth, Tint);
        if (Mark <= 0)
            return;
        float broad = Strong ? 4 : 1;
        Slanted(sink, RimWidth + broad, rim with { A = (byte)(rim.A * Mark) });
        Slanted(sink, LineWidth + broad, Rgba.From(MarkColor with { A = Mark }));
    }

    void Cross(MeshSink sink, float width, Rgba color)
    {
        // The rim also runs around the ends.
        float beyond = (width - LineWidth) / 2;
        if (Lines)
            Spokes(sink, new V2(1, 0), Spread - beyond, Spread + LineLength + beyond, width, color);
        if (Dot)
            Line(sink, new V2(-width / 2, 0), new V2(width / 2, 0), width, color);
    }

    void Slanted(MeshSink sink, float width, Rgba color) =>
        Spokes(sink, new V2(1, 1), MarkFrom + Blow * Strikes, MarkTo + Blow * Strikes * 1.5f + (Strong ? 6 : 0), width, color);

    static void Spokes(MeshSink sink, V2 way, float from, float to, float width, Rgba color)
    {
        for (int i = 0; i < 4; i++, way = new V2(-way.Y, way.X))
            Line(sink, way * from, way * to, width, color);
    }

    static void Line(MeshSink sink, V2 from, V2 to, float width, Rgba color) => sink.Line([from, to], width, color);
}
