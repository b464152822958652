using System.Globalization;

namespace LastCamp.Game.Core;

/// <summary>Odds and ends that the scripts call.</summary>
[AutoRegistLua]
public static partial class Utils
{
    /// <summary>A version of the program, such as 1.4.0.27.</summary>
    [AutoRegistLua]
    public struct GameVersionInfo
    {
        public int Major, Minor, Build, Revision;
    }

    /// <summary>Reads up to four numbers between points; the first two must be numbers where they are given.</summary>
    public static bool ConvertGameVersion(string? version, out GameVersionInfo info)
    {
        info = default;
        if (string.IsNullOrEmpty(version))
            return false;
        string[] parts = version.Trim().Split('.');
        if (!TryParse(parts, 0, out info.Major))
        {
            DebugLog.Log("Major Version Error.", version);
            return false;
        }
        if (parts.Length > 1 && !TryParse(parts, 1, out info.Minor))
        {
            DebugLog.Log("Minor Version Error.", version);
            return false;
        }
        TryParse(parts, 2, out info.Build);
        TryParse(parts, 3, out info.Revision);
        return true;
    }

    static bool TryParse(string[] parts, int at, out int number)
    {
        number = 0;
        return at < parts.Length && int.TryParse(parts[at], NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
    }
}
