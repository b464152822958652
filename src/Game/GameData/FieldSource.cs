namespace LastCamp.Game.GameData;

/// <summary>Where a row gets its columns from: a line of the text file, or a table of the scripts.</summary>
abstract class FieldSource
{
    internal abstract int Int(string column);
    internal abstract float Float(string column);
    internal abstract bool Bool(string column);
    internal abstract string Text(string column);
    internal abstract int[] Ints(string column);
    internal abstract float[] Floats(string column);
    internal abstract string[] Texts(string column);
}
