using System.Globalization;

namespace LastCamp.ContentBuilder;

/// <summary>The picture of a map that players see in the corner, as its table row wants it.</summary>
/// <param name="Asset">Its path.</param>
/// <param name="Corner">The lowest x and z.</param>
sealed record MiniMap(string Asset, V3 Corner, float Size)
{
    const int Points = 512;
    const string Table = "tables/Map.csv";

    internal static MiniMap? Find(string map, Workbench bench)
    {
        List<List<string>> rows = Csv.Read(bench.Text(Table)).ConvertAll(r => r.Cells);
        if (rows.Count == 0)
            return null;
        int name = rows[0].IndexOf("MapName"), picture = rows[0].IndexOf("MiniMap"), data = rows[0].IndexOf("MiniMapData");
        List<string>? row = rows.Find(r => r.Count > Math.Max(data, picture) && r[name] == map);
        if (row is null || row[picture].Length == 0)
            return null;
        float[] place = Array.ConvertAll(row[data].Split('|'), t => float.Parse(t, CultureInfo.InvariantCulture));
        return new MiniMap(row[picture], new V3(place[0], 0, place[1]), place[2]);
    }

    /// <summary>The colliders and the walkable ground must stand by now.</summary>
    internal Texture Draw(Ground? ground) => new FloorPlan(Corner, Size, Points, ground).Draw();
}
