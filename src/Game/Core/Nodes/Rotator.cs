namespace LastCamp.Game.Core;

/// <summary>Keeps a thing turning, for the eye only.</summary>
public sealed class Rotator : Component
{
    public enum RotateType
    {
        AroundSelf,
        AroundTarget,
        AroundPoint,
    }

    public enum Axis
    {
        Up,
        Down,
        Right,
        Left,
        Forward,
        Back,
        Custom,
    }

    public RotateType rotationType;
    public Node? target;
    public V3 point;
    public Axis axis;
    public V3 customAxis;

    /// <summary>Degrees a second; negative turns the other way.</summary>
    public float speed;

    protected override void Tick()
    {
        float angle = speed * Time.Delta;
        if (rotationType == RotateType.AroundSelf)
            Node.LocalRotation *= SimMath.Turn(Direction, angle);
        else if (rotationType == RotateType.AroundPoint)
            SceneObjectExtension.SpecificRotateAround(point, Direction, angle, Node);
        else if (rotationType == RotateType.AroundTarget && target)
            SceneObjectExtension.SpecificRotateAround(target.Position, Direction, angle, Node);
    }

    V3 Direction => axis switch
    {
        Axis.Up => new V3(0, 1, 0),
        Axis.Down => new V3(0, -1, 0),
        Axis.Right => new V3(1, 0, 0),
        Axis.Left => new V3(-1, 0, 0),
        Axis.Forward => new V3(0, 0, 1),
        Axis.Back => new V3(0, 0, -1),
        _ => customAxis,
    };
}
