namespace LastCamp.ContentBuilder;

/// <summary>
/// What can be fitted to a gun. Sights stand on the rail at the origin, what belongs on the muzzle begins there and points to the front,
/// a grip hangs below.
/// </summary>
static partial class GearKinds
{
    const int Glass = 0x6FD3DE, Reticle = 0xD00400;

    static void Foot(Sketch s, float length)
    {
        s.Paint(Dark);
        Plate(s, 3.4f, 0.4f, -length / 2, 0, length / 2, 0, length / 2 - 1.2f, SightAxis - 2.5f, -length / 2 + 1.2f, SightAxis - 2.5f);
    }

    /// <summary>How high above the rail one looks through every sight.</summary>
    internal const float SightAxis = 5.5f;

    static void DotSight(Gear g, Recipe r)
    {
        float radius = r.Number("radius", 3), rim = r.Number("rim", 0.3f), length = r.Number("length", 4), ring = r.Number("ring", 0);
        int sides = (int)r.Number("sides", 16), accent = r.Color("accent", Orange);
        Sketch s = g.Body;
        Foot(s, 6.4f);
        Furniture(s, r.Color("body", Dark));
        Pipe(s, 2.4f - length, 2.4f, SightAxis, radius, radius - rim, sides);
        s.Paint(Glass, 1, 0.3f);
        Pipe(s, 2.4f, 2.7f, SightAxis, radius, radius - rim - 0.08f, sides);
        Dot(s, r.Number("dot", 0.26f));
        if (s.Detail > 0)
            return;
        s.Paint(Reticle, 0, 0.5f);
        if (ring > 0)
            Pipe(s, 2, 2.02f, SightAxis, ring, ring - 0.1f, 20);
        s.Paint(accent, 0.3f);
        Bar(s, -0.9f, 1.3f, SightAxis + radius - 0.1f, SightAxis + radius + 0.5f, 1.8f, 0.2f);
        Bar(s, -3, -2.2f, 0.8f, 1.6f, 2.2f, 0.1f);
    }

    /// <summary>The bright point that hangs in the middle of the view; its heart is white, or it would be lost on a red jacket.</summary>
    static void Dot(Sketch s, float radius)
    {
        s.Paint(Cream, 0, 2);
        Bar(s, 2, 2.05f, SightAxis - radius * 0.7f, SightAxis + radius * 0.7f, radius * 1.4f, 0);
        s.Paint(Reticle, 0, 0.5f);
        Pipe(s, 1.9f, 1.95f, SightAxis, radius * 1.7f, radius * 0.7f, 8);
    }

    /// <summary>A wide frame to look through, with a ring around its dot.</summary>
    static void FrameSight(Gear g, Recipe r)
    {
        const float Low = SightAxis - 2.5f, High = SightAxis + 2.7f;
        Sketch s = g.Body;
        Foot(s, 8.4f);
        Furniture(s, Dark);
        Bar(s, -3, 4, Low - 0.8f, Low, 7.4f, 0.3f);
        s.Mirrored(() => PlateAt(s, 3.6f, 0.4f, 0.1f, -2, Low - 0.4f, 4, Low - 0.4f, 3.4f, High, 0.4f, High));
        Bar(s, 0.3f, 3.5f, High - 0.1f, High + 0.4f, 7.6f, 0.15f);
        s.Paint(Orange, 0.3f);
        s.Mirrored(() => Bar(s, -3.2f, -2.8f, Low - 0.65f, Low - 0.15f, 1.4f, 0, 2.2f));
        Dot(s, 0.21f);
        if (s.Detail == 0)
            Pipe(s, 2, 2.02f, SightAxis, 0.85f, 0.76f, 20);
    }

    /// <summary>A short, wide tube that one really looks through, with hairs that point at its dot.</summary>
    static void PrismSight(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Foot(s, 7);
        s.Paint(Dark);
        Pipe(s, -3, 4, SightAxis, 3.25f, 3, 20);
        s.Paint(Orange, 0.2f);
        Pipe(s, 3, 4.2f, SightAxis, 3.5f, 2.95f, 20);
        Dot(s, 0.15f);
        if (s.Detail > 0)
            return;
        s.Paint(Dark);
        Pin(s, new V3(0, SightAxis + 3.1f, 0), new V3(0, SightAxis + 4.2f, 0), 1.1f, 7);
        s.Mirrored(() => Bar(s, 2, 2.05f, SightAxis - 0.03f, SightAxis + 0.03f, 2.4f, 0, 1.8f));
        Bar(s, 2, 2.05f, SightAxis - 3, SightAxis - 0.6f, 0.06f, 0);
    }

