namespace LastCamp.Game.Battle;

/// <summary>Reads the spawn points of a map and takes their markers away.</summary>
static class SpawnMarkers
{
    public static void Read(bool royale = true)
    {
        GameSceneManager map = GameSceneManager.Instance!;
        List<Node> markers = ListPool<Node>.Get();
        Node.WithTag(TagHelper.BornPoint, markers);
        map.ClearBornPoint();
        foreach (Node marker in markers)
        {
            V3 at = marker.Position;
            float yaw = marker.Euler.Y;
            if (SideOf(marker, BornType.Blue, BornType.Red) is { } side)
                map.AddBornPoint(side, at.X, at.Y, at.Z, yaw);
            else if (royale && marker.Get<PointDisplay>()?.Data is { pointType: PointType.Royale } point)
                map.AddRoyaleBornPoint(point.groupID, at.X, at.Y, at.Z, yaw);
            marker.DestroyNow();
        }
        ListPool<Node>.Release(markers);
    }

    /// <summary>The side that a marker's name tells. One that names both belongs to the first.</summary>
    public static BornType? SideOf(Node marker, BornType first, BornType second) =>
        Names(marker, first) ? first : Names(marker, second) ? second : Names(marker, BornType.Free) ? BornType.Free : null;

    static bool Names(Node marker, BornType side) => marker.Name.Contains(side switch
    {
        BornType.Blue => Constants.BlueTeamPrefix,
        BornType.Red => Constants.RedTeamPrefix,
        _ => Constants.FreeTeamPrefix,
    }, StringComparison.Ordinal);
}
