namespace LastCamp.ContentBuilder;

/// <summary>
/// A plastered house, its front along z and its ridge along x. Each wall is written as storeys from the ground up, each storey as bays from left to
/// right: '.' plain, 'w' window, 'f' window with flowers, 's' shop window, 'd' door, 'D' one that people push open, 'G' barn gate, 'x' timber cross, 'o' clock, 'p' posters. One can
/// enter it if it is "open": then these windows and doors are holes, and only 'g', a dark pane, and 'l', a lit one, are shut.
/// </summary>
sealed partial class Building(Sketch s, Recipe r)
{
    /// <summary>So far below its floor a house begins.</summary>
    internal const float Footed = 0.4f;

    const float Corner = 0.3f;

    /// <param name="X">The bay's middle along its wall, whose own is 0; seen from outside it grows to the left.</param>
    readonly record struct Bay(char Kind, float X, float Y, float Wide, float High, int Seed)
    {
        internal float Sill => MathF.Min(1.05f, High - 1.65f);
        internal bool IsDoor => Kind is 'd' or 'D' or 'G';
        internal bool IsWindow => Kind is 'w' or 'f' or 's' or 'g' or 'l';
    }

    const int Timber = Stuff.Timber, Frame = 0xEFE6D4, Footing = 0x8F8678, Quoin = 0xCBBFAA;

    readonly V3 size = r.Vector("size", new V3(6, 5.6f, 5));
    readonly int plaster = r.Color("color", 0xF0D9AC), shutters = r.Color("shutters", 0x4F7F52), tiles = r.Color("tiles", 0xC2573A);
    readonly float rise = r.Number("rise", 2);
    readonly bool isRaised = r.Truth("raised"), smokes = r.Truth("smoke"), hasChimney = r.Truth("chimney");
    readonly int seed = r.Seed + (int)(s.Origin.X * 5 + s.Origin.Z * 11);
    readonly string[][] walls = [Storeys(r, "front"), Storeys(r, "right"), Storeys(r, "back"), Storeys(r, "left")];

    static string[] Storeys(Recipe r, string wall) => r.Text(wall, "").Split('/', StringSplitOptions.RemoveEmptyEntries);

    internal void Draw()
    {
        if (s.Detail > 2)
        {
            DrawFar();
            return;
        }
        s.Surface = HitMatType.Stone;
        if (isOpen)
            Inside();
        else
            s.Hit(new V3(0, size.Y / 2, 0), size);
        HideBehind();
        if (isFlat)
            Battlement();
        else
            s.In(new V3(0, size.Y, 0), 90, () => s.TiledRoof(size.Z, size.X, rise, tiles));
        s.Trim(() =>
        {
            EachWall(Wall);
            if (isRaised)
                Joists();
            if (smokes || hasChimney)
                Chimney();
        });
    }

    /// <summary>Draws something on the outside of each wall, its middle at the origin.</summary>
    void EachWall(Action<int> draw)
    {
        for (int side = 0; side < 4; side++)
        {
            int wall = side;
            s.In(default, side * 90, () => s.In(new V3(0, 0, (wall % 2 == 0 ? size.Z : size.X) / 2), 0, () => draw(wall)));
        }
    }

    float Half(int side) => (side % 2 == 0 ? size.X : size.Z) / 2;

    IEnumerable<Bay> Bays(int side)
    {
        string[] storeys = walls[side];
        for (int storey = 0; storey < storeys.Length; storey++)
        {
            float wide = (Half(side) - Corner) * 2 / storeys[storey].Length, high = size.Y / storeys.Length;
            for (int i = 0; i < storeys[storey].Length; i++)
                yield return new Bay(storeys[storey][i], Half(side) - Corner - (i + 0.5f) * wide, storey * high, wide, high, seed + side * 97 + storey * 13 + i);
        }
    }

    void Wall(int side)
    {
        float half = Half(side);
        string[] storeys = walls[side];
        Plaster(half, isGable: side % 2 == 1);
        s.Vary = 0.05f;
        Plinth(side);
        s.Paint(Timber).Board(-half - 0.05f, size.Y - 0.2f, half + 0.05f, size.Y, 0.06f, 0.06f);
        if (storeys.Length == 0)
            return;
        Corners(half);
        float high = size.Y / storeys.Length;
        for (int storey = 1; storey < storeys.Length; storey++)
            s.Paint(Timber).Board(-half, storey * high - 0.1f, half, storey * high + 0.08f, 0.07f, 0.07f);
        foreach (Bay bay in Bays(side))
            s.In(new V3(bay.X, bay.Y, 0), 0, () => Dress(bay));
        if (side % 2 == 1 && rise > 1.5f && !isFlat)
            Loft();
    }

