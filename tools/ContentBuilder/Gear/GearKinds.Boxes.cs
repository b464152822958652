namespace LastCamp.ContentBuilder;

/// <summary>What holds loot.</summary>
static partial class GearKinds
{
    /// <summary>A chest whose lid turns about its back edge; it opens to the front.</summary>
    static void Chest(Gear g, Recipe r)
    {
        Sketch s = g.Body, lid = g.Piece("Lid", new V3(0, 0.42f, -0.3f));
        int tier = r.Whole("tier", 1), body = r.Color("body", 0xA67B50), trim = r.Color("trim", Metal), accent = r.Color("accent", Orange);
        bool wooden = tier == 1;
        float gloss = wooden ? 0.05f : 0.2f + tier * 0.12f;
        s.Paint(body, gloss);
        if (wooden && s.Detail == 0)
        {
            for (int i = 0; i < 3; i++)
                Bar(s, -30, 30, 2 + i * 13.4f, 15 + i * 13.4f, 98, 1);
        }
        else
        {
            Plate(s, 98, 2, -27, 2, 27, 2, 30, 42, -30, 42);
        }
        s.Paint(Dark);
        Bar(s, -26, 26, 41.6f, 42.4f, 92, 0);
        Trim(s, 0, 43);
        s.Paint(accent, 0.3f);
        Bar(s, 28, 32.6f, 3, 41.6f, 15, 1);

        lid.Paint(body, gloss);
        Plate(lid, 99, 2, 0, 0, 60.6f, 0, 58, 11, 49, 18, 11, 18, 2, 11);
        lid.Paint(trim, 0.4f);
        foreach (float x in (ReadOnlySpan<float>)[-43, 43])
            PlateAt(lid, x, 8, 0.8f, -1, 0, 62, 0, 59.4f, 12, 49.6f, 19.4f, 10.4f, 19.4f, 0.6f, 12);
        lid.Paint(accent, 0.3f);
        PlateAt(lid, 0, 14.6f, 0.6f, 3, 9, 10.6f, 15, 49.4f, 15, 58, 8, 62.8f, 0.4f, 61.6f, 12, 50, 19.2f, 10, 19.2f, 1, 12);
        lid.Paint(0xFFEBC0, 0.2f, 1.4f);
        Bar(lid, 61.8f, 63.8f, -4, 3, 8, 0.6f);

        void Trim(Sketch s, float from, float to)
        {
            s.Paint(trim, 0.4f);
            foreach (float x in (ReadOnlySpan<float>)[-43, 43])
                PlateAt(s, x, 8, 0.8f, -28.4f, from, 28.4f, from, 31.4f, to, -31.4f, to);
            if (s.Detail > 1)
                return;
            Bar(s, -31, 31, to - 3.6f, to, 99, 0.8f);
            if (tier < 3)
                return;
            // Corners of metal for the better ones
            foreach (float x in (ReadOnlySpan<float>)[-48, 48])
            {
                Bar(s, 22, 30.6f, from, from + 9, 4.6f, 0.8f, x);
                Bar(s, -30.6f, -22, from, from + 9, 4.6f, 0.8f, x);
            }
        }
    }

    /// <summary>A crate under a parachute; the parachute goes when it stands.</summary>
    static void DropCrate(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.Paint(0x3F7E8C, 0.25f);
        s.Block(new V3(-0.75f, 0.12f, -0.75f), new V3(0.75f, 1.35f, 0.75f), s.Detail > 0 ? 0 : 0.05f);
        s.Paint(Cream, 0.2f);
        foreach (int x in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (int z in (ReadOnlySpan<int>)[-1, 1])
                s.Block(new V3(x * 0.7f - 0.11f, 0, z * 0.7f - 0.11f), new V3(x * 0.7f + 0.11f, 1.44f, z * 0.7f + 0.11f), s.Detail > 0 ? 0 : 0.03f);
        }
        s.Paint(Orange, 0.25f);
        s.Block(new V3(-0.2f, 0.1f, -0.79f), new V3(0.2f, 1.4f, 0.79f), s.Detail > 0 ? 0 : 0.02f);
        s.Block(new V3(-0.79f, 0.1f, -0.2f), new V3(0.79f, 1.39f, 0.2f), s.Detail > 0 ? 0 : 0.02f);
        s.Paint(0xFFF0C8, 0, 2);
        if (s.Detail < 2)
        {
            for (int side = 0; side < 4; side++)
                s.In(default, side * 90, () => s.Block(new V3(-0.1f, 0.66f, 0.78f), new V3(0.1f, 0.82f, 0.81f), 0));
        }
    }

    /// <summary>What somebody leaves behind: a pack on the ground with a flag.</summary>
    static void Belongings(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.Paint(0x7F6A4A, 0.1f);
        Bar(s, -17, 17, 0, 26, 50, 4);
        s.Paint(Leather, 0.15f);
        Bar(s, -18, 18, 21, 28, 51, 2);
        s.Mirrored(() => Bar(s, -17.8f, 17.8f, -0.2f, 28.6f, 4, 0.6f, 14));
        s.Paint(0x7E8C6A);
        Pin(s, new V3(-27, 33, -4), new V3(27, 33, -4), 6.4f, 9);
        s.Paint(Metal, 0.4f);
        Pin(s, new V3(20, 26, -8), new V3(22, 82, -10), 1);
        s.Paint(Orange, 0.1f, 0.4f);
        s.In(new V3(0.22f, 0, -0.1f), 25, () => PlateFront(s, -0.5f, 1, 0, 62, 26, 70, 0, 80));
    }
}
