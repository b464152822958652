using LastCamp.Game.DevTools;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Lets people walk about at random all over a map, by the rules of the game, and names the places that throw, swallow or hold them.</summary>
sealed class WalkBench : IBench
{
    const int Rate = 15, Told = 40;
    const float SamePlace = 4;

    public string Name => "walk";
    public string About => "[--map 1] [--bots 40] [--seconds 400] [--seed 1] [--battles 1] [--at x,z,radius]: random walks from everywhere; fails where somebody is thrown, falls through the ground or can't get out";

    public void Run(CommandLine options)
    {
        using var peer = new Peer();
        using Peer.Scope _ = peer.Enter();
        Landings? landings = null;
        Dictionary<int, Wanderer> people = [];
        List<Mishap> mishaps = [];
        var series = new BattleSeries(options, () => peer.RunFrame(1.0 / Rate));
        series.FrameRan += () =>
        {
            if (!BattleSeries.Fights)
                return;
            landings ??= Landings.On(options);
            foreach (Player player in ObjManager.Instance.GetCharOnList())
            {
                if (player.IsDeadState())
                    continue;
                if (!people.TryGetValue(player.charData.PvpId, out Wanderer? wanderer))
                    people[player.charData.PvpId] = wanderer = new Wanderer(landings, mishaps);
                wanderer.Next(player);
            }
        };
        series.Run(Rate);

        foreach (IGrouping<(string, V3), Mishap> place in mishaps.GroupBy(static m => (m.What, V3.Round(m.At / SamePlace))).OrderByDescending(static g => g.Count()).Take(Told))
            Console.WriteLine($"{place.Count()} times {place.First()}");
        Measure.Print("walks", people.Values.Sum(static w => w.Walks), "");
        Measure.Print("walked", people.Values.Sum(static w => w.Metres) / 1000, "km");
        if (mishaps.Count > 0)
            Environment.ExitCode = 1;
    }
}
