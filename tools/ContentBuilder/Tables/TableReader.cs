/*
 * Read is the way in: it picks the source of a table, gets its rows, sorts them by key and reports
 * doubles. CSV files go through ReadCsv, which has Head check the first two lines, while the table
 * "Des" comes from the JSON of English texts through Texts. Both build their rows with Row, which
 * puts the cells into the order of the schema. Mistakes go to the bench and reading continues
 * where it can, so a returned list may come from a faulty file.
 */
namespace LastCamp.ContentBuilder;

/// <summary>
/// Reads "tables/GunWp.csv" and its like: names of columns, their types, then a row a line. Columns that are not listed take their
/// default; a table without a file gets a single default row, so that no reader finds it missing.
/// </summary>
sealed class TableReader(Workbench bench)
{
    internal List<TableRow> Read(string table)
    {
        List<TableColumn> columns = TableSchema.Of(table);
        string file = $"tables/{table}.csv";
        List<TableRow> rows = table == "Des" ? Texts(columns)
            : bench.Has(file) ? ReadCsv(file, Csv.Read(bench.Text(file)), columns)
            : [];
        // Also takes effect when a file has a faulty head or no rows, so the list that Read
        // returns has at least one row.
        if (rows.Count == 0)
            rows.Add(Row(columns, [], new Place(file, 1)));

        // The keys of a table share one type, text or whole number, so the first one decides how
        // both are compared. Texts are compared by character code, which gives the same order on
        // every machine.
        rows.Sort((a, b) => a.Key is string text ? string.CompareOrdinal(text, (string)b.Key) : ((int)a.Key).CompareTo((int)b.Key));
        // After sorting, equal keys are neighbours: 3, 5, 3 becomes 3, 3, 5, and one look back
        // finds the double.
        for (int i = 1; i < rows.Count; i++)
        {
            if (rows[i].Key.Equals(rows[i - 1].Key))
                bench.Error(rows[i].At, $"the key {rows[i].Key} stands here twice");
        }
        return rows;
    }

    List<TableRow> ReadCsv(string file, List<CsvLine> lines, List<TableColumn> columns)
    {
        // Open quotes take in everything up to the end of the text, so only the last line can be
        // open.
        if (lines is [.., { IsOpen: true } open])
            bench.Error(new Place(file, open.Number), "the quotes of a cell never end");
        if (lines.Count < 2 || !Head(file, lines[0], lines[1], columns))
            return [];

        var rows = new List<TableRow>();
        foreach (CsvLine line in lines.Skip(2))
        {
            var at = new Place(file, line.Number);
            // Together with Head, which demands a type for each name, this makes the indexes below
            // valid for names, types and cells alike.
            if (line.Cells.Count != lines[0].Cells.Count)
            {
                bench.Error(at, $"{line.Cells.Count} cells in a table of {lines[0].Cells.Count} columns");
                continue;
            }
            var cells = new Dictionary<string, object>();
            for (int i = 0; i < line.Cells.Count; i++)
            {
                // A cell that can't be read is reported and stays out of the dictionary, so Row
                // fills in the default and the rest of the row is still checked.
                if (TableValues.Read(lines[1].Cells[i], line.Cells[i], out string problem) is { } value)
                    cells[lines[0].Cells[i]] = value;
                else
                    bench.Error(at, $"{lines[0].Cells[i]}: {problem}");
            }
            rows.Add(Row(columns, cells, at));
        }
        return rows;
    }

    /// <summary>
    /// Goes through all the columns before it answers, so that every fault in the head is reported
    /// at once.
    /// </summary>
    bool Head(string file, CsvLine names, CsvLine types, List<TableColumn> columns)
    {
        bool good = true;
        for (int i = 0; i < names.Cells.Count; i++)
        {
            // A types line that is too short yields an empty type, which matches no column and is
            // reported as a wrong type.
            string name = names.Cells[i], type = i < types.Cells.Count ? types.Cells[i] : "";
            int at = columns.FindIndex(c => c.Name == name);
            if (at < 0)
                Fault(names, $"there is no column '{name}'");
            else if (columns[at].Type != type)
                Fault(types, $"the column '{name}' has the type {columns[at].Type}, not '{type}'");
            else if (names.Cells.IndexOf(name) < i)
                Fault(names, $"the column '{name}' stands here twice");
        }
        // The first column of the schema is the key; without it, every row would get the same
        // default key.
        if (!names.Cells.Contains(columns[0].Name))
            Fault(names, $"the key column '{columns[0].Name}' is missing");
        return good;

        void Fault(CsvLine line, string text)
        {
            bench.Error(new Place(file, line.Number), text);
            good = false;
        }
    }

    /// <summary>The shown texts: <c>{"2333": {"EN": "Not enough stamina"}}</c>, and their translations.</summary>
    List<TableRow> Texts(List<TableColumn> columns)
    {
        const string File = Translations.English;
        var rows = new List<TableRow>();
        var translations = new Translations(bench);
        foreach ((string key, SourceValue texts) in bench.Find(File)?.Members ?? [])
        {
            var at = new Place(File, texts.Line);
            var cells = new Dictionary<string, object>();
            // The keys of a JSON object are texts, so "2333" is read as a whole number here, by
            // the same rules as a cell.
            if (TableValues.Read("int", key, out string problem) is { } number)
                cells["Key"] = number;
            else
                bench.Error(at, problem);
            foreach ((string language, SourceValue text) in texts.Members ?? [])
            {
                // A language counts only if the row class has a text column of that name.
                if (!columns.Exists(c => c.Name == language && c.Type == "string"))
                    bench.Error(at, $"there is no language '{language}'");
                else if (TableValues.Read("string", text.Text ?? "", out problem) is { } value)
                    cells[language] = value;
                else
                    bench.Error(at, problem);
            }

            // Checked before the translations join, so the English text must stand in the source
            // itself.
            if (!cells.ContainsKey("EN"))
                bench.Error(at, "the text has no \"EN\"");
            translations.AddTo(cells);
            rows.Add(Row(columns, cells, at));
        }
        return rows;
    }

    /// <summary>
    /// Orders values by schema, not by file: if the columns are A, B and the file lists B, A, the
    /// values are still A, B. The first value serves as the key.
    /// </summary>
    static TableRow Row(List<TableColumn> columns, Dictionary<string, object> cells, Place at)
    {
        object[] values = columns.ConvertAll(c => cells.TryGetValue(c.Name, out object? value) ? value : TableValues.Default(c.Type)).ToArray();
        return new TableRow(values[0], values, at);
    }
}
