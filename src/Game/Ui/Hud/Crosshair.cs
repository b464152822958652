namespace LastCamp.Game.Ui;

/// <summary>Four lines around the aim that part as shots spread, a dot, and the slanted marks of a hit.</summary>
[AutoRegistLua]
public sealed class Crosshair : Graphic
{
    const float LineLength = 14, LineWidth = 4, RimWidth = 8, MarkFrom = 22, MarkTo = 34;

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

    /// <summary>Lines and dot; a sight has its own.</summary>
    public bool Lines
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Changed();
        }
    } = true;

    public override void Build(MeshSink sink)
    {
        var rim = new Rgba(18, 28, 36, 128);
        if (Lines)
        {
            Cross(sink, RimWidth, rim);
            Cross(sink, LineWidth, Tint);
            Line(sink, new V2(-2, 0), new V2(2, 0), LineWidth, Tint);
        }
        if (Mark <= 0)
            return;
        Slanted(sink, RimWidth, rim with { A = (byte)(rim.A * Mark) });
        Slanted(sink, LineWidth + 1, Rgba.From(MarkColor with { A = Mark }));
    }

    void Cross(MeshSink sink, float width, Rgba color)
    {
        float to = Spread + LineLength;
        Line(sink, new V2(Spread, 0), new V2(to, 0), width, color);
        Line(sink, new V2(-Spread, 0), new V2(-to, 0), width, color);
        Line(sink, new V2(0, Spread), new V2(0, to), width, color);
        Line(sink, new V2(0, -Spread), new V2(0, -to), width, color);
    }

    static void Slanted(MeshSink sink, float width, Rgba color)
    {
        Line(sink, new V2(MarkFrom, MarkFrom), new V2(MarkTo, MarkTo), width, color);
        Line(sink, new V2(-MarkFrom, MarkFrom), new V2(-MarkTo, MarkTo), width, color);
        Line(sink, new V2(MarkFrom, -MarkFrom), new V2(MarkTo, -MarkTo), width, color);
        Line(sink, new V2(-MarkFrom, -MarkFrom), new V2(-MarkTo, -MarkTo), width, color);
    }

    static void Line(MeshSink sink, V2 from, V2 to, float width, Rgba color) => sink.Line([from, to], width, color);

    void Set(ref float field, float value)
    {
        if (field == value)
            return;
        field = value;
        Changed();
    }
}
