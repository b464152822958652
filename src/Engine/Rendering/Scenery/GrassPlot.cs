namespace LastCamp.Engine;

/// <summary>
/// A square of ground with its tufts. It is sown only as densely as it is needed, the most important tufts first,
/// and always alike, wherever one comes from.
/// </summary>
sealed class GrassPlot(Soil soil, Tier tier)
{
    internal const int Side = 8;

    /// <summary>How steeply grass thins with distance, as in its shader.</summary>
    internal const float Thinning = 1.4f;

    const float Tallest = 2.2f, PatchWidth = 17;

    /// <summary>Place and size; sine and cosine of its turn; the share of density from which on it stands, and so up to which distance.</summary>
    internal readonly record struct Tuft(V4 Place, V2 Turn, float Importance, float Reach, int Kind);

    readonly Tuft[] tufts = new Tuft[(int)(Side * Side * tier.GrassDensity)];
    (int X, int Z)? place;
    Dice dice;
    int count, tried;

    // A bit for each square metre: only where something stands does every tuft look up for itself.
    ulong examined, built;

    internal Box Bounds { get; private set; }
    internal bool IsFallow => tried == 0;

    /// <summary>How many tufts may stand on it at a distance.</summary>
    internal int TuftsAt(float away) => (int)MathF.Ceiling(tufts.Length * MathF.Min(1, MathF.Pow(tier.GrassNear / MathF.Max(away, 0.1f), Thinning)));

    internal void MoveTo(int x, int z)
    {
        if (place == (x, z))
            return;
        (place, dice, count, tried, examined, built) = ((x, z), DiceFor(x, z), 0, 0, 0, 0);
        float low = float.MaxValue, high = float.MinValue;
        for (int i = 0; i < 9; i++)
        {
            float height = soil.HeightAt((x + i % 3 / 2f) * Side, (z + i / 3 / 2f) * Side);
            (low, high) = (MathF.Min(low, height), MathF.Max(high, height));
        }
        Bounds = Box.Between(new V3(x * Side, low - 1, z * Side), new V3((x + 1) * Side, high + Tallest, (z + 1) * Side));
    }

    /// <summary>Gives at least the tufts that are seen from a distance, those that reach farthest first.</summary>
    internal ReadOnlySpan<Tuft> Sow(float away)
    {
        for (int wanted = TuftsAt(away); tried < wanted; tried++)
            TryOne();
        return tufts.AsSpan(0, count);
    }

    void TryOne()
    {
        float u = dice.Next() * Side, v = dice.Next() * Side, size = dice.Next(), turn = dice.Next() * MathF.Tau, rarity = dice.Next(), sort = dice.Next();
        float x = Bounds.Min.X + u, z = Bounds.Min.Z + v, grassy = soil.Grassy(x, z);
        if (grassy < 0.35f + 0.15f * size || (IsBuilt((int)u, (int)v) && soil.IsCovered(x, z)))
            return;
        // Between the ruts of a track grass stays low and plain.
        bool lush = grassy > 0.7f;
        var at = new V4(x, soil.HeightAt(x, z) - 0.02f, z, (0.75f + 0.5f * size) * (lush ? 1 : 0.6f));
        int kind = lush ? Kind(Patch(x, z), rarity, sort) : (int)(sort * 2);
        float importance = (tried + 0.5f) / tufts.Length, reach = MathF.Min(tier.GrassReach, tier.GrassNear * MathF.Pow(importance, -1 / Thinning));
        tufts[count++] = new Tuft(at, new V2(MathF.Sin(turn), MathF.Cos(turn)), importance, reach, kind);
    }

    bool IsBuilt(int u, int v)
    {
        ulong bit = 1ul << (v * Side + u);
        if ((examined & bit) == 0 && soil.IsBuilt(Bounds.Min.X + u, Bounds.Min.Z + v))
            built |= bit;
        examined |= bit;
        return (built & bit) != 0;
    }

    static int Kind(float patch, float rarity, float sort) =>
        rarity < 0.012f ? GrassShapes.FirstFlower + (int)(patch * 13 + sort * 0.8f) % (GrassShapes.Kinds - GrassShapes.FirstFlower)
        : rarity < 0.22f && patch > 0.72f ? GrassShapes.Tall
        : (int)(sort * 2);

    // Changes slowly over the map, so that tall grass and flowers of one colour stand together.
    static float Patch(float x, float z)
    {
        V2 at = new V2(x, z) / PatchWidth;
        int u = (int)MathF.Floor(at.X), v = (int)MathF.Floor(at.Y);
        V2 f = at - new V2(u, v);
        f *= f * (new V2(3) - 2 * f);
        return float.Lerp(float.Lerp(At(u, v), At(u + 1, v), f.X), float.Lerp(At(u, v + 1), At(u + 1, v + 1), f.X), f.Y);

        static float At(int u, int v)
        {
            Dice dice = DiceFor(u, v);
            dice.Next();
            return dice.Next();
        }
    }

    static Dice DiceFor(int x, int z) => new((uint)(x * 73856093 ^ z * 19349663));
}
