namespace LastCamp.Engine;

/// <summary>A convex piece of floor, its corners on the grid, against the clock seen from above with z up.</summary>
sealed class NavPolygon(bool isTerrain, NavTile.Point[] corners)
{
    public bool IsTerrain { get; } = isTerrain;
    public NavTile.Point[] Corners { get; } = corners;

    public float Area
    {
        get
        {
            long twice = 0;
            for (int i = 0; i < Corners.Length; i++)
            {
                NavTile.Point a = Corners[i], b = Corners[(i + 1) % Corners.Length];
                twice += (long)a.X * b.Z - (long)b.X * a.Z;
            }
            return twice * 0.5f * NavTile.Spacing * NavTile.Spacing;
        }
    }
}
