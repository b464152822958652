namespace LastCamp.ContentBuilder;

/// <summary>Draws the icon of every table row whose model has a recipe; weapons get a white silhouette too, named in their column.</summary>
sealed class PortraitStep : ContentStep
{
    static string[] Tables => ["tables/GunWp.csv", "tables/MeleeWp.csv", "tables/BattleItem.csv", "tables/SlotProperties.csv"];

    internal override string[] Code => [.. Drawing, "tools/ContentBuilder/Gear"];

    internal override IEnumerable<string> Units(SourceTree tree) => Tables.Where(tree.Has);

    internal override void Build(string unit, Workbench bench)
    {
        List<CsvLine> rows = Csv.Read(bench.Text(unit));
        List<string> columns = rows[0].Cells;
        int icon = columns.IndexOf("Icon"), model = columns.IndexOf("ModelUrl"), outline = columns.IndexOf("WhiteSilhouette");
        foreach (CsvLine row in rows.Skip(2).Where(r => r.Cells.Count > Math.Max(icon, model)))
        {
            string recipe = $"assets/{row.Cells[model]}{GearStep.Ending}";
            if (row.Cells[icon].Length == 0 || !bench.Has(recipe) || bench.Json(recipe) is not { } source || GearKinds.Draw(new Recipe(source), 0) is not { } gear)
                continue;
            bool isLong = !unit.Contains("Item", StringComparison.Ordinal) && !unit.Contains("Slot", StringComparison.Ordinal);
            foreach ((_, V3 at, Sketch piece) in gear.Pieces)
                gear.Body.Add(piece, at);
            Mesh mesh = gear.Body.ToMesh("");
            var portrait = isLong ? new Portrait(mesh, 440, 144, 90, 0) : new Portrait(mesh, 160, 160, 38, 22);
            bench.Add(Target.Bundle, row.Cells[icon] + ".png", portrait.ToPicture().Png());
            if (outline >= 0 && row.Cells[outline].Length > 0)
                bench.Add(Target.Bundle, row.Cells[outline] + ".png", portrait.ToPicture(plain: true).Png());
        }
    }
}
