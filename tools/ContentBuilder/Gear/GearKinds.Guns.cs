namespace LastCamp.ContentBuilder;

/// <summary>
/// Firearms, the top of the grip at the origin. Each class has an outline of its own, to be told apart at forty pixels; one strong
/// accent marks the magazine.
/// </summary>
static partial class GearKinds
{
    static void Iron(Sketch s, int rgb = Metal) => s.Paint(rgb, 0.55f);
    static void Furniture(Sketch s, int rgb) => s.Paint(rgb, 0.2f);

    /// <summary>Where bullets, shells and fittings belong.</summary>
    static void Fit(Gear g, float muzzle, float muzzleY, float rail, float railZ, float under)
    {
        g.Place("muzzle", 0, muzzleY, muzzle);
        g.Place("Sight", 0, rail, railZ);
        // A grip stands on its foot when it lies about, 10.6 cm below where it is fastened.
        g.Place("Under", 0, under - 10.6f, 30);
    }

    /// <summary>The lower end of the magazine, and the top of the stock where the cheek rests.</summary>
    static void Ends(Gear g, float magazineZ, float magazineY, float stockZ, float stockY)
    {
        g.Place("Magazine", 0, magazineY, magazineZ);
        g.Place("Stock", 0, stockY, stockZ);
    }

    /// <summary>What the left hand takes along while somebody reloads; see GunClips.</summary>
    static Sketch Loose(Gear g) => g.Piece("Magazine", default);

    static void PistolGrip(Sketch s, int rgb, float back = 0)
    {
        Furniture(s, rgb);
        Plate(s, 3.6f, 0.8f, -9.4f + back, -12, -4 + back, -12.6f, 0.8f + back, -1, -4.8f + back, -1);
    }

    /// <summary>Teeth along a rail.</summary>
    static void Teeth(Sketch s, float from, float to, float y, float width = 2.9f)
    {
        if (s.Detail > 0)
            return;
        Iron(s, Dark);
        int count = (int)((to - from) / 2.4f);
        for (int i = 0; i < count; i++)
            Bar(s, from + i * 2.4f, from + i * 2.4f + 1.2f, y, y + 0.5f, width, 0);
    }

    /// <summary>Pins, a lever and the port for shells: what tells a machine from a block.</summary>
    static void Works(Sketch s, float back, float front, float low, float high, float width)
    {
        if (s.Detail > 0)
            return;
        Iron(s, Steel);
        foreach (float z in (ReadOnlySpan<float>)[back + 1.6f, front - 2])
            Pin(s, new V3(-width / 2 - 0.25f, low + 1.3f, z), new V3(width / 2 + 0.25f, low + 1.3f, z), 0.55f, 6);
        Iron(s, Dark);
        s.Mirrored(() => PlateAt(s, width / 2 + 0.1f, 0.5f, 0, back + 3.4f, low + 2.2f, back + 7, low + 2, back + 6.8f, low + 3, back + 3.4f, low + 3.3f));
        Bar(s, front - 9, front - 2.6f, high - 3.4f, high - 1.6f, 0.5f, 0, width / 2);
        Iron(s, Steel);
        Bar(s, front - 8.4f, front - 3.2f, high - 3, high - 2, 0.5f, 0, width / 2 + 0.1f);
    }

    static void Trigger(Sketch s, float from = 0.4f, float to = 7)
    {
        if (s.Detail > 0)
            return;
        Iron(s, Dark);
        Bar(s, from, to, -4.6f, -3.8f, 1.4f, 0);
        Bar(s, to - 0.8f, to, -4, -1, 1.4f, 0);
        Bar(s, from + 2.2f, from + 3, -3.6f, -0.6f, 0.9f, 0);
    }

