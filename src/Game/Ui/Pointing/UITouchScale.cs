namespace LastCamp.Game.Ui;

/// <summary>A large picture, such as a map, that is dragged and pinched inside its frame.</summary>
[AutoRegistLua]
public sealed class UITouchScale : UIComponent, IOnDrag, IOnDown, IOnUp, IOnWheel
{
    const float ReferenceWidth = 2340, PixelsForOne = 100, WheelStep = 0.15f;

    readonly V3[] own = new V3[4];
    float oldSpan;
    bool isInvokeEnd = true, isPointerDown, useClick;
    int pointCount;

    public UIRect? frame;
    public bool isRotate90;
    public V3 maxScale = new(3);
    public V3 minScale = new(0.3f);
    public Action? onScaleStart, onScaleEnd;
    public Action<V3>? onScaleChanged;
    public Action<V3>? onClick;

    static float UnitsForPixel => ReferenceWidth / MathF.Max(Engine.App.ScreenSize.X, 1);

    public void OnDown(PointerEvent e)
    {
        pointCount++;
        isPointerDown |= pointCount == 2;
        useClick = Input.Touches.Length <= 1;
    }

    public void OnUp(PointerEvent e)
    {
        isPointerDown = false;
        pointCount--;
        if (!useClick)
            return;
        useClick = false;
        V2 at = Rect.ToLocal(e.Position, e.Camera);
        onClick?.Invoke(new V3(at.X, at.Y, 0));
    }

    public void OnDrag(PointerEvent e)
    {
        useClick = false;
        if (Input.Touches.Length > 1)
            return;
        Rect.Offset += e.Delta * UnitsForPixel;
        Limit();
    }

    public void OnWheel(float notches) => Scale(notches * WheelStep);

    protected override void Tick()
    {
        if (isPointerDown && pointCount == 2 && Input.Touches.Length == 2)
        {
            Touch one = Input.Touches[0], two = Input.Touches[1];
            float span = (one.Position - two.Position).Length();
            if (two.Phase == TouchPhase.Began)
            {
                onScaleStart?.Invoke();
                isInvokeEnd = false;
            }
            else
                Scale((span - oldSpan) / PixelsForOne * UnitsForPixel);
            oldSpan = span;
        }
        else if (Input.Touches.Length == 0 && !isInvokeEnd)
        {
            isInvokeEnd = true;
            onScaleEnd?.Invoke();
        }
    }

    void Scale(float by)
    {
        V3 scale = V3.Max(V3.Min(Node.LocalScale + new V3(by), maxScale), minScale);
        onScaleChanged?.Invoke(scale);
        Node.LocalScale = scale;
        Limit();
    }

    /// <summary>Leaves no gap between the picture and its frame; one smaller than the frame goes to the middle.</summary>
    void Limit()
    {
        if (!frame)
            return;
        V2 low = frame.Corner, high = low + frame.Extent;
        Rect.Corners(own);
        V3 a = frame.Node.ToLocal(own[isRotate90 ? 1 : 0]), b = frame.Node.ToLocal(own[isRotate90 ? 3 : 2]);
        V2 place = Rect.Place;
        place.X = b.X - a.X < high.X - low.X ? 0 : place.X - MathF.Max(a.X - low.X, 0) + MathF.Max(high.X - b.X, 0);
        place.Y = b.Y - a.Y < high.Y - low.Y ? 0 : place.Y - MathF.Max(a.Y - low.Y, 0) + MathF.Max(high.Y - b.Y, 0);
        Rect.Place = place;
    }
}
