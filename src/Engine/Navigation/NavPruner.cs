/*
 * Copies navigation data with only those parts that some given place touches. Keep finds the
 * polygon near each place, collects the parts of these polygons, then copies all polygons of those
 * parts in their old order and renumbers their links, while Starts rebuilds the offset tables.
 */
namespace LastCamp.Engine;

/// <summary>Leaves out ground that nobody can reach, such as hills behind the border of a map.</summary>
public static class NavPruner
{
    /// <summary>Keeps the connected parts on which at least one of these places lies.</summary>
    public static NavData Keep(NavData data, IEnumerable<V3> places, float near = 1)
    {
        var ground = new NavGround(data, default, Q.Identity);
        HashSet<int> parts = [];
        foreach (V3 p in places)
        {
            int polygon = ground.Nearest(p, near, out _);
            if (polygon >= 0)
                parts.Add(data.Parts[polygon]);
        }

        int[] kept = [.. Enumerable.Range(0, data.Polygons).Where(q => parts.Contains(data.Parts[q]))];
        // Dropped polygons stay at 0, which is also the first kept one's number, so no link may
        // lead from a kept part to a dropped one.
        int[] now = new int[data.Polygons];
        for (int i = 0; i < kept.Length; i++)
            now[kept[i]] = i;
        return new NavData
        {
            Firsts = Starts(kept, data.Firsts),
            Corners = [.. kept.SelectMany(q => data.Corners[data.Firsts[q]..data.Firsts[q + 1]])],
            FirstLinks = Starts(kept, data.FirstLinks),
            Links = [.. kept.SelectMany(q => data.Links[data.FirstLinks[q]..data.FirstLinks[q + 1]]).Select(l => l with { To = now[l.To] })],
            Parts = [.. kept.Select(q => data.Parts[q])],
            Heights = [.. kept.Select(q => data.Heights[q])],
            OnTerrain = [.. kept.Select(q => data.OnTerrain[q])],
        };
    }

    static int[] Starts(int[] kept, int[] firsts)
    {
        // Has one entry more than there are polygons, to mark the last one's end: firsts [0, 4, 7,
        // 12] with kept [0, 2] gives [0, 4, 9].
        int[] starts = new int[kept.Length + 1];
        for (int i = 0; i < kept.Length; i++)
            starts[i + 1] = starts[i] + firsts[kept[i] + 1] - firsts[kept[i]];
        return starts;
    }
}
