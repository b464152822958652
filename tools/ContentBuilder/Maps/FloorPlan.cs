namespace LastCamp.ContentBuilder;

/// <summary>Draws where one can walk in a few flat colours: floors by their height, also those under roofs and rock, and dark what is in the way.</summary>
sealed class FloorPlan(V3 corner, float size, int points, Ground? ground)
{
    const int Low = 0xA8906E, Level = 0xE3D2A8, High = 0xB4BDC0, Water = 0x6FB7BE, Lawn = 0xB9C08A, Mass = 0x5E6468, Meadow = 0x66755A, Rim = 0x3A4248;
    const float Top = 60, Storey = 4, Step = 0.6f, Margin = 0.85f;

    readonly int mask = LayerHelper.GetGroundLayerMask() & ~(1 << (int)ELayer.IgnoreShot) | 1 << (int)ELayer.Water;

    /// <param name="Floor">How high one stands here; null where one can't.</param>
    readonly record struct Spot(float? Floor, Rgba Color);

    internal Texture Draw()
    {
        var spots = new Spot[points * points];
        for (int i = 0; i < spots.Length; i++)
            spots[i] = Probe(corner + new V3(i % points + 0.5f, 0, i / points + 0.5f) * (size / points) + new V3(0, Top, 0));
        var picture = new Rgba[spots.Length];
        for (int i = 0; i < spots.Length; i++)
            picture[i] = IsRim(spots, i) ? Rgba.Mix(spots[i].Color, Rgba.Hex(Rim), 0.8f) : spots[i].Color;
        return Texture.Of(points, points, picture);
    }

    Spot Probe(V3 from)
    {
        int blocked = Meadow;
        for (; Physics.Ray(from, -V3.UnitY, out Hit hit, Top * 2, mask); from = hit.Point - new V3(0, 0.05f, 0))
        {
            int layer = hit.Collider.Node.Layer;
            if (layer == (int)ELayer.Water)
                return new Spot(hit.Point.Y, Rgba.Hex(Water));
            if (IsFloor(hit.Point))
                return new Spot(hit.Point.Y, Rgba.Mix(Flat(hit), Rgba.Hex(hit.Point.Y < 0 ? Low : High), SimMath.Clamp01(MathF.Abs(hit.Point.Y) / Storey)));
            if (layer != (int)ELayer.Terrain)
                blocked = Mass;
        }
        return new Spot(null, Rgba.Hex(blocked));
    }

    Rgba Flat(Hit hit) =>
        Rgba.Mix(Rgba.Hex(Level), Rgba.Hex(Lawn), hit.Collider.Node.Layer == (int)ELayer.Terrain ? ground!.Cover.GrassAt(hit.Point) : 0);

    // The walkable ground keeps away from walls; the plan goes up to them.
    bool IsFloor(V3 p) =>
        NavMesh.Nearest(p, Margin, out V3 on) && MathF.Abs(on.Y - p.Y) < Step && !Physics.Capsule(p + new V3(0, 0.3f, 0), p + new V3(0, 0.8f, 0), size / points / 2, mask);

    /// <summary>Edges are drawn on their higher side, and on that of what blocks the way.</summary>
    bool IsRim(Spot[] spots, int at)
    {
        foreach (int step in (ReadOnlySpan<int>)[-1, 1, -points, points])
        {
            if (at + step >= 0 && at + step < spots.Length && spots[at + step].Floor is { } beside && (spots[at].Floor ?? Top) > beside + Step)
                return true;
        }
        return false;
    }
}
