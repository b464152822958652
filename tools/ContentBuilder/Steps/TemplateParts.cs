/*
 * Known goes down through "children" and rebuilds each node, so the authored tree itself stays
 * unchanged. On the way it checks the tag, hands the "template" value to References, and filters
 * "components" through IsWritten.
 */
using System.Reflection;

namespace LastCamp.ContentBuilder;

/// <summary>Walks an authored tree: notes the assets it relies on, checks tags, and leaves out components that are still to be written.</summary>
sealed class TemplateParts(Workbench bench, string file)
{
    readonly HashSet<string> tags = typeof(TagHelper).GetFields().Where(f => f.IsLiteral).Select(f => (string)f.GetRawConstantValue()!).ToHashSet();

    internal SourceValue Known(SourceValue node)
    {
        if (node.Members is not { } members)
            return node;
        // A missing or empty tag passes; only a text that is not among the constants of TagHelper
        // is reported.
        if (node["tag"] is { Text: { Length: > 0 } tag } at && !tags.Contains(tag))
            bench.Error(new Place(at.File, at.Line), $"there is no tag '{tag}'");

        if (node["template"] is { } start)
            References(start);

        var known = new List<KeyValuePair<string, SourceValue>>();
        foreach ((string key, SourceValue value) in members)
        {
            // Matches on the key and on whether the value is a list, so "components" or "children"
            // holding anything else is kept as it is.
            known.Add(new(key, (key, value.Items) switch
            {
                ("components", { } parts) => new SourceValue(parts.Where(IsWritten).ToList(), value.File, value.Line),
                ("children", { } children) => new SourceValue(children.Select(Known).ToList(), value.File, value.Line),
                _ => value,
            }));
        }
        return new SourceValue(known, node.File, node.Line);
    }

    /// <summary>
    /// Notes the references in the settings even when the component is then left out. A component
    /// without a type text is kept; one of an unknown type is dropped and noted as a need,
    /// "Component/" and its type.
    /// </summary>
    bool IsWritten(SourceValue component)
    {
        if (component["set"] is { } settings)
            References(settings);
        if (component["type"] is not { Text: { } type } at || ComponentTypes.TryGet(type, out _))
            return true;
        bench.Needs("", "Component/" + type, new Place(at.File, at.Line));
        return false;
    }

    /// <summary>
    /// Searches members and items to any depth, so a reference nested in a list within the settings
    /// is found too.
    /// </summary>
    void References(SourceValue value)
    {
        if (value.Text is ['@', .. string path])
            bench.Needs(Workbench.AssetPath(file), path, new Place(value.File, value.Line));
        foreach ((_, SourceValue member) in value.Members ?? [])
            References(member);
        foreach (SourceValue item in value.Items ?? [])
            References(item);
    }
}
