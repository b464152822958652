namespace LastCamp.Game.GameData;

/// <summary>A row that holds one text in all languages.</summary>
public interface ITranslated
{
    string ZH_CN { get; }
    string ZH_HK { get; }
    string EN { get; }
    string PT { get; }
    string TH { get; }
    string IN { get; }
    string VN { get; }
    string JA { get; }
    string KR { get; }
    string AR { get; }
    string RU { get; }
    string DE { get; }
    string FR { get; }
    string TR { get; }

    /// <summary>Spanish.</summary>
    string CA { get; }
    string IT { get; }
}

public static partial class ExcelData
{
    public sealed partial class DesItem : ITranslated;

    public sealed partial class LanguageItem : ITranslated;
}
