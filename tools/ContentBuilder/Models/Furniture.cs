namespace LastCamp.ContentBuilder;

/// <summary>
/// The free part of a storey, its middle at the origin. Stairs to the next one start in the corner of low x and z; those from below arrive in the
/// opposite one.
/// </summary>
/// <param name="X">Half of its width.</param>
/// <param name="Z">Half of its depth.</param>
sealed record RoomSpace(float X, float Z, float High, bool IsTop, V3[] Doors);

/// <summary>Furnishes a room by the name of its use, and says where in it loot may lie.</summary>
sealed class Furniture(Sketch s, Recipe house, RoomSpace room, int seed)
{
    /// <summary>Nothing is put so near to a door.</summary>
    const float Doorway = 1.5f;

    /// <summary>A room of this half width has space for more.</summary>
    const float Roomy = 2.6f;

    static ReadOnlySpan<int> Cloth => [0xB5523A, 0x3F6F74, 0xC9793F, 0x5F7F5A, 0xD9A25A];

    readonly Dice dice = new(seed);

    internal void Draw(string use)
    {
        switch (use)
        {
            case "Kitchen":
                Rug(0, 0);
                Put("Table", 0, 0);
                Put("Bench", 0, 0.85f);
                AtBack("Shelf", 0.3f);
                Put("Stove", room.X - 0.7f, 0.02f - room.Z);
                break;
            case "Bedroom":
                Put("Cot", room.X - 0.7f, 1.25f - room.Z, recipe: ("color", Dye()));
                AtBack("Wardrobe", 0.1f);
                Rug(-0.2f, 0.2f);
                break;
            case "Store":
                AtBack("Shelf", 0);
                Put("Crate", room.X - 0.65f, 0.65f - room.Z, 8);
                Put("Crate", room.X - 0.7f, 0.6f - room.Z, 30, 1, ("size", new V3(0.7f)));
                Put("Crate", room.X - 0.6f, 1.7f - room.Z, -5, 0, ("size", new V3(0.8f)));
                Put("Barrel", 0, 0.4f);
                break;
            case "Workshop":
                AtBack("Table", 0.4f, 0.6f);
                Put("CableDrum", room.X - 0.7f, -0.2f, 20);
                Put("Tools", 0.1f, -0.1f, 160);
                break;
            case "Office":
                Rug(0.1f, 0);
                Put("Table", 0.1f, -0.2f, 90);
                AtBack("Shelf", 0);
                AtBack("Shelf", 1);
                break;
            case "Parlour":
                Rug(0.1f, 0);
                Put("Table", 0.1f, 0, 90);
                Put("Bench", 0.95f, 0, 90);
                AtBack("Shelf", 1);
                Put("Pot", room.X - 2, 0.5f - room.Z);
                break;
            case "Barracks":
                Rug(0, 0.6f);
                Put("Cot", room.X - 0.7f, 1.25f - room.Z, recipe: ("color", Dye()));
                if (room.X < Roomy)
                    break;
                Put("Cot", room.X - 2.2f, 1.25f - room.Z, recipe: ("color", Dye()));
                Put("Table", 0.1f, 0.5f);
                break;
            case "Shop":
                Rug(0, 1.1f);
                Put("Counter", 0, 0.1f);
                AtBack("Shelf", 0);
                AtBack("Shelf", 1);
                Put("Sacks", room.X - 0.8f, -0.4f, 90);
                break;
            case "":
                break;
            default:
                house.Source.Complain($"there is no room '{use}': Kitchen, Parlour, Bedroom, Barracks, Shop, Store, Workshop or Office");
                return;
        }
        float[] lamps = use.Length == 0 ? [] : room.X < Roomy ? [0] : [-room.X / 2, room.X / 2];
        foreach (float x in lamps)
            s.In(new V3(x, room.High - 0.24f, 0), 0, () => ModelKinds.Find("HangingLamp")!(s, house.Of()));
        Finds();
    }

    // In the corners and along the front, where furniture leaves them free; the best stands upstairs.
    void Finds()
    {
        s.Find(new V3(0.45f - room.X, 0, room.Z - 0.6f));
        s.Find(new V3(0, 0, room.Z - 0.9f));
        s.Find(new V3(room.X - 0.5f, 0, room.Z - 0.6f));
        s.Find(new V3(-0.2f * room.X, 0, 1.3f - room.Z));
        s.Find(new V3(room.X - 0.5f, 0, 0.7f));
        if (room.IsTop)
            s.Find(new V3(0.55f - room.X, 0, 0.5f), 90, isChest: true);
    }

    /// <param name="share">0 beside the way to the stairs, 1 in the other corner.</param>
    void AtBack(string kind, float share, float z = 0.02f) => Put(kind, SimMath.Lerp(MathF.Min(1.9f - room.X, room.X - 0.9f), room.X - 0.9f, share), z - room.Z);

    void Rug(float x, float z) => Put("Rug", x, z, recipe: ("color", Dye()));

    string Dye() => Cloth[dice.Below(Cloth.Length)].ToString("X6", System.Globalization.CultureInfo.InvariantCulture);

    void Put(string kind, float x, float z, float yaw = 0, float up = 0, params ReadOnlySpan<(string, object)> recipe)
    {
        Recipe own = house.Of(recipe);
        V3 place = new(x, up, z);
        if (kind == "Rug" || !Array.Exists(room.Doors, d => SimMath.Distance(d, place with { Y = 0 }) < Doorway))
            s.In(place, yaw, () => ModelKinds.Find(kind)!(s, own));
    }
}
