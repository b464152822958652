namespace LastCamp.Engine;

/// <summary>One file of a bundle or folder, and the asset made from it.</summary>
sealed class AssetEntry(string fullPath, string type, string place, Func<byte[]> read)
{
    /// <summary>With extension, as it is listed.</summary>
    internal string FullPath { get; } = fullPath;

    internal string Path { get; } = fullPath[..^System.IO.Path.GetExtension(fullPath).Length];
    internal string Extension { get; } = System.IO.Path.GetExtension(fullPath);

    /// <summary>The class it was stored as; empty when only the extension tells.</summary>
    internal string Type { get; } = type;

    internal string Place { get; } = place;

    internal Asset? Loaded { get; set; }
    internal bool Failed { get; set; }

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
