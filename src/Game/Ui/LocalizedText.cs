using System.Globalization;

namespace LastCamp.Game.Ui;

/// <summary>A label that shows the text of a key in the player's language, and follows when the language changes.</summary>
[AutoRegistLua]
public sealed class LocalizedText : Text
{
    int _localizationKey;
    List<object?>? _parameters;
    bool needRefresh;

    /// <summary>0 leaves the label alone.</summary>
    public int LocalizationKey
    {
        get => _localizationKey;
        set
        {
            if (value == _localizationKey && !needRefresh)
                return;
            _localizationKey = value;
            needRefresh = false;
            InitText();
        }
    }

    public int depth => Depth;

    /// <summary>Values for the numbered places of the text. They show when the key is set the next time.</summary>
    public void SetParameters(object?[]? args)
    {
        if (args is { Length: > 0 })
            SetParams(args);
        else
            _parameters = null;
    }

    public void SetParams(object?[]? args)
    {
        if (args is null)
        {
            _parameters = null;
            return;
        }
        _parameters ??= [];
        _parameters.Clear();
        _parameters.AddRange(args);
        needRefresh = true;
    }

    public void InitText()
    {
        if (_localizationKey == 0)
            return;
        string text = Localization.Instance.GetLocalizedText(_localizationKey);
        if (text.Length > 0 && _parameters is { } args)
        {
            try
            {
                text = string.Format(CultureInfo.InvariantCulture, text, [.. args]);
            }
            catch (FormatException)
            {
                DebugLog.LogError($"The text {_localizationKey} can't take {args.Count} values: {text}");
            }
        }
        Value = text;
    }

    public void OnLocalization() => InitText();

    protected override void OnActivate()
    {
        base.OnActivate();
        InitText();
        Localization.Instance.AddOnLanguageChanged(OnLocalization);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Localization.Instance.RemoveOnLanguageChanged(OnLocalization);
    }
}
