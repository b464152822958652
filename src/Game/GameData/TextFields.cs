using System.Globalization;

namespace LastCamp.Game.GameData;

/// <summary>
/// Takes a row's columns from a line of the table file: <c>*BattleConfig^8^combo^0.5|2^note</c>. A column that can't be read is
/// reported and keeps its default; the rest of the row is read all the same.
/// </summary>
sealed class TextFields(string table, string text) : FieldSource
{
    delegate bool Parser<T>(ReadOnlySpan<char> text, out T value);

    int at;
    int end;

    /// <summary>Starts on a line, and gives its key without leaving it.</summary>
    internal ReadOnlySpan<char> Open(int start, int lineEnd)
    {
        end = lineEnd;
        at = start + text.AsSpan(start, lineEnd - start).IndexOf('^') + 1;
        ReadOnlySpan<char> rest = text.AsSpan(at, end - at);
        int caret = rest.IndexOf('^');
        return caret < 0 ? rest : rest[..caret];
    }

    internal override int Int(string column) => One<int>(column, Whole);
    internal override float Float(string column) => One<float>(column, Number);
    internal override bool Bool(string column) => One<bool>(column, bool.TryParse);
    internal override string Text(string column) => Next(column, out ReadOnlySpan<char> field) ? Known(field) : null!;
    internal override int[] Ints(string column) => Many<int>(column, Whole);
    internal override float[] Floats(string column) => Many<float>(column, Number);
    internal override string[] Texts(string column) => Many(column, (ReadOnlySpan<char> piece, out string value) => (value = Known(piece)) is not null);

    T One<T>(string column, Parser<T> parse)
        where T : struct
    {
        if (!Next(column, out ReadOnlySpan<char> field))
            return default;
        if (parse(field, out T value))
            return value;
        Fail(column, field, $"not a value of type {typeof(T).Name}");
        return default;
    }

    T[] Many<T>(string column, Parser<T> parse)
    {
        if (!Next(column, out ReadOnlySpan<char> field))
            return null!;
        if (field.IsEmpty)
            return [];

        var values = new T[field.Count('|') + 1];
        int i = 0;
        foreach (Range piece in field.Split('|'))
        {
            if (!parse(field[piece], out values[i++]))
            {
                Fail(column, field, $"item {i} is not a value of type {typeof(T).Name}");
                return null!;
            }
        }
        return values;
    }

    bool Next(string column, out ReadOnlySpan<char> field)
    {
        if (at > end)
        {
            field = default;
            Fail(column, field, "the line ends before this column");
            return false;
        }
        field = text.AsSpan(at, end - at);
        int caret = field.IndexOf('^');
        if (caret >= 0)
            field = field[..caret];
        at += field.Length + 1;
        return true;
    }

    void Fail(string column, ReadOnlySpan<char> field, string why) =>
        DebugLog.LogError("config有错误:", table, column, field.ToString(), why);

    // Most text columns of most rows are empty.
    static string Known(ReadOnlySpan<char> field) => field.IsEmpty ? "" : field.ToString();

    internal static bool Whole(ReadOnlySpan<char> text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    internal static bool Number(ReadOnlySpan<char> text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);
}
