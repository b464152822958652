namespace LastCamp.Game.DevTools;

/// <summary>Marks an area of attack that opens like a fan.</summary>
public sealed class HitFanShape : Component
{
    Node? mark;

    public float atkRadius = 2;
    public float atkAngle;
    public float atkHeight = 1.8f;

    public Color Color
    {
        get;
        set
        {
            field = value;
            OnSettingsChanged();
        }
    } = Color.White;

    public override void OnSettingsChanged()
    {
        mark?.Destroy();
        mark = Running ? Marks.Fan(Node, atkRadius, atkAngle, atkHeight, Color, width: 0.04f) : null;
    }

    protected override void OnActivate() => OnSettingsChanged();
}
