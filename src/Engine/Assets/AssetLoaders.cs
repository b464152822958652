namespace LastCamp.Engine;

/// <summary>Makes an asset out of a file's bytes.</summary>
public delegate Asset? AssetLoader(AssetFile file);

/// <summary>The file an asset is made from.</summary>
/// <param name="Path">The asset path, without extension.</param>
/// <param name="Place">The file's name for messages.</param>
/// <param name="Type">The class the file was stored as; empty when only its extension tells.</param>
/// <param name="Wanted">The class the caller asked for.</param>
public readonly record struct AssetFile(string Path, string Place, string Type, Type Wanted, byte[] Bytes);

/// <summary>Which loader reads which kind of file. Every part of the engine and the game adds its own kinds here at start.</summary>
public sealed class AssetLoaders
{
    readonly Dictionary<string, (Type Makes, AssetLoader Load)> byExtension = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Registers the loader of a file extension such as ".mesh"; a later one replaces an earlier one.</summary>
    public static void Register<T>(string extension, AssetLoader loader) where T : Asset =>
        Peer.Current.Get<AssetLoaders>().byExtension[extension] = (typeof(T), loader);

    internal bool TryGet(string extension, out (Type Makes, AssetLoader Load) found) => byExtension.TryGetValue(extension, out found);
}
