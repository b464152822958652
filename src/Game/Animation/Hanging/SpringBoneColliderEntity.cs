namespace LastCamp.Game.Animation;

/// <summary>A ball or capsule on a bone that swinging chains stay out of, or inside. Switched off, it holds nothing back.</summary>
public sealed class SpringBoneColliderEntity : Component
{
    public enum Direction { X, Y, Z }
    public enum Bound { Outside, Inside }

    public Direction m_Direction = Direction.Y;
    public V3 m_Center;
    public Bound m_Bound;
    public float m_Radius = 0.5f;

    /// <summary>With both caps; up to twice the radius it is a ball.</summary>
    public float m_Height;

    V3 Axis => m_Direction switch
    {
        Direction.X => Node.Right,
        Direction.Y => Node.Up,
        _ => Node.Forward,
    };

    /// <summary>Moves a ball to the nearest place that is allowed; true when it had to move.</summary>
    public bool Collide(ref V3 position, float radius)
    {
        V3 nearest = Node.Position + Node.DirToWorld(m_Center);
        float half = m_Height * 0.5f - m_Radius;
        if (half > 0)
            nearest += Axis * Math.Clamp(SimMath.Dot(position - nearest, Axis), -half, half);
        V3 away = position - nearest;
        float own = m_Radius * MathF.Abs(Node.WorldScale.X), distance = SimMath.Length(away);
        bool inside = m_Bound == Bound.Inside;
        float limit = inside ? MathF.Max(own - radius, 0) : own + radius;
        if (distance == 0 || (inside ? distance <= limit : distance >= limit))
            return false;
        position = nearest + away * (limit / distance);
        return true;
    }
}
