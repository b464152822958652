namespace LastCamp.ContentBuilder;

/// <summary>
/// The surface of a trunk, a skull or a coat: rings one above the other. A place on it is named by an angle, 0 in front and 90 on the right,
/// and by a height, so that whatever is laid on it fits at every level of detail.
/// </summary>
sealed class Form
{
    readonly V3[,] points, normals;
    readonly float[] heights;

    /// <param name="power">2 gives round rings, 4 boxy ones.</param>
    /// <param name="rings">From the bottom up: height, half the width, half the depth, and how far ahead its middle lies.</param>
    internal Form(int sides, float power, params ReadOnlySpan<(float Y, float X, float Z, float Ahead)> rings)
    {
        Sides = sides;
        (points, normals, heights) = (new V3[rings.Length, sides], new V3[rings.Length, sides], new float[rings.Length]);
        for (int i = 0; i < rings.Length; i++)
        {
            heights[i] = rings[i].Y;
            for (int k = 0; k < sides; k++)
            {
                float x = SimMath.Sin(k * Step * SimMath.Radians), z = SimMath.Cos(k * Step * SimMath.Radians);
                float reach = SimMath.Pow(SimMath.Pow(MathF.Abs(x), power) + SimMath.Pow(MathF.Abs(z), power), -1 / power);
                points[i, k] = new V3(x * reach * rings[i].X, rings[i].Y, z * reach * rings[i].Z + rings[i].Ahead);
            }
        }
        for (int i = 0; i < rings.Length; i++)
        {
            for (int k = 0; k < sides; k++)
            {
                V3 round = points[i, (k + 1) % sides] - points[i, (k + sides - 1) % sides];
                V3 up = points[Math.Min(i + 1, rings.Length - 1), k] - points[Math.Max(i - 1, 0), k];
                normals[i, k] = SimMath.Normalize(SimMath.Cross(SimMath.Normalize(round), SimMath.Normalize(up)));
            }
        }
    }

    internal int Sides { get; }

    /// <summary>Degrees from one edge to the next.</summary>
    internal float Step => 360f / Sides;

    internal ReadOnlySpan<float> Heights => heights;

    internal V3 At(float angle, float y, float lift = 0) => Read(points, angle, y) + Read(normals, angle, y) * lift;

    internal V3 Outwards(float angle, float y) => SimMath.Normalize(Read(normals, angle, y));

    V3 Read(V3[,] grid, float angle, float y)
    {
        int ring = 0;
        while (ring < heights.Length - 2 && y > heights[ring + 1])
            ring++;
        float up = SimMath.Clamp01((y - heights[ring]) / (heights[ring + 1] - heights[ring])), round = (angle + 720) / Step;
        int left = (int)round % Sides, right = (left + 1) % Sides;
        return SimMath.Lerp(SimMath.Lerp(grid[ring, left], grid[ring, right], round % 1), SimMath.Lerp(grid[ring + 1, left], grid[ring + 1, right], round % 1), up);
    }
}
