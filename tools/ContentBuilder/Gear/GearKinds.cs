namespace LastCamp.ContentBuilder;

/// <summary>Draws one kind of thing by its recipe. Lengths in these drawings are centimetres, z is the front.</summary>
delegate void GearKind(Gear g, Recipe r);

/// <summary>All things to carry, wear and open that recipes can name, and the cuts they are made with.</summary>
static partial class GearKinds
{
    const int Metal = 0x4C525B, Dark = 0x3D424A, Rubber = 0x3A3B40, Steel = 0x8B949B, Brass = 0xD9A441, Leather = 0x8F6339;
    const int Cream = 0xE9DFCB, Tan = 0xB3946A, Wood = 0xA8683C, Orange = 0xE27142, Teal = 0x4FB3B8, Red = 0xC24A34;

    internal static GearKind? Find(string generator) => generator switch
    {
        nameof(Kestrel) => Kestrel,
        nameof(Badger) => Badger,
        nameof(Trident) => Trident,
        nameof(Heron) => Heron,
        nameof(Condor) => Condor,
        nameof(Mammoth) => Mammoth,
        nameof(Wasp) => Wasp,
        nameof(Boar) => Boar,
        nameof(DotSight) => DotSight,
        nameof(FrameSight) => FrameSight,
        nameof(PrismSight) => PrismSight,
        nameof(Scope) => Scope,
        nameof(Brake) => Brake,
        nameof(Tube) => Tube,
        nameof(Stock) => Stock,
        nameof(StockSleeve) => StockSleeve,
        nameof(Drum) => Drum,
        nameof(PullLoop) => PullLoop,
        nameof(AimingArm) => AimingArm,
        nameof(ForeGrip) => ForeGrip,
        nameof(Magazine) => Magazine,
        nameof(Sword) => Sword,
        nameof(Knife) => Knife,
        nameof(RiotBlade) => RiotBlade,
        nameof(Frag) => Frag,
        nameof(SmokeCan) => SmokeCan,
        nameof(Vest) => Vest,
        nameof(Helmet) => Helmet,
        nameof(Bag) => Bag,
        nameof(AmmoBox) => AmmoBox,
        nameof(Cell) => Cell,
        nameof(ArmourKit) => ArmourKit,
        nameof(Bandage) => Bandage,
        nameof(MedicCase) => MedicCase,
        nameof(Syringe) => Syringe,
        nameof(HookCharge) => HookCharge,
        nameof(Stone) => Stone,
        nameof(Coin) => Coin,
        nameof(Chest) => Chest,
        nameof(DropCrate) => DropCrate,
        nameof(Belongings) => Belongings,
        nameof(Airship) => Airship,
        nameof(LightWall) => LightWall,
        nameof(HaloStaff) => HaloStaff,
        nameof(SkyMissile) => SkyMissile,
        nameof(ZoneRing) => ZoneRing,
        nameof(Parachute) => Parachute,
        nameof(IceBlocks) => IceBlocks,
        _ => null,
    };

    /// <summary>Draws a recipe at one level of detail; null after saying why not.</summary>
    internal static Gear? Draw(Recipe recipe, int detail)
    {
        if (Find(recipe.Generator) is not { } kind)
        {
            recipe.Source.Complain($"there is no generator '{recipe.Generator}'");
            return null;
        }
        var gear = new Gear(recipe.Seed, detail);
        kind(gear, recipe);
        return gear;
    }

    /// <summary>Cuts a plate by its outline as seen from the right: pairs of forward and up, against the clock.</summary>
    static void Plate(Sketch s, float width, float bevel, params float[] outline) => PlateAt(s, 0, width, bevel, outline);

    static void PlateAt(Sketch s, float x, float width, float bevel, params float[] outline) =>
        s.In(new V3(x + width / 2, 0, 0) / 100, -90, () => s.Prism(Points(outline), width / 100, s.Detail > 0 ? 0 : bevel / 100));

    /// <summary>The same on a front face: pairs of right and up, against the clock as one looks at it from inside.</summary>
    static void PlateFront(Sketch s, float z, float depth, params float[] outline) =>
        s.In(new V3(0, 0, z) / 100, 0, () => s.Prism(Points(outline), depth / 100));

    /// <summary>The same lying on the ground: pairs of right and ahead.</summary>
    static void PlateFlat(Sketch s, float y, float thick, params float[] outline) =>
        s.In(new V3(0, y + thick, 0) / 100, new V3(90, 0, 0), () => s.Prism(Points(outline), thick / 100));

    /// <summary>A block from behind to the front and from below to the top.</summary>
    static void Bar(Sketch s, float z, float toZ, float y, float toY, float width, float bevel = 0.4f, float x = 0) =>
        s.Block(new V3(x - width / 2, y, z) / 100, new V3(x + width / 2, toY, toZ) / 100, s.Detail > 0 ? 0 : bevel / 100);

    /// <summary>A round bar along the front axis.</summary>
    static void Rod(Sketch s, float z, float toZ, float y, float radius, float endRadius = -1, int sides = 8, float x = 0) =>
        s.Cylinder(new V3(x, y, z) / 100, new V3(x, y, toZ) / 100, radius / 100, endRadius < 0 ? -1 : endRadius / 100, sides);

    /// <summary>A pipe along the front axis that one can look through.</summary>
    static void Pipe(Sketch s, float z, float toZ, float y, float radius, float hole, int sides = 12)
    {
        sides >>= Math.Min(s.Detail, 1);
        Span<V3> c = stackalloc V3[8];
        for (int i = 0; i < sides; i++)
        {
            (V3 a, V3 b) = (Way(i), Way(i + 1));
            V3 middle = new V3(0, y, (z + toZ) / 2) / 100 + (a + b) * (radius + hole) / 400;
            for (int k = 0; k < 8; k++)
                c[k] = new V3(0, y, k < 4 ? z : toZ) / 100 + (k % 4 is 0 or 3 ? a : b) * ((k % 4 < 2 ? radius : hole) / 100);
            s.Face(middle, c[0], c[1], c[5], c[4]);
            s.Face(middle, c[3], c[2], c[6], c[7]);
            s.Face(middle, c[0], c[1], c[2], c[3]);
            s.Face(middle, c[4], c[5], c[6], c[7]);
        }

        V3 Way(int i) => new(SimMath.Cos(i * MathF.Tau / sides), SimMath.Sin(i * MathF.Tau / sides), 0);
    }

    /// <summary>A round bar between two points.</summary>
    static void Pin(Sketch s, V3 from, V3 to, float radius, int sides = 6, float endRadius = -1) =>
        s.Cylinder(from / 100, to / 100, radius / 100, endRadius < 0 ? -1 : endRadius / 100, sides);

    /// <summary>Turned work, standing: pairs of radius and height from the bottom up.</summary>
    static void Turned(Sketch s, int sides, params float[] profile) => s.Lathe(Points(profile), sides);

    /// <summary>Pairs of centimetres in metres.</summary>
    static V2[] Points(float[] pairs) => [.. pairs.Chunk(2).Select(static p => new V2(p[0], p[1]) / 100)];
}
