namespace LastCamp.ContentBuilder;

/// <summary>Even unrest for ground, stone and leaves.</summary>
static class Noise
{
    /// <summary>0 to 1, one bump a metre.</summary>
    internal static float At(V3 p)
    {
        int x = (int)MathF.Floor(p.X), y = (int)MathF.Floor(p.Y), z = (int)MathF.Floor(p.Z);
        float u = Ease(p.X - x), v = Ease(p.Y - y), w = Ease(p.Z - z);
        return Mix(
            Mix(Mix(Knot(x, y, z), Knot(x + 1, y, z), u), Mix(Knot(x, y + 1, z), Knot(x + 1, y + 1, z), u), v),
            Mix(Mix(Knot(x, y, z + 1), Knot(x + 1, y, z + 1), u), Mix(Knot(x, y + 1, z + 1), Knot(x + 1, y + 1, z + 1), u), v), w);
    }

    /// <summary>0 to 1 on a plane, with finer bumps upon the large ones.</summary>
    internal static float Hills(float x, float z, int layers = 4)
    {
        float sum = 0, whole = 0, share = 0.5f;
        for (int i = 0; i < layers; i++, share /= 2)
        {
            sum += share * At(new V3(x, i * 7.3f, z));
            whole += share;
            (x, z) = (x * 2.03f + 11, z * 2.03f + 5);
        }
        return sum / whole;
    }

    /// <summary>0 before <paramref name="from"/>, 1 behind <paramref name="to"/>, softly between.</summary>
    internal static float Step(float from, float to, float x) => Ease(SimMath.Clamp01((x - from) / (to - from)));

    static float Ease(float t) => t * t * (3 - 2 * t);
    static float Mix(float a, float b, float t) => a + (b - a) * t;

    static float Knot(int x, int y, int z) =>
        (Dice.Scramble((uint)(x * 374761393) + (uint)(y * 668265263) + (uint)(z * 1274126177)) >> 8) * (1f / (1 << 24));
}
