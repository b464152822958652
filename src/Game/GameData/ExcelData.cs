using System.Globalization;

namespace LastCamp.Game.GameData;

/// <summary>
/// The game's data tables: guns, items, characters, modes, loot, texts and all else that designers write. A table is built
/// when it is first used and then stays as it is.
/// </summary>
public static partial class ExcelData
{
    static ExcelStore Store => Peer.Current.Get<ExcelStore>();

    /// <summary>The whole text of the table file, once it has been read.</summary>
    public static string cacheData => Store.Text;

    static DataTable<TKey, TRow> Build<TKey, TRow>(ref DataTable<TKey, TRow>? slot, string name)
        where TKey : notnull
        where TRow : class, IDataRow, new()
    {
        // Stored first: a build that ends early must not run again at every use.
        slot = new DataTable<TKey, TRow>(name);
        return slot;
    }
}
