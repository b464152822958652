using System.IO.Compression;

namespace LastCamp.Engine;

/// <summary>
/// All banks and sounds of the folders that were added. They are read at once and kept, so that a battle can load and clear banks
/// without touching a file. Of two with the same name, the one added first counts.
/// </summary>
sealed class SoundShelf
{
    readonly Dictionary<(string Language, string Name), SoundBank?> banks = [];
    readonly Dictionary<string, SoundClip?[]> versions = [];

    internal void Add(string folder, bool withClips)
    {
        if (!Directory.Exists(folder))
            return;
        AddBanks(folder, language: "");
        foreach (string spoken in Directory.EnumerateDirectories(folder))
            AddBanks(spoken, Path.GetFileName(spoken));
        if (!withClips)
            return;
        foreach (string file in Directory.EnumerateFiles(folder, "*.clips").Order(StringComparer.Ordinal))
            Read(file, AddClips);
    }

    /// <summary>Voices are spoken in the chosen language; everything else lies beside the languages. A broken bank is there, but null.</summary>
    internal bool Holds(string name, string language, out SoundBank? bank) =>
        banks.TryGetValue((language, name), out bank) || banks.TryGetValue(("", name), out bank);

    internal SoundClip?[] VersionsOf(string sound) => versions.GetValueOrDefault(sound) ?? [];

    void AddBanks(string folder, string language)
    {
        foreach (string file in Directory.EnumerateFiles(folder, "*.bnk"))
        {
            (string, string) key = (language, Path.GetFileNameWithoutExtension(file));
            if (banks.TryAdd(key, null))
                Read(file, f => banks[key] = ReadBank(f));
        }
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
