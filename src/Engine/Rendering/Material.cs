namespace LastCamp.Engine;

/// <summary>How a surface is drawn: a shader and its values. Shared materials are never edited by the engine.</summary>
public sealed class Material : Asset
{
    readonly Dictionary<int, V4> values = [];
    readonly Dictionary<int, Texture?> textures = [];
    readonly HashSet<string> keywords = [];
    readonly HashSet<string> passesOff = [];

    public Material() { }

    public Material(Shader? shader)
    {
        Shader = shader;
        Queue = shader?.Queue ?? Queue;
        Name = shader?.Name ?? "";
    }

    public Shader? Shader
    {
        get;
        set
        {
            field = value;
            Version++;
        }
    }

    /// <summary>Up to 2500 solid, nearest first; above it transparent, farthest first.</summary>
    public int Queue
    {
        get;
        set
        {
            field = value;
            Version++;
        }
    } = 2000;

    /// <summary>Counts changes, so that what was worked out from the values can follow.</summary>
    internal int Version { get; private set; }

    internal IReadOnlyDictionary<int, V4> Values => values;

    public Material Copy()
    {
        var copy = new Material { Name = Name, Shader = Shader, Queue = Queue };
        foreach ((int id, V4 v) in values)
            copy.values[id] = v;
        foreach ((int id, Texture? t) in textures)
            copy.textures[id] = t;
        copy.keywords.UnionWith(keywords);
        copy.passesOff.UnionWith(passesOff);
        return copy;
    }

    public bool Keyword(string name) => keywords.Contains(name);

    public void Keyword(string name, bool on)
    {
        if (on ? keywords.Add(name) : keywords.Remove(name))
            Version++;
    }

    /// <summary>Switches one of the shader's passes on or off.</summary>
    public void Pass(string name, bool on)
    {
        if (on ? passesOff.Remove(name) : passesOff.Add(name))
            Version++;
    }

    public bool Pass(string name) => !passesOff.Contains(name);

    public void Set(int id, float value) => Set(id, new V4(value, 0, 0, 0));
    public void Set(int id, Color value) => Set(id, value.Vector);

    public void Set(int id, V4 value)
    {
        values[id] = value;
        Version++;
    }

    public void Set(int id, Texture? value)
    {
        textures[id] = value;
        Version++;
    }

    public bool Has(int id) => values.ContainsKey(id) || textures.ContainsKey(id);
    public V4 Get(int id) => values.GetValueOrDefault(id);
    public Texture? GetTexture(int id) => textures.GetValueOrDefault(id);
}
