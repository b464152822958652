namespace LastCamp.Game.Bots;

/// <summary>
/// Where ways begin for whoever stands beside all of them: on a roof, a rock or the face of a cliff. The nearest point of the walkable ground
/// may lie under his feet or behind a wall, and nobody would ever get there.
/// </summary>
static class WayBack
{
    const int Directions = 16, Strides = 60;
    const float Beside = 0.7f, Stride = 0.5f, Knee = 0.8f, Chest = 1.5f, Body = 0.25f, Deepest = 100;

    /// <summary>Characters climb slopes of 60 degrees, but few are so even that one gets up there.</summary>
    const float Climb = 1.2f * Stride;

    /// <summary>The nearest place to which he can walk, slide or fall in a straight line, or also leap over what reaches to his chest.</summary>
    public static bool Find(V3 from, bool leaps, out V3 place)
    {
        Span<V3> reached = stackalloc V3[Directions];
        reached.Fill(from);
        int closed = 0;
        for (int stride = 0; stride < Strides; stride++)
        {
            for (int i = 0; i < Directions; i++)
            {
                if ((closed & 1 << i) != 0)
                    continue;
                float above = reached[i].Y;
                if (Next(reached[i], SimMath.Euler(0, i * 360f / Directions, 0) * new V3(0, 0, Stride), leaps ? Chest : Knee) is not { } ground)
                    closed |= 1 << i;
                else if (above - (reached[i] = ground).Y < Climb && NavMesh.Nearest(ground, Beside, out place)) // a step away from where he fell
                    return true;
            }
        }
        place = from;
        return false;
    }

    static V3? Next(V3 at, V3 way, float height)
    {
        int mask = LayerHelper.GetGroundLayerMask();
        if (!Physics.Ray(at + way + new V3(0, Climb, 0), new V3(0, -1, 0), out Hit ground, Deepest, mask))
            return null;
        V3 step = ground.Point with { Y = MathF.Max(ground.Point.Y, at.Y) } - at;
        return Physics.Sphere(at + new V3(0, height, 0), Body, step, out _, SimMath.Length(step), mask) ? null : ground.Point;
    }
}
