using System.Globalization;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;

namespace LastCamp.Bench;

/// <summary>
/// Plays battles royale of bots and prints how they went on average: who was alive when, and the figures that make a battle good with the
/// range each should keep. Fails when one lies outside.
/// </summary>
sealed class RoyaleBench : IBench
{
    public string Name => "royale";
    public string About => "how battles royale go: --battles 1 --seed 1 --level 1 --fps 15 --own 1 --person none|new|good --picture FILE --anew --squad";

    public void Run(CommandLine options)
    {
        int rate = options.Number("fps", 15);
        using var peer = new Peer(new PeerSettings { MakesAnew = options.Has("anew") });
        using Peer.Scope _ = peer.Enter();
        var stories = new List<RoyaleStory>();
        RoyaleWatch? watch = null;
        BattleCourse? course = null;
        Somebody? person = null;
        SquadWatch? squad = null;
        CompanyWatch? company = null;
        var manners = new Manners();
        var series = new BattleSeries(options, () =>
        {
            person?.Play();
            peer.RunFrame(1.0 / rate);
        }, usualMode: 10001);
        series.Booted += () =>
        {
            watch = new RoyaleWatch();
            watch.Ended += story =>
            {
                stories.Add(story);
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"seed {series.Seed}: {story.Minutes:0.0} minutes, the own squad took place {story.OwnRank}, idle {story.LongestIdle:0} s"));
                foreach (string idler in story.Idlers)
                    Console.WriteLine("  " + idler);
            };
            squad = new SquadWatch(options.Has("squad"));
            company = new CompanyWatch();
            course = options.Has("picture") ? new BattleCourse() : null;
            person = options.Has("person") ? new Somebody(options.Text("person")) : null;
        };
        series.FrameRan += () =>
        {
            if (!BattleSeries.Fights)
                return;
            watch!.Look();
            squad!.Look();
            company!.Look();
            manners.Look(series.Seed);
            course?.Look();
        };
        series.Run(rate);
        watch?.Dispose();
        person?.Tell();
        squad?.Tell();
        company?.Tell();
        manners.Tell();
        squad?.Dispose();
        company?.Dispose();
        person?.Dispose();
        course?.Save(options.Text("picture"));
        course?.Dispose();
        if (stories.Count == 0)
            Measure.Fail("No battle was fought to its end.");
        else
            Tell(stories);
    }

    static void Tell(List<RoyaleStory> stories)
    {
        Console.WriteLine("minute " + Row(stories, static (_, minute) => minute));
        Console.WriteLine("alive  " + Row(stories, static (s, minute) => s.Alive.ElementAtOrDefault(minute)));
        Console.WriteLine("camps  " + Row(stories, static (s, minute) => s.Camps.ElementAtOrDefault(minute)));
        foreach (Figure figure in Figure.All)
        {
            double value = figure.Worst ? stories.Max(figure.Of) : stories.Average(figure.Of);
            bool good = value >= figure.Least && value <= figure.Most;
            if (!good)
                Environment.ExitCode = 1;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{figure.Name,-28} {value,7:0.0} {figure.Unit,-7} {figure.Least:0.#} to {figure.Most:0.#}{(good ? "" : "  OUTSIDE")}"));
        }
    }

    static string Row(List<RoyaleStory> stories, Func<RoyaleStory, int, double> of) =>
        string.Concat(Enumerable.Range(0, stories.Max(static s => s.Alive.Count)).Select(minute => string.Create(CultureInfo.InvariantCulture, $"{stories.Average(s => of(s, minute)),6:0.#}")));

    /// <summary>One thing that makes a battle good, and the range in which it is: on average, or in the worst of all battles.</summary>
    sealed record Figure(string Name, string Unit, double Least, double Most, Func<RoyaleStory, double> Of, bool Worst = false)
    {
        const double Any = 1000;

        public static readonly Figure[] All =
        [
            new("length", "minutes", 11, 14, static s => s.Minutes),
            new("landed in the wild", "of 40", 0, 3, static s => s.InTheWild),
            new("places that squads chose", "of 13", 7.5, 9.5, static s => s.Places),
            new("first gun after landing", "s", 0, 15, static s => s.FirstGun),
            new("never had a gun", "of 40", 0, 4, static s => s.Unarmed),
            new("deaths in two minutes", "", 4, 10, static s => s.EarlyDeaths),
            new("range of deadly shots", "m", 15, 40, static s => s.Range),
            new("lifted up of the downed", "%", 20, 100, static s => s.LiftedUp),
            new("shot beside a downed mate", "%", 0, 100, static s => s.BesideMates),
            new("came back by air", "", 0, Any, static s => s.Returns),
            new("killed by the zone", "", 0, 3, static s => s.ByZone),
            new("longest in the gas", "s", 0, Any, static s => s.LongestInGas),
            new("killed by falls", "", 0, 3, static s => s.ByFalls),
            new("finds a fighter", "", 30, 50, static s => s.Finds),
            new("bought in the shop", "", 10, Any, static s => s.Bought),
            new("grenades thrown", "", 2, Any, static s => s.Grenades),
            new("last two camps alone", "s", 30, 120, static s => s.Duel),
            new("blind at arm's length", "", 0, 5, static s => s.Blind),
            new("longest idle in the open", "s", 0, 20, static s => s.LongestIdle, Worst: true),
        ];
    }
}
