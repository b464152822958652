using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

/// <summary>
/// Looks at triangles along a ray, where it shrinks to a point. Two triangles see their common side alike to the last bit,
/// so no ray slips through between them.
/// </summary>
readonly struct RayFrame
{
    readonly V3 o, fromX, fromY, fromZ;

    public RayFrame(V3 origin, V3 d)
    {
        o = origin;
        V3 size = V3.Abs(d);
        V3 least = size.X <= size.Y && size.X <= size.Z ? new V3(1, 0, 0) : size.Y <= size.Z ? new V3(0, 1, 0) : new V3(0, 0, 1);
        V3 u = SimMath.Unit(SimMath.Cross(least, d)), v = SimMath.Cross(d, u);
        fromX = new V3(u.X, v.X, d.X);
        fromY = new V3(u.Y, v.Y, d.Y);
        fromZ = new V3(u.Z, v.Z, d.Z);
    }

    public V3 Direction => new(fromX.Z, fromY.Z, fromZ.Z);

    /// <summary>Where the ray's line crosses a triangle, and whether it comes from outside.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool Crosses(V3 a, V3 b, V3 c, out float t, out bool fromOutside)
    {
        a = See(a);
        b = See(b);
        c = See(c);
        float wa = b.X * c.Y - b.Y * c.X, wb = c.X * a.Y - c.Y * a.X, wc = a.X * b.Y - a.Y * b.X, sum = wa + wb + wc;
        fromOutside = wa <= 0 & wb <= 0 & wc <= 0;
        if (sum == 0 || (!fromOutside && !(wa >= 0 & wb >= 0 & wc >= 0)))
        {
            t = 0;
            return false;
        }
        t = (wa * a.Z + wb * b.Z + wc * c.Z) / sum;
        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    V3 See(V3 p)
    {
        V3 q = p - o;
        return fromX * q.X + fromY * q.Y + fromZ * q.Z;
    }
}
