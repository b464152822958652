using System.Globalization;
using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.GameData;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Draws places to set out from: half of them where a parachute comes down, roofs, ledges and water included, half on floors that bots know.</summary>
sealed class Landings(int seed, V3 middle, float radius)
{
    const int MostTries = 10_000;
    const float Sky = 250, Deepest = 16, Near = 6, Headroom = 1.9f;

    /// <summary>How much of the chart's width is land.</summary>
    const float Land = 0.88f;

    static int Solid => LayerHelper.GetGroundLayerMask();

    public Random Dice { get; } = new(seed);

    /// <summary>Somewhere on the map that is played, or in the part of it that was asked for.</summary>
    public static Landings On(CommandLine options)
    {
        float[] area = [.. options.Text("at").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(static n => float.Parse(n, CultureInfo.InvariantCulture))];
        (float x, float z, float radius) = (area, ExcelData.Map[BattleData.Instance.SceneID].MiniMapData) switch
        {
            ([var middle, var middleZ, var reach], _) => (middle, middleZ, reach),
            ([], [var left, var low, var width, ..]) => (left + width / 2, low + width / 2, width / 2 * Land),
            _ => throw new FormatException("A place is written as x,z,radius."),
        };
        return new Landings(options.Number("seed", 1), new V3(x, 0, z), radius);
    }

    public V3 Next()
    {
        V3 place = middle;
        for (int i = 0; i < MostTries; i++)
        {
            if (Find(ref place))
                return place + new V3(0, 0.05f, 0);
        }
        throw new FormatException("There is no ground in that part of the map.");
    }

    bool Find(ref V3 place)
    {
        V3 above = middle + new V3(Dice.NextSingle() * 2 - 1, 0, Dice.NextSingle() * 2 - 1) * radius + new V3(0, Sky, 0);
        if (!Physics.Ray(above, -V3.UnitY, out Hit top, 2 * Sky, Solid | LayerHelper.WaterLayerMask))
            return false;
        place = top.Point;
        return Dice.Next(2) == 0
            || (NavMesh.Nearest(place - new V3(0, Dice.NextSingle() * Deepest, 0), Near, out place) && !Physics.Ray(place + new V3(0, 0.3f, 0), V3.UnitY, out _, Headroom, Solid));
    }
}
