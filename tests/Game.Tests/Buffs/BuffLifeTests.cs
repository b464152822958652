using Google.Protobuf.Collections;
using ProtoNet;

namespace LastCamp.Game.Tests.Buffs;

public class BuffLifeTests
{
    const int Subject = 1, Other = 2;

    [Theory]
    [InlineData("instant", 0, 0, "execute0 clear", "", "")]
    [InlineData("negative life", -1, 0, "execute0", "update clear", "")]
    [InlineData("two frames and a bit", 150, 0, "execute0", "update", "update|update clear")]
    [InlineData("with an interval", 200, 100, "execute0 interval", "update", "update interval|update|update clear")]
    public void Hooks_run_in_order_and_the_buff_leaves_at_the_end_of_its_frame(string _, int life, int interval, string onAdd, string first, string later)
    {
        using var arena = new Arena();
        using Peer.Scope scope = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Rows.Buff(Subject, 17, life: life, interval: interval);
        Probe probe = Probe.In(Subject);
        Buff? added = player.Add(Subject);
        Assert.Equal(life != 0, added is not null);
        Assert.Equal(onAdd, probe.Read());
        foreach (string frame in (string[])[first, .. later.Split('|', StringSplitOptions.RemoveEmptyEntries)])
        {
            player.GetBuffPart().SynUpdate();
            Assert.Equal(frame, probe.Read());
        }
        Assert.Empty(player.Held());
        Rows.EndFrame();
        Assert.Equal("recycle", probe.Read());
        Assert.Empty(player.GetBuffPart().BuffQueue);
    }

