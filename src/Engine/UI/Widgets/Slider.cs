namespace LastCamp.Engine;

/// <summary>A value between two ends, set by dragging, clicking or arrow keys.</summary>
public sealed class Slider : Selectable, IOnDrag, IOnBeginDrag
{
    /// <summary>Its anchors follow the value.</summary>
    public UIRect? Filled { get; set; }
    public UIRect? Handle { get; set; }

    public float Low
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    public float High
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    } = 1;

    /// <summary>The value moves in steps of this size; 0 is smooth.</summary>
    public float Step { get; set; }

    public UIEvent<float> Changed { get; } = new();

    public float Value
    {
        get;
        set
        {
            float v = Math.Clamp(Step > 0 ? Low + MathF.Round((value - Low) / Step) * Step : value, MathF.Min(Low, High), MathF.Max(Low, High));
            if (field == v)
                return;
            field = v;
            ShowValue();
            Changed.Raise(v);
        }
    }

    float Share => High == Low ? 0 : (Value - Low) / (High - Low);

    public override void OnDown(PointerEvent e)
    {
        base.OnDown(e);
        Follow(e);
    }

    public void OnBeginDrag(PointerEvent e) => Follow(e);
    public void OnDrag(PointerEvent e) => Follow(e);

    protected internal override bool Steer(V2 way)
    {
        if (way.X == 0 || !Interactable)
            return false;
        Move(Value + way.X * (Step > 0 ? Step : (High - Low) / 20));
        return true;
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        ShowValue();
    }

    void Follow(PointerEvent e)
    {
        if (!Interactable || e.Button != 0 || Rect.Extent.X <= 0)
            return;
        float along = (Rect.ToLocal(e.Position, e.Camera).X - Rect.Corner.X) / Rect.Extent.X;
        Move(Low + (High - Low) * SimMath.Clamp01(along));
    }

    void Move(float to)
    {
        float before = Value;
        Value = to;
        if (Value != before)
            UI.Tell(this, WidgetUse.Changed);
    }

    void ShowValue()
    {
        if (Filled)
            Filled.AnchorMax = new V2(Share, Filled.AnchorMax.Y);
        if (!Handle)
            return;
        Handle.AnchorMin = new V2(Share, Handle.AnchorMin.Y);
        Handle.AnchorMax = new V2(Share, Handle.AnchorMax.Y);
    }
}
