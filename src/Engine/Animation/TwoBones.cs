namespace LastCamp.Engine;

/// <summary>Arms and legs: two bones that bend so that their end reaches a place.</summary>
public static class TwoBones
{
    /// <summary>A joint never locks: this much of the whole length is reached at most.</summary>
    public const float Reach = 0.9985f;

    const float Nearest = 0.17f;

    /// <summary>Gives the joint in the middle, which goes towards <paramref name="bend"/>. An end out of reach is drawn in.</summary>
    public static V3 Middle(V3 root, ref V3 end, float upper, float lower, V3 bend)
    {
        V3 way = end - root;
        float wanted = SimMath.Length(way), length = Math.Clamp(wanted, Nearest, (upper + lower) * Reach);
        V3 along = wanted > 0.0001f ? way / wanted : new V3(0, -1, 0);
        end = root + along * length;
        float x = (upper * upper - lower * lower + length * length) / (2 * length);
        float out1 = MathF.Sqrt(MathF.Max(1e-6f, upper * upper - x * x));
        return root + along * x + SimMath.Normalize(SimMath.OnPlane(bend, along)) * out1;
    }

    /// <summary>The turn of a bone whose x axis points along it and whose z axis points to where the limb bends.</summary>
    public static Q Turn(V3 along, V3 bend)
    {
        V3 x = SimMath.Normalize(along), z = SimMath.Normalize(SimMath.OnPlane(bend, x));
        return SimMath.FromAxes(x, SimMath.Cross(z, x), z);
    }
}
