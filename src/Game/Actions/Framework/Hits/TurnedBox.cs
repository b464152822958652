namespace LastCamp.Game.Actions.Framework;

/// <summary>A box at any angle, as attacks and bodies carry them.</summary>
public readonly struct TurnedBox
{
    readonly V3 right, up, forward, half;

    public TurnedBox(V3 center, Q rotation, V3 half)
    {
        Center = center;
        this.half = half;
        right = rotation * new V3(1, 0, 0);
        up = rotation * new V3(0, 1, 0);
        forward = rotation * new V3(0, 0, 1);
    }

    /// <summary>A box that hangs on a node, by its centre, turn and edge lengths there.</summary>
    public TurnedBox(Node node, V3 center, Q rotation, V3 size)
        : this(node.ToWorld(center), node.Rotation * rotation, size * (0.5f * node.LocalScale.X)) { }

    public V3 Center { get; }

    /// <summary>True unless one of the 15 possible planes separates the two; boxes that touch meet.</summary>
    public bool Meets(in TurnedBox o)
    {
        V3 way = o.Center - Center;
        return !(Parts(right, way, o) || Parts(up, way, o) || Parts(forward, way, o)
            || Parts(o.right, way, o) || Parts(o.up, way, o) || Parts(o.forward, way, o)
            || Parts(SimMath.Cross(right, o.right), way, o) || Parts(SimMath.Cross(right, o.up), way, o) || Parts(SimMath.Cross(right, o.forward), way, o)
            || Parts(SimMath.Cross(up, o.right), way, o) || Parts(SimMath.Cross(up, o.up), way, o) || Parts(SimMath.Cross(up, o.forward), way, o)
            || Parts(SimMath.Cross(forward, o.right), way, o) || Parts(SimMath.Cross(forward, o.up), way, o) || Parts(SimMath.Cross(forward, o.forward), way, o));
    }

    /// <summary>Lie the two apart along this axis? An axis of no length, from parallel edges, never parts them.</summary>
    bool Parts(V3 axis, V3 way, in TurnedBox o) => MathF.Abs(SimMath.Dot(way, axis)) > Reach(axis) + o.Reach(axis) + 1e-5f;

    float Reach(V3 axis) =>
        MathF.Abs(SimMath.Dot(right, axis)) * half.X + MathF.Abs(SimMath.Dot(up, axis)) * half.Y + MathF.Abs(SimMath.Dot(forward, axis)) * half.Z;
}
