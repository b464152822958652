namespace LastCamp.Engine;

/// <summary>How a surface is drawn: a shader and its values. Shared materials are never edited by the engine.</summary>
public sealed class Material : Asset
{
    public const int LastSolidQueue = 2500;

    readonly Dictionary<int, V4> values = [];
    readonly Dictionary<int, Texture?> textures = [];
    readonly HashSet<string> keywords = [];
    readonly HashSet<string> passesOff = [];

    DrawState state;
    int stateVersion = -1;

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

    internal bool TryGet(int id, out V4 value) => values.TryGetValue(id, out value);

    /// <summary>The shader's way to meet what is there, with this material's own wishes.</summary>
    internal DrawState State
    {
        get
        {
            if (stateVersion == Version)
                return state;
            stateVersion = Version;
            state = Shader?.State ?? new DrawState();
            if (values.TryGetValue(Ids.Cull, out V4 cull))
                state.Cull = (Cull)cull.X;
            if (values.TryGetValue(Ids.DepthTest, out V4 depth))
                state.Depth = (Compare)depth.X;
            if (values.TryGetValue(Ids.SourceBlend, out V4 source))
                state.Source = (Blend)source.X;
            if (values.TryGetValue(Ids.TargetBlend, out V4 target))
                state.Target = (Blend)target.X;
            if (values.TryGetValue(Ids.StencilTest, out V4 stencil))
                state.Stencil = (Compare)stencil.X;
            if (values.TryGetValue(Ids.StencilValue, out V4 mark))
                state.StencilValue = (byte)mark.X;
            if (values.TryGetValue(Ids.DepthWrite, out V4 write))
                state.WriteDepth = write.X > 0;
            return state;
        }
    }

    public Material Copy()
    {
        var copy = new Material { Name = Name };
        copy.Become(this);
        return copy;
    }

    /// <summary>Forgets all that was set, and looks like another from now on.</summary>
    public void Become(Material other)
    {
        (Shader, Queue) = (other.Shader, other.Queue);
        Refill(values, other.values);
        Refill(textures, other.textures);
        Refill(keywords, other.keywords);
        Refill(passesOff, other.passesOff);
    }

    public bool Keyword(string name) => keywords.Contains(name);

    /// <summary>A shader either is compiled anew for a keyword, or reads it as a number of the same name.</summary>
    public void Keyword(string name, bool on)
    {
        if (on ? keywords.Add(name) : keywords.Remove(name))
            Set(Shader.Id(name), on ? 1 : 0);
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

    /// <summary>The material or its shader knows this property.</summary>
    public bool Has(int id) => values.ContainsKey(id) || textures.ContainsKey(id) || Shader?.Defaults.ContainsKey(id) == true;

    /// <summary>Its own value, else that of its shader.</summary>
    public V4 Get(int id) => values.TryGetValue(id, out V4 own) ? own : Shader?.Defaults.GetValueOrDefault(id) ?? default;

    public Texture? GetTexture(int id) => textures.GetValueOrDefault(id);

    static void Refill<T>(Dictionary<int, T> into, Dictionary<int, T> from)
    {
        into.Clear();
        foreach ((int id, T value) in from)
            into[id] = value;
    }

    static void Refill(HashSet<string> into, HashSet<string> from)
    {
        into.Clear();
        foreach (string name in from)
            into.Add(name);
    }
}
