namespace LastCamp.Game.Ui;

/// <summary>A piece of a ring along the inner edge of its rectangle: progress, or the side from which a shot came.</summary>
[AutoRegistLua]
public sealed class Arc : Graphic
{
    const int MostPoints = 64;

    /// <summary>Degrees clockwise from the top at which it begins.</summary>
    public float From
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Its length in degrees.</summary>
    public float Sweep
    {
        get;
        set => Set(ref field, Math.Clamp(value, 0, 360));
    } = 360;

    public float Width
    {
        get;
        set => Set(ref field, value);
    } = 12;

    public override void Build(MeshSink sink)
    {
        if (Sweep < 0.5f)
            return;
        V2 half = Rect.Extent / 2, middle = Rect.Corner + half;
        float radius = MathF.Min(half.X, half.Y) - Width / 2;
        bool closed = Sweep >= 360;
        int pieces = Math.Clamp((int)(Sweep / 6) + 1, 2, MostPoints - 1), points = closed ? pieces : pieces + 1;
        Span<V2> line = stackalloc V2[MostPoints];
        for (int i = 0; i < points; i++)
        {
            float angle = (From + Sweep * i / pieces) * SimMath.Radians;
            line[i] = middle + new V2(SimMath.Sin(angle), SimMath.Cos(angle)) * radius;
        }
        sink.Line(line[..points], Width, Tint, closed);
    }
}