    /// <summary>The usual rifle: straight lines, sand-coloured furniture.</summary>
    static void Kestrel(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int body = r.Color("body", Tan), accent = r.Color("accent", Orange);
        Iron(s, r.Color("metal", Metal));
        Plate(s, 5, 0.7f, -8, 1.2f, 20, 1.2f, 20, 7.8f, -5, 8.2f, -8, 6);
        Bar(s, -4, 43, 8, 9.2f, 2.6f, 0.3f);
        Rod(s, 42, 57, 5, 1.2f);
        Rod(s, 55, 62, 5, 1.9f, 1.75f);
        Sketch magazine = Loose(g);
        Iron(magazine, Dark);
        Plate(magazine, 3.1f, 0.5f, 9.4f, -10, 15.6f, -8.6f, 14.2f, 1.5f, 7.6f, 1.5f);
        Plate(magazine, 3.1f, 0.5f, 11.6f, -17.6f, 17.8f, -15.6f, 15.6f, -8.6f, 9.4f, -10);
        if (s.Detail == 0)
            Bar(magazine, 11.2f, 13, -8, -1.6f, 3.4f, 0);
        magazine.Paint(accent, 0.3f);
        Plate(magazine, 3.5f, 0.3f, 11.7f, -19, 18.3f, -16.8f, 17.9f, -15.3f, 11.3f, -17.4f);
        // Furniture
        Furniture(s, body);
        Plate(s, 4.2f, 0.7f, -7, -2.2f, 7.5f, -2.2f, 9, 1.8f, -8, 1.8f);
        Plate(s, 5.6f, 1.1f, 20, 1.4f, 41, 2.4f, 43, 3.6f, 43, 7.8f, 20, 8.2f);
        Plate(s, 4.2f, 1, -28, -5.6f, -24, -6, -15.5f, 0.6f, -10, 1.4f, -10, 5.6f, -13, 7.2f, -28, 7.6f);
        PistolGrip(s, body);
        s.Paint(Rubber);
        Bar(s, -29.6f, -27.6f, -6.2f, 8, 4.4f, 0.6f);
        if (s.Detail < 2)
        {
            s.Paint(accent, 0.3f);
            Bar(s, 41.6f, 43.3f, 2.2f, 8, 5.9f, 0.5f);
        }
        Trigger(s);
        if (s.Detail == 0)
        {
            Iron(s, Dark);
            for (int i = 0; i < 5; i++)
                Bar(s, 22.6f + i * 3.7f, 24.8f + i * 3.7f, 4, 6.2f, 5.9f, 0);
            Bar(s, 38.4f, 39.8f, 9, 12.4f, 1, 0);
            Bar(s, 44, 46, 3, 7, 2.8f, 0.4f);
            s.Paint(Leather, 0.15f);
            Bar(s, -22, -18.6f, -3.6f, 7.9f, 4.5f, 0.2f);
            Rod(s, -11, -7, 3.8f, 1.9f);
        }
        Teeth(s, -3, 42, 9, 2.9f);
        Works(s, -7, 20, 1, 8, 5);
        Fit(g, 62, 5, 9.5f, 6, 1.6f);
        Ends(g, 15, -17, -21, 7.4f);
    }

