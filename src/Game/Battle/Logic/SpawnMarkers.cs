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
            if (SideOf(marker) is { } side)
                map.AddBornPoint(side, at.X, at.Y, at.Z, yaw);
            else if (royale && marker.Get<PointDisplay>()?.Data is { pointType: PointType.Royale } point)
                map.AddRoyaleBornPoint(point.groupID, at.X, at.Y, at.Z, yaw);
            marker.DestroyNow();
        }
        ListPool<Node>.Release(markers);
    }

    /// <summary>The side that a marker's name tells.</summary>
    public static BornType? SideOf(Node marker) =>
        marker.Name.Contains(Constants.BlueTeamPrefix, StringComparison.Ordinal) ? BornType.Blue
        : marker.Name.Contains(Constants.RedTeamPrefix, StringComparison.Ordinal) ? BornType.Red
        : marker.Name.Contains(Constants.FreeTeamPrefix, StringComparison.Ordinal) ? BornType.Free
        : null;
}
