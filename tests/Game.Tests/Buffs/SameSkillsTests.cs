/*
 * Compares two recordings of the same scripted fight, one in a fresh arena and one in an arena
 * where that fight has already been played and cleared away. Play prepares the arena and Fight
 * records a line of player state for each frame. A difference means that a pooled object kept
 * something from its earlier use, or that the reset left some state behind.
 */
using System.Globalization;
using LastCamp.Game.Tests.Moves;

namespace LastCamp.Game.Tests.Buffs;

public class SameSkillsTests
{
    /// <summary>Six characters use all they can on each other. With pools that another fight has filled, the same happens.</summary>
    [Fact]
    public void A_fight_with_all_skills_runs_alike_with_new_and_with_used_pools()
    {
        List<string> plain = Play(before: false), again = Play(before: true);
        for (int i = 0; i < plain.Count; i++)
            Assert.Equal($"{i}: {plain[i]}", $"{i}: {again[i]}");
        // Two fights in which nothing happens would be alike too, so this id has to turn up in
        // some line.
        Assert.Contains(plain, line => line.Contains("108106002"));
    }

    static List<string> Play(bool before)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        if (before)
        {
            Fight(arena);
            // Walks a copy, because recycling a player may change the list of active ones.
            foreach (Player player in arena.Registry.GetCharOnList().ToArray())
                player.recycleSelfImm();
            arena.Registry.RecycleAll(true);
            arena.Registry.charDataDic.Clear();
            // Clock, timers and random numbers have to stand where a new arena has them; otherwise
            // the second fight would differ for reasons that have nothing to do with the pools.
            arena.Registry.ResetClock();
            TimerManager.Instance.ClearAllTimer();
            RandomSeed.inst.Init(7, 1000);
        }
        return Fight(arena);
    }

    static List<string> Fight(Arena arena)
    {
        var players = new List<Player>();
        foreach (int charId in ExcelData.Character.Keys.Take(6))
        {
            // The index sets camp, place and direction. Index 3, for example, is in camp 2 at
            // (102, 0, 105), turned by 180 degrees, opposite index 2 at (102, 0, 100).
            int at = players.Count;
            Player player = arena.Registry.CreatPlayerByCharId(charId, null, GameEnum.CtrlType.NetCtrl, 100 + at, true)!;
            player.charData.camp = 1 + at % 2;
            player.trans.Position = new V3(100 + 2 * (at / 2), 0, 100 + 5 * (at % 2));
            player.trans.Euler = new V3(0, 180 * (at % 2), 0);
            player.BeBronOnGrond();
            player.charData.AngerCur = player.charData.AngerMax;
            player.charData.SetHp(600, 600);
            (player.charData.ravlenBuffId1, player.charData.ravlenWeaponBuffId) = (3, 7);
            players.Add(player);
        }
        var states = new List<string>();
        for (int frame = 0; frame < 420; frame++)
        {
            foreach (Player player in players)
            {
                // Each player acts 10 frames after the one before. Index 3 presses Skill_1 at
                // frames 50 and 290 and Skill_2 at frame 200.
                int turn = frame - 10 * players.IndexOf(player);
                if (turn is 20 or 260)
                    player.Key(GameEnum.KeyInput.Skill_1, 1);
                if (turn == 170)
                    player.Key(GameEnum.KeyInput.Skill_2, 1);
            }
            arena.RunWhole();
            // R writes floats so that they can be read back exactly, which lets even the smallest
            // drift in a position show.
            states.Add(string.Join(" | ", players.Select(p => string.Create(CultureInfo.InvariantCulture,
                $"{p.Base()} {p.Up()} {p.charData.HPCur} {p.charData.AngerCur} {p.charData.movePoint} {p.trans.Position.X:R} {p.trans.Position.Z:R} {string.Join(',', p.Held())}"))));
        }
        return states;
    }
}
