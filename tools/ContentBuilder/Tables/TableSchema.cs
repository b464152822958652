namespace LastCamp.ContentBuilder;

/// <summary>A column of a data table, as the game's row class reads it.</summary>
readonly record struct TableColumn(string Name, string Type);

/// <summary>Asks a row class of the game for its columns: what the builder writes and what the game reads can't differ.</summary>
sealed class TableSchema : FieldSource
{
    readonly List<TableColumn> columns = [];

    internal static List<TableColumn> Of(string table)
    {
        var schema = new TableSchema();
        ExcelData.NewRow(table)!.Read(schema);
        return schema.columns;
    }

    internal override int Int(string column) => Note(column, "int", 0);
    internal override float Float(string column) => Note(column, "float", 0f);
    internal override bool Bool(string column) => Note(column, "bool", false);
    internal override string Text(string column) => Note(column, "string", "");
    internal override int[] Ints(string column) => Note<int[]>(column, "int[]", []);
    internal override float[] Floats(string column) => Note<float[]>(column, "float[]", []);
    internal override string[] Texts(string column) => Note<string[]>(column, "string[]", []);

    T Note<T>(string column, string type, T value)
    {
        columns.Add(new TableColumn(column, type));
        return value;
    }
}
