namespace LastCamp.Engine;

/// <summary>A window onto larger content, moved by dragging and by the wheel; it runs on a little and never leaves the content.</summary>
public class ScrollView : UIComponent, IOnBeginDrag, IOnDrag, IOnEndDrag
{
    const float Friction = 0.08f;
    const float WheelStep = 108;
    const float Pull = 30;

    V2 speed;
    bool dragged;

    public UIRect? Content { get; set; }

    /// <summary>What the content is seen through; without one, the own rectangle.</summary>
    public UIRect? Window { get; set; }
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>Raised with <see cref="Position"/> whenever the content moved.</summary>
    public UIEvent<V2> Changed { get; } = new();

    /// <summary>0 shows the left or lowest part, 1 the right or topmost.</summary>
    public V2 Position
    {
        get
        {
            V2 room = Room;
            V2 at = At;
            return new V2(room.X <= 0 ? 0 : -at.X / room.X, room.Y <= 0 ? 1 : 1 - at.Y / room.Y);
        }
        set
        {
            V2 room = Room;
            MoveTo(new V2(-value.X * room.X, (1 - value.Y) * room.Y));
        }
    }

    V2 Seen => (Window ? Window : Rect).Extent;
    V2 Room => Content ? V2.Max(Content.Extent - Seen, default) : default;

    // Content hangs on the window's upper left corner: right is negative, down is positive.
    V2 At => Content ? Content.Offset : default;

    public void OnBeginDrag(PointerEvent e)
    {
        dragged = true;
        speed = default;
    }

    public void OnDrag(PointerEvent e)
    {
        V2 step = e.Delta / MathF.Max(Canvas?.Scale ?? 1, 0.01f);
        MoveBy(step);
        speed = V2.Lerp(speed, step / MathF.Max(Time.UnscaledDelta, 0.001f), 0.5f);
    }

    public void OnEndDrag(PointerEvent e) => dragged = false;

    protected internal override void Tick()
    {
        if (Input.Wheel != default && !Input.CursorLocked && Rect.Contains(Input.MousePosition, Canvas?.Camera))
            MoveBy(Vertical ? new V2(0, -Input.Wheel.Y * WheelStep) : new V2(Input.Wheel.Y * WheelStep, 0));
        if (dragged || speed.LengthSquared() < 4)
            return;
        MoveBy(speed * Time.UnscaledDelta);
        speed *= SimMath.Pow(Friction, Time.UnscaledDelta);
    }

    void MoveBy(V2 step) => MoveTo(At + new V2(Horizontal ? step.X : 0, Vertical ? step.Y : 0));

    void MoveTo(V2 place)
    {
        if (!Content)
            return;
        // Lists that grow while they scroll add their next row when somebody pulls beyond the last one.
        V2 room = Room, pulled = new(Math.Clamp(place.X, -room.X - Pull, 0), Math.Clamp(place.Y, 0, room.Y + Pull));
        Put(pulled);
        room = Room;
        Put(new V2(Math.Clamp(pulled.X, -room.X, 0), Math.Clamp(pulled.Y, 0, room.Y)));
    }

    void Put(V2 place)
    {
        if (place == Content!.Offset)
            return;
        Content.Offset = place;
        Changed.Raise(Position);
    }
}
