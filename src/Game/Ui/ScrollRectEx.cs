namespace LastCamp.Game.Ui;

/// <summary>A scroll view that tells how it is dragged.</summary>
public sealed class ScrollRectEx : ScrollView, IOnBeginDrag, IOnDrag, IOnEndDrag
{
    public Action<PointerEvent>? onBeginDrag, onDrag, onEndDrag;

    void IOnBeginDrag.OnBeginDrag(PointerEvent e)
    {
        OnBeginDrag(e);
        onBeginDrag?.Invoke(e);
    }

    void IOnDrag.OnDrag(PointerEvent e)
    {
        OnDrag(e);
        onDrag?.Invoke(e);
    }

    void IOnEndDrag.OnEndDrag(PointerEvent e)
    {
        OnEndDrag(e);
        onEndDrag?.Invoke(e);
    }
}
