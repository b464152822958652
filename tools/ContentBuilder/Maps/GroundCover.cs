namespace LastCamp.ContentBuilder;

/// <summary>What lies and grows on a map's ground, known more finely than its heights: rock, sand, tracks, fields, and the floor of woods.</summary>
sealed class GroundCover
{
    /// <summary>How far from its edge a track still knows how deep inside it one is.</summary>
    const float TrackReach = 3.1f;

    const int Meadow = 0x7C9450;

    /// <summary>A place keeps so much free ground round what it clears.</summary>
    const float Margin = 3;

    /// <summary>What grows in place of a meadow's grass. Shaders know these numbers.</summary>
    enum Crop : byte
    {
        Meadow,
        Wheat,
        Rows,
        Ploughed,
        Lavender,
        WoodFloor,
    }

    readonly V3 corner;
    readonly int side;
    readonly float step;

    // Paving, and the distance from the edge of the nearest track.
    readonly float[] rock, sand, paved, track;
    readonly Crop[] crops;
    readonly byte[] crowns;
    readonly bool[] cleared;

    internal GroundCover(V3 corner, float size, int side)
    {
        (this.corner, this.side, step) = (corner, side, size / side);
        int all = side * side;
        (rock, sand, paved, track) = (new float[all], new float[all], new float[all], new float[all]);
        (crops, crowns, cleared) = (new Crop[all], new byte[all], new bool[all]);
        Array.Fill(track, -TrackReach);
    }

    /// <summary>What lies where: red grass and its kind, green how far inside a track, blue rock or paving, opacity sand.</summary>
    internal Texture ToPicture()
    {
        var points = new Rgba[side * side];
        for (int i = 0; i < points.Length; i++)
        {
            float inside = SimMath.Clamp01(track[i] / (2 * TrackReach) + 0.5f);
            points[i] = new Rgba(Growth(i), Byte(inside), Byte(MathF.Max(rock[i] * (1 - Noise.Step(0, 0.5f, inside * 2 - 0.6f)), paved[i])), Byte(sand[i]));
        }
        return Texture.Of(side, side, points);

        static byte Byte(float v) => (byte)(SimMath.Clamp01(v) * 255 + 0.5f);
    }

    // Steps take the strongest of the four for what they tread on, so every kind of growth is above one half.
    byte Growth(int i) => Grassy(i) < 0.5f ? (byte)0 : (byte)(255 - 20 * (int)crops[i]);

    /// <summary>What grows at a point of the finished picture, as one sees it from above.</summary>
    internal static int ColorOf(Rgba point) => (Crop)((255 - Math.Max(point.R, (byte)155)) / 20) switch
    {
        _ when point.R < 128 => Meadow,
        Crop.Wheat => 0xD9B660,
        Crop.Rows => 0x8B8A4C,
        Crop.Ploughed => 0x9B7450,
        Crop.Lavender => 0x9A88B4,
        Crop.WoodFloor => 0x5C6E3C,
        _ => Meadow,
    };

    /// <summary>How much grass grows at a place in the world, from 0 to 1.</summary>
    internal float GrassAt(V3 place)
    {
        V3 p = (place - corner) / step - new V3(0.5f);
        int x = Math.Clamp((int)p.X, 0, side - 2), z = Math.Clamp((int)p.Z, 0, side - 2), i = z * side + x;
        return SimMath.Lerp(SimMath.Lerp(Grassy(i), Grassy(i + 1), p.X - x), SimMath.Lerp(Grassy(i + side), Grassy(i + side + 1), p.X - x), p.Z - z);
    }

    /// <summary>Nobody has built, sown or trodden here.</summary>
    internal bool IsWild(V3 place)
    {
        int i = At(place);
        return !cleared[i] && GrassAt(place) > 0.9f && crops[i] is Crop.Meadow or Crop.WoodFloor;
    }

    internal bool IsCleared(V3 place) => cleared[At(place)];

    /// <summary>Where trees stand close together, needles and moss take the place of grass.</summary>
    internal void AddCrown(V3 place, float radius)
    {
        Around(place, radius, i =>
        {
            // The second tree's crown closes the roof.
            if (crops[i] == Crop.Meadow && ++crowns[i] > 1)
                crops[i] = Crop.WoodFloor;
        });
    }

    void Around(V3 place, float radius, Action<int> change)
    {
        int at = At(place), x = at % side, z = at / side, reach = (int)(radius / step);
        for (int v = Math.Max(0, z - reach); v <= Math.Min(side - 1, z + reach); v++)
        {
            for (int u = Math.Max(0, x - reach); u <= Math.Min(side - 1, x + reach); u++)
            {
                if ((u - x) * (u - x) + (v - z) * (v - z) <= reach * reach)
                    change(v * side + u);
            }
        }
    }

    /// <summary>Keeps what is strewn away from a point.</summary>
    internal void Clear(V3 place, float radius) => Around(place, radius, i => cleared[i] = true);

    /// <summary>Keeps what is strewn out of an area.</summary>
    internal void Clear(GroundArea area) => Each(area, Margin, (i, x, z) => cleared[i] |= area.Outside(x, z) < Margin);

    internal void Paint(SourceValue stroke, GroundArea area, string paint)
    {
        if (paint is "Track" or "Dirt" or "Paving")
            Each(area, TrackReach, (i, x, z) => Tread(i, -area.Outside(x, z), paint));
        else if (paint is "Rock" or "Sand" or "Grass")
            Each(area, 0, (i, x, z) => Lay(i, area.Share(x, z), paint));
        else if (Enum.TryParse(paint, out Crop crop))
            Each(area, 0, (i, x, z) => crops[i] = area.Share(x, z) > 0.5f ? crop : crops[i]);
        else
            stroke.Complain($"there is no paint '{paint}'");
    }

    void Tread(int i, float inside, string paint)
    {
        // Deep inside a track grass grows again between its ruts; trodden places stay bare.
        track[i] = MathF.Max(track[i], MathF.Min(inside, paint == "Track" ? TrackReach : 2.1f));
        if (paint == "Paving" && inside > -0.5f)
            paved[i] = 1;
    }

    void Lay(int i, float share, string paint)
    {
        rock[i] += ((paint == "Rock" ? 1 : 0) - rock[i]) * share;
        sand[i] += ((paint == "Sand" ? 1 : 0) - sand[i]) * share;
        if (paint == "Grass")
            track[i] += (-TrackReach - track[i]) * share;
    }

    void Each(GroundArea area, float more, Action<int, float, float> change)
    {
        (int x0, int z0, int x1, int z1) = area.Reach(corner, step, side, more);
        for (int z = z0; z < z1; z++)
        {
            for (int x = x0; x < x1; x++)
                change(z * side + x, corner.X + (x + 0.5f) * step, corner.Z + (z + 0.5f) * step);
        }
    }

    int At(V3 place) => Math.Clamp((int)((place.Z - corner.Z) / step), 0, side - 1) * side + Math.Clamp((int)((place.X - corner.X) / step), 0, side - 1);

    float Grassy(int point) => 1 - MathF.Max(MathF.Max(rock[point], sand[point]), Noise.Step(-0.3f, 0.3f, track[point]));
}
