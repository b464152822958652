using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace LastCamp.Game.GameData;

/// <summary>A data table whose row type is not known to the caller.</summary>
public interface IDataTable
{
    string Name { get; }
    int Count { get; }
}

/// <summary>
/// One data table: rows by key, walked in the order in which their keys came first. Seeded draws follow that order, so it
/// is the same for everybody in a battle.
/// </summary>
public sealed class DataTable<TKey, TRow>(string name) : IDataTable, IReadOnlyDictionary<TKey, TRow>
    where TKey : notnull
    where TRow : class
{
    readonly OrderedDictionary<TKey, TRow> rows = [];

    public string Name { get; } = name;
    public int Count => rows.Count;

    /// <summary>The row of a key that is known to be there; use <see cref="Find"/> for any other.</summary>
    public TRow this[TKey key] => rows[key];

    public OrderedDictionary<TKey, TRow>.KeyCollection Keys => rows.Keys;
    public OrderedDictionary<TKey, TRow>.ValueCollection Values => rows.Values;

    /// <summary>The row of a key, or null.</summary>
    public TRow? Find(TKey key) => rows.TryGetValue(key, out TRow? row) ? row : null;

    public bool ContainsKey(TKey key) => rows.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TRow row) => rows.TryGetValue(key, out row);

    public OrderedDictionary<TKey, TRow>.Enumerator GetEnumerator() => rows.GetEnumerator();

    /// <summary>Stores a row; one that replaces another takes its place in the order.</summary>
    internal void Store(TKey key, TRow row) => rows[key] = row;

    IEnumerable<TKey> IReadOnlyDictionary<TKey, TRow>.Keys => rows.Keys;
    IEnumerable<TRow> IReadOnlyDictionary<TKey, TRow>.Values => rows.Values;
    IEnumerator<KeyValuePair<TKey, TRow>> IEnumerable<KeyValuePair<TKey, TRow>>.GetEnumerator() => rows.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => rows.GetEnumerator();
}
