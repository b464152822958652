namespace LastCamp.Game.GameData;

/// <summary>
/// Takes a row's columns from a line of the table file: <c>*BattleConfig^8^combo^0.5|2^note</c>. A column that can't be read is
/// reported and keeps its default; the rest of the row is read all the same.
/// </summary>
sealed class TextFields(string table, string text) : FieldSource
{
    int at;
    int end;

    /// <summary>Starts on a line, and gives its key without leaving it.</summary>
    internal ReadOnlySpan<char> Open(int start, int lineEnd)
    {
        end = lineEnd;
        at = start + text.AsSpan(start, lineEnd - start).IndexOf('^') + 1;
        return Field();
    }

    internal override int Int(string column) => One<int>(column, Whole);
    internal override float Float(string column) => One<float>(column, Number);
    internal override bool Bool(string column) => One<bool>(column, bool.TryParse);
    internal override string Text(string column) => One<string>(column, Plain)!;
    internal override int[] Ints(string column) => Many<int>(column, Whole);
    internal override float[] Floats(string column) => Many<float>(column, Number);
    internal override string[] Texts(string column) => Many<string>(column, Plain);

    T? One<T>(string column, Parser<T> parse)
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
        T[]? values = Split(field, parse);
        if (values is null)
            Fail(column, field, $"not a list of values of type {typeof(T).Name}");
        return values!;
    }

    bool Next(string column, out ReadOnlySpan<char> field)
    {
        if (at > end)
        {
            field = default;
            Fail(column, field, "the line ends before this column");
            return false;
        }
        field = Field();
        at += field.Length + 1;
        return true;
    }

    ReadOnlySpan<char> Field()
    {
        ReadOnlySpan<char> rest = text.AsSpan(at, end - at);
        int caret = rest.IndexOf('^');
        return caret < 0 ? rest : rest[..caret];
    }

    void Fail(string column, ReadOnlySpan<char> field, string why) =>
        DebugLog.LogError("A mistake in the tables:", table, column, field.ToString(), why);
}
