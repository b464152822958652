using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Builds what players carry, wear and open, each from its recipe: meshes for every level of detail and a template that shows them. Guns
/// get everything that fits them, hidden until it is fitted.
/// </summary>
sealed class GearStep : ContentStep
{
    internal const string Ending = ".gen.json";
    const string Guns = "assets/Gun/", Fittings = "tables/SlotProperties.csv";
    const int MostOfGun = 1500;

    static string[] Folders => [Guns, "assets/Melee/", "assets/Item/", "assets/Effect/"];

    /// <summary>The sizes on the screen at which the next level takes over; a thing smaller than the last is not drawn.</summary>
    static ReadOnlySpan<float> Heights => [0.13f, 0.04f, 0.003f];

    internal override string[] Code => [.. Drawing, "tools/ContentBuilder/Gear", "src/Engine/Animation"];

    internal override IEnumerable<string> Units(SourceTree tree) => Folders.SelectMany(folder => tree.Below(folder, Ending));

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Json(unit) is not { } source || DrawLevels(source) is not { } levels)
            return;
        string path = Workbench.AssetPath(unit), name = path[(path.LastIndexOf('/') + 1)..];
        bool isGun = unit.StartsWith(Guns, StringComparison.Ordinal);
        // Every path below "Gun/" has a bundle to itself, so the meshes of all guns lie together elsewhere.
        string meshes = isGun ? $"Item/Arms/{name}" : path;
        List<object> body = [.. levels.Select((gear, level) => Shown(bench, unit, $"{meshes}_{level}", level, gear.Body))];
        var components = new List<object> { new { type = nameof(LodGroup), set = new { Levels = levels.Select(Level) } } };
        foreach ((string piece, V3 at, _) in levels[0].Pieces)
        {
            List<object> drawn = [.. levels.Select((gear, level) => Shown(bench, unit, $"{meshes}_{piece}{level}", level, gear.Pieces.First(p => p.Name == piece).Sketch))];
            // What is fitted to a magazine goes with it.
            if (isGun)
                drawn.Add(Fitted(bench, unit, path, levels[0], on: piece));
            body.Add(new { name = piece, pos = Numbers(at), children = drawn });
            if (piece == "Lid")
                components.Add(LidClips.Add(bench, unit, path, at));
        }
        if (isGun)
        {
            CheckSize(levels, unit, bench);
            new GunFit(bench, unit, path).Check(levels[0]);
            body.Add(Fitted(bench, unit, path, levels[0], on: ""));
            body.Add(Hidden(bench, unit, path, "Arm", "Item/Attachment/AimingArm", levels[0].PlaceOf("Under")));
        }
        bench.Add(Target.Bundle, path + ".node", JsonSerializer.SerializeToUtf8Bytes(new { v = 1, name, components, children = body }), nameof(Template));
    }

    /// <summary>The thing at each level of detail, the finest first; null after saying what is wrong.</summary>
    static Gear[]? DrawLevels(SourceValue source)
    {
        var levels = new Gear[Heights.Length];
        for (int level = 0; level < levels.Length; level++)
        {
            var recipe = new Recipe(source);
            if (GearKinds.Draw(recipe, level) is not { } gear)
                return null;
            if (level == 0)
                recipe.Close();
            levels[level] = gear;
        }
        return levels;
    }

    static void CheckSize(Gear[] levels, string unit, Workbench bench)
    {
        for (int level = 0, most = MostOfGun; level < levels.Length; level++, most /= 3)
        {
            if (levels[level].Triangles > most)
                bench.Error(new Place(unit, 1), $"level {level} has {levels[level].Triangles} triangles, {most} are allowed");
        }
    }

    static object Level(Gear gear, int level) =>
        new { Height = Heights[level], Renderers = (string[])[$"#L{level}", .. gear.Pieces.Select(piece => $"#{piece.Name}/L{level}")] };

    static object Shown(Workbench bench, string unit, string path, int level, Sketch sketch)
    {
        string name = $"L{level}";
        Mesh mesh = sketch.ToMesh(name);
        bench.Add(Target.Bundle, path + ".mesh", mesh.Write());
        bench.Needs(Workbench.AssetPath(unit), path, new Place(unit, 1));
        foreach (string material in ModelMaterials.Of(mesh))
            bench.Needs(Workbench.AssetPath(unit), material, new Place(unit, 1));
        return new { name, components = new[] { Look(path, mesh) } };
    }

    static object Look(string path, Mesh mesh) =>
        new { type = nameof(MeshRenderer), set = new { Mesh = "@" + path, Shared = ModelMaterials.Of(mesh).Select(m => "@" + m) } };

    /// <summary>
    /// All attachments of the gun itself, or of one of its pieces, in their places, each on a node named by its item id. One that looks different on a
    /// gun than on the ground has a second recipe, whose name ends in "Fitted", or in "On" and the name of the only gun that has it.
    /// </summary>
    static object Fitted(Workbench bench, string unit, string path, Gear gun, string on)
    {
        List<CsvLine> rows = Csv.Read(bench.Text(Fittings));
        int id = rows[0].Cells.IndexOf("Id"), kind = rows[0].Cells.IndexOf("SlotType"), model = rows[0].Cells.IndexOf("ModelUrl");
        var made = new List<object>();
        foreach (CsvLine row in rows.Skip(2).Where(r => r.Cells.Count > model))
        {
            string where = row.Cells[kind] switch { "20503" => "Sight", "20504" => "Stock", "20506" => "Under", "20507" => "Magazine", _ => "muzzle" };
            if (on != (gun.Pieces.Any(piece => piece.Name == where) ? where : ""))
                continue;
            string item = row.Cells[model], name = path[(path.LastIndexOf('/') + 1)..];
            string shown = Array.Find([$"{item}On{name}", item + "Fitted"], look => bench.Has($"assets/{look}{Ending}")) ?? item;
            made.Add(Hidden(bench, unit, path, row.Cells[id], shown, gun.PlaceOf(where)));
        }
        return new { name = "Fittings", children = made };
    }

    static object Hidden(Workbench bench, string unit, string path, string name, string model, V3 at)
    {
        string mesh = model + "_0";
        bench.Needs(path, mesh, new Place(unit, 1));
        return new
        {
            name,
            active = false,
            pos = Numbers(at),
            components = new[] { new { type = nameof(MeshRenderer), set = new { Mesh = "@" + mesh, Shared = new[] { "@Materials/Lit" } } } },
        };
    }

    internal static float[] Numbers(V3 v) => [v.X, v.Y, v.Z];
}
