namespace LastCamp.Engine;

/// <summary>How a surface is drawn: a shader and its values. Shared materials are never edited by the engine.</summary>
public sealed class Material : Asset
{
    readonly Dictionary<int, V4> values = [];
    readonly Dictionary<int, Texture?> textures = [];
    readonly HashSet<string> keywords = [];
    readonly HashSet<string> passesOff = [];

    public Shader? Shader { get; set; }
    public int Queue { get; set; } = 2000;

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
        if (on)
            keywords.Add(name);
        else
            keywords.Remove(name);
    }

    /// <summary>Switches one of the shader's passes on or off.</summary>
    public void Pass(string name, bool on)
    {
        if (on)
            passesOff.Remove(name);
        else
            passesOff.Add(name);
    }

    public bool Pass(string name) => !passesOff.Contains(name);

    public void Set(int id, float value) => values[id] = new V4(value, 0, 0, 0);
    public void Set(int id, V4 value) => values[id] = value;
    public void Set(int id, Color value) => values[id] = value.Vector;
    public void Set(int id, Texture? value) => textures[id] = value;

    public V4 Get(int id) => values.GetValueOrDefault(id);
    public Texture? GetTexture(int id) => textures.GetValueOrDefault(id);
}
