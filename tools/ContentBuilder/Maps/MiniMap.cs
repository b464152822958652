using System.Globalization;

namespace LastCamp.ContentBuilder;

/// <summary>The picture of a map that players see in the corner, as its table row wants it.</summary>
/// <param name="Asset">Its path.</param>
/// <param name="Corner">The lowest x and z.</param>
sealed record MiniMap(string Asset, V3 Corner, float Size)
{
    const int Points = 512, WidePoints = 1024;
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

    /// <summary>Ways through a small map, the land itself of a wide one. The colliders and the walkable ground must stand by now.</summary>
    internal Texture Draw(MapBuild build, Ground? ground, Terrain? terrain) =>
        build.IsWide ? Halved(TopView.Of(this, WidePoints * 2, build, ground, terrain).ToPicture()) : new FloorPlan(Corner, Size, Points, ground).Draw();

    static Texture Halved(Texture picture)
    {
        int side = picture.Width / 2;
        var points = new Rgba[side * side];
        for (int i = 0; i < points.Length; i++)
        {
            int at = i / side * 2 * picture.Width + i % side * 2;
            ReadOnlySpan<Rgba> p = picture.Pixels;
            points[i] = Rgba.Mix(Rgba.Mix(p[at], p[at + 1], 0.5f), Rgba.Mix(p[at + picture.Width], p[at + picture.Width + 1], 0.5f), 0.5f);
        }
        return Texture.Of(side, side, points);
    }
}
