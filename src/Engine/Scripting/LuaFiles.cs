using System.IO.Compression;

namespace LastCamp.Engine;

/// <summary>Where scripts are looked for: in the archives, the latest first, then in the folders.</summary>
public sealed class LuaFiles
{
    readonly List<(string Name, Dictionary<string, byte[]> Files)> archives = [];
    readonly List<string> folders = [];

    /// <summary>The scripts of the running program.</summary>
    public static LuaFiles Own => Peer.Current.Get<LuaFiles>();

    /// <summary>Adds the scripts of a zip archive; one of the same name is replaced. False when it can't be read.</summary>
    public bool AddArchive(string name, byte[] zip)
    {
        var files = new Dictionary<string, byte[]>();
        try
        {
            using var archive = new ZipArchive(new MemoryStream(zip), ZipArchiveMode.Read);
            foreach (ZipArchiveEntry entry in archive.Entries)
            {
                if (!entry.FullName.EndsWith(".lua", StringComparison.Ordinal))
                    continue;
                using Stream content = entry.Open();
                var bytes = new MemoryStream();
                content.CopyTo(bytes);
                files[entry.FullName] = bytes.ToArray();
            }
        }
        catch (InvalidDataException e)
        {
            Log.Write(Level.Error, $"The script archive {name} can't be read: {e.Message}");
            return false;
        }
        archives.RemoveAll(a => a.Name == name);
        archives.Insert(0, (name, files));
        return true;
    }

    public void AddFolder(string folder) => folders.Add(folder);

    public void Clear()
    {
        archives.Clear();
        folders.Clear();
    }

    /// <summary>The text of a module such as "view/Bag/Bag" or "view.Bag.Bag", or null.</summary>
    public byte[]? Read(string module, out string place)
    {
        place = module.Replace('.', '/') + ".lua";
        if (module.Contains("..", StringComparison.Ordinal) || module.AsSpan().ContainsAny('\\', ':') || module.StartsWith('/'))
            return null;
        foreach ((_, Dictionary<string, byte[]> files) in archives)
        {
            if (files.TryGetValue(place, out byte[]? found))
                return found;
        }
        foreach (string folder in folders)
        {
            string path = Path.Combine(folder, place);
            if (File.Exists(path))
                return File.ReadAllBytes(path);
        }
        return null;
    }
}
