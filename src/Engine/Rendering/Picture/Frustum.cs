namespace LastCamp.Engine;

/// <summary>The space that a camera or a shadow map sees, as six planes that look inwards.</summary>
struct Frustum
{
    V4 left, right, bottom, top, near, far;

    internal static Frustum Of(in M4 toClip)
    {
        V4 x = new(toClip.M11, toClip.M21, toClip.M31, toClip.M41), y = new(toClip.M12, toClip.M22, toClip.M32, toClip.M42);
        V4 z = new(toClip.M13, toClip.M23, toClip.M33, toClip.M43), w = new(toClip.M14, toClip.M24, toClip.M34, toClip.M44);
        return new Frustum
        {
            left = Unit(w + x), right = Unit(w - x), bottom = Unit(w + y), top = Unit(w - y), near = Unit(w + z), far = Unit(w - z),
        };
    }

    /// <summary>False only when the whole box lies outside.</summary>
    internal readonly bool Sees(in Box box) =>
        Before(left, box) && Before(right, box) && Before(bottom, box) && Before(top, box) && Before(near, box) && Before(far, box);

    /// <summary>The space of all things whose shadows can fall into this one: it is open on the sides through which the sun shines in.</summary>
    internal readonly Frustum OpenTo(V3 toSun)
    {
        return new Frustum { left = Kept(left), right = Kept(right), bottom = Kept(bottom), top = Kept(top), near = Kept(near), far = Kept(far) };

        V4 Kept(V4 plane) => V4.Dot(plane, new V4(toSun, 0)) < 0 ? V4.UnitW : plane;
    }

    static bool Before(V4 plane, in Box b) =>
        plane.X * b.Center.X + plane.Y * b.Center.Y + plane.Z * b.Center.Z + plane.W
        + MathF.Abs(plane.X) * b.Half.X + MathF.Abs(plane.Y) * b.Half.Y + MathF.Abs(plane.Z) * b.Half.Z >= 0;

    static V4 Unit(V4 p) => p / MathF.Sqrt(p.X * p.X + p.Y * p.Y + p.Z * p.Z);
}
