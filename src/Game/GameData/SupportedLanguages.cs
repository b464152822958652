using System.Collections.Immutable;

namespace LastCamp.Game.GameData;

/// <summary>The two languages that the settings tell apart.</summary>
public static class SupportedLanguages
{
    public const string English = "English";
    public const string Chinese = "Chinese";

    public static ImmutableArray<string> All { get; } = [English, Chinese];
    public static ImmutableArray<string> SupportedList => All;

    /// <summary>The device's language; English for any that is not supported.</summary>
    public static string GetCurrentLanguage() =>
        DeviceLanguage.Current is SystemLanguage.Chinese or SystemLanguage.ChineseSimplified ? Chinese : English;
}
