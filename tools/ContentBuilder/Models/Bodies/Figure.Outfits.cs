/*
 * Turns a recipe into marks on a sketch, and is where the drawing of a figure begins. Draw reads
 * the colours and the girth, makes a figure for this one call and picks the part by the recipe's
 * generator. Hair, headdress and body then go through their list "wears" with Each, which calls a
 * lookup by name for every piece until one is unknown.
 */
namespace LastCamp.ContentBuilder;

sealed partial class Figure
{
    /// <summary>
    /// Draws one part of a character by its recipe. Body and headdress are made of the pieces in their list "wears".
    /// False after telling that there is no such part or piece.
    /// </summary>
    internal static bool Draw(Sketch sketch, Recipe r, bool enemy)
    {
        var wear = Wardrobe.Read(r);
        var figure = new Figure(sketch, enemy ? wear.AsEnemy() : wear, r.Number("girth", 1));
        switch (r.Generator)
        {
            // Most names here and in Wear come from nameof, so renaming a method also changes the
            // word that recipes must use.
            case "Base":
                figure.Boots();
                figure.Hands();
                return true;
            case nameof(Face):
                figure.Face();
                return true;
            case nameof(Eyes):
                figure.Eyes(r.Color("iris", 0x5E4532), r.Number("frown", 0));
                return true;
            case nameof(Hair):
                return Each(r.Items("wears"), figure.Hair);
            case "Headdress":
                return Each(r.Items("wears"), figure.Headwear);
            case nameof(Body):
                // The body's clothes come first and the pieces of the list after them, in the
                // order of the list.
                figure.Trousers();
                figure.Jacket(r.Number("hem", 1));
                figure.Sleeves(r.Truth("bare"));
                return Each(r.Items("wears"), figure.Wear);
        }
        r.Source.Complain($"there is no part '{r.Generator}'");
        return false;
    }

    static bool Each(IReadOnlyList<SourceValue> pieces, Func<string, bool> draw)
    {
        // The search itself does the drawing. It stops at the first unknown piece: those before it
        // are already drawn, those after it are not. An empty list counts as success.
        SourceValue? unknown = pieces.FirstOrDefault(piece => !draw(piece.Text ?? ""));
        unknown?.Complain($"nobody can wear '{unknown.Text}' there");
        return unknown is null;
    }

    /// <summary>
    /// Names must match exactly, letter case included. Some share one method with other numbers, as
    /// "LightBelt" is a belt with two pouches instead of five.
    /// </summary>
    bool Wear(string piece)
    {
        Action? draw = piece switch
        {
            nameof(KneePads) => KneePads,
            nameof(Pockets) => Pockets,
            nameof(Holster) => Holster,
            nameof(Collar) => Collar,
            nameof(Scarf) => Scarf,
            nameof(ScarfEnds) => ScarfEnds,
            nameof(Fur) => Fur,
            nameof(Belt) => () => Belt(5),
            "LightBelt" => () => Belt(2),
            nameof(ChestPockets) => ChestPockets,
            nameof(ChestRig) => ChestRig,
            nameof(Vest) => Vest,
            nameof(Armour) => Armour,
            nameof(CoatTails) => CoatTails,
            nameof(Cape) => Cape,
            nameof(ShoulderStraps) => ShoulderStraps,
            nameof(CrossStrap) => CrossStrap,
            "Charges" => () => Cartridges(glow: 0),
            "Phials" => () => Cartridges(glow: 0.8f),
            nameof(Backpack) => Backpack,
            nameof(MedicalPack) => MedicalPack,
            nameof(Rockets) => Rockets,
            nameof(RopeAndBag) => RopeAndBag,
            nameof(TrackersRoll) => TrackersRoll,
            _ => null,
        };
        draw?.Invoke();
        return draw is not null;
    }
}
