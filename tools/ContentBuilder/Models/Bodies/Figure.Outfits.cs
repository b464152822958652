namespace LastCamp.ContentBuilder;

sealed partial class Figure
{
    /// <summary>
    /// Draws one part of a character by its recipe. A body wears what its list "wears" names, over trousers and jacket.
    /// False after telling that there is no such part or piece.
    /// </summary>
    internal static bool Draw(Sketch sketch, Recipe r, bool enemy)
    {
        var wear = Wardrobe.Read(r);
        var figure = new Figure(sketch, enemy ? wear.AsEnemy() : wear, r.Number("girth", 1));
        string style = r.Text("style", "");
        switch (r.Generator)
        {
            case "Base":
                figure.Boots();
                figure.Hands();
                return true;
            case "Face":
                figure.Face();
                return true;
            case "Eyes":
                figure.Eyes();
                return true;
            case nameof(Hair):
                figure.Hair(style);
                return true;
            case nameof(Headdress):
                figure.Headdress(style);
                return true;
            case nameof(Body):
                return figure.Dress(r);
        }
        r.Source.Complain($"there is no part '{r.Generator}'");
        return false;
    }

    bool Dress(Recipe r)
    {
        IReadOnlyList<SourceValue> worn = r.Items("wears");
        bool Has(string piece) => worn.Any(w => w.Text == piece);

        Trousers(Has("KneePads"), Has("Pockets"), Has("Holster"));
        Jacket(r.Number("hem", 1));
        Sleeves(Has("Armband"), Has("BareArms"), r.Number("sleeves", 1));
        foreach (SourceValue piece in worn)
        {
            switch (piece.Text)
            {
                case "KneePads" or "Pockets" or "Holster" or "Armband" or "BareArms":
                    break;
                case nameof(Scarf):
                    Scarf();
                    break;
                case nameof(Belt):
                    Belt(6);
                    break;
                case "LightBelt":
                    Belt(2);
                    break;
                case nameof(ChestRig):
                    ChestRig();
                    break;
                case nameof(Armour):
                    Armour();
                    break;
                case nameof(CoatTails):
                    CoatTails(0.36f);
                    break;
                case nameof(Cape):
                    Cape(0.78f);
                    break;
                case nameof(ShoulderStraps):
                    ShoulderStraps();
                    break;
                case nameof(Backpack):
                    Backpack(1, roll: true, radio: true);
                    break;
                case "SmallPack":
                    Backpack(0.82f, roll: false, radio: true);
                    break;
                case nameof(MedicalPack):
                    MedicalPack();
                    break;
                case nameof(Bottles):
                    Bottles();
                    break;
                case nameof(Sling):
                    Sling();
                    break;
                case nameof(TrackersRoll):
                    TrackersRoll();
                    break;
                default:
                    piece.Complain($"nobody can wear '{piece.Text}'");
                    return false;
            }
        }
        return true;
    }
}
