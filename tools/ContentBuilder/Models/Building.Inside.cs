namespace LastCamp.ContentBuilder;

/// <summary>What one meets in an open house: walls to look and shoot through, floors, stairs along the side walls, a room on every storey.</summary>
sealed partial class Building
{
    const float Thick = 0.26f, Slab = 0.16f;

    /// <summary>Stairs start so far from the wall behind; where the floor above is cut out any later, heads touch it.</summary>
    const float StairsWidth = 1.5f, StairsStart = 0.95f, Headroom = 0.4f;

    /// <summary>Nothing but the floor gives light to a ceiling: only the palest paint looks bright there.</summary>
    const int Whitewash = 0xFBF5E9, Boards = 0xBB8F60;

    readonly bool isOpen = r.Truth("open"), isFlat = r.Truth("flat");
    readonly int inside = r.Color("inside", 0xE9DCC3);
    readonly string[] rooms = Storeys(r, "rooms");

    int StoreyCount => Math.Max(1, walls.Max(w => w.Length));
    float StoreyHeight => size.Y / StoreyCount;

    /// <summary>Half of the free space within the walls.</summary>
    V3 Room => new(size.X / 2 - Thick, 0, size.Z / 2 - Thick);

    /// <summary>Flights change sides from storey to storey, or one would stand in the other's way.</summary>
    static int StairsSide(int storey) => storey % 2 == 0 ? -1 : 1;

    bool HasStairsUp(int storey) => storey >= 0 && (storey < StoreyCount - 1 || isFlat);

    void Inside()
    {
        EachWall(Pierced);
        s.Surface = HitMatType.Wood;
        s.Paint(Boards).Vary = 0.06f;
        s.Box(new V3(0, 0.02f, 0), new V3(Room.X * 2 + 0.1f, 0.12f, Room.Z * 2 + 0.1f), 0);
        for (int storey = 0; storey < StoreyCount; storey++)
        {
            int here = storey;
            if (HasStairsUp(storey))
                s.In(default, default, new V3(-StairsSide(storey), 1, 1), () => CeilingWithStairs(here));
            else
                Ceiling();
            Furnish(storey);
        }
    }

    void Ceiling()
    {
        s.Surface = HitMatType.Wood;
        s.Paint(Whitewash).Box(new V3(0, size.Y - Slab / 2, 0), new V3(Room.X * 2 + 0.02f, Slab, Room.Z * 2 + 0.02f), 0);
    }

    void Pierced(int side)
    {
        // Side walls end where those of front and back begin.
        float length = side % 2 == 0 ? size.X : size.Z - 2 * Thick + 0.02f;
        Opening[] holes = [.. Bays(side).Select(b => Hole(b, length / 2)).OfType<Opening>()];
        s.In(new V3(-length / 2, 0, -Thick / 2), 0, () =>
        {
            s.Surface = HitMatType.Stone;
            s.Paint(plaster).Vary = 0;
            s.Wall(length, size.Y, Thick, holes);
            s.Trim(() => s.In(new V3(0, 0, -Thick / 2 - 0.006f), 0, () => s.Paint(inside).Wall(length, size.Y, 0.004f, holes)));
        });
        foreach (Bay door in Bays(side).Where(b => b is { Kind: 'D', Y: 0 }))
            s.Doorway(new V3(door.X, 0.09f, -Thick / 2), shutters);
        if (s.Detail > 1)
            return;
        // Where a window is shut, the wall inside is bare.
        foreach (Bay bare in Bays(side).Where(b => Hole(b, 0) is null))
            s.Trim(() => s.In(new V3(bare.X, bare.Y + 1.6f, -Thick - 0.012f), 180, () => ModelKinds.Find(bare.Seed % 2 == 0 ? "Painting" : "WallShelf")!(s, r.Of())));
        s.Trim(() => Panelling(length, side % 2 == 0 ? Thick : 0, holes));
    }

    /// <summary>Painted boards along the foot of a wall, up to the windows, with a skirting below. Doors interrupt them.</summary>
    void Panelling(float length, float corner, Opening[] holes)
    {
        const float Top = 0.78f, Skirting = 0.16f;
        for (int storey = 0; storey < StoreyCount; storey++)
        {
            float floor = storey * StoreyHeight + 0.07f, from = corner;
            foreach (Opening door in holes.Where(h => h.Y < floor + Top && h.Y + h.Height > floor).OrderBy(static h => h.X))
            {
                Board(from, door.X);
                from = door.X + door.Width;
            }
            Board(from, length - corner);

            void Board(float from, float to) => s.In(new V3(0, floor, -Thick - 0.016f), 180, () =>
            {
                s.Paint(shutters).Color = Rgba.Mix(Rgba.Hex(shutters), Rgba.Hex(inside), 0.5f);
                s.Panel(length / 2 - to, 0, length / 2 - from, Top, 0);
                s.Paint(Timber).Panel(length / 2 - to, 0, length / 2 - from, Skirting, 0.012f);
            });
        }
    }

