namespace LastCamp.ContentBuilder;

/// <summary>What nobody sees through: a shut house is one box, an open one only has its stretches of wall. Roofs hide by a flat box below their ridge.</summary>
sealed partial class Building
{
    /// <summary>What hangs on a wall must not lie within the box.</summary>
    const float Skin = 0.12f;

    /// <summary>Narrower stretches hide nobody.</summary>
    const float LeastStretch = 1.5f;

    void HideBehind()
    {
        if (isOpen)
            EachWall(HideBehindWall);
        else
            s.Hide(new V3(0, size.Y / 2, 0), size - new V3(2 * Skin));
        if (!isFlat && rise > 1)
            s.Hide(new V3(0, size.Y + rise / 4, 0), new V3(size.X - 2 * Skin, rise / 2, size.Z * 0.45f));
    }

    /// <summary>All rectangles between the holes of a wall that reach as far as they can; they overlap, so that no line of sight is left between them.</summary>
    void HideBehindWall(int side)
    {
        float half = Half(side);
        Opening[] holes = [.. Bays(side).Select(b => Hole(b, half)).OfType<Opening>()];
        List<(V2 Low, V2 High)> stretches = [];
        foreach (float low in holes.Select(static h => h.Y + h.Height).Append(0).Distinct())
        {
            foreach (float high in holes.Select(static h => h.Y).Append(size.Y).Distinct().Where(high => high - low >= LeastStretch))
            {
                float from = 0;
                foreach (Opening hole in holes.Where(h => h.Y < high && h.Y + h.Height > low).OrderBy(static h => h.X).Append(new Opening(half * 2, low, 0, 0)))
                {
                    if (hole.X - from >= LeastStretch)
                        stretches.Add((new V2(from, low), new V2(hole.X, high)));
                    from = MathF.Max(from, hole.X + hole.Width);
                }
            }
        }
        foreach ((V2 low, V2 high) in stretches.Where(a => !stretches.Exists(b => b != a && b.Low.X <= a.Low.X && b.Low.Y <= a.Low.Y && b.High.X >= a.High.X && b.High.Y >= a.High.Y)))
            s.Hide(new V3((low.X + high.X) / 2 - half, (low.Y + high.Y) / 2, -Thick / 2), new V3(high.X - low.X - 0.04f, high.Y - low.Y - 0.04f, Thick * 0.6f));
    }
}
