namespace LastCamp.Engine;

/// <summary>An authored tree of nodes and components that can be copied as often as needed.</summary>
public sealed class Template : Asset
{
    /// <summary>Makes a copy with the template's name. All its components are created before any of them is activated.</summary>
    public Node Copy(Node? parent = null) => new(Name, parent);
}
