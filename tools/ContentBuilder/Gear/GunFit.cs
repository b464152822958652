namespace LastCamp.ContentBuilder;

/// <summary>Compares a gun's model with its record: flames must come out of the muzzle that one sees, and the eye look through the sight.</summary>
sealed class GunFit(Workbench bench, string unit, string path)
{
    const string Table = "tables/GunWp.csv", Records = "assets/Data/GunData/";
    const float Allowed = 0.006f;

    /// <summary>How far the grip is ahead of the eye that aims.</summary>
    const float EyeToGrip = 0.29f;

    internal void Check(Gear gun)
    {
        List<CsvLine> rows = Csv.Read(bench.Text(Table));
        int model = rows[0].Cells.IndexOf("ModelUrl"), data = rows[0].Cells.IndexOf("GunData");
        CsvLine row = rows.Find(r => r.Cells.Count > Math.Max(model, data) && r.Cells[model] == path);
        if (row.Cells is null || Read(row.Cells[data]) is not { } own)
            return;
        SourceValue record = SourceMerge.Resolve(own, Read);
        Compare(record, "muzzlePos", gun.PlaceOf("muzzle"));
        V3 sight = gun.PlaceOf("Sight");
        Compare(record, "scopeArmFPSPosOffsetAim", new V3(0, -sight.Y - GearKinds.SightAxis / 100, EyeToGrip));
    }

    void Compare(SourceValue record, string field, V3 seen)
    {
        if (record[field] is not { } written || ValueCompiler.Floats(written, 3) is not [var x, var y, var z])
            bench.Error(new Place(unit, 1), $"its record has no {field}");
        else if (SimMath.Distance(new V3(x, y, z), seen) > Allowed)
            bench.Error(new Place(written.File, written.Line), $"{field} does not fit the model of {path}: [{seen.X}, {seen.Y}, {seen.Z}]");
    }

    SourceValue? Read(string name) => bench.Find($"{Records}{name}.json");
}
