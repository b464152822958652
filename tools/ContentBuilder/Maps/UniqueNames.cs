namespace LastCamp.ContentBuilder;

/// <summary>
/// Peers name a map's nodes by their paths, so brothers must not share a name.
/// </summary>
static class UniqueNames
{
    internal static void Give(MapNode parent)
    {
        var taken = new HashSet<string>();
        foreach (MapNode n in parent.Children)
        {
            string name = n.Name;
            for (int i = 2; !taken.Add(n.Name); i++)
                n.Name = $"{name} {i}";
            Give(n);
        }
    }
}