    /// <summary>An old heavy rifle: wood, and a magazine bent like a tusk.</summary>
    static void Badger(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int body = r.Color("body", Wood), accent = r.Color("accent", Orange);
        Iron(s, r.Color("metal", Metal));
        Plate(s, 5, 0.7f, -9, -1.6f, 19, -1.6f, 19, 5.2f, 17, 7.8f, -6, 7.8f, -9, 4.4f);
        Rod(s, 18, 44, 7.6f, 1.5f);
        Rod(s, 38, 60, 5, 1.3f);
        Rod(s, 57, 65, 5, 1.7f, 2.3f);
        if (s.Detail < 2)
            Plate(s, 1.6f, 0.2f, 47, 5, 51, 5, 50, 11.6f, 48.4f, 11.6f);
        Sketch magazine = Loose(g);
        Iron(magazine, Dark);
        Plate(magazine, 3.3f, 0.5f, 10, -8, 17.4f, -6.4f, 16, -1, 8.6f, -1);
        Plate(magazine, 3.3f, 0.5f, 13.6f, -14.6f, 20.6f, -11.6f, 17.4f, -6.4f, 10, -8);
        Plate(magazine, 3.3f, 0.5f, 19.6f, -20.2f, 25.4f, -15.6f, 20.6f, -11.6f, 13.6f, -14.6f);
        magazine.Paint(accent, 0.3f);
        Plate(magazine, 3.7f, 0.3f, 20.2f, -21.4f, 26.6f, -16.2f, 25.2f, -14.8f, 18.8f, -20);
        Furniture(s, body);
        Plate(s, 5.8f, 1.3f, 19, -0.4f, 30, -1.2f, 38, 0.6f, 38, 6.2f, 19, 6.2f);
        if (s.Detail < 2)
            Plate(s, 4.6f, 0.9f, 20, 6.8f, 37, 6.8f, 36, 9.6f, 21, 9.6f);
        Plate(s, 4.2f, 1.1f, -34, -11, -30, -11.4f, -15, -3.6f, -8.6f, -2, -8.6f, 3.6f, -14, 4.2f, -34, 2.6f);
        PistolGrip(s, body);
        Trigger(s);
        Iron(s, Dark);
        if (s.Detail < 2)
            Bar(s, -35.2f, -33.4f, -11.6f, 3, 4.4f, 0.5f);
        if (s.Detail == 0)
        {
            Pin(s, new V3(2.4f, 4.4f, 12), new V3(5.6f, 4.8f, 12), 0.7f);
            for (int i = 0; i < 5; i++)
                Bar(s, -4 + i * 4, -2.6f + i * 4, 7.4f, 8.3f, 4, 0.1f);
            Rod(s, 38, 57, 2, 0.45f, sides: 5);
            Bar(s, 14, 18.6f, 7, 9.6f, 2.6f, 0.4f);
            Bar(s, 28, 29.4f, -1.6f, 7, 6.1f, 0.1f);
        }
        Works(s, -8, 19, -1.4f, 7, 5);
        Fit(g, 65, 5, 8, 4, -1);
        Ends(g, 22.6f, -17.6f, -26, 3.2f);
    }

    /// <summary>A short rifle with the magazine behind the grip, and a bridge over its shell.</summary>
    static void Trident(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int body = r.Color("body", 0xD6C8A8), accent = r.Color("accent", Orange);
        Furniture(s, body);
        Plate(s, 5.6f, 1.1f, -30, -7, -24, -8, -9, -1.6f, 12, -1.6f, 26, 0.6f, 30, 3.4f, 30, 7.4f, -18, 7.8f, -30, 5.4f);
        Iron(s, r.Color("metal", Metal));
        Plate(s, 2.6f, 0.5f, 22, 7, 27, 7, 24.6f, 13.4f, -10, 13.4f, -15, 7, -10, 7, -7.4f, 10.8f, 20, 10.8f);
        Rod(s, 29, 46, 5, 1.5f);
        Rod(s, 42, 51, 5, 2.3f, 2);
        Sketch magazine = Loose(g);
        Iron(magazine, Dark);
        Plate(magazine, 3.3f, 0.5f, -19, -19, -12.6f, -18, -13.4f, -3, -20, -5);
        magazine.Paint(accent, 0.3f);
        Plate(magazine, 3.7f, 0.3f, -19.2f, -20.6f, -12.4f, -19.4f, -12.5f, -17.6f, -19.1f, -18.8f);
        PistolGrip(s, Dark);
        s.Paint(Rubber);
        Bar(s, -31.4f, -29.4f, -8, 6, 5, 0.7f);
        Trigger(s);
        if (s.Detail < 2)
        {
            Iron(s, Dark);
            Plate(s, 3, 0.6f, 14, -4.6f, 19, -4.6f, 21, -0.6f, 12, -1.4f);
        }
        if (s.Detail == 0)
        {
            // Three bars for three rounds a pull.
            s.Paint(accent, 0.3f);
            for (int i = 0; i < 3; i++)
                PlateAt(s, 0, 6, 0.1f, 14 + i * 3.4f, 2, 15.8f + i * 3.4f, 2, 17.2f + i * 3.4f, 6, 15.4f + i * 3.4f, 6);
            Iron(s, Dark);
            Bar(s, -17, -7, 2.4f, 5.4f, 6, 0.1f);
            Iron(s, Steel);
            Bar(s, -16, -8, 3, 4.8f, 6.2f, 0.1f);
            Iron(s, Dark);
            PlateAt(s, 0, 5.9f, 0, -28, -5, -24, -5.8f, -24, 3.6f, -28, 3.2f);
            for (int i = 0; i < 3; i++)
                Bar(s, 44 + i * 2, 45 + i * 2, 3.6f, 6.4f, 4.7f, 0);
        }
        Teeth(s, -8, 22, 13.2f, 2.9f);
        Fit(g, 51, 5, 13.7f, 4, -2);
        Ends(g, -15.8f, -18.6f, -23, 6.6f);
    }