    Opening? Hole(Bay bay, float start) => bay.Kind switch
    {
        'w' or 'f' => new Opening(bay.X + start - 0.45f, bay.Y + bay.Sill, 0.9f, 1.2f),
        's' => new Opening(bay.X + start - 0.85f, bay.Y + 0.85f, 1.7f, 1.3f),
        'd' or 'D' => new Opening(bay.X + start - DoorHalf(bay), bay.Y, DoorHalf(bay) * 2, 2.25f),
        'G' => new Opening(bay.X + start - DoorHalf(bay), bay.Y, DoorHalf(bay) * 2, bay.High - 0.45f),
        _ => null,
    };

    /// <summary>The floor above a storey with a hole for the flight that leads there, along the wall at low x.</summary>
    void CeilingWithStairs(int storey)
    {
        float high = StoreyHeight, half = Room.X, deep = Room.Z, top = (storey + 1) * high + 0.02f, low = top - Slab, edge = StairsWidth - half;
        float foot = StairsStart - deep, run = MathF.Min(high * 1.31f, deep * 2 - 1.9f), begin = foot + Headroom, end = foot + run;
        s.Paint(Boards);
        Layer(low, top);
        s.In(new V3(edge - StairsWidth / 2, storey * high + 0.06f, foot), 0, () => s.Stairs(StairsWidth - 0.02f, high - 0.04f, run, (int)MathF.Ceiling(high / 0.2f)));
        s.Paint(Timber).Block(new V3(edge, top + 0.95f, begin), new V3(edge + 0.08f, top + 1.03f, end), 0);
        s.Trim(() =>
        {
            if (s.Detail > 1)
                return;
            for (float z = 0.5f - deep; z < deep; z += 1.1f)
                s.Block(new V3(edge, low - 0.16f, z - 0.07f), new V3(half, low, z + 0.07f), 0);
            for (float z = begin; z < end; z += 0.6f)
                s.Block(new V3(edge + 0.01f, top, z), new V3(edge + 0.07f, top + 0.95f, z + 0.06f), 0);
            s.Paint(Whitewash);
            Layer(low - 0.02f, low + 0.01f);
        });

        void Layer(float from, float to)
        {
            s.Block(new V3(edge, from, -deep - 0.01f), new V3(half + 0.01f, to, deep + 0.01f), 0);
            s.Block(new V3(-half - 0.01f, from, -deep - 0.01f), new V3(edge + 0.01f, to, begin), 0);
            s.Block(new V3(-half - 0.01f, from, end), new V3(edge + 0.01f, to, deep + 0.01f), 0);
        }
    }

    /// <summary>A room lies between the flight that leads up from it and the hole of the one that leads to it, which is on the other side.</summary>
    void Furnish(int storey)
    {
        int side = StairsSide(storey);
        float low = HasStairsUp(storey) ? StairsWidth - Room.X : -Room.X, high = HasStairsUp(storey - 1) ? Room.X - StairsWidth : Room.X, middle = (low + high) / 2;
        V3[] doors = storey > 0 ? [] : [.. Enumerable.Range(0, 4).SelectMany(Doors).Select(d => new V3(d.X * -side - middle, 0, d.Z))];
        var space = new RoomSpace((high - low) / 2, Room.Z, StoreyHeight, IsTop: storey == StoreyCount - 1, doors);
        s.In(default, default, new V3(-side, 1, 1), () =>
            s.In(new V3(middle, storey * StoreyHeight + 0.08f, 0), 0, () => new Furniture(s, r, space, seed + storey).Draw(storey < rooms.Length ? rooms[storey] : "")));
    }

    IEnumerable<V3> Doors(int side) =>
        Bays(side).Where(b => b is { IsDoor: true, Y: 0 }).Select(b => SimMath.Euler(0, side * 90, 0) * new V3(b.X, 0, Half(side + 1)));

    /// <summary>The rim of a flat roof on which one can stand.</summary>
    void Battlement()
    {
        s.Surface = HitMatType.Stone;
        EachWall(side =>
        {
            float half = Half(side) + 0.24f;
            s.Paint(plaster).Vary = 0.05f;
            s.Block(new V3(-half, size.Y - 0.5f, -0.38f), new V3(half, size.Y + 0.75f, 0.22f), 0.04f);
            for (float x = -half; x < half - 0.3f; x += 1.5f)
                s.Block(new V3(x, size.Y + 0.74f, -0.28f), new V3(MathF.Min(half, x + 0.8f), size.Y + 1.45f, 0.22f), 0.04f);
        });
    }
}
