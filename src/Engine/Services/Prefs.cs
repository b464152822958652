namespace LastCamp.Engine;

/// <summary>Small values that outlive the program, by key. Written by <see cref="Save"/> and when the program ends.</summary>
public static class Prefs
{
    static PrefsFile File => Peer.Current.Get<PrefsFile>();

    /// <summary>The latest fault, for telling the player.</summary>
    public static PrefsTrouble Trouble => File.Trouble;

    public static int Int(string key, int fallback = 0) => File.Int(key, fallback);
    public static float Float(string key, float fallback = 0) => File.Float(key, fallback);
    public static string Text(string key, string fallback = "") => File.Text(key, fallback);

    public static void Set(string key, int value) => File.Set(key, value);
    public static void Set(string key, float value) => File.Set(key, value);
    public static void Set(string key, string value) => File.Set(key, value);

    /// <summary>Changes a text that other programs on the same folder change, too. It is handed in as it is stored now, and written at once.</summary>
    public static void Change(string key, Func<string, string> change) => File.Change(key, change);

    public static bool Has(string key) => File.Has(key);
    public static void Delete(string key) => File.Delete(key);
    public static void DeleteAll() => File.DeleteAll();
    public static void Save() => File.Save();

    /// <summary>Gives another peer the same values: what one changes holds in both.</summary>
    public static void ShareWith(Peer other) => other.Set(File);
}
