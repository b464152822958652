using System.Collections.Immutable;

namespace LastCamp.Game.App;

/// <summary>A bundle that is loading, loaded or could not be loaded, and how many use it.</summary>
public sealed class AssetBundleInfo
{
    static ImmutableArray<string> TemplateExtensions { get; } = [".node", ".fbx", ".obj"];
    static ImmutableArray<string> TextureExtensions { get; } = [".png", ".jpg", ".tga", ".bmp"];
    static ImmutableArray<string> TextExtensions { get; } = [".txt", ".xml", ".json", ".bytes"];

    Dictionary<string, Dictionary<string, string>>? filenameToPath;

    public Bundle? assetBundle { get; private set; }

    /// <summary>The fetch has ended, with or without a bundle.</summary>
    public bool isFinish { get; private set; }

    /// <summary>One for each asset request that loads from it and for each loaded bundle that needs it.</summary>
    public int referencedCount { get; internal set; } = 1;

    internal void doFinish(Bundle? bundle)
    {
        assetBundle = bundle;
        isFinish = true;
    }

    /// <summary>The full path of an asset in the bundle; of several with one name, that which suits the type.</summary>
    public string GetAssetPath(string assetName, Type type)
    {
        filenameToPath ??= IndexNames();
        if (!filenameToPath.TryGetValue(assetName.ToLowerInvariant(), out Dictionary<string, string>? byExtension))
            return assetName;
        foreach (string extension in ExtensionsOf(type))
        {
            if (byExtension.TryGetValue(extension, out string? path))
                return path;
        }
        return byExtension.Values.First();
    }

    static ImmutableArray<string> ExtensionsOf(Type type) =>
        type == typeof(Template) ? TemplateExtensions
        : type == typeof(Texture) ? TextureExtensions
        : type == typeof(TextFile) ? TextExtensions
        : [];

    Dictionary<string, Dictionary<string, string>> IndexNames()
    {
        var index = new Dictionary<string, Dictionary<string, string>>();
        foreach (string path in assetBundle?.Paths ?? [])
        {
            string name = Path.GetFileNameWithoutExtension(path).ToLowerInvariant();
            if (!index.TryGetValue(name, out Dictionary<string, string>? byExtension))
                index[name] = byExtension = [];
            byExtension[Path.GetExtension(path).ToLowerInvariant()] = path;
        }
        return index;
    }
}
