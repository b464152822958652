using System.Globalization;
using System.Text;
using System.Text.Json;

namespace LastCamp.Engine;

/// <summary>
/// The preferences of one peer and their file. A new file is written beside the old one and takes its place only when it is whole;
/// the one before stays as a copy, for the day the disk damages the newest. Several programs may share the file: each keeps the values
/// that it began with, and writes only what it has changed itself.
/// </summary>
sealed class PrefsFile
{
    const int PatienceMs = 500, PauseMs = 5;

    readonly SortedDictionary<string, object> values;
    readonly HashSet<string> changed = [];
    readonly string file = Path.Combine(Paths.Writable, "prefs.json");
    bool damaged;

    public PrefsFile()
    {
        using FileStream? alone = KeepOthersOut();
        SortedDictionary<string, object>? stored = Read(file);
        damaged = stored is null && (File.Exists(file) || File.Exists(Older));
        if (Peer.Current.Get<WritableFolder>().IsMakeshift)
            Trouble = PrefsTrouble.Unwritable;
        if (damaged)
        {
            stored = Read(Older);
            Trouble = stored is null ? PrefsTrouble.Lost : PrefsTrouble.Restored;
            if (stored is not null)
                Log.Write(Level.Warning, $"The preferences were lost or damaged; the ones before are used: {Older}");
        }
        values = stored ?? new(StringComparer.Ordinal);
    }

    internal PrefsTrouble Trouble { get; private set; }

    string Older => file + ".old";

    internal int Int(string key, int fallback) => values.GetValueOrDefault(key) is int i ? i : fallback;
    internal float Float(string key, float fallback) => values.GetValueOrDefault(key) switch { float f => f, int i => i, _ => fallback };
    internal string Text(string key, string fallback) => values.GetValueOrDefault(key) as string ?? fallback;
    internal bool Has(string key) => values.ContainsKey(key);

    internal void Set(string key, object value)
    {
        if (value.Equals(values.GetValueOrDefault(key)))
            return;
        values[key] = value;
        changed.Add(key);
    }

    internal void Delete(string key)
    {
        if (values.Remove(key))
            changed.Add(key);
    }

    internal void DeleteAll()
    {
        changed.UnionWith(values.Keys);
        values.Clear();
    }

    /// <summary>Changes a text that other programs change, too: what the file says now is handed in, and the answer stored at once.</summary>
    internal void Change(string key, Func<string, string> change)
    {
        using FileStream? alone = KeepOthersOut();
        if (!changed.Contains(key) && Read(file) is { } stored)
        {
            if (stored.TryGetValue(key, out object? value))
                values[key] = value;
            else
                values.Remove(key);
        }
        Set(key, change(Text(key, "")));
        Write();
    }

    internal void Save()
    {
        // After damage, the next start shall find a sound file.
        if (changed.Count == 0 && !damaged)
            return;
        using FileStream? alone = KeepOthersOut();
        Write();
    }

    void Write()
    {
        if (changed.Count == 0 && !damaged || Peer.Current.Settings.ReadsOnly)
            return;
        try
        {
            SortedDictionary<string, object>? stored = Read(file);
            string next = file + ".new";
            using (var stream = new FileStream(next, FileMode.Create, FileAccess.Write))
            {
                stream.Write(Bytes(stored is null ? values : WithChanges(stored)));
                stream.Flush(flushToDisk: true);
            }
            // There is a copy from the first day on: only so can a lost file be told from a first start.
            File.Copy(stored is null ? next : file, Older, overwrite: true);
            File.Move(next, file, overwrite: true);
            changed.Clear();
            damaged = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (Trouble != PrefsTrouble.Unwritable)
                Log.Write(Level.Error, $"The preferences can't be written: {e.Message}");
            Trouble = PrefsTrouble.Unwritable;
        }
    }

    SortedDictionary<string, object> WithChanges(SortedDictionary<string, object> stored)
    {
        foreach (string key in changed)
        {
            if (values.TryGetValue(key, out object? value))
                stored[key] = value;
            else
                stored.Remove(key);
        }
        return stored;
    }

    /// <summary>
    /// Nobody else writes until this is closed; the system closes it for a program that ends. Null where that can't be had: a program that
    /// hangs shall not take this one along, and writing tells better than this what is wrong with the folder.
    /// </summary>
    FileStream? KeepOthersOut()
    {
        for (int waited = 0; Trouble != PrefsTrouble.Unwritable && waited < PatienceMs; waited += PauseMs)
        {
            try
            {
                return new FileStream(file + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(PauseMs);
            }
        }
        return null;
    }

    static byte[] Bytes(SortedDictionary<string, object> values)
    {
        using var memory = new MemoryStream();
        using (var json = new Utf8JsonWriter(memory, new JsonWriterOptions { Indented = true }))
        {
            json.WriteStartObject();
            foreach ((string key, object value) in values)
            {
                json.WritePropertyName(key);
                switch (value)
                {
                    case int i:
                        json.WriteNumberValue(i);
                        break;
                    case float f when float.IsFinite(f):
                        json.WriteRawValue(WithPoint(f));
                        break;
                    case float:
                        json.WriteNullValue();
                        break;
                    default:
                        json.WriteStringValue((string)value);
                        break;
                }
            }
            json.WriteEndObject();
        }
        return memory.ToArray();
    }

    // The point tells a float from an int when the file is read.
    static string WithPoint(float f)
    {
        string text = f.ToString("R", CultureInfo.InvariantCulture);
        return text.AsSpan().IndexOfAny('.', 'E') < 0 ? text + ".0" : text;
    }

    /// <summary>Null when there is no such file, or it can't be read.</summary>
    static SortedDictionary<string, object>? Read(string from)
    {
        if (!File.Exists(from))
            return null;
        try
        {
            using JsonDocument json = JsonDocument.Parse(Encoding.UTF8.GetString(File.ReadAllBytes(from)));
            var values = new SortedDictionary<string, object>(StringComparer.Ordinal);
            foreach (JsonProperty p in json.RootElement.EnumerateObject())
            {
                if (Value(p.Value) is { } value)
                    values[p.Name] = value;
            }
            return values;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            Log.Write(Level.Error, $"{from} can't be read: {e.Message}");
            return null;
        }
    }

    static object? Value(JsonElement v) => v.ValueKind switch
    {
        JsonValueKind.String => v.GetString(),
        JsonValueKind.Number when v.TryGetInt32(out int i) && v.GetRawText().AsSpan().IndexOfAny('.', 'e', 'E') < 0 => i,
        JsonValueKind.Number => v.GetSingle(),
        _ => null,
    };
}
