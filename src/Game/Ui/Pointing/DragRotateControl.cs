namespace LastCamp.Game.Ui;

/// <summary>Turns a shown model as the pointer is dragged over this widget.</summary>
[AutoRegistLua]
public sealed class DragRotateControl : Component, IOnDrag, IOnEndDrag
{
    const float MostStep = 30, SpinLoss = 40, Still = 0.0001f, RecoverSeconds = 0.5f;

    Node? target;
    V3 originRotation;
    Tween? recovering;

    /// <summary>What is left of a flick, in degrees a frame.</summary>
    float value;

    public float speed = 1;

    /// <summary>The model turns back when it is let go; otherwise it spins on for a while.</summary>
    public bool autoRecover = true;

    public bool horizontal = true;
    public bool verticle = true;
    public int dirVertical = 1;

    public void SetTarget(Node? trans)
    {
        target = trans;
        if (trans)
            originRotation = trans.Euler;
    }

    public void Recover()
    {
        if (!target)
            return;
        Node model = target;
        recovering = Tween.To(() => model.Rotation, q => model.Rotation = q, SimMath.Euler(originRotation), RecoverSeconds, model);
    }

    public void OnDrag(PointerEvent e)
    {
        value = 0;
        recovering?.Kill();
        if (!target)
            return;
        float dx = horizontal ? Math.Clamp(e.Delta.X, -MostStep, MostStep) : 0, dy = verticle ? Math.Clamp(e.Delta.Y * dirVertical, -MostStep, MostStep) : 0;
        target.Rotation *= SimMath.Euler(0, -speed * dx, -speed * dy);
    }

    public void OnEndDrag(PointerEvent e)
    {
        if (autoRecover)
            Recover();
        else
            value = speed * Math.Clamp(e.Delta.X, -MostStep, MostStep);
    }

    protected override void Tick()
    {
        if (MathF.Abs(value) <= Still || !target)
            return;
        target.Rotation *= SimMath.Euler(0, -value * speed, 0);
        value = SimMath.MoveTowards(value, 0, SpinLoss * Time.Delta);
    }

    protected override void OnDeactivate() => recovering?.Kill(false);
}
