/*
 * Draws furniture and wall pieces from blocks, boards and lathed shapes with mostly fixed
 * measures. Pieces that stand on the floor set one simple hit box and then draw inside Trim;
 * WallShelf, Rug and Painting set none and draw directly. Paint stays in force until the next
 * Paint, so several blocks in a row may share one. Mirrored draws its content on both sides of x =
 * 0. Higher Detail leaves out small things first.
 */
namespace LastCamp.ContentBuilder;

/// <summary>What people have in their rooms. Things that stand against a wall have it at z = 0 and look along z.</summary>
static partial class ModelKinds
{
    /// <summary>Boards on a wall with what people keep there.</summary>
    static void Shelf(Sketch s, Recipe r)
    {
        // The place is part of the seed, so shelves with the same recipe hold different things. At
        // x = 2 and z = 1 it adds 11.
        var dice = new Dice(r.Seed + (int)(s.Origin.X * 3 + s.Origin.Z * 5));
        s.Surface = HitMatType.Wood;
        s.Hit(new V3(0, 0.95f, 0.2f), new V3(1.6f, 1.9f, 0.4f));
        s.Trim(() =>
        {
            s.Paint(0x8A6038).Mirrored(() => s.Block(new V3(0.76f, 0, 0), new V3(0.82f, 1.95f, 0.4f), 0.01f));
            // The boards lie at 0.1, 0.7, 1.3 and 1.9. The last is the top and stays bare.
            for (int row = 0; row < 4; row++)
            {
                float y = 0.1f + row * 0.6f;
                s.Paint(0xA67B50).Block(new V3(-0.8f, y, 0), new V3(0.8f, y + 0.05f, 0.4f), 0.01f);
                // The step is in the body: each thing moves x on by its own width and a gap, at
                // least 0.09 together, so the loop ends.
                for (float x = -0.7f; x < 0.6f && row < 3 && s.Detail < 2;)
                {
                    // The tallest thing ends 0.47 above the base of its board, below the next
                    // board at 0.6.
                    float w = dice.Range(0.07f, 0.3f), h = dice.Range(0.2f, 0.42f);
                    s.Paint(dice.Of<int>([0xC2573A, 0xD9A25A, 0x5F7F5A, 0xE9DCC3, 0x7A5236, 0x8A9BA0]));
                    s.Block(new V3(x, y + 0.05f, 0.06f), new V3(x + w, y + 0.05f + h, 0.34f), 0.012f);
                    x += w + dice.Range(0.02f, 0.12f);
                }
            }
        });
    }

    /// <summary>A board high on a wall, above all that stands there, with jars and books.</summary>
    static void WallShelf(Sketch s, Recipe r)
    {
        var dice = new Dice(r.Seed + (int)(s.Origin.X * 3 + s.Origin.Z * 5));
        s.Surface = "";
        s.Vary = 0;
        s.Paint(0x8A6038).Block(new V3(-0.6f, 0, 0), new V3(0.6f, 0.05f, 0.22f), 0);
        // A thing starts before 0.4 and is at most 0.2 wide, so it cannot stick out past the
        // board's end at 0.6.
        for (float x = -0.52f; x < 0.4f;)
        {
            float w = dice.Range(0.07f, 0.2f);
            s.Paint(dice.Of<int>([0xC2573A, 0xD9A25A, 0x5F7F5A, 0xE9DCC3, 0x3F6F74]));
            s.Block(new V3(x, 0.05f, 0.04f), new V3(x + w, 0.05f + dice.Range(0.14f, 0.32f), 0.18f), 0);
            // Each level of Detail widens the gaps by 0.3, so fewer things are drawn from afar.
            x += w + dice.Range(0.03f, 0.16f) + 0.3f * s.Detail;
        }
    }

