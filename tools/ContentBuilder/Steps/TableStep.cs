/*
 * Reads all the game's tables through TableReader, then writes them as one text and as one script
 * for each table. Both forms come from the same sorted rows, and nothing is written once the bench
 * has failed. At the end the text is loaded back into ExcelData, and TableChecks goes over the
 * rows.
 */
using System.Text;

namespace LastCamp.ContentBuilder;

/// <summary>Makes the data tables in both forms that the game reads: one text file, and a script a table with the same rows in the same order.</summary>
sealed class TableStep : ContentStep
{
    internal override IEnumerable<string> Units(SourceTree tree) => ["tables"];

    internal override void Build(string unit, Workbench bench)
    {
        // The reading below asks only for names the game knows, so a misnamed or foreign file
        // would otherwise go unnoticed.
        foreach (string file in bench.Below("tables/"))
        {
            if (!ExcelData.Names.Contains(Path.GetFileNameWithoutExtension(file)) || !file.EndsWith(".csv", StringComparison.Ordinal))
                bench.Error(new Place(file, 1), "the game has no table of this name");
        }

        var reader = new TableReader(bench);
        var tables = new Dictionary<string, List<TableRow>>();
        foreach (string name in ExcelData.Names)
            tables[name] = reader.Read(name);
        // Stops only after every table has been read, so that one run reports the mistakes of all
        // of them.
        if (bench.Failed)
            return;

        string text = ToText(tables);
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        bench.Add(Target.File, "ServerOnly/config.txt", bytes);
        bench.Add(Target.Listed, ExcelData.ListedFile, bytes);
        foreach ((string name, List<TableRow> rows) in tables)
            bench.Add(Target.Scripts, $"gamelua/ExcelData/{name}.lua", Encoding.UTF8.GetBytes(ToScript(name, rows)));
        // Creates the ExcelData table first, because each script required after it assigns a field
        // of it.
        bench.Add(Target.Scripts, "gamelua/ExcelData/All.lua", Encoding.UTF8.GetBytes(
            "ExcelData = {}\n" + string.Concat(tables.Keys.Select(name => $"require \"ExcelData/{name}\"\n"))));

        ExcelData.Load(text);
        new TableChecks(tables, bench).Run();
    }

    /// <summary>
    /// Puts each row on a line of its own: a row of GunWp with the values 7 and 2 becomes
    /// "*GunWp^7^2". The row count in the first line leaves out that line itself.
    /// </summary>
    static string ToText(Dictionary<string, List<TableRow>> tables)
    {
        // Says how many rows follow, so that the game notices a file that was cut off.
        var text = new StringBuilder($"*Rows^{tables.Values.Sum(t => t.Count)}\n");
        foreach ((string name, List<TableRow> rows) in tables)
        {
            foreach (TableRow row in rows)
                text.Append('*').Append(name).Append('^').AppendJoin('^', row.Values.Select(TableValues.ToText)).Append('\n');
        }
        return text.ToString();
    }

    static string ToScript(string name, List<TableRow> rows)
    {
        List<TableColumn> columns = TableSchema.Of(name);
        var text = new StringBuilder($"ExcelData.{name} = {{\n");
        foreach (TableRow row in rows)
        {
            text.Append($"[{TableValues.ToScript(row.Key)}]={{");
            // Pairs columns with values by position, which holds because TableReader lays the
            // values out in the order of the same schema.
            text.AppendJoin(',', columns.Select((c, i) => $"{c.Name}={TableValues.ToScript(row.Values[i])}"));
            text.Append("},\n");
        }
        return text.Append("}\n").ToString();
    }
}
