namespace LastCamp.Engine;

/// <summary>A value of an authored JSON text that knows its file and line, so that every message can name the place.</summary>
public sealed class SourceValue
{
    readonly object? value;

    internal SourceValue(object? value, string file, int line)
    {
        this.value = value;
        File = file;
        Line = line;
    }

    public string File { get; }
    public int Line { get; }

    public bool IsNull => value is null;
    public string? Text => value as string;
    public double? Number => value is double d ? d : null;
    public bool? Truth => value is bool b ? b : null;

    /// <summary>The members of an object in their order, or null.</summary>
    public IReadOnlyList<KeyValuePair<string, SourceValue>>? Members => value as List<KeyValuePair<string, SourceValue>>;

    /// <summary>The entries of a list, or null.</summary>
    public IReadOnlyList<SourceValue>? Items => value as List<SourceValue>;

    /// <summary>A member of an object by its name, or null.</summary>
    public SourceValue? this[string key]
    {
        get
        {
            if (value is List<KeyValuePair<string, SourceValue>> members)
            {
                foreach ((string name, SourceValue v) in members)
                {
                    if (name == key)
                        return v;
                }
            }
            return null;
        }
    }

    /// <summary>"object", "list", "text" and so on, for messages.</summary>
    internal string Kind => value switch
    {
        null => "null",
        string => "text",
        double => "number",
        bool => "truth value",
        List<SourceValue> => "list",
        _ => "object",
    };

    internal void Complain(string what) => Log.Write(Level.Error, $"{this}: {what}");

    /// <summary>The place in the form that editors and build logs understand.</summary>
    public override string ToString() => $"{File}({Line})";
}
