namespace LastCamp.Game.Core;

public static class DictionaryExtension
{
    /// <summary>The value, or the default of its type.</summary>
    public static TValue? Get<TKey, TValue>(this Dictionary<TKey, TValue> map, TKey key) where TKey : notnull =>
        map.TryGetValue(key, out TValue? value) ? value : default;

    /// <summary>The value of a key that must be there.</summary>
    public static TValue? ValidGet<TKey, TValue>(this Dictionary<TKey, TValue> map, TKey key) where TKey : notnull
    {
        if (map.TryGetValue(key, out TValue? value))
            return value;
        DebugLog.LogError("No such key:", key, map.GetType().Name);
        return default;
    }

    public static void Set<TKey, TValue>(this Dictionary<TKey, TValue> map, TKey key, TValue value) where TKey : notnull => map[key] = value;

    /// <summary>Counts: adds the value to what the key has.</summary>
    public static void Set(this Dictionary<int, int> map, int key, int value) => map[key] = map.GetValueOrDefault(key) + value;

    public static void AddRange<TKey, TValue>(this Dictionary<TKey, TValue> target, Dictionary<TKey, TValue> source, bool isOverride) where TKey : notnull
    {
        foreach ((TKey key, TValue value) in source)
        {
            if (isOverride)
                target[key] = value;
            else
                target.TryAdd(key, value);
        }
    }

    public static void ForEach<TKey, TValue>(this Dictionary<TKey, TValue> map, Action<TKey, TValue> action) where TKey : notnull
    {
        foreach ((TKey key, TValue value) in map)
            action(key, value);
    }

    /// <summary>Joins maps to a new one; a key with two different values is an error.</summary>
    public static Dictionary<TKey, TValue> Merge<TKey, TValue>(this Dictionary<TKey, TValue> map, params Dictionary<TKey, TValue>[] others) where TKey : notnull
    {
        var all = new Dictionary<TKey, TValue>(map);
        foreach (Dictionary<TKey, TValue> other in others)
        {
            foreach ((TKey key, TValue value) in other)
            {
                if (!all.TryAdd(key, value) && !EqualityComparer<TValue>.Default.Equals(all[key], value))
                    throw new ArgumentException($"Two values for the key {key}");
            }
        }
        return all;
    }
}
