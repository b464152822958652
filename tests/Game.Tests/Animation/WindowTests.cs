using LastCamp.Game.Battle;
using LastCamp.Game.Controls;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.Tests.Battle;
using LastCamp.Game.Tests.GameData;
using LastCamp.Game.World;

namespace LastCamp.Game.Tests.Animation;

public class WindowTests
{
    /// <summary>Long enough for fights, new lives, and somebody who runs into a door.</summary>
    const int Seconds = 100;

    /// <param name="byEye">The viewer looks through a fighter's own eye, not over his shoulder.</param>
    /// <param name="hides">Fighters whom the viewer can't see are neither drawn nor posed.</param>
    [Theory]
    [InlineData(1, 5, false, false)]
    [InlineData(2, 45, true, true)]
    [InlineData(3, 60, false, false)]
    [InlineData(3, 144, true, true)]
    public void A_battle_is_the_same_at_every_rate_of_pictures_whether_anybody_looks_or_not(int seed, int rate, bool byEye, bool hides)
    {
        List<(int, ulong)> unseen = Play(seed, 15, windowed: false, byEye: false);
        Assert.Equal(Seconds / 10, unseen.Count);
        Assert.Equal(unseen, Play(seed, rate, windowed: true, byEye, hides));
    }

    static List<(int, ulong)> Play(int seed, int rate, bool windowed, bool byEye, bool hides = false)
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
        int unseen = 0;
        while (hash.All.Count < Seconds / 10)
        {
            program.RunFor(1.0 / rate);
            unseen += ObjManager.Instance.playerOnList.Count(static p => p.charData.culled);
        }
        Assert.Equal(hides, unseen > 0);
        return hash.All[..(Seconds / 10)];
    }
}
