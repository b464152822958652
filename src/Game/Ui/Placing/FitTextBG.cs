/*
 * Sizes bg to the text plus extraSize at the next Tick after SetText or activation. A text changed
 * by other means does not set needFit.
 */
namespace LastCamp.Game.Ui;

/// <summary>Makes a ground as large as the text on it.</summary>
[AutoRegistLua]
public sealed class FitTextBG : Component
{
    bool needFit = true;

    public UIRect? bg;
    public Text? text;
    public V2 extraSize;

    public void SetText(string str)
    {
        if (text)
            text.Value = str;
        needFit = true;
    }

    protected override void OnActivate() => needFit = true;

    protected override void Tick()
    {
        if (!needFit)
            return;
        needFit = false;
        if (!bg || !text)
            return;
        // Wrapped text keeps the size of its box, and the ground follows that.
        if (!text.Wrap)
            text.Rect.Size = text.Preferred;
        bg.Size = text.Rect.Size + extraSize;
    }
}
