namespace LastCamp.Game.GameData;

/// <summary>Takes a row's columns from a table of the scripts, which has a field for each column.</summary>
sealed class ScriptFields(string table) : FieldSource
{
    LuaValue key;
    LuaTable row = null!;

    internal void Open(LuaValue rowKey, LuaTable rowTable) => (key, row) = (rowKey, rowTable);

    internal override int Int(string column) => One<int>(column, Whole);
    internal override float Float(string column) => One<float>(column, Number);
    internal override bool Bool(string column) => One<bool>(column, Truth);
    internal override string Text(string column) => row[column].Text!;
    internal override int[] Ints(string column) => Many<int>(column, Whole, Whole);
    internal override float[] Floats(string column) => Many<float>(column, Number, Number);
    internal override string[] Texts(string column) => Many<string>(column, Plain, Plain);

    delegate bool Converter<T>(LuaValue value, out T converted);

    T One<T>(string column, Converter<T> convert)
        where T : struct
    {
        LuaValue value = row[column];
        if (convert(value, out T converted))
            return converted;
        Fail(column, value.IsNil ? "the row has no such field" : $"not a value of type {typeof(T).Name}");
        return default;
    }

    T[] Many<T>(string column, Converter<T> convert, Parser<T> parse)
    {
        LuaValue value = row[column];
        if (value.Kind is not (LuaKind.Text or LuaKind.Table))
            return null!;

        T[]? values = value.Kind == LuaKind.Text ? Split(value.Text, parse) : Items(value.Table!, convert);
        if (values is null)
            Fail(column, $"not a list of values of type {typeof(T).Name}");
        return values!;
    }

    static T[]? Items<T>(LuaTable items, Converter<T> convert)
    {
        using (items)
        {
            int count = items.Length;
            if (count == 0)
                return [];
            var values = new T[count];
            for (int i = 0; i < count; i++)
            {
                if (!convert(items[i + 1], out values[i]))
                    return null;
            }
            return values;
        }
    }

    static bool Whole(LuaValue value, out int whole)
    {
        if (value.Kind == LuaKind.Text)
            return Whole(value.Text, out whole);
        double rounded = Math.Round(value.Number, MidpointRounding.ToEven);
        whole = (int)rounded;
        return value.Kind is LuaKind.Integer or LuaKind.Number && whole == rounded;
    }

    static bool Number(LuaValue value, out float number)
    {
        if (value.Kind == LuaKind.Text)
            return Number(value.Text, out number);
        number = (float)value.Number;
        return value.Kind is LuaKind.Integer or LuaKind.Number && float.IsFinite(number);
    }

    static bool Truth(LuaValue value, out bool truth)
    {
        if (value.Kind == LuaKind.Text)
            return bool.TryParse(value.Text, out truth);
        truth = value.Kind == LuaKind.Bool ? value.Bool : value.Number != 0;
        return value.Kind is LuaKind.Bool or LuaKind.Integer or LuaKind.Number;
    }

    static bool Plain(LuaValue value, out string text)
    {
        text = value.Text ?? "";
        return value.Text is not null;
    }

    void Fail(string column, string why) => DebugLog.LogError("A mistake in the tables:", key, table, column, row, why);
}