    /// <summary>A slender rifle for single shots: long barrel, a stock like a frame.</summary>
    static void Heron(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int body = r.Color("body", 0x75835F), accent = r.Color("accent", Orange);
        Iron(s, r.Color("metal", Metal));
        Plate(s, 4.8f, 0.7f, -10, -1.6f, 18, -1.6f, 18, 7.6f, -7, 7.8f, -10, 5.6f);
        Bar(s, -6, 46, 7.6f, 8.8f, 2.4f, 0.2f);
        Rod(s, 46, 72, 5, 1.15f);
        Rod(s, 69, 78, 5, 1.7f);
        Sketch magazine = Loose(g);
        Iron(magazine, Dark);
        Plate(magazine, 3.1f, 0.5f, 9, -10.6f, 15.6f, -9.8f, 15.6f, -1, 9, -1);
        magazine.Paint(accent, 0.3f);
        Plate(magazine, 3.5f, 0.3f, 8.8f, -12, 15.9f, -11.1f, 15.8f, -9.4f, 8.8f, -10.2f);
        Furniture(s, body);
        Plate(s, 5.2f, 1, 18, 0.8f, 44, 2.4f, 46, 3.8f, 46, 7.4f, 18, 7.6f);
        // The stock is open in its middle.
        Plate(s, 3.8f, 0.9f, -36, 3.6f, -10, 3.2f, -10, 6.6f, -14, 7.4f, -36, 7.4f);
        Plate(s, 3.8f, 0.7f, -36, -9, -31.6f, -9, -31.6f, 3.6f, -36, 3.6f);
        Plate(s, 3.4f, 0.7f, -31.6f, -8.6f, -9, -2.4f, -8.6f, 0.6f, -31.6f, -5);
        PistolGrip(s, body);
        s.Paint(Rubber);
        Bar(s, -37.6f, -35.6f, -9.6f, 8, 4.2f, 0.6f);
        Trigger(s);
        if (s.Detail == 0)
        {
            Furniture(s, Leather);
            Plate(s, 4.6f, 0.8f, -32, 6.8f, -17, 6.8f, -19, 9.4f, -30, 9.4f);
            Iron(s, Dark);
            for (int i = 0; i < 4; i++)
                PlateAt(s, 0, 5.5f, 0, 21.6f + i * 5.6f, 3.6f, 24.4f + i * 5.6f, 3.6f, 25.4f + i * 5.6f, 5.8f, 22.6f + i * 5.6f, 5.8f);
            Rod(s, 46, 49, 5, 1.8f);
            Plate(s, 1, 0, 64, 5, 66.6f, 5, 66, 9.6f, 65, 9.6f);
            s.Mirrored(() => Pin(s, new V3(1.6f, 1.6f, 42), new V3(2.2f, 0.8f, 23), 0.6f));
        }
        Teeth(s, -5, 45, 8.6f, 2.7f);
        Works(s, -9, 18, -1.4f, 7.6f, 4.8f);
        Fit(g, 78, 5, 9.1f, 3, 0.8f);
        Ends(g, 12.3f, -11, -28, 7.6f);
    }

