namespace LastCamp.ContentBuilder;

/// <summary>Draws one kind of thing by its recipe, at the origin.</summary>
delegate void ModelKind(Sketch s, Recipe r);

/// <summary>All kinds of things that recipes can name.</summary>
static partial class ModelKinds
{
    internal static ModelKind? Find(string generator) => generator switch
    {
        nameof(Box) => Box,
        nameof(Ramp) => Ramp,
        nameof(Stairs) => Stairs,
        nameof(Cylinder) => Cylinder,
        nameof(Rock) => Rock,
        nameof(Pine) => Pine,
        nameof(Oak) => Oak,
        nameof(Bush) => Bush,
        nameof(Tuft) => Tuft,
        nameof(Flowers) => Flowers,
        nameof(SpringPad) => SpringPad,
        nameof(PortalArch) => PortalArch,
        nameof(LiftFrame) => LiftFrame,
        nameof(LiftPlatform) => LiftPlatform,
        nameof(RunWall) => RunWall,
        nameof(DoorLeaf) => DoorLeaf,
        nameof(GunRack) => GunRack,
        nameof(TargetBoard) => TargetBoard,
        nameof(BouncePad) => BouncePad,
        nameof(Canopy) => Canopy,
        nameof(Lighthouse) => Lighthouse,
        nameof(Hurdle) => Hurdle,
        nameof(Quarried) => Quarried,
        nameof(Ceiling) => Ceiling,
        nameof(Slabs) => Slabs,
        nameof(Rails) => Rails,
        nameof(Cart) => Cart,
        nameof(Heap) => Heap,
        nameof(Crane) => Crane,
        nameof(Conveyor) => Conveyor,
        nameof(Hut) => Hut,
        nameof(Tent) => Tent,
        nameof(Tarpaulin) => Tarpaulin,
        nameof(Truck) => Truck,
        nameof(Ladder) => Ladder,
        nameof(PitProp) => PitProp,
        nameof(Generator) => Generator,
        nameof(Crate) => Crate,
        nameof(Barrel) => Barrel,
        nameof(Lamp) => Lamp,
        nameof(HangingLamp) => HangingLamp,
        nameof(Bunting) => Bunting,
        nameof(PlankPile) => PlankPile,
        nameof(Fence) => Fence,
        nameof(CableDrum) => CableDrum,
        nameof(Sacks) => Sacks,
        nameof(Flag) => Flag,
        nameof(Banner) => Banner,
        nameof(Bench) => Bench,
        nameof(Table) => Table,
        nameof(CampFire) => CampFire,
        nameof(Deck) => Deck,
        nameof(LightString) => LightString,
        nameof(Pole) => Pole,
        nameof(Wheelbarrow) => Wheelbarrow,
        nameof(Pebbles) => Pebbles,
        nameof(Warning) => Warning,
        nameof(Cliff) => Cliff,
        nameof(House) => House,
        nameof(Ivy) => Ivy,
        nameof(Verge) => Verge,
        nameof(Pot) => Pot,
        nameof(Signboard) => Signboard,
        nameof(Scaffold) => Scaffold,
        nameof(Shoring) => Shoring,
        nameof(Pipe) => Pipe,
        nameof(Puddle) => Puddle,
        nameof(Tools) => Tools,
        nameof(Tower) => Tower,
        nameof(Stall) => Stall,
        nameof(Saw) => Saw,
        nameof(Crystals) => Crystals,
        nameof(Derrick) => Derrick,
        nameof(Turbine) => Turbine,
        nameof(Rotor) => Rotor,
        nameof(Mast) => Mast,
        nameof(Rampart) => Rampart,
        nameof(RoundTower) => RoundTower,
        nameof(DamWall) => DamWall,
        nameof(Viaduct) => Viaduct,
        nameof(Boat) => Boat,
        nameof(Container) => Container,
        nameof(Gantry) => Gantry,
        nameof(Silo) => Silo,
        nameof(HayRoll) => HayRoll,
        nameof(DryWall) => DryWall,
        nameof(Hedge) => Hedge,
        nameof(Isle) => Isle,
        nameof(Quay) => Quay,
        nameof(Balloon) => Balloon,
        nameof(Shelf) => Shelf,
        nameof(Cot) => Cot,
        nameof(Counter) => Counter,
        nameof(Stove) => Stove,
        nameof(Wardrobe) => Wardrobe,
        nameof(Painting) => Painting,
        nameof(WallShelf) => WallShelf,
        nameof(Rug) => Rug,
        _ => null,
    };

    /// <summary>Draws a recipe at one level of detail; null after saying why not.</summary>
    internal static Sketch? Draw(Recipe recipe, int detail)
    {
        if (Find(recipe.Generator) is not { } kind)
        {
            recipe.Source.Complain($"there is no generator '{recipe.Generator}'");
            return null;
        }
        var sketch = new Sketch(recipe.Seed, detail);
        kind(sketch, recipe);
        return sketch;
    }

    /// <summary>Takes up the pen that a recipe names: the stuff, or another colour of it.</summary>
    static Stuff Take(Sketch s, Recipe r, string usual)
    {
        string name = r.Text("stuff", usual);
        if (!Stuff.TryGet(name, out Stuff stuff))
        {
            r.Source.Complain($"there is no stuff '{name}'");
            Stuff.TryGet(usual, out stuff);
        }
        stuff = stuff with { Rgb = r.Color("color", stuff.Rgb) };
        Take(s, stuff);
        return stuff;
    }

    static void Take(Sketch s, Stuff stuff)
    {
        s.Paint(stuff.Rgb, stuff.Gloss);
        s.Vary = stuff.Vary;
        s.Surface = stuff.Surface;
    }

    static void Take(Sketch s, string stuff)
    {
        Stuff.TryGet(stuff, out Stuff found);
        Take(s, found);
    }
}
