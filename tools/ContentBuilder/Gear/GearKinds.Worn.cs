namespace LastCamp.ContentBuilder;

/// <summary>What players put on, as it lies about. Better ones are heavier and carry stronger colours.</summary>
static partial class GearKinds
{
    /// <summary>A vest, standing on its lower edge and open to the sides.</summary>
    static void Vest(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int tier = r.Whole("tier", 1), cloth = r.Color("cloth", 0x7F7A5C), plate = r.Color("plate", 0x9A9474);
        float thick = 3.4f + tier * 0.5f;
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            s.In(default, side > 0 ? 0 : 180, () =>
            {
                s.Paint(cloth, 0.1f);
                PlateFront(s, 5, thick, -15, 1, 15, 1, 17, 14, 12, 26, 10, 36, 5.4f, 36, 4, 29, -4, 29, -5.4f, 36, -10, 36, -12, 26, -17, 14);
                s.Paint(plate, 0.15f + tier * 0.12f);
                s.Block(new V3(-0.115f, 0.1f, 0.05f + thick / 100 - 0.005f), new V3(0.115f, 0.27f, 0.07f + thick / 100 + 0.004f), s.Detail > 0 ? 0 : 0.012f);
            });
        }
        s.Paint(cloth, 0.1f);
        s.Mirrored(() =>
        {
            Bar(s, -8, 8, 33.4f, 36.4f, 4.4f, 0.6f, 7.8f);
            Bar(s, -6, 6, 3, 21, 2.4f, 0.6f, 14.6f);
        });
        if (s.Detail > 1)
            return;
        s.Paint(Leather, 0.2f);
        for (int i = -1; i <= 1; i++)
            s.Block(new V3(i * 0.09f - 0.037f, 0.02f, 0.05f + thick / 100 - 0.004f), new V3(i * 0.09f + 0.037f, 0.095f, 0.095f + thick / 100), s.Detail > 0 ? 0 : 0.01f);
        if (tier > 2)
        {
            s.Paint(plate, 0.5f);
            s.Mirrored(() => s.In(new V3(0.135f, 0.345f, 0), new V3(0, 0, -34), () => s.Box(default, new V3(0.12f, 0.035f, 0.15f), s.Detail > 0 ? 0 : 0.012f)));
        }
        s.Paint(tier > 3 ? 0x74E2E8 : Orange, 0.3f, tier > 3 ? 1.5f : 0);
        s.Block(new V3(-0.05f, 0.22f, 0.07f + thick / 100), new V3(0.05f, 0.24f, 0.078f + thick / 100), 0);
    }

    static void Helmet(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int tier = r.Whole("tier", 1), shell = r.Color("shell", 0x7F8A63);
        s.Paint(shell, 0.15f + tier * 0.12f);
        if (tier == 1)
        {
            // A cap of cloth
            Turned(s, 12, 12.6f, 0, 13, 1.6f, 12.4f, 6, 9.6f, 10, 4, 12.4f, 0.4f, 12.8f);
            s.Paint(shell - 0x101010, 0.1f);
            PlateFlat(s, 0.6f, 1.4f, -9, 8, 9, 8, 7, 19, 0, 21, -7, 19);
            s.Paint(Orange, 0.2f);
            Turned(s, 12, 12.8f, 1.4f, 13.2f, 1.6f, 13, 3.4f, 12.5f, 3.6f);
            return;
        }
        Turned(s, 12, 13, 2, 14, 2.6f, 13.8f, 7, 12, 12.6f, 8, 16.8f, 3, 18.6f, 0.4f, 18.8f);
        s.Paint(Dark, 0.2f);
        Turned(s, 12, 13.2f, 0.6f, 14.4f, 1, 14.4f, 3, 13.4f, 3.4f);
        // Ears and a stripe over the top
        s.Mirrored(() => Pin(s, new V3(12.4f, 3.4f, -1), new V3(15.4f, 3.4f, -1), 4.2f, 8));
        s.Paint(r.Color("accent", Orange), 0.3f);
        Plate(s, 3.4f, 0.3f, -14.4f, 4, -13.6f, 4, -12.4f, 11, -8, 16.4f, 0, 18.6f, 8, 16.4f, 12.4f, 11, 13.6f, 4, 14.4f, 4, 13.2f, 11.6f, 8.4f, 17.4f, 0, 19.6f, -8.4f, 17.4f, -13.2f, 11.6f);
        if (tier < 3)
            return;
        s.Paint(0x8FE6EA, 1, 0.7f);
        s.Block(new V3(-0.1f, 0.015f, 0.115f), new V3(0.1f, 0.085f, 0.158f), s.Detail > 0 ? 0 : 0.018f);
        s.Paint(Metal, 0.5f);
        s.Block(new V3(-0.115f, 0.075f, 0.105f), new V3(0.115f, 0.105f, 0.165f), s.Detail > 0 ? 0 : 0.01f);
    }

    static void Bag(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int tier = r.Whole("tier", 1), cloth = r.Color("cloth", 0xC4924E), trim = r.Color("trim", Leather);
        float h = 26 + tier * 5, w = 24 + tier * 3;
        s.Paint(cloth, 0.1f);
        Bar(s, -8, 8, 0, h, w, 3);
        s.Paint(trim, 0.15f);
        Bar(s, -8.8f, 9, h - 5, h + 2.4f, w + 0.8f, 2);
        s.Paint(cloth, 0.1f);
        Bar(s, 6, 13, 2, h * 0.52f, w * 0.72f, 2);
        s.Paint(trim, 0.15f);
        Bar(s, 6, 13.6f, h * 0.45f, h * 0.58f, w * 0.76f, 1);
        if (s.Detail < 2)
        {
            s.Mirrored(() => Bar(s, 7.4f, 9.6f, 1, h + 1, 2.4f, 0.2f, w * 0.26f));
            s.Mirrored(() => Pin(s, new V3(w * 0.28f, h - 3, -8), new V3(w * 0.36f, h * 0.4f, -12), 1.4f, 5));
            s.Mirrored(() => Pin(s, new V3(w * 0.36f, h * 0.4f, -12), new V3(w * 0.3f, 3, -8), 1.4f, 5));
        }
        if (tier > 1)
        {
            s.Paint(0x7E8C6A, 0.05f);
            Pin(s, new V3(-w * 0.62f, h + 6.6f, 0), new V3(w * 0.62f, h + 6.6f, 0), 5.6f, 10);
            s.Paint(trim, 0.15f);
            s.Mirrored(() => Pin(s, new V3(w * 0.3f, h + 6.6f, 0), new V3(w * 0.3f + 2, h + 6.6f, 0), 5.9f, 10));
        }
        if (tier > 2)
        {
            s.Paint(cloth, 0.1f);
            s.Mirrored(() => Bar(s, -5.6f, 6, 2, h * 0.5f, 8, 1.6f, w * 0.5f + 2));
        }
        s.Paint(Orange, 0.2f);
        Bar(s, 12.8f, 13.9f, h * 0.2f, h * 0.36f, 6, 0.2f);
    }
}