    static void Cot(Sketch s, Recipe r)
    {
        s.Surface = HitMatType.Wood;
        // The box ends at 0.6, just over the pillow; the headboard rises above it to 0.95.
        s.Hit(new V3(0, 0.3f, 0), new V3(1.1f, 0.6f, 2.1f));
        s.Trim(() =>
        {
            s.Paint(0x8A6038).Block(new V3(-0.55f, 0.1f, -1.05f), new V3(0.55f, 0.34f, 1.05f), 0.02f);
            s.Block(new V3(-0.55f, 0, -1.1f), new V3(0.55f, 0.95f, -1.02f), 0.02f);
            s.Paint(0xEFE6D4).Block(new V3(-0.5f, 0.34f, -1), new V3(0.5f, 0.5f, 1), 0.06f);
            // Wider than the mattress by 0.03 on each side and 0.05 higher, so the mattress does
            // not poke through. It starts at z = -0.45 and leaves the pillow free.
            s.Paint(r.Color("color", 0xC9793F)).Block(new V3(-0.53f, 0.36f, -0.45f), new V3(0.53f, 0.55f, 1.03f), 0.06f);
            s.Paint(0xF4EBDC).Block(new V3(-0.35f, 0.48f, -0.95f), new V3(0.35f, 0.64f, -0.55f), 0.07f);
        });
    }

    static void Rug(Sketch s, Recipe r)
    {
        // Halved, because the corners are measured from the middle. The y of the size is not used.
        V3 size = r.Vector("size", new V3(2.6f, 0, 1.8f)) / 2;
        int color = r.Color("color", 0xB5523A);
        s.Vary = 0;
        for (int i = 0; i < 4; i++)
        {
            // Four sheets of 1, 0.8, 0.6 and 0.4 of the size, in turns of the two colours, make
            // the border pattern. Each lies 0.002 above the one before, or they would flicker
            // through each other.
            float k = 1 - i * 0.2f;
            s.Paint(i % 2 == 0 ? color : 0xE8CFA0).Mark(V3.UnitY, new(-size.X * k, 0.012f + i * 0.002f, -size.Z * k), new(size.X * k, 0.012f + i * 0.002f, -size.Z * k), new(size.X * k, 0.012f + i * 0.002f, size.Z * k), new(-size.X * k, 0.012f + i * 0.002f, size.Z * k));
        }
    }

    /// <summary>Where a shopkeeper stands, with scales and a jar.</summary>
    static void Counter(Sketch s, Recipe r)
    {
        s.Surface = HitMatType.Wood;
        s.Hit(new V3(0, 0.5f, 0), new V3(2, 1, 0.6f));
        s.Trim(() =>
        {
            s.Vary = 0.05f;
            // Five planks, 0.38 wide and 0.4 apart, run from -0.99 to 0.99 with gaps of 0.02.
            for (int i = 0; i < 5; i++)
                s.Paint(0x8A6038).Block(new V3(i * 0.4f - 0.99f, 0, -0.26f), new V3(i * 0.4f - 0.61f, 0.94f, 0.26f), 0.012f);
            s.Paint(0xB78B5B).Block(new V3(-1.04f, 0.94f, -0.33f), new V3(1.04f, 1, 0.33f), 0.015f);
            // This leaves only the lambda, and what follows is just the small things on the
            // counter.
            if (s.Detail > 1)
                return;
            s.Paint(0x47494E, 0.4f).Cylinder(new V3(-0.55f, 1, 0), new V3(-0.55f, 1.3f, 0), 0.03f, sides: 6);
            s.Mirrored(() => s.In(new V3(-0.55f, 0, 0), 0, () => s.Cylinder(new V3(0.2f, 1.14f, 0), new V3(0.2f, 1.17f, 0), 0.12f, sides: 10)));
            s.Paint(0xC2573A, 0.5f).Lathe([new(0.09f, 1), new(0.11f, 1.12f), new(0.07f, 1.24f)], 10);
            s.In(new V3(0.5f, 0, 0), 0, () => s.Paint(0xD9A25A).Block(new V3(-0.2f, 1, -0.14f), new V3(0.2f, 1.12f, 0.14f), 0.03f));
        });
    }