    /// <summary>The longest one: a heavy barrel in one piece of stock, worked by its bolt.</summary>
    static void Condor(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int body = r.Color("body", 0x4F7288), accent = r.Color("accent", Orange);
        Furniture(s, body);
        Plate(s, 5.4f, 1.1f, -38, -9.4f, -33, -10, -17, -5, -11, -11, -5, -12, -1, -3, 10, -2, 40, 0.6f, 42, 2.2f, 42, 4.4f, -8, 4.4f, -13, 1, -17, 5.2f, -38, 5.6f);
        Iron(s, r.Color("metal", Metal));
        Rod(s, -10, 20, 5, 2.5f, sides: 10);
        Rod(s, 20, 82, 5, 1.8f, 1.35f);
        Plate(s, 4.6f, 0.5f, 80, 2.9f, 90, 2.9f, 90, 7.1f, 80, 7.1f);
        Bar(s, -6, 18, 7, 8.4f, 2.4f, 0.2f);
        Sketch magazine = Loose(g);
        Iron(magazine, Dark);
        Plate(magazine, 3.3f, 0.5f, 8, -8.2f, 17, -7.4f, 17, -1, 8, -1.6f);
        s.Paint(Rubber);
        Bar(s, -39.8f, -37.6f, -10, 6.2f, 4.8f, 0.7f);
        if (s.Detail < 2)
        {
            Furniture(s, Leather);
            Plate(s, 4.2f, 0.9f, -34, 5, -18, 5, -20, 8.4f, -32, 8.4f);
            s.Paint(accent, 0.3f);
            Plate(s, 5.7f, 0.4f, 38.6f, 0.2f, 40.6f, 0.4f, 40.6f, 4.6f, 38.6f, 4.6f);
            // Legs, folded forward
            Iron(s, Dark);
            s.Mirrored(() => Pin(s, new V3(1.8f, 0, 38), new V3(2.6f, 1, 62), 0.75f));
        }
        Trigger(s, 0, 6);
        if (s.Detail == 0)
        {
            Iron(s, Steel);
            Pin(s, new V3(2, 5.4f, -4), new V3(6, 2.6f, -6), 0.65f);
            Pin(s, new V3(5.6f, 3, -5.8f), new V3(7.4f, 1.6f, -6.6f), 1.3f);
            Iron(s, Dark);
            for (int i = 0; i < 3; i++)
                Bar(s, 82 + i * 2.6f, 83.3f + i * 2.6f, 3.8f, 6.2f, 4.9f, 0);
            Bar(s, 1, 10, 4.8f, 6.4f, 0.5f, 0.1f, 2.4f);
            Furniture(s, 0x3F5868);
            for (int i = 0; i < 4; i++)
                PlateAt(s, 0, 5.6f, 0, 18 + i * 3.6f, 0.4f, 19.6f + i * 3.6f, 0.5f, 20.6f + i * 3.6f, 3, 19 + i * 3.6f, 3);
        }
        Teeth(s, -5, 17, 8.2f, 2.7f);
        Fit(g, 90, 5, 8.7f, 5, -1);
        Ends(g, 12.5f, -7.6f, -30, 6);
    }

