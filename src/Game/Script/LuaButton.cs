namespace LastCamp.Game.Script;

/// <summary>A button that tells a script of its clicks and hands five values back to it.</summary>
[AutoRegistLua]
public sealed class LuaButton : Button
{
    object? p1, p2, p3, p4, p5;
    Action<object?, object?, object?, object?, object?>? callBack;
    Action? refused;
    bool isAddListener;

    /// <summary>Played with each click; 0 is silence.</summary>
    public int soundId;

    public void Bind(Action<object?, object?, object?, object?, object?>? func,
        object? p1 = null, object? p2 = null, object? p3 = null, object? p4 = null, object? p5 = null)
    {
        (callBack, this.p1, this.p2, this.p3, this.p4, this.p5) = (func, p1, p2, p3, p4, p5);
        if (isAddListener)
            return;
        isAddListener = true;
        Clicked.Add(CustomOnClick);
    }

    /// <summary>Tells a script of clicks while the button can't be used, so that it can say why.</summary>
    public void BindRefusal(Action? func) => refused = func;

    public override void OnClick(PointerEvent e)
    {
        if (!Interactable && e.Button == 0)
            refused?.Invoke();
        base.OnClick(e);
    }

    public void CustomOnClick()
    {
        if (soundId > 0)
            SoundManager.Play(soundId);
        callBack?.Invoke(p1, p2, p3, p4, p5);
    }

    /// <summary>Clicks only sound from now on.</summary>
    public void Unbind() => (callBack, p1, p2, p3, p4, p5) = (null, null, null, null, null, null);

    protected override void OnDispose()
    {
        base.OnDispose();
        Unbind();
    }
}
