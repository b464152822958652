namespace LastCamp.ContentBuilder;

/// <summary>
/// What can be fitted to a gun. Sights stand on the rail at the origin, what belongs on the muzzle begins there and points to the front,
/// a grip hangs below.
/// </summary>
static partial class GearKinds
{
    const int Glass = 0x6FD3DE;

    static void Foot(Sketch s, float length)
    {
        Iron(s, Dark);
        Plate(s, 3.4f, 0.4f, -length / 2, 0, length / 2, 0, length / 2 - 0.8f, 1.8f, -length / 2 + 0.8f, 1.8f);
    }

    /// <summary>How high above the rail one looks through every sight.</summary>
    internal const float SightAxis = 4;

    static void DotSight(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Foot(s, 6.4f);
        Iron(s, Metal);
        Pipe(s, -3, 3.4f, SightAxis, 2.5f, 2.15f);
        s.Paint(Glass, 1, 0.5f);
        Pipe(s, 3.4f, 3.7f, SightAxis, 2.5f, 2.2f);
        Dot(s);
        if (s.Detail > 0)
            return;
        s.Paint(Orange, 0.3f);
        Bar(s, -0.9f, 0.9f, 6.3f, 7, 1.6f, 0.2f);
    }

    /// <summary>The bright point that hangs in the middle of the view.</summary>
    static void Dot(Sketch s)
    {
        s.Paint(Red, 0, 4);
        Rod(s, 2, 2.05f, SightAxis, 0.07f, sides: 6);
    }

    /// <summary>A wide frame to look through.</summary>
    static void FrameSight(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Foot(s, 8.4f);
        Iron(s, Metal);
        Bar(s, -4, 4, 1, 2, 5.4f, 0.3f);
        s.Mirrored(() => PlateAt(s, 2.8f, 0.6f, 0.1f, -2, 1.4f, 4, 1.4f, 3.6f, 6.6f, -1.2f, 6.6f));
        Bar(s, -1.4f, 3.7f, 6.2f, 7, 6.2f, 0.3f);
        s.Paint(Orange, 0.3f);
        Bar(s, -1.5f, -0.9f, 6.4f, 6.8f, 3, 0);
        Dot(s);
    }

    /// <summary>A tube with glass in its rims. The stronger, the longer and thicker in front.</summary>
    static void Scope(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        float zoom = r.Number("zoom", 4), half = 5 + zoom * 1.2f, y = SightAxis, front = 2.3f + zoom * 0.18f;
        Foot(s, half * 0.9f);
        Iron(s, r.Color("body", Metal));
        Pipe(s, -half + 2, half * 0.5f, y, 1.9f, 1.65f, 10);
        Pipe(s, half * 0.5f, half, y, front, 1.65f);
        Pipe(s, -half, -half + 3, y, 2.4f, 1.65f);
        if (s.Detail < 2)
        {
            foreach (float z in (ReadOnlySpan<float>)[-half * 0.35f, half * 0.2f])
                Bar(s, z, z + 1.6f, 1.2f, y - 1.7f, 3.6f, 0.3f);
        }
        s.Paint(Glass, 1, 0.7f);
        Pipe(s, half, half + 0.2f, y, front * 0.9f, 1.6f);
        Pipe(s, -half - 0.1f, -half, y, 2.1f, 1.65f);
        // A strong one fills the whole screen when one looks through it, so its glass may be closed.
        if (zoom > 2)
            Rod(s, half - 0.4f, half + 0.1f, y, 1.7f, sides: 10);
        if (s.Detail > 0)
            return;
        Iron(s, Dark);
        Pin(s, new V3(0, y + 1.7f, -0.4f), new V3(0, y + 3.2f, -0.4f), 1.2f, 7);
        Pin(s, new V3(1.7f, y, -0.4f), new V3(3.1f, y, -0.4f), 1.2f, 7);
        s.Paint(r.Color("accent", Orange), 0.3f);
        Pipe(s, half * 0.66f, half * 0.66f + 0.9f, y, front + 0.15f, front - 0.1f);
    }

