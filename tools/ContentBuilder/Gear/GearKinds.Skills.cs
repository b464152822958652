namespace LastCamp.ContentBuilder;

/// <summary>What skills put into the world.</summary>
static partial class GearKinds
{
    /// <summary>The frame of a wall of light, 3 m wide; it stands on the ground, its middle on z = 0.</summary>
    static void LightWall(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        float half = 1.5f, height = 2.2f;
        Iron(s, Metal);
        s.Mirrored(() => s.Block(new V3(half - 0.06f, 0, -0.09f), new V3(half + 0.06f, height, 0.09f), s.Detail > 0 ? 0 : 0.03f));
        s.Block(new V3(-half, 0, -0.1f), new V3(half, 0.14f, 0.1f), s.Detail > 0 ? 0 : 0.03f);
        s.Paint(0x8FF0F2, 0, 2);
        s.Mirrored(() => s.Block(new V3(half - 0.1f, 0.1f, -0.03f), new V3(half - 0.05f, height, 0.03f), 0));
        s.Block(new V3(-half, height - 0.04f, -0.03f), new V3(half, height, 0.03f), 0);
    }

    /// <summary>A staff that marks the middle of a healing ground.</summary>
    static void HaloStaff(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int light = r.Color("light", 0x8BEFA4);
        Iron(s, Metal);
        Turned(s, 8, 14, 0, 15, 2, 8, 5, 3, 8, 2.4f, 70, 4, 74);
        s.Paint(light, 0.4f, 2.2f);
        Turned(s, 7, 0.6f, 76, 7, 86, 6, 92, 0.5f, 102);
        s.Paint(Cream, 0.3f);
        for (int i = 0; i < 3; i++)
            s.In(default, i * 120, () => Pin(s, new V3(0, 72, 3), new V3(0, 88, 10), 1.1f, 5, 0.4f));
    }

    static void SkyMissile(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        s.Paint(Cream, 0.3f);
        Rod(s, -30, 22, 0, 6, sides: 9);
        s.Paint(Red, 0.3f);
        Rod(s, 22, 42, 0, 6.1f, 0.6f, 9);
        Rod(s, -14, -8, 0, 6.4f, sides: 9);
        Iron(s, Metal);
        Rod(s, -36, -30, 0, 5, 6.4f, 9);
        for (int i = 0; i < 4; i++)
            s.In(default, new V3(0, 0, 45 + i * 90), () => Plate(s, 1.2f, 0, -34, 5, -18, 5, -28, 15, -36, 15));
        s.Paint(0xFFB04A, 0, 3);
        Rod(s, -38, -36, 0, 4, 4.6f, 8);
    }
}
