namespace LastCamp.ContentBuilder;

/// <summary>
/// The authored numbers and words of a model. What a kind of model never asks for is a mistake of the author and is reported, just as
/// values that don't fit.
/// </summary>
sealed class Recipe(SourceValue source)
{
    readonly HashSet<string> asked = ["generator", "seed"];

    internal string Generator => source["generator"]?.Text ?? "";
    internal int Seed => (int)(source["seed"]?.Number ?? 1);
    internal SourceValue Source => source;

    internal float Number(string name, float usual) => Ask(name) is { } v ? Float(v) ?? Refuse(v, "a number", usual) : usual;

    internal int Whole(string name, int usual) => (int)MathF.Round(Number(name, usual));

    internal string Text(string name, string usual) => Ask(name) is { } v ? v.Text ?? Refuse(v, "a text", usual) : usual;

    internal bool Truth(string name, bool usual = false) => Ask(name) is { } v ? v.Truth ?? Refuse(v, "true or false", usual) : usual;

    internal V3 Vector(string name, V3 usual) => Ask(name) is { } v ? ValueCompiler.Floats(v, 3) is [var x, var y, var z] ? new V3(x, y, z) : Refuse(v, "three numbers", usual) : usual;

    internal IReadOnlyList<SourceValue> Items(string name) => Ask(name) is { } v ? v.Items ?? Refuse<IReadOnlyList<SourceValue>>(v, "a list", []) : [];

    /// <summary>A group of values of its own.</summary>
    internal Recipe? Part(string name) => Ask(name) is { } v ? new Recipe(v) : null;

    /// <summary>A recipe for a part of this model, made up by the model itself.</summary>
    internal Recipe Of(params ReadOnlySpan<(string Name, object Value)> values)
    {
        var members = new List<KeyValuePair<string, SourceValue>>();
        foreach ((string name, object value) in values)
            members.Add(new(name, Value(value is V3 v ? new List<SourceValue> { Value((double)v.X), Value((double)v.Y), Value((double)v.Z) } : value is float f ? (double)f : value)));
        return new Recipe(Value(members));

        SourceValue Value(object value) => new(value, source.File, source.Line);
    }

    /// <summary>A list of points, each of two or three numbers.</summary>
    internal V3[] Points(string name)
    {
        return [.. Items(name).Select(p =>
            ValueCompiler.Floats(p, 3) is [var x, var y, var z] ? new V3(x, y, z)
            : ValueCompiler.Floats(p, 2) is [var u, var v] ? new V3(u, 0, v)
            : Refuse(p, "a point", default(V3)))];
    }

    /// <summary>A colour like "C2573A".</summary>
    internal int Color(string name, int usual)
    {
        if (Ask(name) is not { } v)
            return usual;
        return int.TryParse(v.Text, System.Globalization.NumberStyles.HexNumber, null, out int rgb) ? rgb : Refuse(v, "a colour", usual);
    }

    /// <summary>Openings as lists of four numbers: from where along the wall and above its foot, width, height.</summary>
    internal Opening[] Openings(string name)
    {
        return [.. Items(name).Select(o => ValueCompiler.Floats(o, 4) is [var x, var y, var w, var h] ? new Opening(x, y, w, h) : Refuse(o, "an opening", default(Opening)))];
    }

    /// <summary>Reports what nobody asked for.</summary>
    internal void Close()
    {
        foreach ((string name, SourceValue value) in source.Members ?? [])
        {
            if (!asked.Contains(name))
                value.Complain($"{(Generator.Length > 0 ? Generator : "this")} has no '{name}'");
        }
    }

    SourceValue? Ask(string name)
    {
        asked.Add(name);
        return source[name];
    }

    static float? Float(SourceValue v) => (float?)v.Number;

    static T Refuse<T>(SourceValue v, string wanted, T usual)
    {
        v.Complain($"{wanted} belongs here");
        return usual;
    }
}
