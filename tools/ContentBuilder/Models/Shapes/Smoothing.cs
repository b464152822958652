/*
 * Gives corners that share a place a common normal where their faces differ by less than an angle.
 * A dictionary and an index array chain the corners of a place together, and each corner sums the
 * normals in its chain, weighted by triangle area. Every three corners in a row must form one
 * triangle.
 */
namespace LastCamp.ContentBuilder;

/// <summary>Joins the normals of faces that meet at a flat angle: facets stay, noise goes.</summary>
static class Smoothing
{
    /// <summary>
    /// Cells per unit of length: places are rounded to 1/2000, so 0.5001 and 0.5002 both become
    /// 1000 and meet.
    /// </summary>
    const float Near = 2000;

    internal static void Run(Span<Corner> corners, float degrees)
    {
        float least = SimMath.Cos(degrees * SimMath.Radians);
        var firsts = new Dictionary<(int, int, int), int>(corners.Length / 3);
        int[] next = new int[corners.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            V3 p = corners[i].Place * Near;
            var key = ((int)MathF.Round(p.X), (int)MathF.Round(p.Y), (int)MathF.Round(p.Z));
            next[i] = firsts.TryGetValue(key, out int first) ? first : -1;
            firsts[key] = i;
        }

        V3[] normals = new V3[corners.Length];
        foreach (int first in firsts.Values)
        {
            for (int i = first; i >= 0; i = next[i])
            {
                V3 own = corners[i].Normal, sum = default;
                if (corners[i].IsKept)
                {
                    normals[i] = own;
                    continue;
                }
                for (int j = first; j >= 0; j = next[j])
                {
                    if (!corners[j].IsKept && SimMath.Dot(own, corners[j].Normal) > least)
                        sum += corners[j].Normal * Area(corners, j);
                }
                normals[i] = SimMath.Normalize(sum) is var n && n == default ? own : n;
            }
        }
        // Written back only now, since the sums above must read the normals as they came in.
        for (int i = 0; i < corners.Length; i++)
            corners[i].Normal = normals[i];
    }

    static float Area(ReadOnlySpan<Corner> corners, int i)
    {
        int a = i - i % 3;
        return SimMath.Length(SimMath.Cross(corners[a + 1].Place - corners[a].Place, corners[a + 2].Place - corners[a].Place)) + 1e-9f;
    }
}