    /// <summary>The wall's foot leaves the doors of an open house free.</summary>
    void Plinth(int side)
    {
        float half = Half(side), from = -half - 0.05f, front = 0.05f + side % 2 * 0.004f;
        foreach (Bay door in Bays(side).Where(b => isOpen && b is { IsDoor: true, Y: 0 }).OrderBy(b => b.X))
        {
            float gap = DoorHalf(door) + 0.15f;
            s.Paint(Footing).Block(new V3(from, -Footed, -0.02f), new V3(door.X - gap, 0.55f, front), 0.02f);
            from = door.X + gap;
        }
        float foot = isRaised ? -0.02f : -Footed, top = isRaised ? 0.26f : 0.55f;
        s.Paint(isRaised ? Timber : Footing).Block(new V3(from, foot, isOpen ? -0.02f : -0.1f), new V3(half + 0.05f, top, front), 0.025f);
    }

    float DoorHalf(Bay bay) => bay.Kind == 'G' ? MathF.Min(isOpen ? 1.5f : 1.3f, bay.Wide / 2 - (isOpen ? 0.1f : 0.15f)) : isOpen ? 0.65f : 0.55f;

    // In fields, because baked shade and the weather's stains need corners to hold them.
    void Plaster(float half, bool isGable)
    {
        float field = s.Detail switch { 0 => 1.1f, 1 => 2.8f, _ => 20 };
        int across = (int)MathF.Ceiling(half * 2 / field), up = (int)MathF.Ceiling(size.Y / field), first = s.TriangleCount;
        s.Paint(plaster).Vary = 0;
        for (int i = 0; i < across && !isOpen; i++)
        {
            for (int j = 0; j < up; j++)
                s.Panel(half * (2f * i / across - 1), size.Y * j / up, half * (2f * (i + 1) / across - 1), size.Y * (j + 1) / up, 0);
        }
        if (isGable && !isFlat)
            s.Mark(V3.UnitZ, new(-half, size.Y, 0), new(half, size.Y, 0), new(0, size.Y + rise, 0));
        s.Recolor(first, (place, _, color) => color.Times(0.9f + 0.1f * Noise.At(place * 0.6f)));
    }

    void Corners(float half) => s.Mirrored(() =>
    {
        if (isRaised)
        {
            s.Paint(Timber).Board(half - 0.18f, 0, half + 0.04f, size.Y, 0.04f, 0.04f);
            return;
        }
        s.Paint(Quoin);
        for (int i = 0; 1.2f + i * 0.46f < size.Y && s.Detail < 2; i++)
            s.Board(half - (i % 2 == 0 ? 0.5f : 0.28f), 0.57f + i * 0.46f, half + 0.04f, 1 + i * 0.46f, 0.045f, 0.045f);
    });

    void Dress(Bay bay)
    {
        (float wide, float high) = (bay.Wide, bay.High);
        var dice = new Dice(bay.Seed);
        switch (bay.Kind)
        {
            case 'w' or 'f' or 'g' or 'l':
                Window(bay, dice, 0.45f, bay.Sill, 1.2f);
                s.Shutters(0.52f, bay.Sill, 1.2f, shutters);
                if (bay.Kind == 'f')
                    Flowers(dice, bay.Sill);
                break;
            case 's':
                Window(bay, dice, 0.85f, 0.85f, 1.3f);
                s.In(new V3(0, 2.75f, 0), 0, () => s.Trim(() => s.Awning(2.2f, 1, 0.4f, shutters)));
                break;
            case 'd' or 'D':
                Door(DoorHalf(bay), 2.15f, hangs: isOpen && bay.Kind == 'D');
                Porch();
                break;
            case 'G':
                float half = DoorHalf(bay);
                Door(half, high - 0.45f);
                if (isOpen)
                    break;
                s.Paint(Frame).Mirrored(() => s.Beam(new V3(0.06f - half, 0.15f, 0.1f), new V3(half - 0.06f, high - 0.55f, 0.11f), 0.04f, 0.12f, 0));
                break;
            case 'x':
                s.Paint(Timber).Mirrored(() =>
                {
                    s.Mark(V3.UnitZ, new(-wide / 2, 0, 0.03f), new(0.16f - wide / 2, 0, 0.03f), new(wide / 2, high, 0.035f), new(wide / 2 - 0.16f, high, 0.035f));
                    s.Board(wide / 2 - 0.07f, 0, wide / 2 + 0.07f, high - 0.1f, 0.05f, 0.05f);
                });
                break;
            case 'p':
                Posters(dice);
                break;
            case 'o':
                Clock(new V3(0, high / 2, 0));
                break;
        }
    }

