namespace LastCamp.Game.DevTools;

/// <summary>Draws the edges of shapes into the world, for designers.</summary>
static class Marks
{
    const int CornersOfCircle = 32;
    const float Turn = 360 * SimMath.Radians / CornersOfCircle;

    /// <summary>A path along all edges of a cube; three of them are walked twice.</summary>
    static ReadOnlySpan<byte> Edges => [0, 1, 3, 2, 0, 4, 5, 7, 6, 4, 5, 1, 3, 7, 6, 2];

    internal static Node Box(Node on, V3 center, Q rotation, V3 size, Color color, float width = 0.02f)
    {
        var points = new V3[Edges.Length];
        for (int i = 0; i < points.Length; i++)
        {
            int corner = Edges[i];
            points[i] = new V3((corner & 1) - 0.5f, ((corner >> 1) & 1) - 0.5f, (corner >> 2) - 0.5f) * size;
        }
        return Line(on, center, rotation, points, color, width);
    }

    internal static Node Ball(Node on, V3 center, float radius, Color color, float width = 0.02f)
    {
        var points = new V3[CornersOfCircle * 2 + 2];
        for (int i = 0; i <= CornersOfCircle; i++)
        {
            (float sin, float cos) = (SimMath.Sin(i * Turn), SimMath.Cos(i * Turn));
            points[i] = new V3(cos, sin, 0) * radius;
            points[CornersOfCircle + 1 + i] = new V3(cos, 0, sin) * radius;
        }
        return Line(on, center, Q.Identity, points, color, width);
    }

    /// <summary>A slice of a disc that opens ahead, with its height.</summary>
    internal static Node Fan(Node on, float radius, float degrees, float height, Color color, float width = 0.02f)
    {
        var points = new List<V3>();
        foreach (float y in (ReadOnlySpan<float>)[0, height])
        {
            points.Add(new V3(0, y, 0));
            for (int i = 0; i <= CornersOfCircle; i++)
                points.Add(SimMath.Euler(0, degrees * ((float)i / CornersOfCircle - 0.5f), 0) * new V3(0, 0, radius) + new V3(0, y, 0));
            points.Add(new V3(0, y, 0));
        }
        return Line(on, default, Q.Identity, [.. points], color, width);
    }

    static Node Line(Node on, V3 center, Q rotation, V3[] points, Color color, float width)
    {
        Node node = new("Mark", on) { LocalPosition = center, LocalRotation = rotation };
        LineRenderer line = node.Add<LineRenderer>();
        (line.Local, line.Points, line.Color, line.Width) = (true, points, color, width);
        return node;
    }
}
