using System.Globalization;
using System.Text;
using System.Text.Json;

namespace LastCamp.Engine;

/// <summary>
/// The preferences of one peer and their file. A new file is written beside the old one and takes its place only when it is whole;
/// the one before stays as a copy, for the day the disk damages the newest.
/// </summary>
sealed class PrefsFile
{
    readonly SortedDictionary<string, object> values = new(StringComparer.Ordinal);
    readonly string file = Path.Combine(Paths.Writable, "prefs.json");
    bool changed, damaged;

    public PrefsFile()
    {
        damaged = !Read(file);
        if (Peer.Current.Get<WritableFolder>().IsMakeshift)
            Trouble = PrefsTrouble.Unwritable;
        if (!damaged)
            return;
        Trouble = Read(Older) ? PrefsTrouble.Restored : PrefsTrouble.Lost;
        if (Trouble == PrefsTrouble.Restored)
            Log.Write(Level.Warning, $"The preferences were lost or damaged; the ones before are used: {Older}");
        // The next start shall find a sound file.
        changed = true;
    }

    internal PrefsTrouble Trouble { get; private set; }

    string Older => file + ".old";

    internal int Int(string key, int fallback) => values.GetValueOrDefault(key) is int i ? i : fallback;
    internal float Float(string key, float fallback) => values.GetValueOrDefault(key) switch { float f => f, int i => i, _ => fallback };
    internal string Text(string key, string fallback) => values.GetValueOrDefault(key) as string ?? fallback;
    internal bool Has(string key) => values.ContainsKey(key);

    internal void Set(string key, object value)
    {
        changed |= !value.Equals(values.GetValueOrDefault(key));
        values[key] = value;
    }

    internal void Delete(string key) => changed |= values.Remove(key);

    internal void DeleteAll()
    {
        values.Clear();
        changed = true;
    }

    internal void Save()
    {
        if (!changed || Peer.Current.Settings.ReadsOnly)
            return;
        try
        {
            string next = file + ".new";
            using (var stream = new FileStream(next, FileMode.Create, FileAccess.Write))
            {
                stream.Write(Bytes());
                stream.Flush(flushToDisk: true);
            }
            // There is a copy from the first day on: only so can a lost file be told from a first start.
            File.Copy(!damaged && File.Exists(file) ? file : next, Older, overwrite: true);
            File.Move(next, file, overwrite: true);
            changed = damaged = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (Trouble != PrefsTrouble.Unwritable)
                Log.Write(Level.Error, $"The preferences can't be written: {e.Message}");
            Trouble = PrefsTrouble.Unwritable;
        }
    }

    byte[] Bytes()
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

    /// <summary>False when there is a file that can't be read, or none where another one might be.</summary>
    bool Read(string from)
    {
        if (!File.Exists(from))
            return from == file && !File.Exists(Older);
        try
        {
            using JsonDocument json = JsonDocument.Parse(Encoding.UTF8.GetString(File.ReadAllBytes(from)));
            foreach (JsonProperty p in json.RootElement.EnumerateObject())
            {
                if (Value(p.Value) is { } value)
                    values[p.Name] = value;
            }
            return true;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            values.Clear();
            Log.Write(Level.Error, $"{from} can't be read: {e.Message}");
            return false;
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