    /// <summary>The heaviest: a box of ammunition below, a handle above, legs in front.</summary>
    static void Mammoth(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int body = r.Color("body", 0xB98A4B), accent = r.Color("accent", Orange);
        Iron(s, r.Color("metal", Metal));
        Plate(s, 7, 0.9f, -11, -1.8f, 24, -1.8f, 24, 7, 21, 9.6f, -8, 9.6f, -11, 6);
        Rod(s, 24, 62, 5, 2.9f, sides: 10);
        Rod(s, 60, 69, 5, 1.6f);
        Rod(s, 67, 75, 5, 2.2f, 2.8f);
        Furniture(s, body);
        Plate(s, 7.4f, 1.1f, 24, -1.8f, 41, -0.6f, 43, 1.4f, 43, 4, 24, 4);
        Plate(s, 5, 1.2f, -35, -8.4f, -30, -9, -16, -2, -10, -1, -10, 6.4f, -35, 7.4f);
        PistolGrip(s, body);
        // The box hangs to the left, where the belt goes in.
        Sketch box = Loose(g);
        box.Paint(r.Color("box", 0x6F7C55), 0.2f);
        PlateAt(box, -1.4f, 11, 1, 6, -17, 21, -17, 22, -2.2f, 5, -2.2f);
        box.Paint(accent, 0.3f);
        PlateAt(box, -1.4f, 11.5f, 0.3f, 5.9f, -13.6f, 21.3f, -13.6f, 21.4f, -11.4f, 5.8f, -11.4f);
        s.Paint(Rubber);
        Bar(s, -36.8f, -34.6f, -9, 8, 5.4f, 0.7f);
        if (s.Detail < 2)
        {
            Iron(s, Dark);
            s.Mirrored(() => Pin(s, new V3(1.6f, 2, 57), new V3(3.4f, -0.4f, 34), 0.9f));
            PlateAt(s, 3.2f, 1.8f, 0.4f, 27, 4, 29.6f, 4, 31, 10.4f, 38, 10.4f, 38, 12.6f, 29.4f, 12.6f);
        }
        Trigger(s);
        if (s.Detail == 0)
        {
            for (int i = 0; i < 5; i++)
                Bar(s, 45.6f + i * 2.9f, 47 + i * 2.9f, 4, 6, 6.1f, 0);
            s.Paint(Brass, 0.6f);
            for (int i = 0; i < 4; i++)
                Pin(s, new V3(-6.2f + i * 0.9f, -1.4f + i * 1.5f, 10), new V3(-6.2f + i * 0.9f, -1.4f + i * 1.5f, 16), 0.6f, 5);
            Iron(s, Dark);
            Bar(s, -4, 18, 9.2f, 10.6f, 3, 0.2f);
            Bar(s, 20, 23, 8, 10.4f, 7.2f, 0.5f);
            box.Paint(0x57623F, 0.2f);
            PlateAt(box, -1.4f, 11.3f, 0.1f, 8, -10, 19, -10, 19, -4.4f, 8, -4.4f);
        }
        Teeth(s, -3, 17, 10.4f, 3.2f);
        Works(s, -10, 24, -1.6f, 8.6f, 7);
        Fit(g, 75, 5, 10.9f, 4, -1.8f);
        Ends(g, 13.5f, -16.6f, -27, 7);
    }

    /// <summary>Small and angular, with stripes; its magazine stands before the trigger.</summary>
    static void Wasp(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int body = r.Color("body", 0xDBA23C), accent = r.Color("accent", Dark);
        Furniture(s, body);
        Plate(s, 5, 0.9f, -8, -1.6f, 15, -1.6f, 27, 0, 29, 2, 29, 6.6f, -6, 7.2f, -8, 5);
        Iron(s, r.Color("metal", Metal));
        Rod(s, 28, 42, 4, 2.3f, 2.1f, 9);
        Bar(s, -5, 27, 6.8f, 8, 2.6f, 0.2f);
        Sketch magazine = Loose(g);
        Iron(magazine, r.Color("metal", Metal));
        Plate(magazine, 3, 0.5f, 9.4f, -20, 14, -20.4f, 14.4f, -1.4f, 9, -1.4f);
        magazine.Paint(Orange, 0.3f);
        Plate(magazine, 3.4f, 0.3f, 9.2f, -21.6f, 14.2f, -22, 14.3f, -20, 9.2f, -19.6f);
        PistolGrip(s, accent);
        // The stock is a bent wire.
        Iron(s, Dark);
        s.Mirrored(() => Bar(s, -25, -7, 4.4f, 5.8f, 0.9f, 0, 1.7f));
        Bar(s, -26.4f, -24.8f, -6, 6.4f, 4.2f, 0.4f);
        Trigger(s);
        if (s.Detail < 2)
        {
            Furniture(s, accent);
            for (int i = 0; i < (s.Detail > 0 ? 1 : 3); i++)
                Plate(s, 5.3f, 0, 17 + i * 3.8f, 0.6f, 18.8f + i * 3.8f, 0.8f, 20.4f + i * 3.8f, 5.6f, 18.6f + i * 3.8f, 5.6f);
        }
        if (s.Detail == 0)
        {
            Furniture(magazine, accent);
            Bar(magazine, 11, 12.4f, -16, -2, 3.2f, 0);
            for (int i = 0; i < 3; i++)
                Rod(s, 31 + i * 3.2f, 32.4f + i * 3.2f, 4, 2.55f, sides: 8);
            Plate(s, 2.8f, 0.5f, 23, -5.4f, 26, -5.2f, 26.6f, 0, 22, -0.6f);
        }
        Teeth(s, -4, 26, 7.8f, 2.9f);
        Works(s, -7, 16, -1.4f, 6.4f, 5);
        Fit(g, 42, 4, 8.3f, 5, -1);
        Ends(g, 11.7f, -20, -18, 6);
    }

