using System.Globalization;

namespace LastCamp.Game.GameData;

/// <summary>
/// Gives every text that the game shows in the player's language. Until scripts and tables are there, the texts of the start come from a
/// small packaged file.
/// </summary>
[AutoRegistLua]
public sealed partial class Localization
{
    const string StoredUnder = "Language";
    const string Fallback = "en-US";

    string curLanguage = LocalCache.GetString(StoredUnder, Fallback);
    Dictionary<int, ExcelData.DesItem>? builtinKeys;

    public static Localization Instance => Peer.Current.Get<Localization>();

    /// <summary>The code of the current language, such as "en-US".</summary>
    public string CurLanguage => curLanguage;

    /// <summary>Chooses the device's language, if the game speaks it, for a player who never chose one.</summary>
    public void SetDefultLanguage()
    {
        if (LocalCache.GetString(StoredUnder, "").Length > 0)
            return;

        SystemLanguage device = DeviceLanguage.Current;
        string? code = DeviceLanguage.CodeOf(device);
        if (code is null)
            Log.Write(Level.Info, device == SystemLanguage.Unknown ? "The device names no language" : $"The game doesn't speak {device}");
        code ??= Fallback;
        Log.Write(Level.Info, "The device's language: " + code);
        if (Languages.FirstOrDefault(l => l.AndroidFlag == code) is { Enable: not 0 })
        {
            SetCurLanguage(code);
            return;
        }
        Log.Write(Level.Info, "Not offered yet: " + code);
        SetCurLanguage(Fallback);
    }

    /// <summary>Changes the language, remembers it on this device and has everything that is shown translated anew.</summary>
    public void SetCurLanguage(string code)
    {
        Log.Write(Level.Info, "Language: " + code);
        curLanguage = code;
        LocalCache.SetString(StoredUnder, code);
        TellListeners();
    }

    /// <summary>Lets voices speak the current language.</summary>
    public void ApplyLanguageSettings() => SoundManager.SwitchLanguage();

    /// <summary>The text of a key, or an empty text.</summary>
    public string GetLocalizedText(int key)
    {
        if (GameSettings.IsServerPort || LuaManager.Instance?.lua is not null)
        {
            if (ExcelData.Des.Find(key) is { } shown)
                return GetCurLanguageText(shown);
            if (ExcelData.Language.Find(key) is { } other)
                return GetCurLanguageText(other);
        }
        return GetBuiltinText(key);
    }

    /// <summary>One of the texts that are packaged with the program, which are there whatever has become of tables and scripts.</summary>
    public string GetBuiltinText(int key)
    {
        InitializeBultinKeys();
        return builtinKeys!.TryGetValue(key, out ExcelData.DesItem? builtin) ? GetCurLanguageText(builtin) : "";
    }

    /// <summary>The text of a key with its numbered places filled. A text that asks for more than is given is shown as it stands.</summary>
    public string GetFormatText(int key, params object?[] args)
    {
        string text = GetLocalizedText(key);
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, args);
        }
        catch (FormatException e)
        {
            DebugLog.LogError([$"The text {key} can't take {args.Length} values:", e.Message, text]);
            return text;
        }
    }

    /// <summary>The current language's column of a row. The code counts exactly; unknown ones read Chinese.</summary>
    public string GetCurLanguageText(ITranslated row) => curLanguage switch
    {
        "zh-HK" => row.ZH_HK,
        "en-US" => row.EN,
        "ja-JP" => row.JA,
        "ko-KR" => row.KR,
        "ar-EG" => row.AR,
        "es-ES" => row.CA,
        "in-ID" => row.IN,
        "ru-RU" => row.RU,
        "de-DE" => row.DE,
        "fr-FR" => row.FR,
        "pt-PT" => row.PT,
        "th-TH" => row.TH,
        "tr-TR" => row.TR,
        "it-IT" => row.IT,
        "vi-VN" => row.VN,
        _ => row.ZH_CN,
    };

    /// <summary>Reads the packaged texts of the start, once.</summary>
    public void InitializeBultinKeys()
    {
        if (builtinKeys is not null)
            return;
        builtinKeys = [];
        foreach (ExcelData.DesItem row in Packaged<ExcelData.DesItem>("Localization/Localization"))
            builtinKeys[row.Key] = row;
    }

    /// <summary>The codes of the languages that players can choose.</summary>
    public static List<string> OpenLanguages() => [.. Languages.Where(l => l.Enable != 0).Select(l => l.AndroidFlag)];

    /// <summary>What a language calls itself.</summary>
    public static string LanguageName(string code) => Languages.FirstOrDefault(l => l.AndroidFlag == code)?.Desc ?? code;

    static IEnumerable<ExcelData.LanguageTypeItem> Languages => Packaged<ExcelData.LanguageTypeItem>("Localization/LanguageType");

    static IEnumerable<TRow> Packaged<TRow>(string path)
        where TRow : IDataRow, new()
    {
        if (Resources.Load<TextFile>(path) is not { } file || SourceReader.Read(file.Bytes, path + ".json") is not { } all)
            yield break;
        foreach (SourceValue source in all.Items ?? [])
        {
            TRow row = new();
            row.Read(new JsonFields(source));
            yield return row;
        }
    }
}
