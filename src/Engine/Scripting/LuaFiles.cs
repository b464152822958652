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
        return ReadFile(place);
    }

    /// <summary>A file among the scripts, or null; no path leads anywhere else.</summary>
    public byte[]? ReadFile(string path)
    {
        if (!path.Split('/').All(Paths.IsBareName))
            return null;
        foreach ((_, Dictionary<string, byte[]> files) in archives)
        {
            if (files.TryGetValue(path, out byte[]? found))
                return found;
        }
        return folders.Select(folder => Path.Combine(folder, path)).FirstOrDefault(File.Exists) is { } file ? File.ReadAllBytes(file) : null;
    }
}
