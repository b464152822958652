namespace LastCamp.Engine;

/// <summary>An upright box by its lowest and highest corner, the form in which trees compare boxes.</summary>
struct Extent(V3 min, V3 max)
{
    const float Far = 1e30f;

    public V3 Min = min, Max = max;

    /// <summary>Holds nothing; whatever is added becomes the whole.</summary>
    public static Extent None => new(new V3(Far), new V3(-Far));

    public static Extent Around(V3 center, V3 half) => new(center - half, center + half);

    public readonly V3 Center => (Min + Max) * 0.5f;
    public readonly V3 Half => (Max - Min) * 0.5f;

    /// <summary>A quarter of the surface, roughly the chance that a ray meets the box.</summary>
    public readonly float Area
    {
        get
        {
            V3 d = Max - Min;
            return d.X * d.Y + d.Y * d.Z + d.Z * d.X;
        }
    }

    public void Add(V3 p)
    {
        Min = V3.MinNative(Min, p);
        Max = V3.MaxNative(Max, p);
    }

    public void Add(in Extent b)
    {
        Min = V3.MinNative(Min, b.Min);
        Max = V3.MaxNative(Max, b.Max);
    }

    public readonly bool Meets(in Extent b) =>
        V3.LessThanOrEqualAll(Min, b.Max) && V3.GreaterThanOrEqualAll(Max, b.Min);

    public static Extent Of(V3 a, V3 b, V3 c) =>
        new(V3.MinNative(a, V3.MinNative(b, c)), V3.MaxNative(a, V3.MaxNative(b, c)));

    /// <summary>The box round a rod with round ends.</summary>
    public static Extent OfRod(V3 a, V3 b, float r) =>
        new(V3.MinNative(a, b) - new V3(r), V3.MaxNative(a, b) + new V3(r));

    /// <summary>False for what lies nowhere, such as a node that was moved to no number.</summary>
    public readonly bool IsSomewhere => V3.LessThanAll(V3.Abs(Min), new V3(Far)) && V3.LessThanAll(V3.Abs(Max), new V3(Far));
}
