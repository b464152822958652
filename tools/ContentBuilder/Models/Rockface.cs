namespace LastCamp.ContentBuilder;

/// <summary>
/// A mass of split rock on the origin, drawn as a pile of closed beds so that nothing shows through. Beds lie at the same heights and have the
/// same colours everywhere: faces far apart belong to one mountain.
/// </summary>
/// <param name="sides">Those that are seen, of "nesw"; the others are flat.</param>
/// <param name="rough">How far blocks differ in depth.</param>
/// <param name="lean">How far the seen sides step back for each metre of height.</param>
/// <param name="isBuried">No weather has stained it and no moss grows on it.</param>
sealed class Rockface(Sketch s, Rgba stone, V3 size, string sides, float rough, float lean, bool isBuried)
{
    const float Thickness = 1.1f, Swell = 1.1f, Shoulder = 0.13f, WidestBlock = 4.5f;
    const int Moss = 0x666B3C, Damp = 0x5E6048;

    static ReadOnlySpan<int> Tints => [0xA06E48, 0x756C66, 0xB39C84, 0x8F5334, 0x827E7A, 0x9A8268, 0x5F5E60, 0xA67F52, 0x845C42];

    /// <summary>From afar several beds look like one.</summary>
    int Joined => s.Detail > 2 ? 3 : 1;

    /// <summary>A corner of a bed's outline: at its foot, at its shoulder, and where it meets the core.</summary>
    readonly record struct Edge(V3 Foot, V3 Top, V3 Inner, V3 Outside, Rgba Color);

    /// <summary>The lowest and highest x and z of the mass at a height.</summary>
    internal (V3 Low, V3 High) Plan(float height, float inset = 0)
    {
        float back = lean * Math.Clamp(height, 0, size.Y) + inset;
        return (new V3(Back('w', size.X) - size.X / 2, 0, Back('s', size.Z) - size.Z / 2), new V3(size.X / 2 - Back('e', size.X), 0, size.Z / 2 - Back('n', size.Z)));

        float Back(char side, float whole) => sides.Contains(side) ? MathF.Min(back, whole * 0.48f) : 0;
    }

    internal void Draw(int seed)
    {
        (V3 low, V3 high) = Plan(size.Y, rough + Shoulder);
        s.Color = stone.Times(0.6f);
        s.Block(low + new V3(0.01f, 0, 0.01f), high + new V3(-0.01f, size.Y - 0.04f, -0.01f), 0);
        s.Hide((low + high) / 2 + new V3(0, size.Y / 2, 0), high - low + new V3(-0.04f, size.Y - 0.1f, -0.04f));
        s.Crisp = true;
        float foot = s.Origin.Y;
        int lowest = (int)MathF.Floor((foot - Swell) / Thickness / Joined) * Joined - 1;
        for (int bed = lowest; Height(bed) < foot + size.Y + Swell / 2; bed += Joined)
        {
            List<Edge> outline = Outline(new Dice(seed + bed * 131), bed);
            for (int i = 0; i < outline.Count; i++)
                Stretch(outline[i], outline[(i + 1) % outline.Count], bed);
        }
    }

    static float Height(int bed) => (bed + 0.8f * Noise.At(new V3(bed, 5, 0))) * Thickness;

    List<Edge> Outline(Dice dice, int bed)
    {
        float height = Height(bed) - s.Origin.Y, proud = Noise.At(new V3(bed, 9, 0)) * 0.45f;
        (V3 low, V3 high) = Plan(height);
        (V3 coreLow, V3 coreHigh) = Plan(size.Y, rough + Shoulder + 0.02f);
        V3[] corners = [new(low.X, 0, high.Z), high, new(high.X, 0, low.Z), low];
        Rgba tint = Rgba.Mix(stone, Rgba.Hex(Tints[(bed + 90) % Tints.Length]), isBuried ? 0.18f : 0.7f);
        List<Edge> outline = [];
        for (int side = 0; side < 4; side++)
        {
            V3 from = corners[side], along = SimMath.Normalize(corners[(side + 1) % 4] - from), outside = new(-along.Z, 0, along.X);
            float length = SimMath.Distance(from, corners[(side + 1) % 4]), corner = MathF.Min(rough * 0.7f, length / 4);
            float start = IsSeen(side + 3) ? corner : 0, end = length - (IsSeen(side + 1) ? corner : 0);
            if (!IsSeen(side))
            {
                Add(start, 0, 0, 0, tint);
                Add(end, 0, 0, 0, tint);
                continue;
            }
            for (float at = start, next; at < end; at = next)
            {
                next = at + dice.Range(0.9f, 3.4f) * (s.Detail switch { 0 => 1, 1 => 1.6f, 2 => 3.5f, _ => 7 });
                next = next > end - 0.8f ? end : next;
                float depth = proud + dice.Next() * 0.55f;
                Rgba color = Rgba.Mix(tint, Rgba.Hex(dice.Of(Tints)), 0.14f).Times(dice.Range(0.92f, 1.08f));
                Block(at == start ? at : at + 0.14f, at == start);
                Block(next == end ? next : next - 0.14f, next == end);

                void Block(float place, bool isEnd) => Add(place, Out(), Out(), isEnd ? 0 : (Noise.At(new V3(MathF.Round(place) * 3, bed * 3, side)) - 0.5f) * 0.55f, color);
                float Out() => rough * (Math.Clamp(depth + dice.Range(-0.3f, 0.3f), 0, 1) - 0.68f);
            }

            void Add(float place, float footOut, float topOut, float shear, Rgba color)
            {
                V3 p = from + along * place;
                outline.Add(new Edge(p + outside * footOut, p + outside * topOut + along * shear, V3.Max(coreLow, V3.Min(coreHigh, p)), outside, color));
            }
        }
        return outline;
    }

