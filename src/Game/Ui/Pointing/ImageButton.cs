using System.Collections;

namespace LastCamp.Game.Ui;

/// <summary>A button that shows other nodes while it is held.</summary>
[AutoRegistLua]
public sealed class ImageButton : Selectable, IOnClick, IOnSubmit
{
    const float FadeSeconds = 0.1f;

    public UIEvent m_OnClick { get; } = new();

    public List<Node> normalObjects = [];
    public List<Node> pressedObjects = [];

    public void Press()
    {
        if (Running && Interactable)
            m_OnClick.Raise();
    }

    public void OnClick(PointerEvent e)
    {
        if (e.Button == 0)
            Press();
    }

    public void OnSubmit(PointerEvent e)
    {
        Press();
        if (Running && Interactable)
            StartRoutine(Flash());
    }

    public override void OnDown(PointerEvent e)
    {
        base.OnDown(e);
        ShowObjects(pressed: Interactable);
    }

    public override void OnUp(PointerEvent e)
    {
        base.OnUp(e);
        ShowObjects(pressed: false);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        ShowObjects(pressed: false);
    }

    IEnumerator Flash()
    {
        ShowObjects(pressed: true);
        yield return new WaitReal(FadeSeconds);
        ShowObjects(pressed: false);
    }

    void ShowObjects(bool pressed)
    {
        foreach (Node n in normalObjects)
        {
            if (n)
                n.Active = !pressed;
        }
        foreach (Node n in pressedObjects)
        {
            if (n)
                n.Active = pressed;
        }
    }
}
