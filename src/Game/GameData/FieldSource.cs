using System.Globalization;

namespace LastCamp.Game.GameData;

/// <summary>Where a row gets its columns from: a line of the text file, or a table of the scripts.</summary>
abstract class FieldSource
{
    protected delegate bool Parser<T>(ReadOnlySpan<char> text, out T value);

    internal abstract int Int(string column);
    internal abstract float Float(string column);
    internal abstract bool Bool(string column);
    internal abstract string Text(string column);
    internal abstract int[] Ints(string column);
    internal abstract float[] Floats(string column);
    internal abstract string[] Texts(string column);

    internal static bool Whole(ReadOnlySpan<char> text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    internal static bool Number(ReadOnlySpan<char> text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);

    protected static bool Plain(ReadOnlySpan<char> text, out string value)
    {
        // Most text columns of most rows are empty.
        value = text.IsEmpty ? "" : text.ToString();
        return true;
    }

    /// <summary>Splits at the bars. When one piece can't be read there is no value at all.</summary>
    protected static T[]? Split<T>(ReadOnlySpan<char> field, Parser<T> parse)
    {
        if (field.IsEmpty)
            return [];
        var values = new T[field.Count('|') + 1];
        int i = 0;
        foreach (Range piece in field.Split('|'))
        {
            if (!parse(field[piece], out values[i++]))
                return null;
        }
        return values;
    }
}
