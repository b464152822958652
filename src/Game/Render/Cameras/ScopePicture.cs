namespace LastCamp.Game.Render;

/// <summary>
/// What one sees through a strong scope: the tube around a round glass, and the hairs. Their ticks stand at fixed angles, so they part as
/// the scope gets stronger. A weak sight on a rifle that hides behind this picture is a ring with a dot, and both eyes stay open.
/// </summary>
public sealed class ScopePicture : Graphic
{
    // In halves of the screen's height
    const float Glass = 0.9f, Shade = 0.74f, Rim = 0.925f, Posts = 0.52f, Gap = 0.025f, TickLength = 0.018f, LeastStep = 0.07f;

    const float OpenGlass = 0.27f, OpenRim = 0.3f, OpenDot = 8;

    const float TickDegrees = 0.75f, HairWidth = 2.5f, PostWidth = 9, DotRadius = 5.5f;

    static readonly Rgba Tube = Rgba.Hex(0x121C24), Metal = Rgba.Hex(0x39424A), Dot = Rgba.Hex(0xFF5A3C), Heart = Rgba.Hex(0xFFFAF0);

    float fieldOfView;

    protected override void LateTick()
    {
        if (CameraManager.Instance?.cam is not { } camera || MathF.Abs(camera.Fov - fieldOfView) < 0.01f)
            return;
        fieldOfView = camera.Fov;
        Changed();
    }

    public override void Build(MeshSink sink)
    {
        V2 half = Rect.Extent / 2, middle = Rect.Corner + half, unit = new(half.Y);
        bool isTube = CameraManager.Instance?.target?.charData.isMultiScope == true;
        sink.Band(middle, default, new V2(isTube ? DotRadius : OpenDot), isTube ? Heart : Dot, Dot);
        if (!isTube)
        {
            sink.Band(middle, unit * OpenGlass, unit * OpenRim, Metal, Tube);
            return;
        }
        sink.Band(middle, unit * Shade, unit * Glass, Tube with { A = 0 }, Tube with { A = 150 });
        sink.Band(middle, unit * (Glass - 0.004f), unit * Glass, Metal with { A = 0 }, Metal);
        sink.Band(middle, unit * Glass, unit * Rim, Metal, Tube);
        sink.Band(middle, unit * Rim, new V2(half.X + half.Y), Tube, Tube);
        float step = fieldOfView > 0 ? MathF.Tan(TickDegrees * SimMath.Radians) / MathF.Tan(fieldOfView / 2 * SimMath.Radians) : Posts;
        step *= MathF.Ceiling(LeastStep / step);
        foreach (V2 way in (ReadOnlySpan<V2>)[unit * V2.UnitX, unit * -V2.UnitX, unit * V2.UnitY, unit * -V2.UnitY])
            Hair(sink, middle, way, step);
    }

    static void Hair(MeshSink sink, V2 middle, V2 way, float step)
    {
        sink.Line([middle + way * Gap, middle + way * Posts], HairWidth, Tube);
        sink.Line([middle + way * Posts, middle + way * Glass], PostWidth, Tube);
        V2 tick = new V2(way.Y, way.X) * TickLength;
        for (float at = step; at < Posts; at += step)
            sink.Line([middle + way * at - tick, middle + way * at + tick], HairWidth, Tube);
    }
}
