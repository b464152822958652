using System.Globalization;

namespace LastCamp.Game.Core;

/// <summary>Wall-clock time for records of battles, version codes, and searches among nodes.</summary>
public static class GameUtils
{
    public static DateTime Jan1St1970 => DateTime.UnixEpoch;

#pragma warning disable RS0030 // When a battle took place is told by the wall clock; no rule depends on it.
    internal static DateTime Now => DateTime.Now;

    /// <summary>Seconds since 1970.</summary>
    public static long GetTimeStamp() => ConvertUTCDateTimeToSecond(DateTime.UtcNow);
#pragma warning restore RS0030

    public static long ConvertUTCDateTimeToSecond(DateTime utc) => (long)(utc - Jan1St1970).TotalSeconds;
    public static long ConvertUTCDateTimeToMillisecond(DateTime utc) => (long)(utc - Jan1St1970).TotalMilliseconds;

    /// <summary>The hour of the day, 0 to 23.</summary>
    public static int GetNowTimeHour() => Now.Hour;

    /// <summary>1.2.3 as 1020300 and 1.2.3.4 as 1020304; 0 for a shorter version.</summary>
    public static int GetVersionCode(string version)
    {
        string[] parts = version.Split('.');
        if (parts.Length < 3)
            return 0;
        int code = Number(parts[0]) * 1000000 + Number(parts[1]) * 10000 + Number(parts[2]) * 100;
        return parts.Length > 3 ? code + Number(parts[3]) : code;
    }

    /// <summary>The first three parts of a longer version.</summary>
    public static string TrimFullVersionToShortVersion(string version)
    {
        string[] parts = version.Split('.');
        return parts.Length < 4 ? version : string.Join('.', parts[..3]);
    }

    /// <summary>The names from the root down to a node.</summary>
    public static string GetTransformPath(Node node, bool editorOnly) => editorOnly ? node.Name : node.Path;

    /// <summary>The first node of a name or path, depth first.</summary>
    public static Node? FindChildRecursively(Node parent, string name) => MyMath.FindChild(parent, name);

    public static string EncodeBase64(byte[] bytes) => Convert.ToBase64String(bytes);

    public static void SaveHeadImage(byte[] bytes) => FileEx.WriteAllBytes(Path.Combine(Paths.Writable, "TargetIamge.png"), bytes);

    public static V2 GetResolution() => Engine.App.ScreenSize;

    public static void CheckEditorDebugFile() { }

    public static byte[] AesEncrypt(byte[] value, string password) => File_Utils.AesEncrypt(value, password);
    public static byte[] AesDecrypt(byte[] value, string password) => File_Utils.AesDecrypt(value, password);

    static int Number(string part) => int.Parse(part, NumberStyles.Integer, CultureInfo.InvariantCulture);
}
