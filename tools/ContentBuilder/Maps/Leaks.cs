namespace LastCamp.ContentBuilder;

/// <summary>Looks around from all walkable ground for gaps through which a player would see the nothing below the world.</summary>
sealed class Leaks(Terrain terrain, V3 corner)
{
    const float EyeHeight = 1.7f, Reach = 45, GoldenAngle = 2.399963f;
    const int Glances = 300, Told = 12;

    /// <summary>A layer that the game leaves alone, for colliders shaped like what is drawn.</summary>
    const int Seen = 31;

    internal void Check(NavData ways, IEnumerable<(Mesh Mesh, M4 At)> drawn, SourceValue map)
    {
        foreach ((Mesh mesh, M4 at) in drawn)
            new Node("Seen") { Layer = Seen, Static = true, Position = at.Translation }.Add<MeshCollider>().Mesh = mesh;
        IEnumerable<V3> gaps = Enumerable.Range(0, ways.Polygons).SelectMany(polygon => Gaps(Eye(ways, polygon), polygon));
        foreach (V3 gap in gaps.DistinctBy(p => ((int)(p.X / 2), (int)(p.Y / 2), (int)(p.Z / 2))).Take(Told))
            map.Complain(FormattableString.Invariant($"one sees below the ground near {gap.X:0.0}, {gap.Y:0.0}, {gap.Z:0.0}"));
    }

    static V3 Eye(NavData ways, int polygon)
    {
        V3[] corners = ways.Corners[ways.Firsts[polygon]..ways.Firsts[polygon + 1]];
        return corners.Aggregate((a, b) => a + b) / corners.Length + new V3(0, EyeHeight, 0);
    }

    IEnumerable<V3> Gaps(V3 eye, int turn)
    {
        for (int i = 0; i < Glances; i++)
        {
            float down = (i + 0.5f) / Glances, angle = i * GoldenAngle + turn;
            V3 way = SimMath.Normalize(new V3(SimMath.Cos(angle), -down * down * 1.5f, SimMath.Sin(angle)));
            if (!IsBelowGround(eye + way * Reach) || Hits(eye, way))
                continue;
            // A ray may slip between two triangles that share an edge; a real gap lets its neighbour through too.
            if (!Hits(eye + new V3(0.003f), way))
                yield return Physics.Ray(eye, way, out Hit solid, Reach, LayerHelper.GetGroundLayerMask()) ? solid.Point : eye;
        }
    }

    static bool Hits(V3 eye, V3 way) => Physics.Ray(eye, way, out _, mask: 1 << Seen | 1 << (int)ELayer.Terrain);

    bool IsBelowGround(V3 point)
    {
        V3 p = point - corner;
        return MathF.Min(p.X, p.Z) > 0 && MathF.Max(p.X, p.Z) < terrain.Cells * terrain.Cell && p.Y < terrain.HeightAt(p.X, p.Z) - 0.1f;
    }
}
