namespace LastCamp.Game.GameData;

/// <summary>Takes a row's columns from an object of a packaged JSON text; what is missing there reads as 0 or an empty text.</summary>
sealed class JsonFields(SourceValue row) : FieldSource
{
    internal override int Int(string column) => (int)(row[column]?.Number ?? 0);
    internal override float Float(string column) => (float)(row[column]?.Number ?? 0);
    internal override bool Bool(string column) => row[column]?.Truth ?? false;
    internal override string Text(string column) => row[column]?.Text ?? "";
    internal override int[] Ints(string column) => [];
    internal override float[] Floats(string column) => [];
    internal override string[] Texts(string column) => [];
}
