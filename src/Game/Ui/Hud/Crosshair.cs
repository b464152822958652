namespace LastCamp.Game.Ui;

/// <summary>Four lines around the aim that part as shots spread, a dot, and the slanted marks of a hit.</summary>
[AutoRegistLua]
public sealed class Crosshair : Graphic
{
    const float LineLength = 17, LineWidth = 6, RimWidth = 13, MarkFrom = 20, MarkTo = 36;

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
        Cross(sink, RimWidth, rim);
        Cross(sink, LineWidth, Tint);
        if (Mark <= 0)
            return;
        Slanted(sink, RimWidth + 1, rim with { A = (byte)(rim.A * Mark) });
        Slanted(sink, LineWidth + 1, Rgba.From(MarkColor with { A = Mark }));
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

    static void Slanted(MeshSink sink, float width, Rgba color) => Spokes(sink, new V2(1, 1), MarkFrom, MarkTo, width, color);

    static void Spokes(MeshSink sink, V2 way, float from, float to, float width, Rgba color)
    {
        for (int i = 0; i < 4; i++, way = new V2(-way.Y, way.X))
            Line(sink, way * from, way * to, width, color);
    }

    static void Line(MeshSink sink, V2 from, V2 to, float width, Rgba color) => sink.Line([from, to], width, color);
}
