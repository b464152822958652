/*
 * Holds the elements of a JSON array in a list and overrides what JsonNode leaves empty for access
 * by index. Access by name stays as in the base: reading gives null and writing is ignored.
 */
namespace LastCamp.Game.Core;

/// <summary>Nodes in a row.</summary>
public sealed class JsonArray : JsonNode
{
    readonly List<JsonNode> items = [];

    public JsonArray(string name = "") : base(JsonValueType.JsonValueType_Array, "null") => Name = name;

    public override int Count => items.Count;

    public override JsonNode? this[int index]
    {
        // As uint a negative index becomes a huge one, so a single comparison guards both ends.
        get => (uint)index < (uint)items.Count ? items[index] : null;
        set
        {
            // An index outside the list appends: writing at 5 to a list of two puts the node at 2.
            if ((uint)index < (uint)items.Count)
                items[index] = value!;
            else
                items.Add(value!);
        }
    }

    public override void Add(JsonNode node) => items.Add(node);
    /// <summary>
    /// Unlike the indexer, this throws for an index outside the list.
    /// </summary>
    public override void Remove(int index) => items.RemoveAt(index);

    public override void Serialize(TextWriter writer, int level, bool space) =>
        WriteParts(writer, items, level, '[', ']', (item, inner) => item.Serialize(writer, inner, space: inner >= 0));
}
