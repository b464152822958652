/*
 * Keeps the labels below its node translated, facing with the camera and, at the end of a
 * parachute jump, fading out. SetText collects them into displayTexts, which the other methods
 * walk, and runs again at each change of language. They start at zero scale; Init makes them
 * visible and sets inited, without which LateTick does nothing.
 */
namespace LastCamp.Game.World;

/// <summary>The names of places, written over the map for those who come down from the sky.</summary>
[AutoRegistLua]
public sealed class TextDisplay : ComponentSingleton<TextDisplay>
{
    const float FadeSeconds = 2;

    readonly List<WorldLabel> displayTexts = [];
    bool inited, autoDestroy;

    protected override void OnCreate()
    {
        // Must come before Scale, which reaches only the labels that SetText has collected.
        SetText();
        Scale(V3.Zero);
        Localization.Instance.AddOnLanguageChanged(SetText);
    }

    protected override void OnDispose() => Localization.Instance.RemoveOnLanguageChanged(SetText);

    /// <summary>Writes the names in the player's language.</summary>
    public void SetText()
    {
        displayTexts.Clear();
        Node.AllBelow(displayTexts, inactive: false);
        foreach (WorldLabel label in displayTexts)
        {
            if (label.Get<ItemDisplay>() is { } key)
                label.Text = Localization.Instance.GetLocalizedText(key.itemId);
        }
    }

    /// <summary>Shows the names.</summary>
    public void Init()
    {
        inited = true;
        Scale(V3.One);
    }

    /// <summary>Hides the names.</summary>
    public new void Destroy()
    {
        inited = false;
        Node.Active = false;
        Localization.Instance.RemoveOnLanguageChanged(SetText);
    }

    protected override void LateTick()
    {
        if (!inited || displayTexts.Count == 0 || CameraManager.Instance is not { mainCameraTrans: { } camera } view)
            return;
        // The first label's height stands for all: once the watched character parachutes below it,
        // every label fades.
        if (!autoDestroy && view.target is { } watched && watched.charData.currentBaseAction == GameEnum.ActionLabel.Parachuting
            && watched.trans.Position.Y < displayTexts[0].Node.Position.Y)
        {
            // Never reset, so the fade starts once and not in each later frame.
            autoDestroy = true;
            foreach (WorldLabel label in displayTexts)
                Tween.To(() => label.Alpha, a => label.Alpha = a, 0, FadeSeconds, label).Play();
        }
        // Takes the camera's own direction instead of pointing at it, so the labels stay parallel
        // to the view.
        foreach (WorldLabel label in displayTexts)
            label.Node.Forward = camera.Forward;
    }

    void Scale(V3 scale)
    {
        foreach (WorldLabel label in displayTexts)
            label.Node.LocalScale = scale;
    }
}
