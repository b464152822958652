namespace LastCamp.Engine;

/// <summary>One file of a bundle or folder, and the assets made from it.</summary>
sealed class AssetEntry(string fullPath, string type, string place, Func<byte[]> read)
{
    /// <summary>With extension, as it is listed.</summary>
    internal string FullPath { get; } = fullPath;

    internal string Path { get; } = fullPath[..^System.IO.Path.GetExtension(fullPath).Length];
    internal string Extension { get; } = System.IO.Path.GetExtension(fullPath);

    /// <summary>The class it was stored as; empty when only the extension tells.</summary>
    internal string Type { get; } = type;

    internal string Place { get; } = place;

    /// <summary>What was made of it: mostly one asset, but a JSON text may be wanted as a record and as it stands.</summary>
    internal List<Asset> Made { get; } = [];

    internal bool Failed { get; set; }

    internal Asset? Find(Type wanted)
    {
        foreach (Asset a in Made)
        {
            if (a && wanted.IsInstanceOfType(a))
                return a;
        }
        return null;
    }

    /// <summary>The file's bytes, or null after an error in the log.</summary>
    internal byte[]? Read()
    {
        try
        {
            return read();
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException or ObjectDisposedException)
        {
            Log.Write(Level.Error, $"{Place}(1): can't be read: {e.Message}");
            return null;
        }
    }
}
