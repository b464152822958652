namespace LastCamp.ContentBuilder;

/// <summary>Blades, the middle of the grip at the origin, the point to the front.</summary>
static partial class GearKinds
{
    const int Edge = 0xCBD3D6;

    static void Handle(Sketch s, float back, float front, int rgb)
    {
        s.Paint(rgb, 0.15f);
        Rod(s, back, front, 0, 1.6f, 1.5f, 7);
        if (s.Detail > 0)
            return;
        s.Paint(0x5B3A28, 0.1f);
        for (float z = back + 1.5f; z < front - 1; z += 2.6f)
            Rod(s, z, z + 1, 0, 1.8f, sides: 7);
    }

    /// <summary>Broad, straight, with a groove; a ring of brass for the hand.</summary>
    static void Sword(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Handle(s, -9, 9, Leather);
        s.Paint(Brass, 0.7f);
        Plate(s, 3.2f, 0.7f, 8.4f, -7.4f, 10.6f, -8.6f, 12, 0, 10.6f, 8.6f, 8.4f, 7.4f);
        Rod(s, -11.6f, -8.8f, 0, 2.2f, 1.7f, 7);
        s.Paint(Edge, 0.9f);
        Plate(s, 1.5f, 0.65f, 11, -3.1f, 68, -2.6f, 80, 1.4f, 72, 2.8f, 11, 3.1f);
        if (s.Detail < 2)
        {
            s.Paint(0x7D8A91, 0.7f);
            Plate(s, 1.62f, 0, 13, -0.7f, 58, -0.5f, 60, 0, 58, 0.5f, 13, 0.7f);
            s.Paint(Orange, 0.2f);
            Plate(s, 1.8f, 0.1f, 12, -3.2f, 15, -3.2f, 15, 3.2f, 12, 3.2f);
        }
    }

    /// <summary>One of two short bent blades.</summary>
    static void Knife(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Handle(s, -6, 6, 0x4E6B6E);
        s.Paint(Metal, 0.6f);
        Rod(s, -9, -5.6f, 0, 2.6f, 2, 7);
        Plate(s, 2.6f, 0.5f, 5.4f, -4, 7.4f, -5, 7.8f, 2.8f, 5.4f, 2.8f);
        s.Paint(Edge, 0.9f);
        Plate(s, 1.2f, 0.5f, 7, -2.4f, 17, -3.4f, 27, -1, 35, 5, 24, 3.4f, 16, 1.8f, 7, 2);
        s.Paint(Orange, 0.3f);
        Plate(s, 1.5f, 0.1f, 8, -2.5f, 10, -2.7f, 10, 1.9f, 8, 2);
    }

    /// <summary>A wide chopper with a hooked back.</summary>
    static void RiotBlade(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Handle(s, -8, 8, Dark);
        s.Paint(Metal, 0.5f);
        Plate(s, 2.4f, 0.6f, 7, -3, 14, -3.6f, 14, 3.6f, 7, 3);
        s.Paint(0xAEB7B9, 0.8f);
        Plate(s, 1.4f, 0.6f, 12, -3.4f, 30, -6.6f, 50, -6, 56, 0, 50, 4.4f, 44, 3, 12, 3.4f);
        s.Paint(Red, 0.3f);
        Plate(s, 1.7f, 0.1f, 18, 1.2f, 42, 0.8f, 42, 3.2f, 18, 3.4f);
    }
}