    [Fact]
    public void A_buff_added_again_is_renewed_and_stacks_up_to_its_limit()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Rows.Buff(Subject, 17, life: 1000, stacks: 3);
        Probe probe = Probe.In(Subject);
        for (int i = 0; i < 4; i++)
        {
            player.Add(Subject);
            player.GetBuffPart().SynUpdate();
        }
        Assert.Equal("execute1 update renew execute2 update renew execute3 update renew execute3 update", probe.Read());
        Assert.Equal(0.93334f, Assert.Single(player.GetBuffPart().BuffQueue).liftTime, 0.0001f);
    }

    /// <summary>An area that applies a buff in the very frame in which it ended gives a new one; the old one is undone once.</summary>
    [Fact]
    public void A_buff_that_ended_in_this_frame_starts_anew()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Rows.Buff(Subject, 96, [500]);
        Buff first = player.Add(Subject)!;
        first.Finish();
        first.Finish();
        Buff second = player.Add(Subject)!;
        Assert.NotSame(first, second);
        Assert.Equal(500, player.charData.Add_Rate_Gun);
        Rows.EndFrame();
        Assert.Equal([second], player.GetBuffPart().BuffQueue);
        Assert.Equal(500, player.charData.Add_Rate_Gun);
    }

    [Theory]
    [InlineData(true, 5, 0, 2500, 7.5f)]
    [InlineData(true, 5, 7, 2500, 10f)]
    [InlineData(false, 5, 0, 2500, 10f)]
    [InlineData(true, 5, 0, 10000, 0f)]
    public void Control_resistance_shortens_plain_debuffs(bool debuff, int type1, int type2, int resistance, float seconds)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.charData.ImmuneCtrlPer = resistance;
        Rows.Buff(Subject, type1, [0, 0, 0, 0], life: 10000, debuff: debuff, more: row => (row.Type2, row.Value2_1, row.Value2_2) = (type2, [0], [0]));
        Assert.Equal(seconds, player.Add(Subject)?.liftTime ?? 0);
    }

    [Theory]
    [InlineData("caster dies")]
    [InlineData("caster leaves")]
    [InlineData("holder dies")]
    public void A_buff_ends_with_its_caster_or_its_holder(string how)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100)), caster = arena.Join(new V3(105, 0, 100));
        Rows.Buff(Subject, 96, [500], more: row => (row.ChkCasterDead, row.ChkCasterDic) = (how == "caster dies", how == "caster leaves" ? 10 : 0));
        player.Add(Subject, caster.charData.PvpId);
        arena.Run(2);
        Assert.Equal(500, player.charData.Add_Rate_Gun);
        if (how == "caster leaves")
            caster.trans.Position = new V3(120, 0, 100);
        else
            (how == "holder dies" ? player : caster).ChangeState(GameEnum.CharState.Char_Dead, null, false);
        arena.Run(2);
        Assert.Equal(0, player.charData.Add_Rate_Gun);
        Assert.Empty(player.GetBuffPart().BuffQueue);
    }

    [Fact]
    public void Good_buffs_are_taken_away_alone_and_those_of_one_kind_but_the_spared_one()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        for (int id = 1; id <= 4; id++)
            Rows.Buff(id, id < 4 ? 96 : 19, [100], debuff: id == 2);
        for (int id = 1; id <= 4; id++)
            player.Add(id);
        player.GetBuffPart().ClearAllSamePropBuff(96, player.GetBuffPart().getBuffByBuffId(2));
        Assert.Equal([2, 4], player.Held());
        player.GetBuffPart().ClearBuff();
        Assert.Equal([2], player.Held());
        Rows.EndFrame();
        Assert.Single(player.GetBuffPart().BuffQueue);
    }

    [Theory]
    [InlineData(45, Subject, "adds its own buff")]
    [InlineData(63, Subject, "adds its own buff")]
    [InlineData(45, Other, "add each other without end")]
    [InlineData(63, Other, "add each other without end")]
    public void Buffs_that_add_each_other_for_ever_are_stopped(int kind, int grants, string told)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Rows.Buff(Subject, kind, [grants], [grants], interval: 100);
        Rows.Buff(Other, kind, [Subject], [Subject], interval: 100);
        player.Add(Subject);
        Assert.Contains(told, Assert.Single(arena.Problems));
        player.GetBuffPart().cancelALL();
        Rows.EndFrame();
        Assert.Empty(player.GetBuffPart().BuffQueue);
    }

    [Fact]
    public void Unknown_buffs_and_short_rows_are_told_and_do_nothing()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Assert.Null(player.Add(77));
        Rows.Buff(Subject, 23, [100], [1]);
        Assert.NotNull(player.Add(Subject));
        Assert.Collection(arena.Problems, p => Assert.Contains("addBuff err buffId  77", p), p => Assert.Contains("needs 5 and 5 values, not 1 and 1", p));
    }

    /// <summary>
    /// Somebody rejoins: his program gets the character's numbers and notes of the buffs. Both must agree now and when the buffs have ended.
    /// </summary>
    [Fact]
    public void Buffs_out_of_a_snapshot_work_alike_and_leave_nothing_behind()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player here = arena.Join(new V3(100, 0, 100)), there = arena.Join(new V3(110, 0, 100));
        Rows.Buff(1, 1, [500], [0, 0, 0, 0, 0, 0, 0, 1]);
        Rows.Buff(2, 81, [500], [1500]);
        Rows.Buff(3, 6, [50], [120]);
        Rows.Buff(4, 25, [1000], [100], stacks: 3);
        SortedDictionary<string, string> plain = CharacterNotes.Of(there);
        for (int i = 0; i < 3; i++)
        {
            for (int id = 1; id <= 4; id++)
                here.Add(id);
        }
        for (int i = 0; i < 2; i++)
            EventCenter.sendForNative(SystemEvent.CHARACTER_ON_KILLED, new KillInfo { killerPvpId = here.charData.PvpId });
        here.GetBuffPart().SynUpdate();
        Assert.Equal((10500, 1000, 200), (here.charData.movePoint, here.charData.Add_Rate_Gun, here.charData.HpMax));

        RepeatedField<RePlayBuffDataInfo> notes = [];
        here.GetBuffPart().initRePlayBuffData(notes);
        there.GetBuffPart().SetRePlayBuffData(notes);
        // Written after the buffs, as a snapshot does.
        there.charData.SetHp(here.charData.HPCur, here.charData.HpMax);
        there.GetMovePart().movePoint = here.charData.movePoint - here.charData.movePointBonus + there.charData.movePointBonus;

        there.GetBuffPart().SynUpdate();
        Assert.Equal((10500, 1000, 200, 3), (there.charData.movePoint, there.charData.Add_Rate_Gun, there.charData.HpMax, there.GetBuffPart().BuffQueue[3].curAddCount));
        there.GetBuffPart().cancelALL();
        here.GetBuffPart().cancelALL();
        Rows.EndFrame();
        Assert.Empty(CharacterNotes.Changes(plain, CharacterNotes.Of(there)));
    }
}
