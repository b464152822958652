using LastCamp.Game.Battle;
using LastCamp.Game.Controls;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.Tests.Battle;
using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.Animation;

public class WindowTests
{
    /// <summary>Long enough for fights, new lives, and somebody who runs into a door.</summary>
    const int Seconds = 100;

    [Theory]
    [InlineData(5, 1)]
    [InlineData(15, 2)]
    [InlineData(45, 2)]
    [InlineData(60, 3)]
    public void What_is_shown_never_changes_a_battle(int rate, int seed)
    {
        List<(int, ulong)> unseen = Play(rate, seed, windowed: false);
        Assert.True(unseen.Count >= Seconds / 10 - 1);
        Assert.Equal(unseen, Play(rate, seed, windowed: true));
    }

    static List<(int, ulong)> Play(int rate, int seed, bool windowed)
    {
        using var program = new BattleProgram(Tables.Packaged, Math.Max(1, rate / 15), windowed);
        using Peer.Scope _ = program.Enter();
        DebugLog.setLogSwitcher(false, true, true);
        CameraManager.Instance!.onlyWatches = windowed;
        new BotBattle { Seed = seed }.Start();
        program.RunUntil(() => BattleProgram.Manager.LogicStarted);
        var hash = new BattleHash();
        hash.Start();
        for (int i = 0; i < Seconds * rate; i++)
            program.RunFor(1.0 / rate);
        return hash.All;
    }
}
