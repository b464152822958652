namespace LastCamp.ContentBuilder;

/// <summary>What lies about to be found, standing on the ground: a little larger than life, so that it is seen in the grass.</summary>
static partial class GearKinds
{
    /// <summary>A grenade, its middle at the origin.</summary>
    static void Frag(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.In(new V3(0, -0.055f, 0), 0, () =>
        {
            s.Paint(0x66774E, 0.3f);
            Turned(s, 9, 2.6f, 0, 4.4f, 1.6f, 4.9f, 4.4f, 4.3f, 7.4f, 2.4f, 9);
            s.Paint(Orange, 0.3f);
            Turned(s, 9, 4.6f, 3.7f, 5.1f, 3.9f, 5.1f, 5.1f, 4.7f, 5.3f);
            Iron(s, Metal);
            Turned(s, 7, 1.9f, 8.6f, 1.9f, 10.8f, 1.2f, 11.4f);
            Plate(s, 1.6f, 0, 1, 10.4f, 4.6f, 8.8f, 5.6f, 4, 6.2f, 4, 5.2f, 9.6f, 1, 11.6f);
            if (s.Detail == 0)
            {
                Iron(s, Brass);
                for (int i = 0; i < 6; i++)
                    Pin(s, Ring(i / 6f) + new V3(0, 10, -3.4f), Ring((i + 1) / 6f) + new V3(0, 10, -3.4f), 0.25f, 4);
            }
        });

        static V3 Ring(float t) => new(0, MathF.Round(SimMath.Sin(t * MathF.Tau) * 170) / 100, MathF.Round(SimMath.Cos(t * MathF.Tau) * 170) / 100);
    }

    static void SmokeCan(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.In(new V3(0, -0.07f, 0), 0, () =>
        {
            s.Paint(0x8C979B, 0.4f);
            Turned(s, 10, 3.2f, 0, 3.6f, 0.5f, 3.6f, 11, 3.1f, 11.6f);
            s.Paint(Cream, 0.2f);
            Turned(s, 10, 3.6f, 6.4f, 3.75f, 6.5f, 3.75f, 9.4f, 3.6f, 9.5f);
            Iron(s, Metal);
            Turned(s, 7, 1.7f, 11.4f, 1.7f, 13.6f);
            Plate(s, 1.5f, 0, 1, 12.6f, 4, 11.2f, 4.2f, 5, 4.8f, 5, 4.6f, 12, 1, 14);
        });
    }

    /// <summary>A box of rounds with its lid off.</summary>
    static void AmmoBox(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int band = r.Color("band", Brass);
        float size = r.Number("size", 1), across = r.Number("rounds", 4);
        s.Paint(r.Color("body", 0x6B7350), 0.15f);
        Bar(s, -8, 8, 0, 9.4f, 22, 0.9f);
        s.Paint(band, 0.2f);
        Bar(s, -8.3f, 8.3f, 3, 6.4f, 22.5f, 0.6f);
        s.Paint(Dark);
        Bar(s, -6.6f, 6.6f, 8.8f, 9.7f, 20, 0);
        bool shells = r.Truth("shells");
        for (int i = 0; i < across; i++)
        {
            float x = (i - (across - 1) / 2) * 19 / across, wide = 7.4f / across * size;
            for (int row = 0; row < (s.Detail > 0 ? 1 : 2); row++)
            {
                float z = s.Detail > 0 ? 0 : row * 6.2f - 3.1f, top = shells ? 14 : 13 + size;
                s.Paint(shells ? Red : Brass, 0.6f);
                Pin(s, new V3(x, 8, z), new V3(x, top, z), wide, 7);
                if (!shells && s.Detail < 2)
                {
                    s.Paint(0xC77B4A, 0.6f);
                    Pin(s, new V3(x, top, z), new V3(x, top + 3.4f * size, z), wide * 0.8f, 6, 0.2f);
                }
            }
        }
    }

    /// <summary>What fills a shield again.</summary>
    static void Cell(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Iron(s, Metal);
        Turned(s, 8, 5, 0, 6, 0.8f, 6, 3.2f, 4.8f, 4);
        Turned(s, 8, 4.8f, 15, 6, 15.8f, 6, 18.2f, 4.6f, 19);
        Turned(s, 6, 2, 18.8f, 2, 20.6f);
        s.Paint(0x74E2E8, 0.6f, 1.6f);
        Turned(s, 8, 4.2f, 3.8f, 4.2f, 15.2f);
        Iron(s, Dark);
        if (s.Detail < 2)
        {
            foreach (int x in (ReadOnlySpan<int>)[-1, 1])
                Bar(s, -1, 1, 3, 16, 1.4f, 0.2f, x * 4.8f);
        }
    }

    static void ArmourKit(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.Paint(0x44606A, 0.35f);
        Bar(s, -10, 10, 0, 13, 30, 1.6f);
        s.Paint(Cream, 0.2f);
        Bar(s, -10.4f, 10.4f, 8, 9.8f, 30.6f, 0.4f);
        s.Paint(0x74E2E8, 0.6f, 1.6f);
        PlateFront(s, 10.3f, 0.8f, -4, 7, 0, 1.6f, 4, 7, 4, 11, -4, 11);
        Iron(s, Dark);
        Plate(s, 10, 0.3f, -1.2f, 12.6f, 1.2f, 12.6f, 1.2f, 15.6f, -1.2f, 15.6f);
    }

