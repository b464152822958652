namespace LastCamp.Game.Render;

public static class CullingUtility
{
    /// <summary>The box round all renderers; one metre at the origin when there are none.</summary>
    public static Box CalculateBounds(IReadOnlyList<Renderer>? renderers)
    {
        if (renderers is not { Count: > 0 })
            return new Box(default, new V3(0.5f));
        (V3 min, V3 max) = (new(float.MaxValue), new(float.MinValue));
        foreach (Renderer r in renderers)
            (min, max) = (V3.Min(min, r.Bounds.Min), V3.Max(max, r.Bounds.Max));
        return Box.Between(min, max);
    }
}
