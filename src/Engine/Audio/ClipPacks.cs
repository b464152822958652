using System.IO.Compression;

namespace LastCamp.Engine;

/// <summary>Finds sounds in the packs that lie beside the banks, and reads only those that are asked for.</summary>
sealed class ClipPacks
{
    readonly Dictionary<string, string> packOf = new(StringComparer.Ordinal);

    internal void Add(string folder)
    {
        if (!Directory.Exists(folder))
            return;
        foreach (string file in Directory.EnumerateFiles(folder, "*.clips").Order(StringComparer.Ordinal))
        {
            try
            {
                using ZipArchive pack = ZipFile.OpenRead(file);
                foreach (ZipArchiveEntry e in pack.Entries)
                    packOf.TryAdd(e.FullName, file);
            }
            catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
            {
                Log.Write(Level.Error, $"{file}(1): {e.Message}");
            }
        }
    }

    /// <summary>All versions of a sound: "Name_0.wav", "Name_1.wav" and so on.</summary>
    internal SoundClip?[] Find(string name)
    {
        List<SoundClip?> found = [];
        while (packOf.TryGetValue($"{name}_{found.Count}.wav", out string? file))
        {
            if (Read(file, $"{name}_{found.Count}.wav") is not { } bytes)
                break;
            found.Add(new SoundClip(bytes) { Name = name });
        }
        return [.. found];
    }

    static byte[]? Read(string file, string entry)
    {
        try
        {
            using ZipArchive pack = ZipFile.OpenRead(file);
            using Stream from = pack.GetEntry(entry)!.Open();
            using var to = new MemoryStream();
            from.CopyTo(to);
            return to.ToArray();
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Write(Level.Error, $"{file}(1): {e.Message}");
            return null;
        }
    }
}
