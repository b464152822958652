namespace LastCamp.ContentBuilder;

/// <summary>Ground whose places can all reach each other.</summary>
readonly record struct NavPart(int Number, float Area, V3 Middle)
{
    /// <summary>The parts of the terrain, without floors and roofs.</summary>
    internal static IEnumerable<NavPart> OnTerrain(NavData data) =>
        Enumerable.Range(0, data.Polygons).Where(p => data.OnTerrain[p] == 1).GroupBy(p => data.Parts[p], (part, polygons) => Measure(data, part, polygons));

    static NavPart Measure(NavData data, int part, IEnumerable<int> polygons)
    {
        (float area, V3 sum) = (0, default);
        foreach (int p in polygons)
        {
            ReadOnlySpan<V3> corners = data.Corners.AsSpan(data.Firsts[p]..data.Firsts[p + 1]);
            for (int i = 2; i < corners.Length; i++)
            {
                float piece = MathF.Abs(SimMath.Cross(corners[i - 1] - corners[0], corners[i] - corners[0]).Y) / 2;
                area += piece;
                sum += (corners[0] + corners[i - 1] + corners[i]) / 3 * piece;
            }
        }
        return new NavPart(part, area, area > 0 ? sum / area : default);
    }
}