    bool IsSeen(int side) => sides.Contains("nesw"[side % 4]);

    void Stretch(Edge a, Edge b, int bed)
    {
        V3 outside = a.Outside + b.Outside;
        V3 footA = On(a.Foot, bed), footB = On(b.Foot, bed), topA = On(a.Top, bed + Joined), topB = On(b.Top, bed + Joined);
        if (topA.Y - footA.Y + topB.Y - footB.Y < 0.02f)
            return;
        V3 shoulderA = Below(topA, footA), shoulderB = Below(topB, footB);
        int first = s.TriangleCount;
        s.Color = a.Color == b.Color ? a.Color : a.Color.Times(0.9f);
        Facets(outside, footA, footB, shoulderA, shoulderB);
        s.Recolor(first, (place, _, color) => Rgba.Mix(color, Rgba.Hex(Damp), 0.6f * Noise.Step(0.58f, 0.8f, Noise.At(place * new V3(0.45f, 0.13f, 0.45f)))));
        first = s.TriangleCount;
        if (s.Detail == 0)
        {
            (topA, topB) = (topA - a.Outside * Shoulder, topB - b.Outside * Shoulder);
            s.Mark(outside + V3.UnitY, shoulderA, shoulderB, topB, topA);
        }
        s.Mark(V3.UnitY, topA, topB, b.Inner with { Y = topB.Y }, a.Inner with { Y = topA.Y });
        if (!isBuried)
            s.Recolor(first, (place, _, color) => Rgba.Mix(color, Rgba.Hex(Moss), Mossy(place)));
        if (s.Detail < 2)
            s.Mark(-V3.UnitY, footA, footB, b.Inner with { Y = footB.Y }, a.Inner with { Y = footA.Y });
    }

    /// <summary>Moss grows in cushions within wide patches, and the stone shows through it.</summary>
    static float Mossy(V3 place) => 0.75f * Noise.Step(0.42f, 0.62f, Noise.At(place * 0.35f)) * Noise.Step(0.3f, 0.65f, Noise.At(place * 3.1f));

    /// <summary>A block's face. From near by it is chipped inside its rim, which its neighbours share.</summary>
    void Facets(V3 outside, V3 footA, V3 footB, V3 topA, V3 topB)
    {
        float wide = SimMath.Distance(footA, footB), high = MathF.Min(topA.Y - footA.Y, topB.Y - footB.Y);
        bool isChipped = s.Detail == 0 && wide > 0.5f && high > 0.3f && wide < WidestBlock;
        int across = isChipped ? 1 + (int)(wide / 0.75f) : 1, up = isChipped ? 2 + (int)(high / 0.9f) : 1;
        for (int i = 0; i < across; i++)
        {
            for (int j = 0; j < up; j++)
            {
                s.Mark(outside, Point(i, j), Point(i + 1, j), Point(i + (i + j + 1) % 2, j + 1));
                s.Mark(outside, Point(i, j + 1), Point(i + 1, j + 1), Point(i + (i + j) % 2, j));
            }
        }

        V3 Point(int i, int j)
        {
            float u = (float)i / across, v = (float)j / up;
            bool isInside = i > 0 && i < across && j > 0 && j < up;
            V3 chip = isInside ? new Dice((int)(footA.X * 91 + footA.Y * 53 + footA.Z * 37) + i * 7 + j).Direction() : default;
            (u, v) = (u + chip.X * 0.45f / across, v + chip.Y * 0.4f / up);
            return SimMath.Lerp(SimMath.Lerp(footA, footB, u), SimMath.Lerp(topA, topB, u), v) + outside * (chip.Z * rough * 0.2f);
        }
    }

    V3 Below(V3 top, V3 foot) => s.Detail > 0 ? top : top with { Y = MathF.Max(foot.Y, top.Y - Shoulder) };

    /// <summary>A point on the joint below a bed, which swells gently through the whole mountain.</summary>
    V3 On(V3 p, int bed)
    {
        V3 world = s.Placed(p);
        float height = Height(bed) + (Noise.Hills(world.X / 9, world.Z / 9, 2) - 0.5f) * Swell - s.Origin.Y;
        return p with { Y = Math.Clamp(height, -0.1f, size.Y - 0.03f) };
    }
}