    /// <summary>A thick barrel over a tube of shells, and a handle to pump.</summary>
    static void Boar(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int body = r.Color("body", 0x96392E), accent = r.Color("accent", Red);
        Iron(s, r.Color("metal", Metal));
        Plate(s, 5.2f, 0.9f, -9, -1.8f, 19, -1.8f, 19, 7.4f, -4, 7.4f, -9, 3.6f);
        Rod(s, 19, 70, 5, 2, sides: 10);
        Rod(s, 19, 62, 0.9f, 1.7f);
        Bar(s, 59, 61.4f, -0.4f, 6.4f, 2.8f, 0.3f);
        Furniture(s, body);
        Plate(s, 6.2f, 1.4f, 26, -2.6f, 43, -2.6f, 45, -0.6f, 45, 3, 26, 3);
        Plate(s, 4.4f, 1.2f, -36, -11.6f, -31, -12, -13, -4.4f, -8.6f, -2.4f, -8.6f, 3.8f, -13, 3, -36, 2.4f);
        Plate(s, 3.8f, 0.9f, -12, -10.4f, -6.6f, -11.4f, -1, -1.4f, -9, -1.4f);
        s.Paint(Rubber);
        Bar(s, -38, -35.8f, -12.4f, 3, 4.7f, 0.7f);
        Trigger(s, -0.6f, 6);
        if (s.Detail < 2)
        {
            // Shells at hand, on the left side
            s.Paint(accent, 0.25f);
            for (int i = 0; i < (s.Detail > 0 ? 2 : 5); i++)
                Pin(s, new V3(-3.4f, 1, 0 + i * 3.4f), new V3(-3.4f, 6.4f, 0 + i * 3.4f), 1.25f, 6);
        }
        if (s.Detail == 0)
        {
            s.Paint(Brass, 0.6f);
            for (int i = 0; i < 5; i++)
                Pin(s, new V3(-3.4f, -0.6f, i * 3.4f), new V3(-3.4f, 1.2f, i * 3.4f), 1.35f, 6);
            Furniture(s, 0x5B3522);
            for (int i = 0; i < 5; i++)
                Bar(s, 28 + i * 3.2f, 29.2f + i * 3.2f, -1.8f, 2.2f, 6.5f, 0);
            Furniture(s, 0x5B3522);
            for (int i = 0; i < 3; i++)
                Bar(s, -31 + i * 2.6f, -29.8f + i * 2.6f, -9.6f + i, 0.6f + i * 0.1f, 4.6f, 0);
            Iron(s, Dark);
            for (int i = 0; i < 6; i++)
                Bar(s, 24 + i * 6, 25.4f + i * 6, 6.6f, 7.6f, 1, 0);
            Bar(s, 23, 63, 7.4f, 7.9f, 1.2f, 0);
            s.Paint(Orange, 0.2f, 0.4f);
            Pin(s, new V3(0, 6.6f, 68), new V3(0, 8.4f, 68), 0.7f);
        }
        // The shell that the hand brings lies in the chamber otherwise, out of sight.
        Sketch shell = Loose(g);
        shell.Paint(accent, 0.25f);
        Pin(shell, new V3(0, 1, 5), new V3(0, 1, 9.6f), 1.2f, 6);
        if (s.Detail < 2)
            Pin(shell.Paint(Brass, 0.6f), new V3(0, 1, 3.6f), new V3(0, 1, 5), 1.3f, 6);
        Works(s, -8, 19, -1.6f, 7.4f, 5.2f);
        Fit(g, 70, 5, 7.4f, 6, -2.6f);
        Ends(g, 13, -1.6f, -28, 2.6f);
    }
}
