using System.Collections;
using System.Runtime.CompilerServices;
using System.Text;

namespace LastCamp.Game.GameData;

/// <summary>
/// The game's data tables: guns, items, characters, modes, loot, texts and all else that designers write. A table is built
/// when it is first used and then stays as it is until the program starts anew. The server, and a client before its scripts run, take the rows
/// from a text file; later the client takes them from the tables of its scripts.
/// </summary>
public static partial class ExcelData
{
    /// <summary>The table file among the content files.</summary>
    public const string ListedFile = "config.txt";

    const string PackagedFile = "/ServerOnly/" + ListedFile;

    static ExcelStore Store => Peer.Current.Get<ExcelStore>();

    /// <summary>The whole text of the table file, once it has been read.</summary>
    public static string cacheData => Store.Text;

    public static bool IsReadConfigFromPackage => GameSettings.IsServerPort || LuaManager.Instance is null;

    /// <summary>Reads the table file over some frames, unless it is not needed. When it has changed, all tables are built anew.</summary>
    public static IEnumerator InitContent()
    {
        if (!IsReadConfigFromPackage)
            yield break;

        string? listed = PatchManager.Instance?.GetSignedFileLocalURL(ListedFile, isOrigin: false, errorLog: false);
        using WebRequest request = Web.Get(string.IsNullOrEmpty(listed) ? FileEx.GetPackagedContentURL() + PackagedFile : listed);
        request.Send();
        yield return request;
        if (request.Result == FetchResult.Ok)
            Renew(Encoding.UTF8.GetString(request.Data));
        else
            DebugLog.LogError("The tables can't be read:", request.Result, request.Error);
    }

    /// <summary>Takes the text of the table file from a program that has read it itself. Tables that are built already stay.</summary>
    public static void Load(string text) => Store.Read(text);

    static void Renew(string text)
    {
        if (text == cacheData)
            return;
        Peer.Current.Set<ExcelStore>(null);
        Peer.Current.Set<ExcelHelper>(null);
        Peer.Current.Set<GameConstants>(null);
        Load(text);
    }

    static DataTable<TKey, TRow> Build<TKey, TRow>(ref DataTable<TKey, TRow>? slot, string name)
        where TKey : notnull
        where TRow : class, IDataRow, new()
    {
        // Stored first: a build that ends early must not run again at every use.
        slot = new DataTable<TKey, TRow>(name);
        Init(slot);
        return slot;
    }

    static void Init<TKey, TRow>(DataTable<TKey, TRow> table)
        where TKey : notnull
        where TRow : class, IDataRow, new()
    {
        if (IsReadConfigFromPackage)
            ReadText(table);
        else
            ReadScripts(table);
    }

    static void ReadText<TKey, TRow>(DataTable<TKey, TRow> table)
        where TKey : notnull
        where TRow : class, IDataRow, new()
    {
        ExcelStore store = Store;
        ReadOnlySpan<int> lines = store.LinesOf(table.Name);
        if (lines.IsEmpty)
        {
            DebugLog.LogError("A table can't be read:", table.Name);
            return;
        }

        var fields = new TextFields(table.Name, store.Text);
        foreach (int start in lines)
        {
            if (!TryKey(fields.Open(start, store.EndOfLine(start)), out TKey key))
            {
                DebugLog.LogError("A mistake in the tables:", table.Name, store.Text[start..store.EndOfLine(start)], "the key is no whole number; the table ends here");
                return;
            }
            TRow row = new();
            row.Read(fields);
            table.Store(key, row);
        }
    }

    static bool TryKey<TKey>(ReadOnlySpan<char> text, out TKey key)
    {
        Unsafe.SkipInit(out key);
        if (typeof(TKey) == typeof(int))
            return FieldSource.Whole(text, out Unsafe.As<TKey, int>(ref key));
        key = (TKey)(object)text.ToString();
        return true;
    }
}
