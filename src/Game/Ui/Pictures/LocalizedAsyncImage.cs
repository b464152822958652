/*
 * Looks up the text of a key and loads the picture of that name from "UI/". This happens when the
 * key is set, on activation, and on a language change while the widget is active.
 */
namespace LastCamp.Game.Ui;

/// <summary>A picture whose name is a translated text, so that each language can have its own.</summary>
[AutoRegistLua]
public sealed class LocalizedAsyncImage : AsyncImage
{
    int localizationKey;

    public string LocalizationFolder = "";

    /// <summary>The widget takes the picture's own size.</summary>
    public bool ResetSize;

    public int LocalizationKey
    {
        get => localizationKey;
        set
        {
            localizationKey = value;
            InitImage();
        }
    }

    public void InitImage()
    {
        // Without a key or a text the picture shown so far stays; it is not cleared.
        if (localizationKey == 0 || Localization.Instance.GetLocalizedText(localizationKey) is not { Length: > 0 } name)
            return;
        if (ResetSize)
            SetImagePath("UI/" + name, OnSetComplete);
        else
            SetImagePath("UI/" + name);
    }

    public void OnLocalization() => InitImage();

    public void OnSetComplete(AsyncImage image)
    {
        // The size is known only once the load has ended. After a failed load Picture is null and
        // the widget keeps its size.
        if (Picture is { } picture)
            Rect.Size = new V2(picture.Width, picture.Height);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        // A language change during inactivity was not heard, so the name is looked up again.
        InitImage();
        Localization.Instance.AddOnLanguageChanged(OnLocalization);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Localization.Instance.RemoveOnLanguageChanged(OnLocalization);
    }
}
