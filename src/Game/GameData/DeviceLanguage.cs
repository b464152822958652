/*
 * Turns the device's locale string into a SystemLanguage, and a SystemLanguage into the game's
 * locale code. Both directions rest on one array whose index is the enum's numeric value, so its
 * entries must keep the enum's order. Current passes the engine's locale to Of, which settles the
 * special cases before it searches the array.
 */
using System.Collections.Immutable;

namespace LastCamp.Game.GameData;

/// <summary>Finds out which language the device speaks.</summary>
static class DeviceLanguage
{
    /// <summary>The game's code for each <see cref="SystemLanguage"/>, in its order.</summary>
    static ImmutableArray<string> Codes { get; } =
    [
        "af-ZA", "ar-EG", "eu-EU", "be-BY", "bg-BG", "ca-ES", "zh-CN", "cs-CZ", "da-DK", "nl-NL", "en-US", "et-EE", "fo-FO", "fi-FI",
        "fr-FR", "de-DE", "el-GR", "he-IL", "hu-HU", "is-IS", "in-ID", "it-IT", "ja-JP", "ko-KR", "lv-LV", "lt-LT", "nb-NO", "pl-PL",
        "pt-PT", "ro-RO", "ru-RU", "sr-RS", "sk-SK", "sl-SL", "es-ES", "sv-SE", "th-TH", "tr-TR", "uk-UA", "vi-VN", "zh-CN", "zh-HK",
    ];

    internal static SystemLanguage Current => Of(Engine.App.Locale);

    /// <summary>The code of a language, or null.</summary>
    internal static string? CodeOf(SystemLanguage language) => language == SystemLanguage.Unknown ? null : Codes[(int)language];

    /// <summary>The language of a system locale such as "de-AT" or "zh_TW.UTF-8".</summary>
    internal static SystemLanguage Of(string locale)
    {
        // The encoding goes first, then language, script and region part: "zh_TW.UTF-8" becomes
        // "zh" and "TW".
        string[] parts = locale.Split('.')[0].Split('-', '_');
        switch (parts[0].ToLowerInvariant())
        {
            case "zh":
                return parts.Any(p => p.ToUpperInvariant() is "HANT" or "TW" or "HK" or "MO") ? SystemLanguage.ChineseTraditional : SystemLanguage.ChineseSimplified;
            // The array spells Indonesian "in-ID", so a search for "id-" would find nothing.
            case "id":
                return SystemLanguage.Indonesian;
            case "no" or "nn":
                return SystemLanguage.Norwegian;
            case "hr" or "bs" or "sh":
                return SystemLanguage.SerboCroatian;
            case { Length: >= 2 } name:
                // The dash makes the whole name count: "de" finds "de-DE" at index 15, while "fil"
                // does not match "fi-FI".
                int at = Codes.ToList().FindIndex(code => code.StartsWith(name + "-", StringComparison.Ordinal));
                return at < 0 ? SystemLanguage.Unknown : (SystemLanguage)at;
            default:
                return SystemLanguage.Unknown;
        }
    }
}
