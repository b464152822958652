using LastCamp.Game.Tests.Moves;
using LastCamp.Game.Tests.Combat;
using ProtoNet;

namespace LastCamp.Game.Tests.Players;

public class CommandTests
{
    [Fact]
    public void A_command_reaches_state_and_action_at_once_when_played_alone()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(2);
        Assert.Equal("Stand", player.charData.currentBaseAction);
        player.GetCmdPart().On_KeyState(GameEnum.KeyInput.Squat, 0, 0);
        Assert.Equal((GameEnum.CharState.Char_Crouch, "Crouch"), (player.GetCurStateID(), player.charData.currentBaseAction));
        Assert.Empty(arena.Problems);
    }

    [Theory]
    [InlineData("client, own player", "sent")]
    [InlineData("client, own player, dead", "dropped")]
    [InlineData("client, somebody else", "dropped")]
    [InlineData("server, bot", "filed")]
    [InlineData("server, person", "dropped")]
    [InlineData("server, person, forced", "filed")]
    [InlineData("alone, somebody", "applied")]
    public void Each_role_sends_files_applies_or_drops(string who, string expected)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Settings.playMode = who.StartsWith("alone") ? GameEnum.PlayMode.SingleMode : GameEnum.PlayMode.MultiplayerMode;
        arena.Settings.isServer = who.StartsWith("server");
        var client = new SyncClientGameFrame();
        var server = new FiledCommands();
        Peer.Current.Set(client);
        Peer.Current.Set<SyncServerGameFrame>(server);
        (player.charData.isMyPlayer, player.charData.Is_AI) = (who.Contains("own"), who.Contains("bot"));
        if (who.Contains(", dead"))
            player.ChangeState(GameEnum.CharState.Char_Dead, null, false);
        int applied = 0;
        player.GetEvent().addListener<CmdEvt_Pos>(CharEvent.Char_Pos, _ => applied++);
        player.GetCmdPart().On_Sync_Pos(who.Contains("forced"));
        string happened = applied > 0 ? "applied" : client.Pending!.CmdList.Count > 0 ? "sent" : server.Filed.Count > 0 ? "filed" : "dropped";
        Assert.Equal(expected, happened);
    }

    [Fact]
    public void A_predicted_command_acts_once_on_its_own_screen_and_newer_moves_replace_older_ones()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player player, SyncClientGameFrame client) = Online(arena);
        CmdPart cmd = player.GetCmdPart();
        var heard = new List<float>();
        player.GetEvent().addListener<CmdEvt_Joy_Move>(CharEvent.OnJoy_Move, e => heard.Add(e.pos.X));

        cmd.On_Joy_Move(new V3(1, 0, 0), false, false, 0, false);
        cmd.On_Jump(1);
        cmd.On_Joy_Move(new V3(2, 0, 0), false, false, 0, false);
        cmd.On_MouseMove(1.5f, 0, 10, 0, 0, 0, 0);
        cmd.On_MouseMove(0.5f, 0.25f, 12, 0, 0, 0, 0);
        Assert.Empty(heard);
        Assert.Equal(["Jump 1", "Move 2", "MouseMove 0"], client.Pending!.CmdList.Select(c => $"{c.CmdType} {c.ClientFirstIdx}"));
        Assert.Equal((2000, 250, 12000), (client.Pending.CmdList[2].Value1, client.Pending.CmdList[2].Value2, client.Pending.CmdList[2].Value3));
        Assert.Equal(["Move 1", "Jump 1", "Move 2"], client.ClientFirst!.CmdList.Select(c => $"{c.CmdType} {c.ClientFirstIdx}"));

        cmd.Do_Joy_Move(1, new V3(1, 0, 0), false, false, 0, false);
        cmd.Do_Joy_Move(2, new V3(2, 0, 0), false, false, 0, false);
        cmd.Do_Joy_Move(2, new V3(2, 0, 0), false, false, 0, false);
        Assert.Equal([1f, 2f], heard);

        // After a restart the server resends what the player did before; what comes next must still count.
        cmd.Do_Joy_Move(57, new V3(3, 0, 0), false, false, 0, false);
        cmd.On_Joy_Move(new V3(4, 0, 0), false, false, 0, false);
        int next = client.ClientFirst.CmdList[^1].ClientFirstIdx;
        cmd.Do_Joy_Move(next, new V3(4, 0, 0), false, false, 0, false);
        Assert.Equal((58, 4f), (next, heard[^1]));
    }

    [Fact]
    public void On_the_way_down_from_the_air_ship_a_command_acts_when_it_does_for_all()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player player, SyncClientGameFrame client) = Online(arena);
        CmdPart cmd = player.GetCmdPart();
        cmd.On_Joy_Move(new V3(1, 0, 0), false, false, 0, false);
        cmd.Do_Joy_Move(1, new V3(1, 0, 0), false, false, 0, false);

        player.charData.currentBaseAction = GameEnum.ActionLabel.Parachuting;
        cmd.On_Joy_Move(new V3(2, 0, 0), false, false, 0, false);
        Assert.Single(client.ClientFirst!.CmdList);
        // The others get what he did on the ground only now, so it counts here, too.
        player.charData.dirPos = default;
        cmd.Do_Joy_Move(1, new V3(1, 0, 0), false, false, 0, false);
        Assert.Equal(1, player.charData.dirPos.X);
        cmd.Do_Joy_Move(2, new V3(2, 0, 0), false, false, 0, false);
        Assert.Equal(2, player.charData.dirPos.X);
    }

    [Theory]
    [MemberData(nameof(Layouts))]
    public void Every_kind_travels_in_its_own_layout(string expected, Action<CmdPart> raise)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player player, SyncClientGameFrame client) = Online(arena);
        player.charData.SyncObjID = 9;
        ObjManager.CurrRenderFrameId = 40;
        raise(player.GetCmdPart());
        BattleCmdMsg m = client.Pending!.CmdList[^1];
        string sent = $"{(int)m.CmdType}: {m.Value1} {m.Value2} {m.Value3} {m.Value4} {m.Value5} {m.Value6} | {m.SerValue1} {m.SerValue2} {m.SerValue3} {m.SerValue4} {m.SerValue5} | {m.ClientFirstIdx}";
        Assert.Equal(expected, sent);

        Assert.Equal(m, arena.Join(new V3(140, 0, 100)).GetCmdPart().Echo(m));

        // The server lets it in, but for corrections, which are its own, and for a portal that isn't there.
        Sideboard board = new Node("board").Add<Sideboard>();
        (board.UpPower, board.SidePower) = (5, 6);
        bool isMadeUp = m.CmdType == SynCmdType.SyncPos || m.SerValue1 == (int)GameEnum.BoardType.Portal;
        Assert.Equal(!isMadeUp, ClientCommands.IsHonest(new CharBattleCmdList { CmdList = { m } }, player.charData.PvpId));
    }

    public static TheoryData<string, Action<CmdPart>> Layouts => new()
    {
        { "101: 500 -1 999 1 0 45000 | 0 0 0 1 0 | 1", c => c.On_Joy_Move(new V3(0.5f, -0.0015f, 0.9996f), true, false, 45, true) },
        { "102: 1 0 0 0 0 0 | 0 0 0 0 0 | 1", c => c.On_Joy_Up(true) },
        { "103: 1000 2000 3000 4000 5000 6000 | 7000 0 0 0 0 | 0", c => c.On_TouchMove(1, 2, 3, 4, 5, 6, 7) },
        { "104: 1000 2000 3000 4000 5000 6000 | 7000 0 0 0 0 | 0", c => c.On_MouseMove(1, 2, 3, 4, 5, 6, 7) },
        { "105: 22 5 6 0 0 0 | 0 0 0 0 0 | 0", c => c.On_KeyState(22, 5, 6) },
        { "224: 10 2 1 0 0 0 | 0 0 0 0 0 | 1", c => c.On_KeyStateClientFirst(10, 2, 1) },
        { "108: 1000 2000 3000 90000 4000 0 | 0 0 0 0 0 | 1", c => c.On_Char_Ladder(new V3(1, 2, 3), 90, 4) },
        { "109: 1 2 3 4 5000 6000 | 7000 0 0 0 0 | 0", c => c.On_Char_BulletHit(1, 2, 3, 4, new V3(5, 6, 7)) },
        { "110: 2 1000 0 0 0 0 | 3000 4000 5000 0 0 | 1", c => c.On_Char_WallRun(new V3(1, 0, 0), new V3(3, 4, 5), 2) },
        { "112: 1 3 2 4 5000 6000 | 7000 0 0 0 0 | 0", c => c.On_Char_SkillHit(1, 2, 3, 4, new V3(5, 6, 7)) },
        { "113: 1 2 0 0 3000 4000 | 5000 0 0 0 0 | 0", c => c.On_Char_BulletBoomHit(1, 2, new V3(3, 4, 5)) },
        { "115: 4 1000 2000 3000 102 6 | 7 0 0 0 0 | 0", c => c.On_Sign(new V3(1, 2, 3), 4, 102, 6, 7) },
        { "117: 1 0 40 0 0 0 | 0 0 0 0 0 | 1", c => c.On_Aimming(1) },
        { "119: 0 0 40 0 0 0 | 0 0 0 0 0 | 1", c => c.On_Jump(2) },
        { "118: 0 0 40 46 6 0 | 0 0 0 0 0 | 2", c => { c.On_Attack(1, 0); ObjManager.CurrRenderFrameId += 6; c.On_Attack(0, 0); } },
        { "118: 0 0 0 40 0 0 | 0 0 0 0 0 | 1", c => c.On_Attack(0, 0) },
        { "120: 1000 2000 3000 4000 0 0 | 0 0 0 0 0 | 1", c => c.On_Char_Swimming(1, 2, 3, 4) },
        { "217: 1 2 3 4 0 0 | 0 0 0 0 0 | 0", c => c.On_BagOperation(1, 2, 3, 4) },
        { "220: 0 100000 30 100000 1 0 | 0 0 0 0 0 | 0", c => c.On_Sync_Pos(false) },
        { "271: 5000 6000 0 0 1000 0 | 1 0 0 0 0 | 2", c => { c.On_Char_Portal(7, 8); c.On_Char_SideBoard(5, 6, new V3(0, 0, 1)); } },
        { "271: 7 8 0 0 0 0 | 3 0 0 0 0 | 1", c => c.On_Char_Portal(7, 8) },
        { "53: 9 3 1000 2000 3000 4 | 5 6 7 8 9 | 0", c => c.On_SyncObjID(3, new V3(1, 2, 3), 4, 5, 6, 7, 8, 9) },
    };

    [Theory]
    [InlineData("8 11 13 14 15 16 18 28 34", true, false)]
    [InlineData("3 4 10 20 21 22 25 29 35 36 37", true, true)]
    [InlineData("3 8 9 10 16 28 34", false, true)]
    public void Locked_controls_stop_most_keys(string keys, bool locked, bool passes)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.ChangeState(GameEnum.CharState.Char_Swoon, null, false);
        var heard = new List<int>();
        player.GetEvent().addListener<CmdEvt_KeyState>(CharEvent.On_KeyState, e => heard.Add(e.keyType));
        player.charData.isBeginNoCtrl = locked;
        int[] all = [.. keys.Split(' ').Select(int.Parse)];
        foreach (int key in all)
            player.GetCmdPart().On_KeyStateClientFirst(key, 0, 0);
        Assert.Equal(passes ? all : [], heard);
    }

    [Fact]
    public void A_key_raised_while_another_is_handled_leaves_the_outer_one_intact()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CmdPart cmd = player.GetCmdPart();
        var heard = new List<string>();
        player.GetEvent().addListener<CmdEvt_KeyState>(CharEvent.On_KeyState, e =>
        {
            if (e.value1 == 1)
                cmd.On_KeyState(GameEnum.KeyInput.SyncBullet, 2, 0);
            heard.Add($"{e.keyType} {e.value1}, last {cmd.CmdKeyState.value1}");
        });
        cmd.On_KeyState(GameEnum.KeyInput.OpenRavlenShow, 1, 0);
        Assert.Equal(["37 2, last 2", "25 1, last 1"], heard);
        Assert.Equal(1, BattlePool.getCount("CmdEvt_KeyState"));
    }

    [Theory]
    [InlineData(5.0f, "", true)]
    [InlineData(5.01f, "", false)]
    [InlineData(1f, "invulnerable", false)]
    [InlineData(9f, "bot hit by a person", false)]
    [InlineData(1f, "bot hit by a person, invulnerable", false)]
    [InlineData(9f, "bot hit by a bot", false)]
    [InlineData(1f, "dead shooter", false)]
    public void A_bullet_counts_near_the_chest(float distance, string facts, bool accepted)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = arena.Join(new V3(100, 0, 100)), target = arena.Join(new V3(120, 0, 100), camp: 2);
        shooter.charData.Is_AI = facts.Contains("by a bot");
        target.charData.Is_AI = facts.StartsWith("bot");
        target.charData.beGod = facts.Contains("invulnerable");
        if (facts.Contains("dead"))
            shooter.ChangeState(GameEnum.CharState.Char_Dead, null, false);
        int heard = 0;
        shooter.GetEvent().addListener<CmdEvt_Char_BulletHit>(CharEvent.Char_ButtleHit, _ => heard++);
        V3 chest = target.getBodyTransform(HumanBone.Chest).Position;
        shooter.GetCmdPart().Do_Char_BulletHit(1, 20, 0, target.charData.PvpId, chest + new V3(0, distance, 0));
        Assert.Equal(accepted ? 1 : 0, heard);
    }

    /// <summary>Others are a frame earlier or later than a person's own device, which has come there by many small steps and in other poses.</summary>
    [Theory]
    [InlineData("under a beam", 1.2f, 0, 0)]
    [InlineData("over an edge", 0.6f, 0.06f, 0)]
    [InlineData("round a corner", 1.2f, 0, 1.1f)]
    public void A_person_gets_everywhere_where_his_own_device_has_walked(string how, float along, float up, float aside)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        V3 start = new(100, 0.01f, 100), end = start + new V3(along, up, aside);
        BoxCollider obstacle = new Node(how) { Layer = (int)ELayer.Terrain }.Add<BoxCollider>();
        (obstacle.Node.Position, obstacle.Size) = how switch
        {
            "over an edge" => (new V3(101.3f, up / 2, 100), new V3(2, up, 4)),
            "round a corner" => (new V3(99.5f, 1, 102.37f), new V3(2.6f, 2, 4)),
            _ => (new V3(101.5f, 2, 100), new V3(2, 1, 4)),
        };
        Player person = arena.Join(start);
        person.charData.Is_AI = false;
        arena.Run(2);
        person.trans.Position = start;
        (int x, int y, int z) = Kept.Thousandths(end);
        SyncCmd.ExecuteOneCmd(new CharBattleCmdList { PvpId = person.charData.PvpId, PosX = x, PosY = y, PosZ = z });
        Assert.Equal(MathHelper.VectorIToVectorF(x, y, z), person.trans.Position);
    }

    /// <summary>A device tells of each frame. Told late, the same way comes at once.</summary>
    [Theory]
    [InlineData("dashes", 0.5f, 0, true)]
    [InlineData("dashes, and nobody heard of him for two seconds", 0.5f, 30, true)]
    [InlineData("flies", 2, 0, false)]
    [InlineData("flies, and nobody heard of him for two seconds", 2, 30, false)]
    public void In_the_long_run_a_device_takes_nobody_farther_than_he_dashes(string who, float step, int late, bool believed)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player person = arena.Join(new V3(100, 0, 100));
        person.charData.Is_AI = false;
        person.Push(new V3(1, 0, 0), dash: true);
        arena.Run(2);
        V3 told = person.trans.Position;
        for (int frame = 1; frame <= 60; frame++)
        {
            arena.Run();
            told.X += step;
            if (frame < late)
                continue;
            (int x, int y, int z) = Kept.Thousandths(told);
            SyncCmd.ExecuteOneCmd(new CharBattleCmdList { PvpId = person.charData.PvpId, PosX = x, PosY = y, PosZ = z, Fix = person.charData.corrections });
        }
        Assert.True(believed == (person.charData.corrections == 0), who);
    }

    [Fact]
    public void Whoever_is_set_back_keeps_the_steps_that_the_server_does_not_know_yet()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player player, SyncClientGameFrame _) = Online(arena);
        arena.Run(2);
        var lead = new OwnLead();
        V3 at = player.trans.Position, step = new(0.4f, 0, 0);
        for (int frame = 1; frame <= 10; frame++, player.trans.Position += step)
        {
            lead.Begin(frame, player.trans.Position);
            if (frame == 4)
                lead.Sent(1);
            if (frame == 8)
                lead.Carried(new CharBattleCmdList { SendId = 1 });
        }
        player.trans.Position -= step;
        lead.Retrace(player, at + new V3(0, 0, 2));
        Assert.Equal(3, lead.Frames);
        Assert.InRange(SimMath.Distance(at + new V3(0, 0, 2) + 3 * step, player.trans.Position), 0, 0.02f);
    }

    /// <summary>More of it would look to the server like what no person does.</summary>
    [Fact]
    public void Who_aims_while_the_link_is_stuck_says_so_once()
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        (Player player, SyncClientGameFrame client) = Online(arena);
        player.Arm();
        player.ctrlType = GameEnum.CtrlType.keyBordCtrl;
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Hold("", MouseButton.Right);
        for (int picture = 0; picture < 10; picture++)
        {
            arena.RunPictures(1);
            CtrlManager.Instance!.doUpdate();
        }
        Assert.Single(client.Pending!.CmdList, static m => m.CmdType == SynCmdType.Aimming);
    }

    [Fact]
    public void The_server_says_whether_somebody_is_invulnerable()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player player, SyncClientGameFrame _) = Online(arena);
        (int id, int before) = (player.charData.PvpId, player.charData.HPCur);
        var hit = DeadDamage.Of(id, new SynHurtInfo { hpCur = before - 10, damage = 10 });
        var order = new BattleCmdMsg { CmdType = SynCmdType.DeadDamage };
        new CmdValues(order, reads: false).All(ref hit);
        player.charData.beGod = true;
        Peer.Current.Set<SyncServerGameFrame>(null);
        SyncCmd.Execute(order);
        Assert.Equal(before - 10, player.charData.HPCur);

        Peer.Current.Set<SyncServerGameFrame>(new FiledCommands());
        player.charData.SetHp(before);
        SyncCmd.Execute(order);
        Peer.Current.Set<SyncServerGameFrame>(null);
        SyncCmd.Execute(order);
        Assert.Equal(before, player.charData.HPCur);
    }

    [Fact]
    public void Objects_of_one_owner_keep_their_numbers_through_an_echo()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player player, SyncClientGameFrame client) = Online(arena);
        SyncObj first = Missile(player), second = Missile(player);
        first.Sync_Send(1, 0, 0, 0, 0, 0);
        SyncObj third = Missile(player);
        player.GetCmdPart().Do_SyncObjID(client.Pending!.CmdList[0]);
        SyncObj fourth = Missile(player);
        Assert.Equal([0, 1, 2, 3], new[] { first, second, third, fourth }.Select(m => m.SyncID));

        first.recycleSelfImm();
        Assert.Equal([1, 2, 3], player.syncObjList.Keys);

        static SyncObj Missile(Player owner)
        {
            var made = ObjManager.Instance.ObjPool.get<SyncObj>("missile");
            made.JoinOwner(owner);
            return made;
        }
    }

    static (Player, SyncClientGameFrame) Online(Arena arena)
    {
        Player player = arena.Join(new V3(100, 0, 100));
        ObjManager.setMyPlayer(player);
        GameSceneManager.Instance!.MypvpId = player.charData.PvpId;
        arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        var client = new SyncClientGameFrame();
        Peer.Current.Set(client);
        return (player, client);
    }

    sealed class FiledCommands : SyncServerGameFrame
    {
        public List<BattleCmdMsg> Filed { get; } = [];
        public override void addServerEventCmd(int pvpId, BattleCmdMsg msg) => Filed.Add(msg);
    }
}