    static void Cross(Sketch s, float z, float y, float size)
    {
        Bar(s, z, z + 0.6f, y - size * 0.32f, y + size * 0.32f, size * 2, 0);
        Bar(s, z, z + 0.6f, y - size, y + size, size * 0.64f, 0);
    }

    /// <summary>A roll, with its end hanging out.</summary>
    static void Bandage(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.Paint(0xF2EAD9);
        Pin(s, new V3(-5, 5, 0), new V3(5, 5, 0), 5, 11);
        Plate(s, 9.8f, 0.2f, 0, 0, 11, 0, 11, 0.9f, 0, 0.9f);
        s.Paint(0xD9CDB4);
        Pin(s, new V3(-5.2f, 5, 0), new V3(5.2f, 5, 0), 1.6f, 7);
        s.Paint(Red, 0.1f);
        Pin(s, new V3(-1.1f, 5, 0), new V3(1.1f, 5, 0), 5.15f, 11);
    }

    static void MedicCase(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        float width = r.Number("width", 26), height = r.Number("height", 17), deep = r.Number("depth", 12);
        int body = r.Color("body", Cream), sign = r.Color("sign", Red);
        s.Paint(body, 0.25f);
        Bar(s, -deep / 2, deep / 2, 0, height, width, 1.8f);
        s.Paint(sign, 0.2f);
        Cross(s, deep / 2 - 0.1f, height * 0.48f, height * 0.3f);
        s.Mirrored(() => Bar(s, -deep / 2 - 0.3f, deep / 2 + 0.3f, -0.1f, height + 0.3f, 2.2f, 0.3f, width * 0.37f));
        Iron(s, Dark);
        if (s.Detail > 1)
            return;
        s.Mirrored(() => Pin(s, new V3(3.8f, height - 0.4f, 0), new V3(3.4f, height + 3, 0), 0.8f));
        Pin(s, new V3(-4.2f, height + 3, 0), new V3(4.2f, height + 3, 0), 0.9f);
    }

    /// <summary>A syringe with something bright in it, lying.</summary>
    static void Syringe(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.Paint(0xE7F0EC, 0.8f);
        Rod(s, -7, 7, 3, 2.8f, sides: 9);
        s.Paint(0xF6C445, 0.6f, 1.3f);
        Rod(s, -3, 7.2f, 3, 2.85f, sides: 9);
        Iron(s, Metal);
        Rod(s, 7, 9.4f, 3, 2.9f, 1.2f);
        Rod(s, 9, 16, 3, 0.4f, 0.15f, 5);
        Rod(s, -13, -7, 3, 0.9f);
        s.Paint(Orange, 0.3f);
        Rod(s, -14.4f, -13, 3, 2.7f);
        Rod(s, -8, -6.6f, 3, 3.6f);
    }

    static void HookCharge(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Iron(s, Metal);
        Turned(s, 8, 4.4f, 0, 5, 0.6f, 5, 11, 3, 12.4f);
        s.Paint(Orange, 0.3f);
        Turned(s, 8, 5, 3, 5.3f, 3.2f, 5.3f, 6, 5, 6.2f);
        s.Paint(Steel, 0.7f);
        Pin(s, new V3(0, 12, 0), new V3(0, 19, 0), 1.1f);
        for (int i = 0; i < 3; i++)
        {
            s.In(default, i * 120, () =>
            {
                Pin(s, new V3(0, 18.6f, 0), new V3(0, 21, 4.4f), 0.9f, 5);
                Pin(s, new V3(0, 21, 4.4f), new V3(0, 16.4f, 7), 0.9f, 5, 0.2f);
            });
        }
    }

    /// <summary>A stone with light in it.</summary>
    static void Stone(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.Paint(0xB98AE8, 0.8f, 1.2f);
        Turned(s, 6, 1, 0, 5.4f, 7, 4.6f, 12, 0.4f, 20);
        s.Paint(0xE6CBFF, 0.8f, 1.8f);
        s.In(new V3(0.05f, 0, 0.02f), new V3(10, 40, -22), () => Turned(s, 5, 0.8f, 0, 2.7f, 4, 2.2f, 7, 0.2f, 11));
        s.In(new V3(-0.045f, 0, -0.025f), new V3(-16, 10, 20), () => Turned(s, 5, 0.8f, 0, 2.3f, 3, 2, 6, 0.2f, 9));
    }

    static void Coin(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.Paint(0xF0B73E, 0.8f, 0.25f);
        Rod(s, -1.1f, 1.1f, 7, 7, sides: 14);
        s.Paint(0xFFDB7E, 0.8f, 0.5f);
        Rod(s, -1.4f, 1.4f, 7, 5.4f, sides: 14);
        // A tent: the sign of the camp
        s.Paint(0xB9791F, 0.5f);
        PlateFront(s, -1.6f, 3.2f, -3.4f, 4.6f, -0.9f, 4.6f, 0, 6.6f, 0.9f, 4.6f, 3.4f, 4.6f, 0, 10.4f);
    }
}
