using System.Globalization;

namespace LastCamp.Game.Core;

public static partial class Utils
{
#pragma warning disable RS0030 // Menus show the time of day; no rule of a battle runs in them.
    static DateTime Now => DateTime.Now;
    internal static DateTime UtcNow => DateTime.UtcNow;
#pragma warning restore RS0030

    public static DateTime oriTime => DateTime.UnixEpoch.ToLocalTime();

    /// <summary>Seconds since 1970, to the nearest.</summary>
    public static string getTimestampStr() => Math.Round((UtcNow - DateTime.UnixEpoch).TotalSeconds).ToString("0", CultureInfo.InvariantCulture);

    public static int getTimestamp() => int.Parse(getTimestampStr(), CultureInfo.InvariantCulture);

    public static DateTime UtcToDateTime(uint seconds, bool local) =>
        oriTime.AddSeconds(seconds) + (local ? TimeZoneInfo.Local.GetUtcOffset(Now) : TimeSpan.Zero);

    /// <summary>A day such as 2031-04-07.</summary>
    public static string FormatToDate(int stamp) => oriTime.AddSeconds(stamp).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>Hour and minute on a clock of twelve hours: 105 at five past one.</summary>
    public static int GetTimeIntHHMM() => TwelveHourTime(Now);

    public static int GetRandomSeed() => unchecked((int)UtcNow.ToFileTimeUtc());

    /// <summary>True but for every n-th frame: callers skip their work then.</summary>
    public static bool LimitRum(int n) => Time.FrameCount % n != 0;

    internal static int TwelveHourTime(DateTime t) => (t.Hour % 12 == 0 ? 12 : t.Hour % 12) * 100 + t.Minute;
}
