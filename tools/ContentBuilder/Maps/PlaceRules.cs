namespace LastCamp.ContentBuilder;

/// <summary>What the places of a wide map owe those who jump down to them.</summary>
sealed class PlaceRules(MapNode root, MapLoot loot, Workbench bench)
{
    const int LeastItems = 35, LeastChests = 6, LeastLandings = 40;
    const string Zones = "tables/AIJumpZone.csv";

    internal void Check()
    {
        HashSet<string> named = [.. Csv.Read(bench.Text(Zones)).SelectMany(row => row.Cells).Select(Plain)];
        foreach (MapNode place in root.Children.Where(p => p.Loot is not null))
        {
            (int items, int chests) = loot.Count(place);
            if (items < LeastItems || chests < LeastChests)
                place.Loot!.Complain($"{place.Name} has {items} items and {chests} chests with those of its houses; it needs {LeastItems} and {LeastChests}");
            if (!named.Contains(Plain(place.Name)))
                place.At.Complain($"{place.Name} has no row in {Zones}, so the map does not name it and no bot jumps there");
        }
        int landings = Count(root);
        if (landings is > 0 and < LeastLandings)
            root.At.Complain($"{landings} born points with a display are too few for {LeastLandings} players");
    }

    // "Wind farm" stands for "WindFarm".
    static string Plain(string name) => name.Replace(" ", "", StringComparison.Ordinal).ToUpperInvariant();

    static int Count(MapNode node) =>
        (node.Tag == TagHelper.BornPoint && node.Components.Exists(c => c["type"]?.Text == nameof(PointDisplay)) ? 1 : 0) + node.Children.Sum(Count);
}
