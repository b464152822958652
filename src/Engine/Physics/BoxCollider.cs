/*
 * Describes a box as a Solid, its offset scaled before it is turned.
 */
namespace LastCamp.Engine;

/// <summary>A box, turned and scaled with its node.</summary>
public sealed class BoxCollider : Collider
{
    public V3 Center
    {
        get;
        set => Reshape(ref field, value);
    }

    public V3 Size
    {
        get;
        set => Reshape(ref field, value);
    } = V3.One;

    private protected override void Fill(ref Solid s, V3 place, Q turn, V3 scale)
    {
        s.Kind = SolidKind.Box;
        s.Turn(turn);
        s.Place = place + turn * (Center * scale);
        // A mirrored scale gives no negative halves: size 2 at scale -3 gives 3.
        s.Half = V3.Abs(Size * scale) * 0.5f;
    }
}
