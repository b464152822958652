namespace LastCamp.Engine;

/// <summary>
/// A window onto larger content, moved by dragging, by the wheel and by the focus of the keys. It runs on a little and never leaves the content.
/// </summary>
public class ScrollView : UIComponent, IOnBeginDrag, IOnDrag, IOnEndDrag, IOnWheel
{
    /// <summary>What is left after a second: of a fling's speed, and of the wheel's way.</summary>
    const float Friction = 0.08f, WheelLag = 1e-9f;

    const float WheelStep = 108, SlowestSpeed = 2;

    /// <summary>How far the content moves at a time, and beyond its end: lists that grow while they scroll add a row for each such step.</summary>
    const float Pull = 30;

    /// <summary>So much is seen around a widget that keys have gone to.</summary>
    const float Clearance = 40;

    V2 speed, wheelWay;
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
            return new V2(room.X <= 0 ? 0 : -At.X / room.X, room.Y <= 0 ? 1 : 1 - At.Y / room.Y);
        }
        set
        {
            Stop();
            V2 room = Room;
            Put(new V2(-value.X * room.X, (1 - value.Y) * room.Y), beyond: 0);
        }
    }

    /// <summary>The part of the world that it shows.</summary>
    public Rect View => Frame.Bounds;

    UIRect Frame => Window ? Window : Rect;
    V2 Ways => new(Horizontal ? 1 : 0, Vertical ? 1 : 0);
    float PixelsForUnit => Node.WorldScale.Y;

    V2 Room
    {
        get
        {
            UI.Rebuild(Rect);
            return Content ? V2.Max(Content.Extent - Frame.Extent, default) : default;
        }
    }

    // Content hangs on the window's upper left corner: right is negative, down is positive.
    V2 At => Content ? Content.Offset : default;

    public virtual void OnBeginDrag(PointerEvent e)
    {
        dragged = true;
        Stop();
    }

    public virtual void OnDrag(PointerEvent e)
    {
        V2 step = e.Delta / PixelsForUnit;
        MoveBy(step);
        speed = V2.Lerp(speed, step / MathF.Max(Time.UnscaledDelta, 0.001f), 0.5f);
    }

    public virtual void OnEndDrag(PointerEvent e) => dragged = false;

    public virtual void OnWheel(float notches) => wheelWay += (Vertical ? new V2(0, -notches) : new V2(notches, 0)) * WheelStep;

    /// <summary>Scrolls just so far that a rectangle is seen whole.</summary>
    public void Reveal(UIRect part)
    {
        Rect view = View, wanted = part.Bounds;
        float clear = Clearance * PixelsForUnit;
        V2 before = V2.Max(new V2(view.XMin - wanted.XMin + clear, view.YMin - wanted.YMin + clear), default);
        V2 beyond = V2.Max(new V2(wanted.XMax - view.XMax + clear, wanted.YMax - view.YMax + clear), default);
        Stop();
        MoveBy((before - beyond) / PixelsForUnit);
    }

    /// <summary>Ends a fling, and what the wheel has begun.</summary>
    public void Stop() => speed = wheelWay = default;

    internal bool Shows(Rect place) => View.Contains(place.Center);

    /// <summary>Shows a little more of what lies in a direction; false at the end.</summary>
    internal bool Step(V2 way) => MoveBy(-way * Pull);

    protected internal override void Tick()
    {
        if (wheelWay != default)
        {
            V2 step = wheelWay.LengthSquared() < 1 ? wheelWay : wheelWay * (1 - SimMath.Pow(WheelLag, Time.UnscaledDelta));
            wheelWay = MoveBy(step) ? wheelWay - step : default;
        }
        if (speed.LengthSquared() < SlowestSpeed * SlowestSpeed)
            return;
        // Who holds still before letting go flings nothing.
        if (dragged)
            speed /= 2;
        else
            speed = MoveBy(speed * Time.UnscaledDelta) ? speed * SimMath.Pow(Friction, Time.UnscaledDelta) : default;
    }

    protected override void OnDeactivate()
    {
        dragged = false;
        Stop();
        base.OnDeactivate();
    }

    bool MoveBy(V2 way)
    {
        V2 start = At;
        way *= Ways;
        int steps = (int)MathF.Ceiling(way.Length() / Pull);
        for (int i = 0; i < steps; i++)
        {
            V2 before = At;
            Put(before + way / steps, Pull);
            Put(At, beyond: 0);
            if (At == before)
                break;
        }
        return At != start;
    }

    void Put(V2 place, float beyond)
    {
        V2 room = Room + new V2(beyond);
        place = new V2(Horizontal ? Math.Clamp(place.X, -room.X, 0) : At.X, Vertical ? Math.Clamp(place.Y, 0, room.Y) : At.Y);
        if (!Content || place == At)
            return;
        Content.Offset = place;
        Changed.Raise(Position);
    }
}
