namespace LastCamp.ContentBuilder;

/// <summary>Short forms for the many points at which people appear, and along which bots walk. Each stands on the ground below it.</summary>
static class Markers
{
    /// <summary>{"BornPoint_Blue": [[x, z], …]} gives "BornPoint_Blue_1" and so on; those named "Point" serve battles of single squads.</summary>
    internal static IEnumerable<MapNode> Born(SourceValue? groups)
    {
        foreach ((string name, SourceValue places) in groups?.Members ?? [])
        {
            int number = 0;
            foreach (MapNode point in Points(places))
            {
                (point.Name, point.Tag) = ($"{name}_{++number}", TagHelper.BornPoint);
                if (name == "Point")
                    point.Components.Add(point.Component(nameof(PointDisplay), (nameof(PointDisplay.pointType), nameof(PointType.Royale)), (nameof(PointDisplay.groupID), 1), (nameof(PointDisplay.id), number)));
                yield return point;
            }
        }
    }

    internal static IEnumerable<MapNode> Road(SourceValue? way)
    {
        if (way is null)
            yield break;
        var road = new MapNode { At = way, Name = "Road", Tag = TagHelper.Road };
        foreach (MapNode point in Points(way))
        {
            point.Name = $"{road.Children.Count + 1}";
            point.Components.Add(point.Component(nameof(PatrolPosDisplay)));
            road.Children.Add(point);
        }
        yield return road;
    }

    static IEnumerable<MapNode> Points(SourceValue places)
    {
        foreach (SourceValue place in places.Items ?? [])
        {
            var point = new MapNode { At = place, OnGround = true };
            if (!MapReader.Point(place, ref point.Place))
                place.Complain("a point is [x, z]");
            yield return point;
        }
    }
}
