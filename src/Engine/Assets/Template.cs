namespace LastCamp.Engine;

/// <summary>An authored tree of nodes and components that can be copied as often as needed.</summary>
public sealed class Template : Asset
{
    readonly AssetStore? near;
    SourceValue? source;
    TreePlan? plan;

    internal Template(SourceValue source, AssetStore? near)
    {
        this.source = source;
        this.near = near;
    }

    /// <summary>Reads a template that lies in no bundle, such as one written by a tool or a test.</summary>
    public static Template? Read(string text, string name)
    {
        SourceValue? source = SourceReader.Read(System.Text.Encoding.UTF8.GetBytes(text), name);
        return source is null ? null : new Template(source, near: null) { Name = name };
    }

    /// <summary>Reads all settings and reports what is wrong with them; the first copy does the same.</summary>
    public void Prepare() => Plan();

    /// <summary>Makes a copy with the template's name. All its components are created before any of them is activated.</summary>
    public Node Copy(Node? parent = null) =>
        (Alive() ? Plan().Copy(parent, home: null, rootName: Name) : null) ?? new Node(Name, parent);

    TreePlan Plan()
    {
        plan ??= new TreePlan([source!], Name, near);
        source = null;
        return plan;
    }
}
