namespace LastCamp.Game.Ui;

/// <summary>Keeps a marker inside a panel and points towards what is out of sight.</summary>
[AutoRegistLua]
public sealed class UIFollowTargetClamp : UIComponent
{
    const float Margin = 50;

    public UIRect? panel;

    /// <summary>The arrow; seen while the marker sticks to the border.</summary>
    public Node? hudDir;

    public Node? target;
    public Camera? sceneCamera, uiCamera;

    /// <summary>A fixed place, followed with <see cref="isSign"/>.</summary>
    public V3 pos;

    public bool isSign;
    public V3 sceneOffset, uiOffset;
    public V3 targetPosition;
    public float halfWidth, halfHeight;

    public void Init(Node? target, Camera? sceneCamera, Camera? uiCamera) =>
        (this.target, this.sceneCamera, this.uiCamera) = (target, sceneCamera, uiCamera);

    public void Init(V3 pos, Camera? sceneCamera, Camera? uiCamera, bool isSign) =>
        (this.pos, this.sceneCamera, this.uiCamera, this.isSign) = (pos, sceneCamera, uiCamera, isSign);

    public void Clear() => (target, sceneCamera, uiCamera) = (null, null, null);

    /// <summary>The nearest place inside the panel, and whether that is another one.</summary>
    public V3 Clamp(V3 p, out bool isClamp)
    {
        float w = halfWidth, h = halfHeight;
        isClamp = !(p.X > -w && p.X < w && p.Y > -h && p.Y < h);
        if (!isClamp)
            return p;
        // A point on the panel's diagonal belongs to the sides.
        if (p.X != 0 && MathF.Abs(w * p.Y / p.X) <= h)
            return new V3(MathF.CopySign(w, p.X), MathF.CopySign(w * p.Y / p.X, p.Y), 0);
        return new V3(MathF.CopySign(h * p.X / p.Y, p.X), MathF.CopySign(h, p.Y), 0);
    }

    protected override void OnStart()
    {
        if (!panel)
            DebugLog.LogError("UIFollowTargetClamp. panel is Null. name=" + Node.Name);
    }

    protected override void LateTick()
    {
        if (!hudDir || !panel || !sceneCamera)
            return;
        (halfWidth, halfHeight) = (panel.Extent.X * 0.5f - Margin, panel.Extent.Y * 0.5f - Margin);
        if (isSign || target)
            targetPosition = (isSign ? pos : target!.Position) + sceneOffset;
        V3 seen = sceneCamera.ToScreen(targetPosition);
        V2 at = panel.ToLocal(new V2(seen.X, seen.Y));
        bool behind = seen.Z < 0;
        // Beyond the border on the other side.
        if (behind && at != default)
            at *= -2 * MathF.Max(halfWidth, halfHeight) / at.Length();
        V3 shown = Clamp(new V3(at.X, at.Y, 0) + uiOffset, out bool clamped);
        Rect.Place = new V2(shown.X, shown.Y);
        hudDir.Active = clamped || behind;
        if (hudDir.Active)
            hudDir.Euler = new V3(0, 0, SimMath.Atan2(shown.X, -shown.Y) * (180 / MathF.PI));
    }
}
