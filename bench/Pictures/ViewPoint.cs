using System.Text.Json;

namespace LastCamp.Bench;

/// <summary>Where in a map a picture is taken, and who stands in it.</summary>
sealed record ViewPoint(string Name, string Map, float[] Pos, float[] Euler)
{
    /// <summary>A picture narrower than the window is cut out of its middle.</summary>
    public int[] Size { get; init; } = [1600, 900];

    public float Fov { get; init; } = 50;
    public float Focus { get; init; }
    public Extra[] Fighters { get; init; } = [];

    internal static ViewPoint[] Read(string file) =>
        JsonSerializer.Deserialize<ViewPoint[]>(File.ReadAllText(file), new JsonSerializerOptions(JsonSerializerDefaults.Web) { ReadCommentHandling = JsonCommentHandling.Skip }) ?? [];
}