    /// <summary>Vents that push the muzzle down.</summary>
    static void Brake(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Iron(s, Metal);
        Rod(s, -2.4f, 8, 0, 2.3f, 2.5f, 8);
        Iron(s, Dark);
        for (int i = 0; i < (s.Detail > 0 ? 1 : 3); i++)
            Bar(s, 0.6f + i * 2.4f, 1.8f + i * 2.4f, -1.1f, 1.1f, 5.2f, 0);
    }

    /// <summary>A longer end for the barrel: a silencer, or just more barrel.</summary>
    static void Tube(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        float length = r.Number("length", 18), radius = r.Number("radius", 2.5f);
        Iron(s, r.Color("body", Dark));
        Rod(s, -2, length, 0, radius, sides: 10);
        if (s.Detail > 1)
            return;
        Iron(s, Metal);
        Rod(s, -2.6f, 1, 0, radius + 0.3f, sides: 10);
        Rod(s, length - 1.4f, length + 0.3f, 0, radius + 0.2f, radius - 0.3f, 10);
        s.Paint(r.Color("accent", Orange), 0.3f);
        Rod(s, 2, 3, 0, radius + 0.15f, sides: 10);
    }

    static void Stock(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Furniture(s, r.Color("body", Tan));
        Plate(s, 4.4f, 1, -11, 1, -7, 0.6f, 1, 7, 10, 8, 10, 12, 3, 13.4f, -11, 13.6f);
        Iron(s, Metal);
        Rod(s, 8, 15, 10, 1.7f);
        s.Paint(Rubber);
        Bar(s, -12.8f, -10.6f, 0.4f, 14, 4.8f, 0.7f);
        s.Paint(Orange, 0.3f);
        Plate(s, 4.7f, 0.2f, -5, 9.4f, 1, 9.4f, 1, 11, -5, 11);
    }

    static void ForeGrip(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Iron(s, Dark);
        Bar(s, -3.4f, 3.4f, 8.8f, 10.6f, 3.4f, 0.4f);
        Furniture(s, r.Color("body", Dark));
        Turned(s, 8, 1.5f, 0, 1.9f, 0.8f, 1.7f, 3, 2, 5.6f, 1.7f, 8, 1.9f, 9.2f);
        s.Paint(Orange, 0.3f);
        if (s.Detail == 0)
            Turned(s, 8, 1.9f, 7.2f, 2.1f, 7.4f, 2.1f, 8, 1.9f, 8.2f);
    }

    /// <summary>A magazine, lying on its side.</summary>
    static void Magazine(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        float length = r.Number("length", 24);
        s.In(new V3(0, 0.02f, 0), new V3(0, 0, 90), () =>
        {
            Iron(s, Dark);
            Plate(s, 3.4f, 0.5f, -3.4f, -length / 2, 3.4f, -length / 2 + 1, 4.4f, 0, -2.4f, 0);
            Plate(s, 3.4f, 0.5f, -2.4f, 0, 4.4f, 0, 3.4f, length / 2, -3.4f, length / 2);
            s.Paint(r.Color("accent", Orange), 0.3f);
            Bar(s, -4, 4, -length / 2 - 0.9f, -length / 2 + 1.5f, 4, 0.4f);
            if (r.Truth("loop"))
            {
                // A loop to pull it out by
                s.Paint(Leather, 0.2f);
                Pin(s, new V3(0, -length / 2 - 0.6f, -2.4f), new V3(0, -length / 2 - 6, 0), 0.6f);
                Pin(s, new V3(0, -length / 2 - 0.6f, 2.4f), new V3(0, -length / 2 - 6, 0), 0.6f);
            }
            s.Paint(Brass, 0.7f);
            Pin(s, new V3(0, length / 2, -2.6f), new V3(0, length / 2 + 0.8f, 2), 0.8f);
        });
    }
}
