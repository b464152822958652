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
        if (dealKey(key) is not { } stored || table is null || Peer.Current.Find<LuaState>() is not { } lua)
            return;
        LuaTable pack = lua.NewTable();
        pack["table"] = table;
        Prefs.Set(stored, LuaJson.Write(pack, indented: true));
        DebugLog.Log("设置json成功");
    }

    /// <summary>A stored table, or none.</summary>
    public static LuaTable? GetFromJson(string? key)
    {
        if (dealKey(key) is not { } stored || !Prefs.Has(stored) || Peer.Current.Find<LuaState>() is not { } lua)
            return null;
        try
        {
            LuaTable? pack = LuaJson.Read(lua, Prefs.Text(stored)).Table;
            DebugLog.Log("获得json成功");
            return pack?["table"].Table;
        }
        catch (JsonException e)
        {
            DebugLog.LogError("The stored table can't be read:", stored, e.Message);
            return null;
        }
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

    static string? dealKey(string? key)
    {
        LocalCacheState own = Own;
        return key is null || own.KeyHead is null || own.DeviceKeys.Contains(key) ? key : own.KeyHead + key;
    }
}
