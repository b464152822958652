namespace LastCamp.Engine;

/// <summary>The preferences of one peer and their file.</summary>
sealed class PrefsFile : IDisposable
{
    readonly SortedDictionary<string, object> values = new(StringComparer.Ordinal);

    internal int Int(string key, int fallback) => values.GetValueOrDefault(key) is int i ? i : fallback;
    internal float Float(string key, float fallback) => values.GetValueOrDefault(key) is float f ? f : fallback;
    internal string Text(string key, string fallback) => values.GetValueOrDefault(key) is string s ? s : fallback;

    internal void Set(string key, object value) => values[key] = value;
    internal bool Has(string key) => values.ContainsKey(key);
    internal void Delete(string key) => values.Remove(key);
    internal void DeleteAll() => values.Clear();
    internal void Save() { }
    public void Dispose() => Save();
}
