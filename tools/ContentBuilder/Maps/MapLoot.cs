namespace LastCamp.ContentBuilder;

/// <summary>Gathers where loot may lie, place by place: houses bring theirs along, outdoors authors write it down.</summary>
sealed class MapLoot
{
    sealed record Area(string Name, bool IsRich, List<Find> Finds);

    readonly List<Area> areas = [];
    Area? entered;

    internal IEnumerable<Find> All => areas.SelectMany(a => a.Finds);

    /// <summary>What is added from now on belongs to this place.</summary>
    internal void Enter(MapNode place)
    {
        entered = areas.Find(a => a.Name == place.Name);
        if (entered is null)
            areas.Add(entered = new Area(place.Name, place.Loot?["rich"]?.Truth == true, []));
    }

    internal (int Items, int Chests) Count(MapNode place)
    {
        List<Find> finds = areas.Find(a => a.Name == place.Name)?.Finds ?? [];
        int chests = finds.Count(f => f.IsChest);
        return (finds.Count - chests, chests);
    }

    internal void Add(Find find) => entered!.Finds.Add(find);

    /// <summary>
    /// Reads "loot": "items" as [x, z], "chests" as [x, z, the way their front looks], both on the ground, or with a height of their own
    /// after x; "rich" places hold better things.
    /// </summary>
    internal static IEnumerable<Find> Outdoors(MapNode place, M4 parent, Func<V3, float> heightAt)
    {
        if (place.Loot is null)
            return [];
        var r = new Recipe(place.Loot);
        r.Truth("rich");
        M4 at = place.Matrix * parent;
        List<Find> finds = [.. r.Items("items").Select(i => Read(i, 2)).OfType<Find>(), .. r.Items("chests").Select(c => Read(c, 3)).OfType<Find>()];
        r.Close();
        return finds;

        Find? Read(SourceValue source, int least)
        {
            float[]? v = ValueCompiler.Floats(source, least) ?? ValueCompiler.Floats(source, least + 1);
            if (v is null)
            {
                source.Complain(least == 2 ? "an item lies at [x, z] or [x, y, z]" : "a chest stands at [x, z, yaw] or [x, y, z, yaw]");
                return null;
            }
            bool hasHeight = v.Length > least;
            V3 p = at.Point(new V3(v[0], hasHeight ? v[1] : 0, v[hasHeight ? 2 : 1]));
            return new Find(hasHeight ? p : p with { Y = heightAt(p) }, least == 3 ? v[^1] : 0, least == 3) { From = source, IsIndoors = false };
        }
    }

    /// <summary>The areas from which every battle draws: more of what lies outdoors is used, since houses have a find in every corner.</summary>
    internal IEnumerable<MapNode> ToNodes(SourceValue at)
    {
        foreach (Area area in areas)
        {
            foreach (IGrouping<(bool IsChest, bool IsIndoors), Find> kind in area.Finds.GroupBy(f => (f.IsChest, f.IsIndoors)))
                yield return Node(area, kind.Key.IsChest, kind.Key.IsIndoors, [.. kind], at);
        }
    }

    static MapNode Node(Area area, bool isChest, bool isIndoors, Find[] finds, SourceValue at)
    {
        V3 middle = finds.Aggregate(default(V3), (sum, f) => sum + f.At) / finds.Length;
        var node = new MapNode { At = at, Name = $"{(isChest ? "Chests" : "Items")}_{area.Name}{(isIndoors ? "" : "_Outdoors")}", Place = middle };
        node.Components.Add(node.Component(isChest ? nameof(BoxsRefresh) : nameof(ItemsRefresh),
            (nameof(RefreshArea.RefreshEnable), (isIndoors ? GameEnum.RefreshEnable.C_55 : GameEnum.RefreshEnable.B_75).ToString()),
            (nameof(RefreshArea.BattleArea), (area.IsRich ? GameEnum.BattleArea.High : default).ToString())));
        for (int i = 0; i < finds.Length; i++)
            node.Children.Add(new MapNode { At = finds[i].From ?? at, Name = $"I_{i + 1}", Tag = TagHelper.RefreshPoint, Place = finds[i].At - middle, Euler = new V3(0, finds[i].Yaw, 0) });
        return node;
    }
}