    bool HasPane(Bay bay) => !isOpen || bay.Kind is 'g' or 'l';

    static bool IsLit(Bay bay, Dice dice) => bay.Kind == 'l' || (bay.Kind != 'g' && dice.Chance(0.45f));

    void Window(Bay bay, Dice dice, float half, float sill, float high)
    {
        _ = IsLit(bay, dice) ? s.Paint(0xFFC874, 0.3f, 0.9f) : s.Paint(0x4D6C7C, 0.8f);
        if (HasPane(bay))
            s.Panel(-half, sill, half, sill + high, 0.03f);
        if (s.Detail > 1)
            return;
        s.Paint(Frame).Mirrored(() => s.Board(half - 0.02f, sill, half + 0.07f, sill + high, 0.09f, 0.09f));
        s.Board(-half - 0.1f, sill + high, half + 0.1f, sill + high + 0.1f, 0.11f, 0.11f);
        s.Board(-half - 0.15f, sill - 0.1f, half + 0.15f, sill, s.Detail == 0 ? 0.17f : 0.09f, 0.17f);
        if (!HasPane(bay))
            return;
        s.Panel(-0.025f, sill, 0.025f, sill + high, 0.06f);
        s.Panel(-half, sill + high * 0.6f, half, sill + high * 0.6f + 0.045f, 0.055f);
    }

    void Flowers(Dice dice, float sill)
    {
        if (s.Detail > 1)
            return;
        s.Paint(0xA8623F).Block(new V3(-0.52f, sill - 0.3f, 0.05f), new V3(0.52f, sill - 0.08f, 0.3f));
        int bloom = dice.Of<int>([0xD9485A, 0xF2B233, 0xE98BA6]);
        s.Foliage(dice, 60, 0.085f, () => new V3(dice.Range(-0.55f, 0.55f), sill + dice.Range(-0.2f, 0.16f), dice.Range(0.2f, 0.36f)), 0x44702F, 0x8FB04A, bloom);
    }

    /// <param name="hangs">Its leaf is a thing of its own.</param>
    void Door(float half, float high, bool hangs = false)
    {
        if (isOpen)
        {
            s.Paint(Timber).Mirrored(() => s.Board(half, 0, half + 0.15f, high + 0.1f, 0.14f, 0.14f));
            s.Board(-half - 0.25f, high + 0.1f, half + 0.25f, high + 0.28f, 0.16f, 0.16f);
            if (hangs)
                return;
            // The leaf stands open against the wall.
            s.Paint(shutters).Board(half + 0.2f, 0.02f, half + 1.4f, high + 0.05f, 0.2f, 0.05f);
            return;
        }
        int planks = s.Detail == 0 ? (int)(half * 9) : 1;
        s.Paint(shutters).Vary = 0.09f;
        for (int i = 0; i < planks; i++)
            s.Board(half * (2f * i / planks - 1), 0, half * (2f * (i + 1) / planks - 1) - 0.015f, high, 0.085f, 0.05f);
        s.Paint(Timber).Mirrored(() => s.Board(half, 0, half + 0.15f, high, 0.14f, 0.14f));
        s.Board(-half - 0.25f, high, half + 0.25f, high + 0.18f, 0.16f, 0.16f);
        s.Paint(0xE0A33A, 0.6f).Board(-0.42f, 1, -0.35f, 1.12f, 0.13f, 0.05f);
    }

