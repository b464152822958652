namespace LastCamp.Game.Render;

/// <summary>Tints the rim of the screen and leaves its middle free: hurt, healed, poisoned.</summary>
public sealed class ScreenEdges : Graphic
{
    /// <summary>An ellipse this much larger than the screen reaches its corners.</summary>
    const float Corners = 1.45f;

    /// <summary>The share of the screen's width and height that stays free.</summary>
    public float Free = 0.75f;

    /// <summary>In how many seconds it fades; 0 is never.</summary>
    public float Seconds;

    float shown;

    protected override void OnActivate()
    {
        base.OnActivate();
        shown = 1;
        Changed();
    }

    protected override void Tick()
    {
        if (Seconds <= 0 || shown <= 0)
            return;
        shown = MathF.Max(0, shown - Time.Delta / Seconds);
        Changed();
    }

    public override void Build(MeshSink sink)
    {
        if (shown <= 0)
            return;
        V2 half = Rect.Extent / 2;
        sink.Band(Rect.Corner + half, half * Free, half * Corners, Tint with { A = 0 }, Rgba.From(Color with { A = Color.A * shown }));
    }
}
