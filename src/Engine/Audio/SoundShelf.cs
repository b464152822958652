using System.IO.Compression;

namespace LastCamp.Engine;

/// <summary>
/// All banks and sounds that the content has. They are read at once and kept, so that a battle can load and clear banks without touching a
/// file. The name tells what a file is: "steps.clips" holds sounds, "gun.bnk" a bank, "voice.Chinese.bnk" the same bank in a language.
/// </summary>
sealed class SoundShelf
{
    readonly Dictionary<(string Language, string Name), SoundBank?> banks = [];
    readonly Dictionary<string, SoundClip?[]> versions = [];
    (string Name, string Path)[] stock = [];

    /// <summary>Takes these files in place of those before; false when they are the same.</summary>
    internal bool Fill((string Name, string Path)[] files, bool withClips)
    {
        if (files.AsSpan().SequenceEqual(stock))
            return false;
        stock = files;
        banks.Clear();
        versions.Clear();
        foreach ((string name, string path) in files)
        {
            if (name.EndsWith(".bnk", StringComparison.Ordinal))
                AddBank(name.Split('.'), path);
            else if (withClips && name.EndsWith(".clips", StringComparison.Ordinal))
                Read(path, AddClips);
        }
        return true;
    }

    /// <summary>Voices are spoken in the chosen language; everything else lies beside the languages. A broken bank is there, but null.</summary>
    internal bool Holds(string name, string language, out SoundBank? bank) =>
        banks.TryGetValue((language, name), out bank) || banks.TryGetValue(("", name), out bank);

    internal SoundClip?[] VersionsOf(string sound) => versions.GetValueOrDefault(sound) ?? [];

    void AddBank(string[] name, string path)
    {
        (string, string) key = (name.Length > 2 ? name[1] : "", name[0]);
        banks[key] = null;
        Read(path, file => banks[key] = ReadBank(file));
    }

    static SoundBank? ReadBank(string file)
    {
        if (SourceReader.Read(File.ReadAllBytes(file), file) is not { } source)
            return null;
        var bank = new SoundBank();
        new ValueCompiler(near: null).Fill(bank, source);
        return bank;
    }

    // A pack holds each sound as a folder of its versions.
    void AddClips(string file)
    {
        using ZipArchive pack = ZipFile.OpenRead(file);
        foreach (IGrouping<string, ZipArchiveEntry> sound in pack.Entries.GroupBy(static e => e.FullName[..Math.Max(0, e.FullName.LastIndexOf('/'))]))
        {
            if (!versions.ContainsKey(sound.Key))
                versions[sound.Key] = [.. sound.Select(ReadClip)];
        }
    }

    static SoundClip ReadClip(ZipArchiveEntry entry)
    {
        var bytes = new byte[entry.Length];
        using Stream from = entry.Open();
        from.ReadExactly(bytes);
        return new SoundClip(bytes) { Name = entry.FullName };
    }

    static void Read(string file, Action<string> read)
    {
        try
        {
            read(file);
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Write(Level.Error, $"{file}(1): {e.Message}");
        }
    }
}
