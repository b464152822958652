/*
 * Holds the members of a JSON object in an ordered dictionary, which keeps them in order for
 * writing and for reading by index. The inherited Add with a name ends in the name indexer here,
 * while writing by index is ignored.
 */
namespace LastCamp.Game.Core;

/// <summary>Named nodes, in the order they were added.</summary>
public sealed class JsonObject : JsonNode
{
    readonly OrderedDictionary<string, JsonNode> members = [];

    public JsonObject(string name = "") : base(JsonValueType.JsonValueType_Object, "null") => Name = name;

    public override int Count => members.Count;

    public IEnumerable<KeyValuePair<string, JsonNode>> Members => members;

    public override JsonNode? this[int index]
    {
        get => (uint)index < (uint)members.Count ? members.GetAt(index).Value : null;
        set { }
    }

    public override JsonNode? this[string name]
    {
        get => members.GetValueOrDefault(name);
        // A name already present keeps its place and gets the new node, so of duplicate names in a
        // text the last value wins.
        set => members[name] = value!;
    }

    public override void Remove(string name) => members.Remove(name);

    public override void Serialize(TextWriter writer, int level, bool space)
    {
        if (space && members.Count > 0)
            Indent(writer, level);
        WriteParts(writer, members, level, '{', '}', (member, inner) =>
        {
            Indent(writer, inner);
            WriteText(writer, member.Key);
            writer.Write(':');
            // The value stays on the line of its name, so space is false; inner still sets the
            // depth of whatever the value contains.
            member.Value.Serialize(writer, inner, space: false);
        });
    }
}