    /// <summary>A tube with glass in its rims. The stronger, the longer and thicker in front. Its picture fills the screen, so its glass may be closed.</summary>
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
        Lens(s, half + 0.1f, y, 1.7f);
        if (s.Detail > 0)
            return;
        Iron(s, Dark);
        Pin(s, new V3(0, y + 1.7f, -0.4f), new V3(0, y + 3.2f, -0.4f), 1.2f, 7);
        Pin(s, new V3(1.7f, y, -0.4f), new V3(3.1f, y, -0.4f), 1.2f, 7);
        s.Paint(r.Color("accent", Orange), 0.3f);
        Pipe(s, half * 0.66f, half * 0.66f + 0.9f, y, front + 0.15f, front - 0.1f);
    }

    /// <summary>Glass that shines at whom it points and hides nothing from whoever raises it to the eye.</summary>
    static void Lens(Sketch s, float z, float y, float radius)
    {
        const int Sides = 10;
        var rim = new V3[Sides];
        for (int i = 0; i < Sides; i++)
            rim[i] = new V3(SimMath.Cos(i * MathF.Tau / Sides) * radius, y + SimMath.Sin(i * MathF.Tau / Sides) * radius, z) / 100;
        s.Face(new V3(0, y, z - 1) / 100, rim);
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

    /// <summary>What a steady stock adds to a gun's own: a padded sleeve with a rest for the cheek.</summary>
    static void StockSleeve(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.Paint(Cream, 0.2f);
        Plate(s, 6.2f, 0.8f, -7, -10, 1, -7, 6, -4, 6, 1, 4, 2.4f, -7, 2.4f);
        s.Paint(Orange, 0.3f);
        Bar(s, -4, -1.6f, -9, 2.7f, 6.6f, 0.3f);
    }

    /// <summary>What an extended magazine adds to a gun's own: a drum at its end.</summary>
    static void Drum(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Iron(s, Dark);
        Pin(s, new V3(-3, -2, 0), new V3(3, -2, 0), 6.4f, 12);
        s.Paint(Orange, 0.3f);
        Pin(s, new V3(-3.4f, -2, 0), new V3(3.4f, -2, 0), 2.6f, 8);
    }

    /// <summary>What a quick magazine adds to a gun's own: a shoe with a loop to pull it by.</summary>
    static void PullLoop(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.Paint(Teal, 0.3f);
        Bar(s, -4.4f, 4.4f, -2.8f, 2, 4.4f, 0.6f);
        Pin(s, new V3(0, -2, -3), new V3(0, -8, 0), 0.8f);
        Pin(s, new V3(0, -2, 3), new V3(0, -8, 0), 0.8f);
    }

    /// <summary>The left arm as its owner sees it while looking through a sight; the hand holds the gun at the place of a grip.</summary>
    static void AimingArm(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.Paint(0x6B4A34, 0.15f);
        Bar(s, -11, -1, 7.6f, 14.6f, 4, 1.3f, -3.9f);
        Pin(s, new V3(-4.4f, 13.6f, -8), new V3(-3.2f, 16.6f, -2), 1.35f, 7, 1.1f);
        for (int i = 0; i < 4; i++)
            Pin(s, new V3(3.2f, 9, -9 + i * 2.3f), new V3(3.9f, 15 - i * 0.3f, -8 + i * 2.3f), 1.15f);
        Pin(s, new V3(-4.4f, 9.6f, -9), new V3(-7, 7, -14), 3.1f, 8, 3.5f);
        s.Paint(Orange, 0.1f);
        Pin(s, new V3(-6.6f, 7.4f, -13.2f), new V3(-7.9f, 6.1f, -15.6f), 4.1f, 9);
        s.Paint(0x5B7F80);
        Pin(s, new V3(-7.7f, 6.3f, -15.2f), new V3(-20, -6, -38), 4, 9, 5.6f);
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
