using System.Text.Json;
using LastCamp.Game.Core;

namespace LastCamp.Bench;

/// <summary>Where in a map a picture is taken, and who stands in it.</summary>
sealed record ViewPoint(string Name, string Map, float[] Pos, float[] Euler)
{
    /// <summary>A picture narrower than the window is cut out of its middle.</summary>
    public int[] Size { get; init; } = [1600, 900];

    public float Fov { get; init; } = 50;
    public float Focus { get; init; }
    public Extra[] Fighters { get; init; } = [];
    public Prop[] Things { get; init; } = [];

    /// <summary>Heights count from the ground, but for those of places with a fourth number.</summary>
    public bool OnGround { get; init; }

    internal V3 At(float[] place)
    {
        const float Sky = 200;
        V3 p = new(place[0], place[1], place[2]);
        return OnGround && place.Length == 3 && Physics.Ray(p with { Y = Sky }, -V3.UnitY, out Hit ground, Sky * 2, 1 << (int)ELayer.Terrain) ? p + new V3(0, ground.Point.Y, 0) : p;
    }

    internal static ViewPoint[] Read(string file) =>
        JsonSerializer.Deserialize<ViewPoint[]>(File.ReadAllText(file), new JsonSerializerOptions(JsonSerializerDefaults.Web) { ReadCommentHandling = JsonCommentHandling.Skip }) ?? [];
}
