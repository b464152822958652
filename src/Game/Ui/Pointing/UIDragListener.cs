namespace LastCamp.Game.Ui;

/// <summary>Tells scripts of drags, long presses and clicks on its widget, with three values of theirs.</summary>
[AutoRegistLua]
public sealed class UIDragListener : Component, IOnBeginDrag, IOnDrag, IOnEndDrag, IOnDown, IOnUp
{
    bool isDrag, isPress, isTriggerPress;
    float pressTime;

    /// <summary>Seconds until a press is a long one.</summary>
    public float duration = 0.5f;

    public object? param1, param2, param3;
    public Action<object?, PointerEvent, object?, object?>? onBeginDrag, onEndDrag;
    public Action<object?, PointerEvent>? onDrag;
    public Action<object?, object?, object?>? onLongPress, onEndLongPress, onClick;

    public void Clear()
    {
        param1 = param2 = param3 = null;
        (onBeginDrag, onDrag, onEndDrag, onLongPress, onEndLongPress, onClick) = (null, null, null, null, null, null);
    }

    public void OnDown(PointerEvent e) => (pressTime, isPress, isTriggerPress) = (0, true, false);

    public void OnBeginDrag(PointerEvent e) => onBeginDrag?.Invoke(param1, e, param2, param3);

    public void OnDrag(PointerEvent e)
    {
        (isDrag, isPress) = (true, false);
        onDrag?.Invoke(param1, e);
        if (isTriggerPress)
            onEndLongPress?.Invoke(param1, param2, param3);
    }

    public void OnEndDrag(PointerEvent e)
    {
        isDrag = false;
        onEndDrag?.Invoke(param1, e, param2, param3);
    }

    public void OnUp(PointerEvent e)
    {
        if (isDrag)
        {
            isDrag = false;
            return;
        }
        if (!isPress)
            return;
        isPress = false;
        (isTriggerPress ? onEndLongPress : onClick)?.Invoke(param1, param2, param3);
    }

    protected override void Tick()
    {
        if (!isPress || isTriggerPress)
            return;
        pressTime += Time.Delta;
        if (pressTime <= duration)
            return;
        isTriggerPress = true;
        onLongPress?.Invoke(param1, param2, param3);
    }
}
