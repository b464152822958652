namespace LastCamp.Game.Ui;

/// <summary>A scroll view that tells how it is dragged.</summary>
public sealed class ScrollRectEx : ScrollView
{
    public Action<PointerEvent>? onBeginDrag, onDrag, onEndDrag;

    public override void OnBeginDrag(PointerEvent e)
    {
        base.OnBeginDrag(e);
        onBeginDrag?.Invoke(e);
    }

    public override void OnDrag(PointerEvent e)
    {
        base.OnDrag(e);
        onDrag?.Invoke(e);
    }

    public override void OnEndDrag(PointerEvent e)
    {
        base.OnEndDrag(e);
        onEndDrag?.Invoke(e);
    }
}
