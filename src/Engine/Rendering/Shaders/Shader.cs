namespace LastCamp.Engine;

/// <summary>A program of the graphics card, found by name. The built-in ones are there before any content.</summary>
public sealed class Shader : Asset
{
    /// <summary>The queue of materials made with it.</summary>
    public int Queue { get; init; } = 2000;

    /// <summary>Its text, with the lines that tell name and ways of drawing.</summary>
    public string Source { get; init; } = "";

    /// <summary>How it meets what is there, unless a material says otherwise.</summary>
    internal DrawState State { get; init; } = new();

    /// <summary>Words of materials that change its text.</summary>
    internal string[] Keywords { get; init; } = [];

    /// <summary>What its properties are where a material says nothing.</summary>
    internal Dictionary<int, V4> Defaults { get; init; } = [];

    /// <summary>The wind moves what it draws.</summary>
    internal bool FeelsWind => feelsWind ??= Array.Exists(["\"surface\"", "\"model\"", "blowing("], word => Source.Contains(word, StringComparison.Ordinal));

    bool? feelsWind;

    /// <summary>One number for the name of a property.</summary>
    public static int Id(string name) => Animator.Id(name);

    public static Shader? Find(string name) => Peer.Current.Get<ShaderLibrary>().Find(name);
}

/// <summary>Shaders that are made ready together, so that the first shot does not wait for one.</summary>
public sealed class ShaderSet : Record
{
    /// <summary>Their names.</summary>
    public string[] Shaders = [];

    /// <summary>Made ready for things that only throw a shadow.</summary>
    public bool DepthOnly;

    public bool Warmed { get; private set; }

    public void Warm()
    {
        Warmed = true;
        foreach (string name in Shaders)
        {
            if (Shader.Find(name) is { } shader)
                Peer.Current.Get<Drawing>().Warm(shader, DepthOnly);
        }
    }
}
