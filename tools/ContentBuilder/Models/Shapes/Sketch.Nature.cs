using System.Runtime.InteropServices;

namespace LastCamp.ContentBuilder;

sealed partial class Sketch
{
    /// <summary>A ball whose points are moved by a function of their direction.</summary>
    /// <param name="cuts">How often its 20 sides are divided by four.</param>
    internal void Blob(V3 center, int cuts, Func<V3, V3> shape)
    {
        int first = TriangleCount;
        Ball ball = Ball.Cut(Math.Max(0, cuts - detail));
        V3[] points = Array.ConvertAll(ball.Points, d => center + shape(d));
        for (int i = 0; i < ball.Triangles.Length; i += 3)
            Triangle(points[ball.Triangles[i]], points[ball.Triangles[i + 1]], points[ball.Triangles[i + 2]]);
        NoteSolid(first);
    }

    /// <summary>Lights all that was drawn since a triangle as one ball: its faces then share their corners, which a thousand far trees must.</summary>
    internal void Round(int first, V3 middle)
    {
        foreach (ref Corner c in CollectionsMarshal.AsSpan(corners)[(first * 3)..])
            (c.Normal, c.IsKept) = (SimMath.Normalize(c.Place - Placed(middle)), true);
    }

    internal void Ellipsoid(V3 center, V3 radii, int cuts = 2) => Blob(center, cuts, d => d * radii);

    /// <summary>A ball cut by planes as frost splits stone; moss grows on its upper faces.</summary>
    internal void Rock(V3 center, V3 radii, int shape, int cuts = 2, int moss = -1)
    {
        var dice = new Dice(shape);
        var planes = new (V3 Normal, float Far)[14];
        for (int i = 0; i < planes.Length; i++)
            planes[i] = (SimMath.Normalize(new V3(dice.Range(-1, 1), dice.Range(-0.6f, 1), dice.Range(-1, 1))), dice.Range(0.62f, 0.87f));
        int first = TriangleCount;
        Blob(center, cuts, d =>
        {
            foreach ((V3 normal, float far) in planes)
                d -= normal * MathF.Max(0, SimMath.Dot(d, normal) - far);
            return d * radii;
        });
        if (moss >= 0)
            Recolor(first, (_, normal, color) => Rgba.Mix(color, Rgba.Hex(moss), 0.8f * Noise.Step(0.72f, 0.92f, normal.Y)));
    }
}