    void Porch()
    {
        if (s.Detail > 1)
            return;
        s.Paint(Quoin).Block(new V3(-0.8f, -0.1f, 0), new V3(0.8f, 0.07f, 0.45f));
        s.In(new V3(0, 2.8f, 0), new V3(24, 0, 0), () => s.Tiles(1.9f, 0.8f, tiles));
        s.Paint(Timber).Mirrored(() => s.Beam(new V3(0.8f, 2.05f, 0.03f), new V3(0.8f, 2.46f, 0.6f), 0.07f, 0.07f, 0));
        s.Paint(0x3F565A).Box(new V3(1, 2.06f, 0.13f), new V3(0.22f, 0.05f, 0.26f), 0);
        s.Paint(0xFFD08A, 0, 3).Box(new V3(1, 1.93f, 0.15f), new V3(0.14f, 0.21f, 0.14f), 0);
    }

    void Posters(Dice dice)
    {
        s.Paint(Timber).Board(-0.85f, 1.05f, 0.85f, 2.25f, 0.06f, 0.06f);
        s.Paint(0xA67B50).Panel(-0.77f, 1.13f, 0.77f, 2.17f, 0.07f);
        for (int i = -1; i <= 1 && s.Detail < 2; i++)
        {
            s.In(new V3(i * 0.49f, dice.Range(1.5f, 1.8f), 0.08f), new V3(0, 0, dice.Range(-7, 7)), () =>
            {
                s.Paint(dice.Of<int>([Frame, 0xF2C879, 0xE6AE92])).Panel(-0.2f, -0.28f, 0.2f, 0.28f, 0);
                s.Paint(dice.Of<int>([0xE27142, shutters])).Panel(-0.14f, 0, 0.14f, 0.22f, 0.008f);
                s.Paint(0x5A5048).Panel(-0.14f, -0.1f, 0.14f, -0.07f, 0.008f);
                s.Panel(-0.06f, -0.19f, 0.14f, -0.16f, 0.008f);
            });
        }
    }

    void Clock(V3 at)
    {
        s.Paint(shutters).Cylinder(at, at + new V3(0, 0, 0.1f), 0.74f, sides: 24);
        s.Paint(Frame, 0, 0.25f).Cylinder(at, at + new V3(0, 0, 0.13f), 0.62f, sides: 24);
        s.Paint(0x3F4448);
        for (int hour = 0; hour < 12 && s.Detail < 2; hour++)
            s.In(at, new V3(0, 0, hour * 30), () => s.Panel(-0.025f, 0.46f, 0.025f, 0.57f, 0.145f));
        s.In(at, new V3(0, 0, 215), () => s.Panel(-0.035f, -0.06f, 0.035f, 0.32f, 0.15f));
        s.In(at, new V3(0, 0, 60), () => s.Panel(-0.025f, -0.08f, 0.025f, 0.48f, 0.16f));
    }

    void Loft()
    {
        float middle = size.Y + rise * 0.36f;
        s.Paint(Timber).Board(-0.38f, middle - 0.38f, 0.38f, middle + 0.38f, 0.06f, 0.06f);
        s.Paint(0xFFC874, 0.3f, 0.5f).Panel(-0.28f, middle - 0.28f, 0.28f, middle + 0.28f, 0.08f);
    }

    /// <summary>What those see who pass below.</summary>
    void Joists()
    {
        s.Paint(0xA67B50).Box(new V3(0, 0.05f, 0), size with { Y = 0.1f }, 0);
        s.Paint(Timber);
        for (float z = 0.3f - size.Z / 2; z < size.Z / 2 && s.Detail < 2; z += 0.8f)
            s.Box(new V3(0, -0.09f, z), new V3(size.X + 0.4f, 0.18f, 0.15f));
    }

    void Chimney()
    {
        V3 top = new(size.X * 0.24f, size.Y + rise + 0.8f, -size.Z * 0.14f);
        s.Paint(0xA8765A).Box(top - V3.UnitY, new V3(0.7f, 2, 0.6f), 0.04f);
        s.Paint(Footing).Box(top, new V3(0.86f, 0.14f, 0.76f), 0.03f);
        s.Paint(0xB34A30).Cylinder(top, top + new V3(0, 0.45f, 0), 0.15f, 0.12f, 8);
        if (smokes)
            s.Emit(top + new V3(0, 0.5f, 0), "Smoke");
    }
}
