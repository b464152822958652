using ProtoNet;

namespace LastCamp.Game.Tests.Moves;

public class DeathTests
{
    [Theory]
    [InlineData(GameEnum.BattleModeType.TeamMode, 10)]
    [InlineData(GameEnum.BattleModeType.BattleRoyale, 90)]
    public void The_dead_stay_as_long_as_the_mode_wants_also_after_a_battle_in_another_mode(GameEnum.BattleModeType mode, int frames)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player first = arena.Join(new V3(120, 0, 100));
        arena.Run(3);
        first.Start("Dead");
        first.Start("Stand");

        arena.Settings.modeType = mode;
        Player player = arena.Join(new V3(100, 0, 100));
        int id = player.charData.PvpId, camp = player.charData.camp;
        var events = new List<string>();
        EventCenter.eventDispatcher.addListener<Player>(SystemEvent.CHARACTER_ON_ENTER_DEAD, who => events.Add($"enters {who.charData.PvpId}, recycled {who.isRecycled}"));
        EventCenter.eventDispatcher.addListener<int, int>(SystemEvent.CHARACTER_ON_DEAD, (who, side) => events.Add($"dead {who} of {side}"));
        player.Start("Dead");
        arena.Run(frames - 1);
        Assert.Empty(events);
        Assert.Equal((GameEnum.CharDeadState.Dead, false), (player.charData.serverDead, player.isRecycled));
        arena.Run(2);
        Assert.Equal([$"enters {id}, recycled False", $"dead {id} of {camp}"], events);
        Assert.True(player.isRecycled);
        Assert.DoesNotContain(player, arena.Registry.playerOnList);
    }

    /// <summary>A person's own device shows him ahead of the others, but what he leaves must lie in one place.</summary>
    [Theory]
    [InlineData("dashes")]
    [InlineData("jumps")]
    [InlineData("crouches")]
    [InlineData("stood longer")]
    [InlineData("lies")]
    [InlineData("reels")]
    public void A_dead_person_falls_alike_on_all_devices(string meanwhile)
    {
        Assert.Equal(Fall("stands"), Fall(meanwhile));

        static List<(V3, string)> Fall(string how)
        {
            using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
            using Peer.Scope _ = arena.Enter();
            Acting.Block(new V3(100, 0, 100), new V3(4, 0.5f, 4), new V3(20, 0, 0));
            Player person = arena.Join(new V3(100, 1, 100));
            arena.Run(10);
            switch (how)
            {
                case "dashes":
                    person.Push(new V3(0, 0, 1), dash: true);
                    break;
                case "jumps":
                    person.GetCmdPart().On_Jump(1);
                    break;
                case "crouches":
                    person.Key(GameEnum.KeyInput.Squat);
                    break;
                case "stood longer":
                    arena.Run(2);
                    break;
                case "lies" or "reels":
                    DataManager.Instance!.HitBoxDic["blow"] = new HitBox_Serializable { bearStopFrame = 5, knockDown = true };
                    person.charData.hurtActionLabel = "blow";
                    person.ChangeState(GameEnum.CharState.Char_Hurt, null, true);
                    person.Start(how == "lies" ? "HurtLie" : "Hurt");
                    break;
            }
            arena.Run(5);
            var order = new BattleCmdMsg { CmdType = SynCmdType.DeadDamage0, Value1 = person.charData.PvpId, SerValue4 = 1 };
            person.nodeTrans.Position = new V3(100, 1.5f, 100);
            SyncCmd.Execute(order);
            person.ChangeState(GameEnum.CharState.Char_Dead, null, true);
            List<(V3, string)> way = [];
            for (int i = 0; i < 40; i++)
            {
                arena.Run();
                way.Add((person.nodeTrans.Position, person.Base()));
            }
            return way;
        }
    }

    /// <summary>Whoever dies while a blow throws him comes to rest all the same, or he could never return.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(1, true)]
    [InlineData(3, false)]
    [InlineData(9, false)]
    public void Whoever_is_thrown_can_die(int frames, bool isBot)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player person = arena.Join(new V3(100, 0, 100));
        person.charData.Is_AI = isBot;
        arena.Run(5);
        DataManager.Instance!.HitBoxDic["blow"] = new HitBox_Serializable { powerY = 6, powerYAspeed = -0.7f, bearStopFrame = 5, knockDown = true };
        person.charData.hurtActionLabel = "blow";
        person.Start("HurtUp");
        arena.Run(frames);
        SyncCmd.Execute(new BattleCmdMsg { CmdType = SynCmdType.DeadDamage0, Value1 = person.charData.PvpId, SerValue4 = 1 });
        person.ChangeState(GameEnum.CharState.Char_Dead, null, true);
        Assert.Contains(" Dead:", arena.Watch(person, 60));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_death_that_comes_too_late_does_not_stop_who_is_invulnerable_by_now(bool isSafe)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player person = arena.Join(new V3(100, 0, 100));
        person.charData.Is_AI = false;
        person.Push(new V3(0, 0, 1));
        arena.Run(5);
        person.charData.beGod = isSafe;
        var order = new BattleCmdMsg { CmdType = SynCmdType.DeadDamage0, Value1 = person.charData.PvpId, SerValue4 = 1 };
        SyncCmd.Execute(order);
        Assert.Equal((isSafe, isSafe ? 0 : person.charData.PvpId), (person.GetMovePart().isMoving, order.Value1));
    }

    [Theory]
    [InlineData(0, 0, 201101001)]
    [InlineData(201301003, 0, 201301001)]
    [InlineData(0, 201501022, 201501001)]
    [InlineData(201301003, 201501022, 201301001)]
    public void The_record_keeps_the_plain_form_of_the_last_gun(int first, int second, int expected)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.Info = new PlayerBattleInfo();
        if (first != 0)
            player.weaponSystem.EquipWeapon(Armoury.MakeGun(first), 1);
        if (second != 0)
            player.weaponSystem.EquipWeapon(Armoury.MakeGun(second), 2);
        player.Start("Dead");
        Assert.Equal(expected, player.Info.deadGunItemId);
    }
}
