/*
 * Serves as the base of the JSON tree and as its leaf. A leaf keeps its value as text; the As
 * properties and the conversions parse that text at each read and replace it at each write.
 * Members that reach into a container do nothing here and are overridden in JsonArray and
 * JsonObject, so a caller can ask any node for a child and has only to check for null. Serialize
 * writes a leaf, while WriteParts sets brackets, commas and line breaks for both containers.
 */
using System.Globalization;

namespace LastCamp.Game.Core;

/// <summary>A value in a small JSON tree. It is held as text and read as whatever the caller expects.</summary>
public class JsonNode
{
    /// <summary>
    /// The level that turns off line breaks and indentation; it is handed down unchanged, so a
    /// whole tree stays compact.
    /// </summary>
    const int Compact = -1;

    public JsonNode() { }
    public JsonNode(string value) : this(JsonValueType.JsonValueType_String, value) { }
    public JsonNode(int value) : this(JsonValueType.JsonValueType_Int, Text(value)) { }
    public JsonNode(float value) : this(JsonValueType.JsonValueType_Float, Text(value)) { }
    public JsonNode(double value) : this(JsonValueType.JsonValueType_Double, Text(value)) { }
    public JsonNode(bool value) : this(JsonValueType.JsonValueType_Bool, value ? "true" : "false") { }

    protected JsonNode(JsonValueType type, string value)
    {
        Type = type;
        Value = value;
    }

    /// <summary>
    /// Fixed when the node is made. Setting Value or AsInt changes the text but not the type: a
    /// null node given 5 still answers true to IsNull.
    /// </summary>
    public JsonValueType Type { get; } = JsonValueType.JsonValueType_Null;

    /// <summary>The value as text.</summary>
    public string Value { get; set; } = "null";

    /// <summary>A container's own name, empty on values.</summary>
    public string Name { get; protected init; } = "";

    public int AsInt
    {
        // Text that is not a whole number in the range of int gives 0, so "1.5" reads as 0 here
        // and as 1.5 through AsFloat.
        get => int.TryParse(Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out int n) ? n : 0;
        set => Value = Text(value);
    }

    public float AsFloat
    {
        get => float.TryParse(Value, NumberStyles.Float, CultureInfo.InvariantCulture, out float n) ? n : 0;
        set => Value = Text(value);
    }

    public double AsDouble
    {
        get => double.TryParse(Value, NumberStyles.Float, CultureInfo.InvariantCulture, out double n) ? n : 0;
        set => Value = Text(value);
    }

    /// <summary>Any other text than "false" and an empty one counts as true.</summary>
    public bool AsBool
    {
        // TryParse ignores case, so "False" is false; "0" is no boolean and not empty, hence true.
        get => bool.TryParse(Value, out bool b) ? b : Value.Length > 0;
        set => Value = value ? "true" : "false";
    }

    public JsonArray? AsArray => this as JsonArray;
    public JsonObject? AsObject => this as JsonObject;

    public virtual int Count => 0;

    public virtual JsonNode? this[int index] { get => null; set { } }
    public virtual JsonNode? this[string name] { get => null; set { } }

    /// <summary>
    /// What happens depends on the indexer of the class: an object adds or replaces the member, an
    /// array ignores the call.
    /// </summary>
    public void Add(string name, JsonNode node) => this[name] = node;
    /// <summary>
    /// This replaces and doesn't insert: an array puts the node in place of the one at that index,
    /// or at the end if there is none.
    /// </summary>
    public void Add(int index, JsonNode node) => this[index] = node;
    public virtual void Add(JsonNode node) { }
    public virtual void Remove(string name) { }
    public virtual void Remove(int index) { }

    public bool IsNull() => Type == JsonValueType.JsonValueType_Null;

    /// <summary>Writes the node; level -1 is compact, others count the indentation.</summary>
    public virtual void Serialize(TextWriter writer, int level, bool space)
    {
        // The flag space says that the node begins its own line, as an element of an array does; a
        // member's value follows its name and gets no indent.
        if (level != Compact && space)
        {
            Indent(writer, level);
            WriteText(writer, Value);
        }
        else if (Type == JsonValueType.JsonValueType_String)
        {
            WriteText(writer, Value);
        }
        else
        {
            writer.Write(Value);
        }
    }

    public static implicit operator JsonNode(string v) => new(v);
    public static implicit operator JsonNode(int v) => new(v);
    public static implicit operator JsonNode(float v) => new(v);
    public static implicit operator JsonNode(double v) => new(v);
    public static implicit operator JsonNode(bool v) => new(v);
    /// <summary>
    /// Reading through these needs a node: converting a null reference, such as a missing member,
    /// throws.
    /// </summary>
    public static implicit operator string(JsonNode n) => n.Value;
    public static implicit operator int(JsonNode n) => n.AsInt;
    public static implicit operator float(JsonNode n) => n.AsFloat;
    public static implicit operator double(JsonNode n) => n.AsDouble;
    public static implicit operator bool(JsonNode n) => n.AsBool;

    protected static void Indent(TextWriter writer, int level)
    {
        // At level -1 the loop doesn't run, so callers may indent without asking whether the
        // output is compact.
        for (int i = 0; i < level; i++)
            writer.Write("  ");
    }

    protected static void WriteText(TextWriter writer, string text)
    {
        writer.Write('"');
        foreach (char c in text)
        {
            if (c is '"' or '\\')
                writer.Write('\\');
            if (c < ' ')
                writer.Write($"\\u{(int)c:x4}");
            else
                writer.Write(c);
        }
        writer.Write('"');
    }

    /// <summary>Writes the parts of a container between its brackets.</summary>
    protected static void WriteParts<T>(TextWriter writer, IReadOnlyCollection<T> parts, int level, char open, char close, Action<T, int> write)
    {
        if (parts.Count == 0)
            return;
        bool compact = level == Compact;
        string end = compact ? "" : "\n";
        writer.Write(open + end);
        // Counts the parts still to come, so that the last gets no comma.
        int left = parts.Count;
        foreach (T part in parts)
        {
            // Compact has to be passed on as it is: -1 + 1 would be 0 and start indentation one
            // level down.
            write(part, compact ? Compact : level + 1);
            writer.Write((--left > 0 ? "," : "") + end);
        }
        if (!compact)
            Indent(writer, level);
        writer.Write(close);
    }

    /// <summary>
    /// With a decimal comma from the local culture, 1.5 would be written as 1,5, which splits in
    /// two at the comma when read.
    /// </summary>
    static string Text(IFormattable value) => value.ToString(null, CultureInfo.InvariantCulture);
}
