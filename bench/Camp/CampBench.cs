using System.Collections.Concurrent;
using System.Diagnostics;
using LastCamp.Service.Tests;
using Md;

namespace LastCamp.Bench.Camp;

/// <summary>Many players at once in a camp of its own process: half are in teams of two; all talk, change their guns and make themselves ready. Then some go into battles.</summary>
sealed class CampBench : IBench
{
    const int FirstPort = 21800, LoginsAtOnce = 50, Fighters = 100, Brawl = 10004;
    const double CalmPause = 2, BusyPause = 1 / 15.0;

    public string Name => "camp";
    public string About => "--clients 1000 --seconds 60: requests that a camp answers, how fast, what it needs, and how soon 100 are in battles";

    public void Run(CommandLine options) => Run(options.Number("clients", 1000), options.Number("seconds", 60)).GetAwaiter().GetResult();

    static async Task Run(int count, int seconds)
    {
        using var camp = new CampProcess(FirstPort);
        await camp.Open();
        await Crowd(camp.Process, count, seconds);
    }

    static async Task Crowd(Process service, int count, int seconds)
    {
        long begun = Stopwatch.GetTimestamp();
        Guest[] all = [.. Enumerable.Range(0, count).Select(static i => new Guest($"Guest {i}"))];
        foreach (Guest[] some in all.Chunk(LoginsAtOnce))
            await Task.WhenAll(some.Select(static guest => guest.Enter(FirstPort)));
        Measure.Print("all-logged-in", Stopwatch.GetElapsedTime(begun).TotalSeconds, "s");
        await Task.WhenAll(all.Chunk(2).Where(static pair => pair.Length == 2).Select(Pair));

        Answers calm = await Ask(all, seconds / 2.0, CalmPause), busy = await Ask(all, seconds / 2.0, BusyPause);
        Measure.Print("calm-requests", calm.ASecond, "/s");
        Measure.Print("answer-median", calm.Within(0.5), "ms");
        Measure.Print("answer-ms", calm.Within(0.99), "ms");
        Measure.Print("requests-per-second", busy.ASecond, "/s");
        Measure.Print("busy-answer-ms", busy.Within(0.99), "ms");
        service.Refresh();
        Measure.Print("peak-memory", service.PeakWorkingSet64 / 1e6, "MB");
        Measure.Print("processor-time", service.TotalProcessorTime.TotalSeconds, "s");
        await Fight(all[..Math.Min(count, Fighters)]);
    }

    // Real battle servers, each a process of its own that loads its map first.
    static async Task Fight(Guest[] fighters)
    {
        uint version = Recruit.Version();
        await Task.WhenAll(fighters.Select(static guest => guest.Try(GAME_CMD.GateCmdQuitTeam)));
        long begun = Stopwatch.GetTimestamp();
        double[] waits = await Task.WhenAll(fighters.Select(async guest =>
        {
            await guest.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = Brawl });
            BattleAddrPush where = await guest.Heard<BattleAddrPush>(GAME_CMD.GateCmdBattleAddrPush);
            await Recruit.Enter(guest.Uid, where, version);
            return Stopwatch.GetElapsedTime(begun).TotalSeconds;
        }));
        Measure.Print("first-in-battle", waits.Min(), "s");
        Measure.Print("all-in-battle", waits.Max(), "s");
    }

    static async Task Pair(Guest[] two)
    {
        await two[0].Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = two[1].Uid });
        TeamInvitePush invited = await two[1].Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush);
        await two[1].Try(GAME_CMD.GateCmdJoinTeam, new JoinTeam { TeamId = invited.TeamId });
    }

    static async Task<Answers> Ask(Guest[] all, double seconds, double pause)
    {
        var waits = new ConcurrentBag<double>();
        long begun = Stopwatch.GetTimestamp();
        await Task.WhenAll(all.Select(async (guest, i) =>
        {
            var random = new Random(i);
            double next = random.NextDouble() * pause;
            while (next < seconds)
            {
                double early = next - Stopwatch.GetElapsedTime(begun).TotalSeconds;
                if (early > 0)
                    await Task.Delay(TimeSpan.FromSeconds(early));
                long asked = Stopwatch.GetTimestamp();
                await AskSomething(guest, random);
                waits.Add(Stopwatch.GetElapsedTime(asked).TotalMilliseconds);
                // Whoever was answered late doesn't make up for it: that would be a flood.
                next = Math.Max(next + pause, Stopwatch.GetElapsedTime(begun).TotalSeconds);
            }
        }));
        return new Answers([.. waits.Order()], Stopwatch.GetElapsedTime(begun).TotalSeconds);
    }

    static Task AskSomething(Guest guest, Random random) => random.Next(4) switch
    {
        0 => guest.Try(GAME_CMD.GateCmdChat, new Chat { ChatType = CHAT_TYPE.Team, Msg = "over here" }),
        1 => guest.Try(GAME_CMD.GateCmdActiveWeapon, new ActiveWeapon { WeaponId = 201101000 + 1000 * random.Next(3) }),
        2 => guest.Try(GAME_CMD.GateCmdTeamReady, new TeamReady { ReadyType = (TEAM_READY_TYPE)random.Next(2) }),
        _ => guest.Try(GAME_CMD.GateCmdHeartbeat, new Heartbeat { Counter = 1 }),
    };

    sealed record Answers(double[] Waits, double Seconds)
    {
        public double ASecond => Waits.Length / Seconds;
        public double Within(double share) => Waits[(int)((Waits.Length - 1) * share)];
    }
}
