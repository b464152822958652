using System.Globalization;

namespace LastCamp.ContentBuilder;

/// <summary>Reads table cells and writes them in the two forms that the game takes.</summary>
static class TableValues
{
    // From here on not every whole number has a float of its own.
    const float LastExact = 1 << 24;

    internal static object Default(string type) => type switch
    {
        "int" => 0,
        "float" => 0f,
        "bool" => false,
        "string" => "",
        "int[]" => Array.Empty<int>(),
        "float[]" => Array.Empty<float>(),
        "string[]" => Array.Empty<string>(),
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    /// <summary>The cell's value; or null, with the reason.</summary>
    internal static object? Read(string type, string cell, out string problem)
    {
        problem = cell.IndexOfAny(['^', '\n', '\r']) >= 0 ? "a text can't hold '^' or a line end"
            : type == "string" && cell.Contains('|') ? "a text can't hold '|'"
            : "";
        if (problem.Length > 0)
            return null;
        if (cell.Length == 0)
            return Default(type);
        return type.EndsWith("[]", StringComparison.Ordinal) ? ReadMany(type[..^2], cell.Split('|'), out problem) : ReadOne(type, cell, out problem);
    }

    static object? ReadMany(string type, string[] cells, out string problem)
    {
        problem = "";
        Array values = type switch { "int" => new int[cells.Length], "float" => new float[cells.Length], _ => new string[cells.Length] };
        for (int i = 0; i < cells.Length; i++)
        {
            if (ReadOne(type, cells[i], out problem) is not { } value)
                return null;
            values.SetValue(value, i);
        }
        return values;
    }

    static object? ReadOne(string type, string cell, out string problem)
    {
        problem = "";
        switch (type)
        {
            case "string":
                return cell;
            case "int" when int.TryParse(cell, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int whole):
                return whole;
            case "bool" when bool.TryParse(cell, out bool truth):
                return truth;
            case "float" when float.TryParse(cell, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number):
                if (MathF.Abs(number) <= LastExact || (double)number == double.Parse(cell, CultureInfo.InvariantCulture))
                    return number;
                problem = $"'{cell}' would be rounded to {number:R}";
                return null;
            default:
                problem = $"'{cell}' is no value of type {type}";
                return null;
        }
    }

    /// <summary>As the text file holds it.</summary>
    internal static string ToText(object value) => value switch
    {
        Array many => string.Join('|', many.Cast<object>().Select(ToText)),
        float number => number.ToString("R", CultureInfo.InvariantCulture),
        bool truth => truth ? "True" : "False",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    /// <summary>As a script writes it.</summary>
    internal static string ToScript(object value) => value switch
    {
        Array many => $"{{{string.Join(',', many.Cast<object>().Select(ToScript))}}}",
        bool truth => truth ? "true" : "false",
        string text => $"\"{text.Replace("\\", "\\\\").Replace("\"", "\\\"")}\"",
        _ => ToText(value),
    };
}
