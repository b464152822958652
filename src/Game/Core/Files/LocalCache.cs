using System.Text.Json;

namespace LastCamp.Game.Core;

/// <summary>Settings and small values of the player. After login each account has its own, but for a few that belong to the device.</summary>
[AutoRegistLua]
public static class LocalCache
{
    /// <summary>Stands before the keys of the account that is logged in.</summary>
    public static string? KeyHead { get => Own.KeyHead; set => Own.KeyHead = value; }

    static LocalCacheState Own => Peer.Current.Get<LocalCacheState>();

    public static void SetInt(string? key, int value)
    {
        if (dealKey(key) is { } stored)
            Prefs.Set(stored, value);
    }

    public static int GetInt(string? key, int defaultValue) => dealKey(key) is { } stored ? Prefs.Int(stored, defaultValue) : defaultValue;

    public static void SetFloat(string? key, float value)
    {
        if (dealKey(key) is { } stored)
            Prefs.Set(stored, value);
    }

    public static float GetFloat(string? key, float defaultValue) => dealKey(key) is { } stored ? Prefs.Float(stored, defaultValue) : defaultValue;

    public static void SetString(string? key, string value)
    {
        if (dealKey(key) is { } stored)
            Prefs.Set(stored, value);
    }

    public static string GetString(string? key, string defaultValue) => dealKey(key) is { } stored ? Prefs.Text(stored, defaultValue) : defaultValue;

    // The head stands twice before the keys of switches: saved settings are found only so.
    public static void SetBool(string? key, bool value) => SetInt(dealKey(key), value ? 1 : 0);
    public static bool GetBool(string? key, bool defaultValue) => GetInt(dealKey(key), defaultValue ? 1 : 0) == 1;

    /// <summary>Stores a table of a script.</summary>
    public static void SetToJson(string? key, LuaTable? table)
    {
        if (dealKey(key) is not { } stored || table is null)
            return;
        Prefs.Set(stored, Packed(table));
        DebugLog.Log("Stored in the cache");
    }

    /// <summary>
    /// Changes a stored table that other programs on the same folder change, too. The function gets it as it is stored now, empty at first,
    /// and gives what shall be stored; after an error in it all stays as it was.
    /// </summary>
    public static void ChangeJson(string? key, LuaFunction change)
    {
        if (dealKey(key) is { } stored)
            Prefs.Change(stored, text => change.Ask<LuaTable>(Unpacked(stored, text) ?? Peer.Current.Get<LuaState>().NewTable()) is { } table ? Packed(table) : text);
    }

    /// <summary>A stored table, or none.</summary>
    public static LuaTable? GetFromJson(string? key)
    {
        if (dealKey(key) is not { } stored || Unpacked(stored, Prefs.Text(stored)) is not { } table)
            return null;
        DebugLog.Log("Read from the cache");
        return table;
    }

    public static void RemovekeyValue(string? key)
    {
        if (dealKey(key) is { } stored)
            Prefs.Delete(stored);
    }

    /// <summary>Forgets the settings of all accounts.</summary>
    public static void Clear() => Prefs.DeleteAll();

    /// <summary>Lets a key belong to the device and not to the account.</summary>
    public static void AddIgnoreHeadKey(string key) => Own.DeviceKeys.Add(key);

    public static void RemoveIgnoreHeadKey(string key) => Own.DeviceKeys.Remove(key);

    static string Packed(LuaTable table)
    {
        LuaTable pack = Peer.Current.Get<LuaState>().NewTable();
        pack["table"] = table;
        return LuaJson.Write(pack, indented: true);
    }

    static LuaTable? Unpacked(string key, string text)
    {
        if (text.Length == 0 || Peer.Current.Find<LuaState>() is not { } lua)
            return null;
        try
        {
            return LuaJson.Read(lua, text).Table?["table"].Table;
        }
        catch (JsonException e)
        {
            DebugLog.LogError("The stored table can't be read:", key, e.Message);
            return null;
        }
    }

    static string? dealKey(string? key)
    {
        LocalCacheState own = Own;
        return key is null || own.KeyHead is null || own.DeviceKeys.Contains(key) ? key : own.KeyHead + key;
    }
}
