/*
 * Gives a ball to the physics as a rod with no extent but its radius; rotation only carries the
 * centre round the node.
 */
namespace LastCamp.Engine;

/// <summary>A ball; its radius takes the largest scale of its node.</summary>
public sealed class SphereCollider : Collider
{
    public V3 Center
    {
        get;
        set => Reshape(ref field, value);
    }

    public float Radius
    {
        get;
        set => Reshape(ref field, value);
    } = 0.5f;

    private protected override void Fill(ref Solid s, V3 place, Q turn, V3 scale)
    {
        s.Kind = SolidKind.Rod;
        s.Turn(Q.Identity);
        s.Place = place + turn * (Center * scale);
        // Radius 0.5 at scale (1, 3, 2) gives 1.5.
        s.Half = new V3(MathF.Abs(Radius) * SimMath.Largest(scale), 0, 0);
    }
}
