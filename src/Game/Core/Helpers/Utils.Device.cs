namespace LastCamp.Game.Core;

public static partial class Utils
{
    public static string GetPlatformFlag() => OperatingSystem.IsAndroid() ? "android" : OperatingSystem.IsIOS() ? "ios" : "window";

    /// <summary>Always true: scripts choose their folders by it.</summary>
    public static bool IsAndroid() => true;

    public static bool IsIos() => false;
    public static bool IsWin() => OperatingSystem.IsWindows();
    public static bool IsLittleEndian() => BitConverter.IsLittleEndian;
    public static bool SystemIs64() => IntPtr.Size > 4;

    public static string GetPackagedContentURL() => Paths.Packaged;
    public static string GetWritableDataURL() => Paths.Writable;
    public static V2 GetResolution() => Engine.App.ScreenSize;

    /// <summary>Opens a web address; anything else could start a program.</summary>
    public static void OpenUrl(string url) => Engine.App.OpenUrl(url);

    public static string GetDeviceUID() => "";
    public static void CopyToClipboard(string text) { }

    /// <summary>The login name used last; the first call stores the one given and answers none.</summary>
    public static string? GetCacheName(string id)
    {
        string file = Path.Combine(Paths.Writable, "login.txt");
        if (File.Exists(file))
            return File.ReadLines(file).FirstOrDefault();
        FileEx.WriteAllText(file, id);
        return null;
    }

    public static int GetRandom(int min, int max) => Chance.Int(min, max);
    public static float GetRandomFloat(float min, float max) => Chance.Range(min, max);
}
