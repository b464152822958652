using LastCamp.Game.Tests.Battle;
using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.Animation;

public class WindowTests
{
    /// <summary>Long enough for fights, new lives, and somebody who runs into a door.</summary>
    const int Seconds = 100;

    /// <summary>
    /// A viewer looks over a fighter's shoulder or through his own eye, and those whom he can't see are drawn and posed or not.
    /// The battles take a minute each, so all are played at once.
    /// </summary>
    [Fact]
    public async Task A_battle_is_the_same_at_every_rate_of_pictures_whether_anybody_looks_or_not()
    {
        (int Seed, int Rate, bool ByEye, bool Hides)[] views = [(1, 5, false, false), (4, 45, true, true), (3, 60, false, false), (1, 144, true, true)];
        Task<(List<(int, ulong)> Course, bool Hid)>[] seen = [.. views.Select(static v => Start(() => Play(v.Seed, v.Rate, windowed: true, v.ByEye, v.Hides)))];
        Dictionary<int, List<(int, ulong)>> unseen = views.Select(static v => v.Seed).Distinct().ToDictionary(static seed => seed, static seed => Play(seed, 15, windowed: false, byEye: false).Course);
        bool hid = false;
        for (int i = 0; i < views.Length; i++)
        {
            (List<(int, ulong)> course, bool hidHere) = await seen[i];
            Assert.Equal((views[i].Rate, string.Join(' ', unseen[views[i].Seed])), (views[i].Rate, string.Join(' ', course)));
            Assert.True(views[i].Hides || !hidHere);
            hid |= hidHere;
        }
        // Whether anybody runs behind a wall is up to the battles, but not in all of them.
        Assert.True(hid);
        Assert.All(unseen.Values, static course => Assert.Equal(Seconds / 10, course.Count));
    }

    static Task<T> Start<T>(Func<T> play) => Task.Factory.StartNew(play, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    static (List<(int, ulong)> Course, bool Hid) Play(int seed, int rate, bool windowed, bool byEye, bool hides = false)
    {
        using var program = new BattleProgram(Tables.Packaged, Math.Max(1, rate / 15), windowed);
        using Peer.Scope _ = program.Enter();
        DebugLog.setLogSwitcher(false, true, true);
        if (windowed)
            Peer.Current.Get<Drawing>().Gpu = new RecordingGpu { Writes = false };
        CameraManager.Instance!.onlyWatches = !byEye;
        new BotBattle { Seed = seed }.Start();
        program.RunUntil(() => BattleProgram.Manager.LogicStarted);
        var hash = new BattleHash();
        hash.Start();
        Quality.Hiding = hides;
        bool hid = false;
        while (hash.All.Count < Seconds / 10)
        {
            program.RunFor(1.0 / rate);
            hid |= ObjManager.Instance.playerOnList.Any(static p => p.charData.culled);
        }
        return (hash.All[..(Seconds / 10)], hid);
    }
}