    static void Stove(Sketch s, Recipe r)
    {
        s.Surface = HitMatType.Metal;
        s.Hit(new V3(0, 0.45f, 0.35f), new V3(1, 0.9f, 0.7f));
        s.Trim(() =>
        {
            s.Vary = 0.02f;
            s.Paint(0x47494E, 0.4f).Block(new V3(-0.5f, 0.1f, 0.03f), new V3(0.5f, 0.86f, 0.66f), 0.03f);
            s.Paint(0x2F3034, 0.5f).Block(new V3(-0.54f, 0.86f, 0.01f), new V3(0.54f, 0.91f, 0.7f), 0.01f);
            // The glow lies 0.01 before the stove's front at z = 0.66; in the same plane the two
            // would flicker.
            s.Paint(0xFF8A3A, 0, 1.6f).Panel(-0.3f, 0.3f, 0.05f, 0.55f, 0.67f);
            // The pipe goes up to 2.5, far above the hit box, which ends at 0.9.
            s.Paint(0x2F3034, 0.5f).Cylinder(new V3(0.3f, 0.9f, 0.2f), new V3(0.3f, 2.5f, 0.2f), 0.08f, sides: 8);
            if (s.Detail < 2)
                s.Paint(0xC9793F, 0.5f).Lathe([new(0.12f, 0.91f), new(0.17f, 1), new(0.16f, 1.12f), new(0.02f, 1.18f)], 10);
        });
    }

    static void Wardrobe(Sketch s, Recipe r)
    {
        int color = r.Color("color", 0x3F6F74);
        s.Surface = HitMatType.Wood;
        s.Hit(new V3(0, 1, 0.3f), new V3(1.2f, 2, 0.6f));
        s.Trim(() =>
        {
            s.Paint(color, 0.1f).Block(new V3(-0.6f, 0.08f, 0), new V3(0.6f, 1.96f, 0.56f), 0.02f);
            s.Block(new V3(-0.66f, 1.94f, 0), new V3(0.66f, 2.06f, 0.62f), 0.02f);
            s.Mirrored(() =>
            {
                // Painted anew in each pass, because the handle leaves its own colour behind and
                // Times would then lighten that instead of the door's.
                s.Paint(color, 0.1f);
                s.Color = s.Color.Times(1.15f);
                // The door is 0.025 thick with its front at 0.585, so its back rests on the body's
                // front at 0.56.
                s.Board(0.05f, 0.2f, 0.54f, 1.85f, 0.585f, 0.025f);
                s.Paint(0xE0A33A, 0.6f).Board(0.09f, 1, 0.13f, 1.1f, 0.61f, 0.02f);
            });
        });
    }

    /// <summary>A small landscape in a frame: the hill, the sea and a red sail.</summary>
    static void Painting(Sketch s, Recipe r)
    {
        s.Surface = "";
        s.Vary = 0;
        s.Paint(0x8A6038).Board(-0.5f, -0.36f, 0.5f, 0.36f, 0.04f, 0.04f);
        // Canvas, sea, hill and sail each lie a few thousandths before the last, from 0.045 to
        // 0.053. Keep that order, or the farther ones will cover the nearer.
        s.Paint(0xE8CFA0).Panel(-0.43f, -0.29f, 0.43f, 0.29f, 0.045f);
        // From Detail 2 on only the frame and the plain canvas remain.
        if (s.Detail > 1)
            return;
        s.Paint(0x4D8F92).Panel(-0.43f, -0.29f, 0.43f, -0.08f, 0.049f);
        s.Paint(0x6F8A48).Mark(V3.UnitZ, new(-0.36f, -0.08f, 0.051f), new(0.2f, -0.08f, 0.051f), new(-0.1f, 0.17f, 0.051f));
        s.Paint(0xC8452F).Mark(V3.UnitZ, new(0.22f, -0.16f, 0.053f), new(0.34f, -0.16f, 0.053f), new(0.3f, 0.04f, 0.053f));
    }
}
