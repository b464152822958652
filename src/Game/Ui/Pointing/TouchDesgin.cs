namespace LastCamp.Game.Ui;

/// <summary>Lets a player move and resize a control to taste.</summary>
[AutoRegistLua]
public sealed class TouchDesgin : UIComponent, IOnBeginDrag, IOnDrag, IOnEndDrag
{
    const float Smallest = 0.3f, Largest = 3, PixelsForOne = 100;

    bool isThistransfrom;
    V3 m_offset;
    float oldSpan;

    /// <summary>The control stays under the point where it was taken hold of.</summary>
    public bool isPrecision = true;

    public bool isNeedScaling = true;

    public void OnBeginDrag(PointerEvent e) => m_offset = isPrecision && Rect.ToPlane(e.Start, e.Camera, out V3 at) ? Node.Position - at : default;

    public void OnDrag(PointerEvent e)
    {
        isThistransfrom = true;
        Follow(e);
    }

    public void OnEndDrag(PointerEvent e)
    {
        isThistransfrom = false;
        Follow(e);
    }

    void Follow(PointerEvent e)
    {
        if (Input.Touches.Length > 1 || Node.Parent is not { } parent || !Rect.ToPlane(e.Position, e.Camera, out V3 at))
            return;
        V3 place = parent.ToLocal(at + m_offset);
        Rect.Place = new V2(place.X, place.Y);
    }

    protected override void Tick()
    {
        if (Input.Touches.Length != 2)
            return;
        Touch one = Input.Touches[0], two = Input.Touches[1];
        float span = (one.Position - two.Position).Length();
        if (isThistransfrom && isNeedScaling && two.Phase != TouchPhase.Began)
        {
            V3 scale = Node.LocalScale + new V3((span - oldSpan) / PixelsForOne);
            if (scale.X > Smallest && scale.Y > Smallest && scale.Z > Smallest)
                Node.LocalScale = scale.X > Largest && scale.Y > Largest && scale.Z > Largest ? new V3(Largest) : scale;
        }
        oldSpan = span;
    }
}
