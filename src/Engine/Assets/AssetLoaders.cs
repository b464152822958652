namespace LastCamp.Engine;

/// <summary>Makes an asset out of a file, or gives null after saying why in the log.</summary>
public delegate Asset? AssetLoader(AssetFile file);

/// <summary>The file an asset is made from.</summary>
public sealed class AssetFile
{
    readonly AssetEntry entry;

    internal AssetFile(AssetEntry entry, AssetStore store, Type wanted)
    {
        this.entry = entry;
        Store = store;
        Wanted = wanted;
    }

    /// <summary>The asset path, without extension.</summary>
    public string Path => entry.Path;

    /// <summary>The file's name for messages.</summary>
    public string Place => entry.Place;

    /// <summary>The class it was stored as; empty when only the extension tells.</summary>
    public string Type => entry.Type;

    /// <summary>The class the caller asked for.</summary>
    public Type Wanted { get; }

    internal AssetStore Store { get; }

    /// <summary>Read when asked for, so that a headless program leaves pictures and sounds alone. Null when the file is damaged.</summary>
    public byte[]? Read() => entry.Read();
}

/// <summary>Which loader reads which kind of file. Every part of the engine and the game adds its own kinds here at start.</summary>
public sealed class AssetLoaders
{
    readonly Dictionary<string, (Type Makes, AssetLoader Load)> byExtension = new(StringComparer.OrdinalIgnoreCase);

    public AssetLoaders()
    {
        Set(".node", typeof(Template), static f => f.Read() is { } b && SourceReader.Read(b, f.Place) is { } v ? new Template(v, f.Store) : null);
        Set(".scene", typeof(SceneFile), static f => f.Read() is { } b && SourceReader.Read(b, f.Place) is { } v ? new SceneFile(v, f.Store) : null);
        Set(".clip", typeof(Clip), static f => f.Read() is { } b ? Clip.Read(b, f.Place, Peer.Current.Headless) : null);
        foreach (string text in (ReadOnlySpan<string>)[".txt", ".xml", ".bytes", ".csv", ".lua"])
            Set(text, typeof(TextFile), static f => f.Read() is { } b ? new TextFile(b) : null);
        Set(".json", typeof(Asset), Records.Load);
        Set(".asset", typeof(Asset), Records.Load);
        Set(".terrain", typeof(Terrain), static f => f.Read() is { } b ? Terrain.Read(b) : null);
        Set(".nav", typeof(NavData), static f => f.Read() is { } b ? NavData.Read(b) : null);
        Set(".shader", typeof(Shader), static f => f.Read() is { } b ? Peer.Current.Get<ShaderLibrary>().Load(b) : null);
        Set(".mesh", typeof(Mesh), static f => f.Read() is { } b ? PackedMesh.IsOne(b) ? PackedMesh.Read(b) : Mesh.Read(b) : null);
        Set(".material", typeof(Material), static f => f.Read() is { } b && SourceReader.Read(b, f.Place) is { } v ? MaterialFile.Read(v, f.Store) : null);
        foreach (string picture in (ReadOnlySpan<string>)[".png", ".jpg"])
            Set(picture, typeof(Texture), static f => new Texture { File = Peer.Current.Headless ? [] : f.Read() ?? [] });
        Set(".webp", typeof(VideoClip), static f => new VideoClip(Peer.Current.Headless ? [] : f.Read() ?? []));
        foreach (string sound in (ReadOnlySpan<string>)[".wav", ".ogg"])
            Set(sound, typeof(SoundClip), static f => (Peer.Current.Headless ? null : SoundClip.FromWave(f.Read())) ?? new SoundClip([]));
    }

    /// <summary>Registers the loader of a file extension such as ".mesh"; a later one replaces an earlier one.</summary>
    public static void Register<T>(string extension, AssetLoader loader) where T : Asset =>
        Peer.Current.Get<AssetLoaders>().Set(extension, typeof(T), loader);

    void Set(string extension, Type makes, AssetLoader loader) => byExtension[extension] = (makes, loader);

    /// <summary>Whether a file could hold an asset of a class.</summary>
    internal bool Fits(AssetEntry entry, Type wanted)
    {
        if (entry.Find(wanted) is not null)
            return true;
        if (!byExtension.TryGetValue(entry.Extension, out (Type Makes, AssetLoader) found))
            return false;
        Type makes = found.Makes == typeof(Asset) ? Records.TypeOf(entry.Type, wanted) : found.Makes;
        return wanted.IsAssignableFrom(makes);
    }

    internal Asset? Load(AssetEntry entry, AssetStore store, Type wanted)
    {
        if (entry.Find(wanted) is { } known)
            return known;
        if (entry.Failed || !byExtension.TryGetValue(entry.Extension, out (Type, AssetLoader Load) found))
            return null;
        Asset? made = null;
        try
        {
            made = found.Load(new AssetFile(entry, store, wanted));
        }
        catch (Exception e)
        {
            Log.Write(Level.Error, $"{entry.Place}(1): {e}");
        }
        if (made is null)
        {
            // Once is enough for the log.
            entry.Failed = true;
            return null;
        }
        // Shaders are found by the names they give themselves.
        if (made is not Shader)
            made.Name = entry.Path[(entry.Path.LastIndexOf('/') + 1)..];
        made.AssetPath = entry.Path;
        entry.Made.Add(made);
        return made;
    }
}
