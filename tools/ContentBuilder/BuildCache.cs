using System.Text;

namespace LastCamp.ContentBuilder;

/// <summary>Remembers between builds what every unit read and made. Products lie here under the hash of their bytes.</summary>
sealed class BuildCache
{
    const int Format = 2;

    readonly string folder;
    readonly string index;

    internal BuildCache(string output)
    {
        folder = Path.Combine(output, ".cache");
        index = Path.Combine(folder, "index");
        Directory.CreateDirectory(Path.Combine(folder, "products"));
    }

    internal Dictionary<string, SourceFile> Files { get; private set; } = [];
    internal Dictionary<string, UnitResult> Units { get; set; } = [];

    /// <summary>The finished files by name, with the hash of what went into them.</summary>
    internal Dictionary<string, PackedFile> Packed { get; set; } = [];

    /// <summary>Stands for all content and code of the last build that succeeded.</summary>
    internal string Stamp { get; set; } = "";

    internal string Store(byte[] bytes)
    {
        string hash = Hashes.Of(bytes);
        string file = FileOf(hash);
        if (!File.Exists(file))
            WriteWhole(file, bytes);
        return hash;
    }

    internal byte[] Load(string hash) => File.ReadAllBytes(FileOf(hash));
    internal bool Holds(string hash) => File.Exists(FileOf(hash));

    /// <summary>Writes beside the place and then moves: nobody ever sees half a file.</summary>
    internal static void WriteWhole(string file, byte[] bytes)
    {
        string part = $"{file}.{Environment.CurrentManagedThreadId}.part";
        File.WriteAllBytes(part, bytes);
        File.Move(part, file, overwrite: true);
    }

    /// <summary>Reads the last build's notes. Damaged ones only cost time: everything is built anew.</summary>
    internal void Open()
    {
        try
        {
            if (File.Exists(index))
                ReadNotes();
        }
        catch (Exception e) when (e is IOException or FormatException or ArgumentException or OverflowException)
        {
            (Files, Units, Packed, Stamp) = ([], [], [], "");
        }
    }

    void ReadNotes()
    {
        using var from = new BinaryReader(new BufferedStream(File.OpenRead(index), 1 << 16));
        if (from.ReadInt32() != Format)
            return;
        string stamp = from.ReadString();
        Files = Map(from, r => new SourceFile(r.ReadInt64(), r.ReadInt64(), r.ReadString() is { Length: > 0 } hash ? hash : null));
        Packed = Map(from, r => new PackedFile(r.ReadString(), r.ReadString(), r.ReadInt64(), r.ReadString()));
        Units = Map(from, r => new UnitResult
        {
            Code = r.ReadString(),
            Read = List(r, r => new KeyValuePair<string, string>(r.ReadString(), r.ReadString())),
            Products = List(r, r => new Product((Target)r.ReadByte(), r.ReadString(), r.ReadString(), r.ReadString())),
            References = List(r, r => new Reference(r.ReadString(), r.ReadString(), new Place(r.ReadString(), r.ReadInt32()))),
            Names = List(r, r => r.ReadString()),
        });
        Stamp = stamp;
    }

    internal void Save(SourceTree tree)
    {
        using var memory = new MemoryStream();
        using var to = new BinaryWriter(memory, Encoding.UTF8);
        to.Write(Format);
        to.Write(Stamp);
        Write(to, tree.Files, (w, f) =>
        {
            w.Write(f.Size);
            w.Write(f.Time);
            w.Write(f.Hash ?? "");
        });
        Write(to, Packed, (w, p) =>
        {
            w.Write(p.Inputs);
            w.Write(p.Hash);
            w.Write(p.Size);
            w.Write(p.Sha256);
        });
        Write(to, Units, (w, u) =>
        {
            w.Write(u.Code);
            Write(w, u.Read, (w, r) => { w.Write(r.Key); w.Write(r.Value); });
            Write(w, u.Products, (w, p) => { w.Write((byte)p.Target); w.Write(p.Path); w.Write(p.Type); w.Write(p.Hash); });
            Write(w, u.References, (w, r) => { w.Write(r.From); w.Write(r.Name); w.Write(r.At.File); w.Write(r.At.Line); });
            Write(w, u.Names, (w, n) => w.Write(n));
        });
        to.Flush();
        WriteWhole(index, memory.ToArray());
        DropUnused();
    }

    void DropUnused()
    {
        var used = Units.Values.SelectMany(u => u.Products).Select(p => p.Hash).ToHashSet();
        foreach (string file in Directory.EnumerateFiles(Path.Combine(folder, "products")))
        {
            if (!used.Contains(Path.GetFileName(file)))
                File.Delete(file);
        }
    }

    string FileOf(string hash) => Path.Combine(folder, "products", hash);

    static Dictionary<string, T> Map<T>(BinaryReader from, Func<BinaryReader, T> read)
    {
        var map = new Dictionary<string, T>();
        for (int left = from.ReadInt32(); left > 0; left--)
            map[from.ReadString()] = read(from);
        return map;
    }

    static List<T> List<T>(BinaryReader from, Func<BinaryReader, T> read)
    {
        var list = new List<T>();
        for (int left = from.ReadInt32(); left > 0; left--)
            list.Add(read(from));
        return list;
    }

    static void Write<T>(BinaryWriter to, IReadOnlyDictionary<string, T> map, Action<BinaryWriter, T> write)
    {
        to.Write(map.Count);
        foreach ((string key, T value) in map)
        {
            to.Write(key);
            write(to, value);
        }
    }

    static void Write<T>(BinaryWriter to, List<T> list, Action<BinaryWriter, T> write)
    {
        to.Write(list.Count);
        foreach (T item in list)
            write(to, item);
    }
}

/// <summary>A finished file: what it was made from, its own hashes and its size.</summary>
sealed record PackedFile(string Inputs, string Hash, long Size, string Sha256);
