namespace LastCamp.Engine;

/// <summary>A program of the graphics card, found by name. The built-in ones are there before any content.</summary>
public sealed class Shader : Asset
{
    /// <summary>The queue of materials made with it.</summary>
    public int Queue { get; internal set; } = 2000;

    /// <summary>Its text, with the lines that tell name and passes.</summary>
    public string Source { get; internal set; } = "";

    /// <summary>One number for the name of a property.</summary>
    public static int Id(string name) => Animator.Id(name);

    public static Shader? Find(string name) => Peer.Current.Get<ShaderLibrary>().Find(name);
}

/// <summary>A peer's shaders by name.</summary>
sealed class ShaderLibrary
{
    readonly Dictionary<string, Shader> byName = [];

    internal Shader? Find(string name) => byName.GetValueOrDefault(name);
    internal void Add(Shader shader) => byName[shader.Name] = shader;
}

/// <summary>Shaders that are made ready together, so that the first shot does not wait for one.</summary>
public sealed class ShaderSet : Asset
{
    public Shader[] Shaders = [];

    public bool Warmed { get; private set; }

    public void Warm() => Warmed = true;
}
