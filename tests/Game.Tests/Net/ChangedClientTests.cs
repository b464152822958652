using LastCamp.Game.Tests.Combat;
using LastCamp.Game.Tests.Moves;
using ProtoNet;

namespace LastCamp.Game.Tests.Net;

/// <summary>What people try whose program says what isn't so.</summary>
public sealed class ChangedClientTests
{
    const float Roof = 12;

    /// <summary>Each device tells where its player is in every frame, or, when its network stood still, all of that at once.</summary>
    [Theory]
    [InlineData("climbs into the air", 0, 6)]
    [InlineData("climbs into the air with his hook in hand", 0, 6)]
    [InlineData("jumps and stays up there", 0, 2)]
    [InlineData("walks on from a roof", Roof, Roof + 0.1f)]
    [InlineData("leaps onto a roof", 0, 6)]
    [InlineData("leaps onto a roof, told late", 0, 6)]
    public void Nobody_flies(string how, float begin, float highest)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Block(ELayer.Terrain, new V3(90, 0, 90), new V3(99, Roof, 110));
        Player person = Join(arena, new V3(begin > 0 ? 98 : 100, begin, 100));
        if (how.EndsWith("hand"))
            person.ActAnyway(GameEnum.ActionLabel.UseGrapple);
        V3 told = person.trans.Position;
        float top = 0;
        for (int frame = 1; frame <= 90; frame++)
        {
            arena.Run();
            told = how switch
            {
                "climbs into the air" or "climbs into the air with his hook in hand" => told + new V3(0, 0.4f, 0),
                "jumps and stays up there" => told with { Y = Math.Min(frame * 0.4f, 1.5f) },
                "walks on from a roof" => told + new V3(0.3f, 0, 0),
                _ => new V3(frame < 45 ? 100 : 98, Math.Min(frame * 0.5f, Roof), 100),
            };
            if (!how.EndsWith("late") || frame > 30)
                Tell(person, told);
            top = Math.Max(top, person.trans.Position.Y);
        }
        Assert.InRange(top, begin, highest);
        Assert.True(person.trans.Position.Y < 1, $"He is still at {person.trans.Position}.");
    }

    /// <summary>What misses costs him nothing, so he throws it again and again.</summary>
    [Fact]
    public void Nobody_climbs_by_hooks_that_catch_nothing()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player person = Join(arena, new V3(100, 0, 100));
        float top = 0;
        for (int frame = 0; frame < 90; frame++)
        {
            arena.Run();
            Tell(person, new V3(100, frame * 0.25f, 100));
            top = Math.Max(top, person.trans.Position.Y);
            if (frame % 12 == 0)
                person.GetCmdPart().Do(new BattleCmdMsg { CmdType = SynCmdType.KeyStateClientFirst, Value1 = GameEnum.KeyInput.Grappling });
            if (frame % 12 != 3)
                continue;
            var thrown = new BattleCmdMsg { CmdType = SynCmdType.Grappling, Value5 = 1_000_000 };
            (thrown.Value1, thrown.Value2, thrown.Value3) = Kept.Thousandths(person.trans.Position + new V3(0, 1.7f, 0));
            SyncCmd.ExecuteOneCmd(new CharBattleCmdList
            {
                PvpId = person.charData.PvpId,
                CmdList = { thrown, new BattleCmdMsg { CmdType = SynCmdType.KeyStateClientFirst, Value1 = GameEnum.KeyInput.Grappling, Value2 = 1 } },
            });
        }
        Assert.InRange(top, 0, 6);
    }

    /// <summary>Whoever leaves a lift or a board may have been thrown far, but not ever farther.</summary>
    [Theory]
    [InlineData(1.5f, true)]
    [InlineData(15, false)]
    public void Nobody_is_thrown_across_the_map(float step, bool believed)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player person = Join(arena, new V3(100, 0, 100));
        person.charData.onMoveCubeFrame = ObjManager.CurrRenderFrameId;
        for (int frame = 1; frame <= 10; frame++)
        {
            arena.Run();
            Tell(person, new V3(100 + frame * step, 0, 100));
        }
        Assert.Equal(believed, person.charData.corrections == 0);
        Assert.Matches(believed ? "^$" : $"^number {person.charData.PvpId}: [0-9]+ steps refused$", string.Concat(SyncServerGameFrame.Instance!.Refusals.Sum()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_runs_up_stairs_and_jumps_is_believed(bool late)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        for (int step = 1; step <= 30; step++)
            Block(ELayer.Terrain, new V3(100 + step * 0.5f, 0, 95), new V3(100.5f + step * 0.5f, step * 0.3f, 105));
        Player person = Join(arena, new V3(100, 0, 100));
        for (int frame = 1, told = 0; frame <= 40; frame++)
        {
            arena.Run();
            while (told < frame && (!late || frame > 20))
                Tell(person, Way(++told));
        }
        Assert.Equal(0, person.charData.corrections);

        static V3 Way(int frame)
        {
            (float along, int jumps) = (0.4f * Math.Min(frame, 30), Math.Max(0, frame - 30));
            return new V3(100 + along, MathF.Floor((along + 0.25f) / 0.5f) * 0.3f + 0.5f * jumps - 0.05f * jumps * jumps, 100);
        }
    }

    /// <summary>On his own device he passed below it.</summary>
    [Fact]
    public void Whoever_a_platform_takes_up_here_alone_is_believed()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player person = Join(arena, new V3(100, 0, 100));
        var platform = new Node("platform") { Position = person.trans.Position };
        person.nodeTrans.SetParent(platform);
        float top = 0;
        for (int frame = 1; frame <= 40; frame++)
        {
            platform.Position += new V3(0, 0.25f, 0);
            arena.Run();
            top = Math.Max(top, person.trans.Position.Y);
            Tell(person, new V3(100, 0, 100));
        }
        Assert.InRange(top, 3, 4.5f);
        Assert.Equal(0, person.charData.corrections);
    }

    /// <summary>He let go of the key right below its top, but here he had climbed over it before that was heard.</summary>
    [Fact]
    public void Whoever_rests_on_a_ladder_from_which_he_falls_here_is_believed()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Block(ELayer.Ladder, new V3(99, 0, 100.6f), new V3(101, 9, 100.8f));
        Player person = Join(arena, new V3(100, 0, 100));
        for (int frame = 1; frame <= 120; frame++)
        {
            arena.Run();
            Tell(person, new V3(100, Math.Min(frame * 0.25f, 8), 100));
        }
        Assert.Equal(0, person.charData.corrections);
    }

    [Theory]
    [InlineData(SynCmdType.LadderState)]
    [InlineData(SynCmdType.WallRunState)]
    [InlineData(SynCmdType.SwimmingState)]
    [InlineData(SynCmdType.Grappling)]
    [InlineData(SynCmdType.SyncSpringJump)]
    public void Nobody_climbs_swims_or_leaps_where_he_is_not_or_where_there_is_nothing(SynCmdType kind)
    {
        const float Top = 6;
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        V3 here = new(100, 0, 100), far = new(130, 0, 100);
        Player player = Join(arena, here);
        float power = new Node("board") { Position = here }.Add<Springboard>().UpPower;
        Node[] holds = [.. new[] { ELayer.Ladder, ELayer.WallRun, ELayer.Water }.Select(layer => Block(layer, new V3(99, 2, 101), new V3(131, Top, 102)))];
        float surface = holds[2].Position.Y;
        Assert.True(Passes(here), "near");
        player.trans.Position = kind is SynCmdType.SyncSpringJump or SynCmdType.SwimmingState ? new V3(300, 0, 100) : here;
        Assert.False(Passes(far), "far");
        if (kind is SynCmdType.Grappling or SynCmdType.SyncSpringJump)
            return;
        player.trans.Position = here;
        Array.ForEach(holds, static hold => hold.Active = false);
        Assert.False(Passes(here), "in the air");

        bool Passes(V3 start)
        {
            var command = new BattleCmdMsg { CmdType = kind };
            var values = new CmdValues(command, reads: false);
            (V3 ahead, float top, float swims) = (new V3(0, 0, 1), Top, surface - 1);
            switch (kind)
            {
                case SynCmdType.SyncSpringJump:
                    values.Next(ref power);
                    break;
                case SynCmdType.SwimmingState:
                    values.Go(1);
                    values.Next(ref swims);
                    values.Next(ref swims);
                    values.Next(ref surface);
                    break;
                case SynCmdType.WallRunState:
                    start += new V3(0, 1.5f, 0);
                    values.Go(1);
                    values.Next(ref ahead);
                    values.Go(6);
                    values.Next(ref start);
                    break;
                default:
                    start += new V3(0, 1.5f, 0.5f);
                    values.Next(ref start);
                    values.Go(4);
                    values.Next(ref top);
                    break;
            }
            var list = new CharBattleCmdList { PvpId = player.charData.PvpId, CmdList = { command } };
            SyncCmd.ExecuteOneCmd(list);
            player.ChangeState(GameEnum.CharState.Char_Idle, null, false);
            return list.CmdList.Count == 1;
        }
    }

    /// <summary>He has taken hold, or is in the water, and lets his device take him on into the air.</summary>
    [Theory]
    [InlineData(ELayer.Ladder)]
    [InlineData(ELayer.Water)]
    public void Nobody_takes_a_ladder_or_the_water_along(ELayer layer)
    {
        const float Top = 6;
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        V3 here = new(100, 0, 100), hold = here + new V3(0, 1.5f, 0.5f);
        Player player = Join(arena, here);
        Node thing = layer == ELayer.Ladder ? Block(layer, new V3(99, 0, 100.6f), new V3(101, Top, 100.8f)) : Block(layer, new V3(90, 1, 90), new V3(110, 1.02f, 110));
        var start = new BattleCmdMsg { CmdType = layer == ELayer.Ladder ? SynCmdType.LadderState : SynCmdType.SwimmingState, ClientFirstIdx = 1 };
        var values = new CmdValues(start, reads: false);
        (float depth, float surface, float top) = (3, thing.Position.Y, Top);
        if (layer == ELayer.Ladder)
        {
            values.Next(ref hold);
            values.Go(4);
            values.Next(ref top);
        }
        else
        {
            values.Next(ref depth);
            values.Go(3);
            values.Next(ref surface);
        }
        SyncCmd.ExecuteOneCmd(new CharBattleCmdList { PvpId = player.charData.PvpId, CmdList = { start } });
        Assert.Contains(player.GetCurStateID(), new[] { GameEnum.CharState.Char_Ladder, GameEnum.CharState.Char_Swimming });
        float highest = 0;
        for (int frame = 1; frame <= 150; frame++)
        {
            arena.Run();
            Tell(player, here + new V3(0, frame * 0.15f, 0));
            highest = Math.Max(highest, player.trans.Position.Y);
        }
        Assert.InRange(highest, 0, Top + 6);
        for (int frame = 1; frame <= 150; frame++)
        {
            arena.Run();
            Tell(player, player.trans.Position + new V3(0.2f, 0, 0));
        }
        Assert.True(player.trans.Position.X < 110 || player.OnGround(player.trans.Position) is not null, $"He has flown to {player.trans.Position}.");
    }

    /// <summary>What the game itself finds is never refused.</summary>
    [Theory]
    [InlineData(ELayer.Ladder, SynCmdType.LadderState)]
    [InlineData(ELayer.Terrain, SynCmdType.WallRunState)]
    [InlineData(ELayer.Water, SynCmdType.SwimmingState)]
    public void Whoever_finds_a_hold_is_believed(ELayer layer, SynCmdType kind)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player own = Join(arena, new V3(100, 0, 100));
        bool isWater = layer == ELayer.Water;
        Block(layer, isWater ? new V3(90, 4, 90) : new V3(90, 0, 102), isWater ? new V3(110, 4.01f, 110) : new V3(110, 9, 103)).Tag = isWater ? "" : TagHelper.Ladder;
        GameSceneManager.Instance!.initSceneBuildQuadTree(0, 0, 1000, 1000);
        ObjManager.setMyPlayer(own);
        own.charData.isCanWallRun = true;
        var said = new List<BattleCmdMsg>();
        Hear<CmdEvt_Char_Ladder>(CharEvent.Char_Ladder);
        Hear<CmdEvt_Char_WallRun>(CharEvent.Char_WallRun);
        Hear<CmdEvt_Char_Swimming>(CharEvent.Char_Swimming);
        own.Push(new V3(0, 0, 1));
        for (int frame = 0; frame < 60 && said.Count == 0; frame++)
        {
            if (frame == 6)
                own.GetCmdPart().On_Jump(1);
            arena.Run();
        }
        Assert.Equal(kind, Assert.Single(said).CmdType);
        Assert.True(Footholds.Allow(said[0], own.trans.Position));

        void Hear<T>(string name) where T : CmdEvtBase => own.GetEvent().addListener<T>(name, e => said.Add(e.creatCmd()!));
    }

    /// <summary>There is a door in it, and where he stands here his feet would find no wall. His hook may still pull him here, and he looks elsewhere.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_runs_up_a_wall_begins_as_on_his_device(bool isPulled)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Block(ELayer.WallRun, new V3(90, 2, 101), new V3(110, 20, 102));
        Player player = Join(arena, new V3(100, 0, 100));
        player.charData.StaminaCur = 1000;
        player.Push(new V3(0, 0, 1));
        if (isPulled)
        {
            player.trans.Euler = new V3(0, 90, 0);
            player.charData.HookPoint = new V3(110, 1, 100);
            player.ActAnyway(nameof(Grappling));
        }
        var start = new BattleCmdMsg { CmdType = SynCmdType.WallRunState, Value4 = 1000 };
        var list = new CharBattleCmdList { PvpId = player.charData.PvpId, CmdList = { start }, Fix = player.charData.corrections };
        (list.PosX, list.PosY, list.PosZ) = (start.SerValue1, start.SerValue2, start.SerValue3) = Kept.Thousandths(new V3(100, 2.1f, 100));
        SyncCmd.ExecuteOneCmd(list);
        arena.Run(5);
        Assert.Equal(GameEnum.CharState.Char_WallRun, player.GetCurStateID());
        Assert.InRange(player.trans.Position.Y, 3, 6);
    }

    [Fact]
    public void Whoever_runs_straight_on_for_long_is_believed()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        V3 start = new(100, 0, 100);
        Player player = Join(arena, start);
        Tell(player, start);
        player.Push(new V3(0, 0, 1));
        arena.Run(150);
        Assert.True(SimMath.Distance(start, player.trans.Position) > 30, $"He is only at {player.trans.Position}.");
        Tell(player, player.trans.Position);
        Assert.Equal(0, player.charData.corrections);
    }

    /// <summary>A device tells nothing while its player runs straight on, and here he may have got stuck meanwhile.</summary>
    [Theory]
    [InlineData(8, true)]
    [InlineData(60, false)]
    public void Whoever_takes_hold_after_a_run_is_where_he_says(float run, bool believed)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        V3 there = new(100 + run, 0, 100);
        Block(ELayer.Ladder, there + new V3(-1, 0, 0.4f), there + new V3(1, 6, 0.5f));
        var list = new CharBattleCmdList { PvpId = player.charData.PvpId, CmdList = { new BattleCmdMsg { CmdType = SynCmdType.LadderState, Value5 = 6000 } } };
        (list.PosX, list.PosY, list.PosZ) = Kept.Thousandths(there);
        (list.CmdList[0].Value1, list.CmdList[0].Value2, list.CmdList[0].Value3) = Kept.Thousandths(there);
        SyncCmd.ExecuteOneCmd(list);
        Assert.Equal(believed, player.GetCurStateID() == GameEnum.CharState.Char_Ladder);
    }

    /// <summary>Who shot whom is said by a device that has everybody where he was some time ago.</summary>
    [Theory]
    [InlineData("a wall", false)]
    [InlineData("a wall, and he was beside it a second ago", true)]
    [InlineData("a wall, and he was beside it two seconds ago", false)]
    [InlineData("a wall, and the bullets go through", true)]
    [InlineData("a low wall", true)]
    [InlineData("a door", true)]
    [InlineData("leaves", true)]
    public void Nobody_is_shot_through(string between, bool counts)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Node wall = Block(ELayer.Stones, new V3(90, 0, 104), new V3(110, between == "a low wall" ? 1.3f : 6, 105));
        wall.Static = between != "a door";
        wall.Get<BoxCollider>()!.Surface = between == "leaves" ? HitMatType.TreeLeaf : HitMatType.Stone;
        Player shooter = Join(arena, new V3(100, 0, 100)), victim = Join(arena, new V3(100, 0, 110), camp: 2);
        shooter.charData.CanPenetrate = between.EndsWith("through");
        Whereabouts whereabouts = SyncServerGameFrame.Instance!.Whereabouts;
        for (int frame = 0; frame < 60; frame++)
        {
            victim.trans.Position = new V3(between.EndsWith("ago") && frame < (between.Contains("two") ? 30 : 45) ? 125 : 100, 0, 110);
            whereabouts.Note(arena.Registry.GetCharOnList());
        }
        Assert.Equal(counts, Hits(shooter, Bullet(Pull(shooter), 10), victim));
    }

    /// <summary>Ten hits are told at once. As many count as he has fired, and one or two that his device may be ahead with.</summary>
    [Theory]
    [InlineData("fires three rounds", 3, 5)]
    [InlineData("fired three rounds a second ago", 0, 2)]
    [InlineData("fired three rounds some time ago", 0, 0)]
    [InlineData("was silent for long, and fired three rounds some time ago", 0, 0)]
    [InlineData("never fires", 0, 0)]
    [InlineData("fires at his mate", 0, 0)]
    [InlineData("fires, and says that he stands near", 0, 0)]
    [InlineData("has only seen the gun lie there", 0, 0)]
    public void Hits_belong_to_what_somebody_has_done(string how, int least, int most)
    {
        using var arena = new Arena();
        arena.LoadData();
        using Peer.Scope _ = arena.Enter();
        Player shooter = Join(arena, new V3(100, 0, 100)), victim = Join(arena, new V3(100, 0, 130), camp: how.EndsWith("mate") ? 1 : 2);
        Gun own = shooter.Arm(), gun = how.EndsWith("there") ? (Gun)ObjManager.Instance.CreatWeaponById(Combat.Range.Condor, -1)! : own;
        own.gunD.CurrentMagzine = 3;
        if (how.StartsWith("was silent"))
        {
            Hear(shooter, ObjManager.CurrRenderFrameId);
            arena.Run(150);
            Hear(shooter, ObjManager.CurrRenderFrameId);
        }
        shooter.GetCmdPart().Do(new BattleCmdMsg { CmdType = SynCmdType.Attack, Value1 = how == "never fires" ? 0 : 1, ClientFirstIdx = 1 });
        arena.Run(10);
        if (how.EndsWith("ago"))
        {
            shooter.GetCmdPart().Do(new BattleCmdMsg { CmdType = SynCmdType.Attack, ClientFirstIdx = 2 });
            arena.Run(how.Contains("second") ? 15 : 60);
        }
        Assert.InRange(Enumerable.Range(0, 10).Count(_ => Hits(shooter, Bullet(gun.getItemPvpId(), how.EndsWith("near") ? 5 : 30), victim)), least, most);
    }

    /// <summary>
    /// In each frame he tells that one more round has left his rifle, which needs more than a second for each. Or he takes the last one back first, as if the
    /// server alone had fired it.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_fires_faster_than_his_gun(bool takesBack)
    {
        using var arena = new Arena();
        arena.LoadData();
        using Peer.Scope _ = arena.Enter();
        Player shooter = Join(arena, new V3(100, 0, 100)), victim = Join(arena, new V3(100, 0, 130), camp: 2);
        Gun gun = shooter.Arm(Combat.Range.Condor);
        gun.gunD.CurrentMagzine = 5;
        int hits = 0;
        for (int frame = 0; frame < 5; frame++)
        {
            arena.Run();
            if (takesBack && gun.RoundsFired > 0)
                Tell(-1);
            Tell(1);
            hits += Hits(shooter, Bullet(gun.getItemPvpId(), 30), victim) ? 1 : 0;
        }
        Assert.Equal(1, hits);

        void Tell(int more) => shooter.GetCmdPart().Do(new BattleCmdMsg
        {
            CmdType = SynCmdType.KeyState, Value1 = GameEnum.KeyInput.SyncBullet, Value2 = gun.gunD.CurrentMagzine - more, Value3 = ObjManager.CurrRenderFrameId,
            Value4 = gun.getItemPvpId(), Value5 = gun.RoundsFired + more,
        });
    }

    /// <summary>His clock stands still as long as his hands rest, and makes up for it when they are busy. After a silence he gets the frames of that, once.</summary>
    [Theory]
    [InlineData(0, 13)]
    [InlineData(150, 28)]
    public void Nobody_saves_up_time_for_his_hands(int silence, int most)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player person = Join(arena, new V3(100, 0, 100));
        int there = Hear(person, ObjManager.CurrRenderFrameId).CurFrame;
        arena.Run(silence);
        List<int> won = [];
        for (int frame = 1; frame <= 160; frame++)
        {
            arena.Run();
            if (frame % 32 == 0)
                there = ObjManager.CurrRenderFrameId;
            int owed = Hear(person, there).Owed;
            if (frame % 32 == 0)
                won.Add(owed);
        }
        Assert.InRange(won[0], 0, silence + 13);
        Assert.All(won[1..], frames => Assert.InRange(frames, 0, most));
    }

    /// <summary>He pulls the trigger of his gun, and tells of blows, too.</summary>
    [Fact]
    public void Nobody_strikes_with_a_gun_in_hand()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player fighter = Join(arena, new V3(100, 0, 100)), victim = Join(arena, new V3(100, 0, 103), camp: 2);
        fighter.Arm();
        fighter.GetCmdPart().Do(new BattleCmdMsg { CmdType = SynCmdType.Attack, Value1 = 1, ClientFirstIdx = 1 });
        Assert.False(Hits(fighter, Blow(GameEnum.ActionLabel.Attack_Sword_01), victim));
    }

    /// <summary>One swing hits everybody near once.</summary>
    [Theory]
    [InlineData(false, 3, 0)]
    [InlineData(true, 3, 1)]
    [InlineData(true, 30, 0)]
    public void Nobody_is_struck_without_a_swing_or_from_afar(bool swings, float far, int most)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player fighter = Join(arena, new V3(100, 0, 100)), victim = Join(arena, new V3(100, 0, 100 + far), camp: 2);
        if (swings)
            fighter.ActAnyway(GameEnum.ActionLabel.Attack_Sword_01);
        Assert.Equal(most, Enumerable.Range(0, 5).Count(_ => Hits(fighter, Blow(GameEnum.ActionLabel.Attack_Sword_01), victim)));
    }

    /// <summary>He looks straight ahead, or has turned by so many degrees. Whoever turns and hits at once is believed.</summary>
    [Theory]
    [InlineData(0, false, true)]
    [InlineData(20, false, true)]
    [InlineData(120, false, false)]
    [InlineData(120, true, true)]
    public void Nobody_is_shot_by_who_looks_elsewhere(int turned, bool turnsBack, bool counts)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = Join(arena, new V3(100, 0, 100)), victim = Join(arena, new V3(100, 0, 120), camp: 2);
        int gun = Pull(shooter);
        shooter.GetCmdPart().Do_KeyState(GameEnum.KeyInput.CameraAngleSync, turned * 1000, 0, 0);
        arena.Run(20);
        if (turnsBack)
            shooter.GetCmdPart().Do_KeyState(GameEnum.KeyInput.CameraAngleSync, 0, 0, 0);
        Assert.Equal(counts, Hits(shooter, Bullet(gun, 20), victim));
    }

    /// <summary>He tells of the head, whatever he looks at: straight ahead, or the ground between the two.</summary>
    [Theory]
    [InlineData(0, GameEnum.HitPos.Head)]
    [InlineData(-20, GameEnum.HitPos.Chest)]
    public void Nobody_hits_a_head_who_looks_at_the_ground(int pitch, GameEnum.HitPos part)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = Join(arena, new V3(100, 0, 100)), victim = Join(arena, new V3(100, 0, 110), camp: 2);
        BattleCmdMsg bullet = Bullet(Pull(shooter), 10);
        shooter.GetCmdPart().Do_KeyState(GameEnum.KeyInput.CameraAngleSync, 0, pitch * 1000, 0);
        arena.Run(20);
        bullet.Value3 = (int)GameEnum.HitPos.Head;
        Assert.True(Hits(shooter, bullet, victim));
        Assert.Equal(part, (GameEnum.HitPos)bullet.Value3);
    }

    /// <summary>He always tells of the last swing, which throws people down.</summary>
    [Theory]
    [InlineData(GameEnum.ActionLabel.Attack_Sword_01, 0)]
    [InlineData(GameEnum.ActionLabel.Attack_Sword_04, 1)]
    public void A_blow_hits_as_the_swing_that_was_made(string made, int falls)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player fighter = Join(arena, new V3(100, 0, 100)), victim = Join(arena, new V3(100, 0, 102), camp: 2);
        fighter.ActAnyway(made);
        int thrown = 0;
        for (int i = 0; i < 3; i++)
        {
            BattleCmdMsg blow = Blow(GameEnum.ActionLabel.Attack_Sword_04);
            int told = blow.Value1;
            thrown += Hits(fighter, blow, victim) && blow.Value1 == told ? 1 : 0;
            arena.Run(7);
        }
        Assert.Equal(falls, thrown);
    }

    /// <summary>On the shooter's device the victim is still where he was, and a hook may have pulled him far since.</summary>
    [Theory]
    [InlineData(15, true)]
    [InlineData(30, false)]
    public void Whoever_is_hit_was_there_of_late(float behind, bool counts)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = Join(arena, new V3(100, 0, 100)), victim = Join(arena, new V3(100, 0, 110), camp: 2);
        SyncServerGameFrame.Instance!.Whereabouts.Note(arena.Registry.GetCharOnList());
        victim.trans.Position = new V3(115, 0, 110);
        SyncServerGameFrame.Instance.Whereabouts.Note(arena.Registry.GetCharOnList());
        Assert.Equal(counts, Hits(shooter, Bullet(Pull(shooter), 20), victim, at: new V3(115 - behind, 1.3f, 110)));
    }

    /// <summary>A grenade bursts where its thrower's device says, unless that is nowhere near.</summary>
    [Theory]
    [InlineData(7, true)]
    [InlineData(20, false)]
    public void Nobody_bursts_a_grenade_far_from_where_it_flew(float off, bool believed)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player thrower = Join(arena, new V3(100, 0, 100));
        Missile grenade = ObjManager.Instance.ObjPool.get<Missile>("missile");
        grenade.JoinOwner(thrower);
        V3 flown = new(120, 1, 100), told = flown + new V3(off, 0, 0);
        grenade.trans.Position = flown;
        var burst = new BattleCmdMsg { CmdType = SynCmdType.GetSyncObjId, Value2 = grenade.SyncID };
        (burst.Value3, burst.Value4, burst.Value5) = Kept.Thousandths(told);
        thrower.GetCmdPart().Do(burst);
        Assert.Equal(believed ? told : flown, grenade.trans.Position);
    }

    /// <summary>He says again and again that it bursts, as it is put away only as the frame ends, or before its fuse has burned.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(20, true)]
    public void A_grenade_bursts_once_and_not_before_its_fuse_is_through(int frames, bool believed)
    {
        const int Frag = 204010001, Damage = 220;
        using var arena = new Arena();
        arena.LoadData();
        using Peer.Scope _ = arena.Enter();
        Player thrower = Join(arena, new V3(100, 0, 100)), victim = Join(arena, new V3(110, 0, 100), camp: 2);
        victim.charData.SetHp(10 * Damage, 10 * Damage);
        var stack = (Grenade)ObjManager.Instance.CreatItemById(Frag, null, -1)!;
        stack.Equip(thrower);
        Missile grenade = stack.curMissile!;
        grenade.Fire(new V3(109, 1, 100), default, 0.05f);
        arena.Run(frames);
        var burst = new BattleCmdMsg { CmdType = SynCmdType.GetSyncObjId, Value2 = grenade.SyncID, Value6 = (int)GameEnum.MissileType.SyncPosBombDead, SerValue1 = 1 };
        (burst.Value3, burst.Value4, burst.Value5) = Kept.Thousandths(grenade.trans.Position);
        for (int i = 0; i < 5; i++)
            thrower.GetCmdPart().Do(burst.Clone());
        arena.Run(2);
        Assert.Equal(believed, victim.charData.HPCur < 10 * Damage);
        arena.Run(60);
        Assert.InRange(10 * Damage - victim.charData.HPCur, 1, Damage);
    }

    /// <summary>He reeled here as he threw it.</summary>
    [Fact]
    public void A_grenade_that_flew_on_its_throwers_device_alone_moves_nothing_of_his_as_it_bursts()
    {
        const int MendField = 103;
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player thrower = Join(arena, new V3(100, 0, 100));
        var field = (Halo)ObjManager.Instance.CreateSpecialObjById(MendField, null, 0, true, false)!;
        field.setOwner(thrower);
        V3 place = field.trans.Position;
        var burst = new BattleCmdMsg { CmdType = SynCmdType.GetSyncObjId, Value2 = field.SyncID + 1, Value6 = (int)GameEnum.MissileType.SyncPosBombDead };
        (burst.Value3, burst.Value4, burst.Value5) = Kept.Thousandths(new V3(120, 1, 100));
        thrower.GetCmdPart().Do(burst);
        Assert.Equal(place, field.trans.Position);
    }

    /// <summary>Again and again he says that it begins, now beside his victim, and that a bolt falls.</summary>
    [Fact]
    public void Nobody_calls_bolts_faster_than_they_fall_or_moves_them_on()
    {
        const int SkyStrike = 105;
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        var area = (CruiseMissile)ObjManager.Instance.CreateSpecialObjById(SkyStrike, null, 0, true, false)!;
        area.setOwner(player);
        V3 aimed = new(110, 0, 100), victim = new(130, 0, 100);
        Say(GameEnum.MissileType.SyncCreatAtkArea, area.SyncID, aimed);
        for (int i = 0; i < 20; i++)
        {
            Say(GameEnum.MissileType.SyncCreatOneBullet, area.SyncID, victim);
            foreach (int bolt in player.syncObjList.Keys.Where(static number => number < 0).ToList())
                Say(GameEnum.MissileType.SyncPosBombDead, bolt, victim);
            Say(GameEnum.MissileType.SyncCreatAtkArea, area.SyncID, victim);
        }
        Assert.InRange(SimMath.Distance(aimed, Assert.Single(player.syncObjList.Values.OfType<OnGroundAreaMissile>()).trans.Position), 0, 0.1f);

        void Say(GameEnum.MissileType what, int number, V3 where)
        {
            var said = new BattleCmdMsg { CmdType = SynCmdType.GetSyncObjId, Value2 = number, Value6 = (int)what, SerValue1 = 1 };
            (said.Value3, said.Value4, said.Value5) = Kept.Thousandths(where);
            player.GetCmdPart().Do(said);
        }
    }

    /// <summary>On the ground it would take him along faster than he runs, and whoever leaves the ship early is first at the best things.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_opens_a_parachute_but_to_leave_the_ship_when_it_lets_him(bool aboard)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        if (aboard)
            player.ChangeState(GameEnum.CharState.Char_AirShip, null, false);
        var key = new BattleCmdMsg { CmdType = SynCmdType.KeyState, Value1 = GameEnum.KeyInput.Parachuting };
        player.GetCmdPart().Do(key);
        arena.Run(2);
        Assert.Equal((0, GameEnum.ActionLabel.Stand), (key.SerValue1, player.charData.currentBaseAction));
    }

    [Theory]
    [InlineData("stands", true)]
    [InlineData("is down", false)]
    [InlineData("is dead", false)]
    [InlineData("waits for the round", false)]
    public void Boards_throw_only_who_can_walk_onto_them(string who, bool isThrown)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        Join(arena, new V3(110, 0, 100));
        float power = new Node("board") { Position = new V3(104, 0, 100) }.Add<Springboard>().UpPower;
        if (who is "is down" or "is dead")
            player.ChangeState(who == "is down" ? GameEnum.CharState.Char_NearDeath : GameEnum.CharState.Char_Dead, null, false);
        player.SetBeginNoBattleCtrl(who == "waits for the round");
        int state = player.GetCurStateID();
        var leap = new BattleCmdMsg { CmdType = SynCmdType.SyncSpringJump, ClientFirstIdx = 1 };
        var values = new CmdValues(leap, reads: false);
        values.Next(ref power);
        SyncCmd.ExecuteOneCmd(new CharBattleCmdList { PvpId = player.charData.PvpId, CmdList = { leap } });
        arena.Run(5);
        Assert.Equal((state, isThrown), (player.GetCurStateID(), player.trans.Position.Y > 3));
    }

    /// <summary>What one client asks for can cost all others something. And whoever didn't number what he says would have hands as quick as he likes.</summary>
    [Theory]
    [InlineData(20, 1, true)]
    [InlineData(20, 0, false)]
    [InlineData(2000, 1, false)]
    public void Nobody_asks_more_than_a_person_can(int requests, int number, bool stays)
    {
        using var battle = new SharedBattle(bots: 0);
        Peer client = battle.Join("Ada").Program.Peer;
        battle.RunUntil(static () => BattleManager.Instance!.BattlePhase == BattlePhase.Battle);
        using (client.Enter())
        {
            for (int i = 0; i < requests; i++)
                ClientMgr.Instance!.SendToServer(new CameraTargetChange());
        }
        battle.Run(0.3);
        using (client.Enter())
            ClientMgr.Instance!.SendToServer(new CharBattleCmdList { SendId = number, CurFrame = 1 });
        battle.Run(0.3);
        Assert.Equal(stays, !battle.Server.Problems.Any(static line => line.Contains("what no client would")));
    }

    static BattleCmdMsg Bullet(int gun, int metres) => new() { CmdType = SynCmdType.BulletHit, Value1 = gun, Value2 = metres };
    static BattleCmdMsg Blow(string swing) => new() { CmdType = SynCmdType.SkillHit, Value1 = ActionManager.instance.getActionID(swing) };

    /// <summary>Somebody's device tells that this has hit another; whether it counts.</summary>
    static bool Hits(Player who, BattleCmdMsg what, Player victim, V3? at = null)
    {
        what.Value4 = victim.charData.PvpId;
        (what.Value5, what.Value6, what.SerValue1) = Kept.Thousandths(at ?? victim.Chest());
        who.GetCmdPart().Do(what);
        return what.Value4 != 0;
    }

    /// <summary>Somebody fires, which the server has heard.</summary>
    static int Pull(Player shooter)
    {
        SyncServerGameFrame.Instance!.Claims.Pull(shooter);
        return shooter.Arm().getItemPvpId();
    }

    static Player Join(Arena arena, V3 at, int camp = 1)
    {
        Player person = arena.Join(at, camp);
        person.charData.Is_AI = false;
        arena.Run(2);
        return person;
    }

    static void Tell(Player person, V3 place)
    {
        (int x, int y, int z) = Kept.Thousandths(place);
        SyncCmd.ExecuteOneCmd(new CharBattleCmdList { PvpId = person.charData.PvpId, PosX = x, PosY = y, PosZ = z, Fix = person.charData.corrections });
    }

    /// <summary>His device says when it is there, and nothing else.</summary>
    static CharBattleCmdList Hear(Player person, int frame)
    {
        var list = new CharBattleCmdList { PvpId = person.charData.PvpId, SendId = 1, CurFrame = frame };
        SyncCmd.ExecuteOneCmd(list);
        return list;
    }

    static Node Block(ELayer layer, V3 min, V3 max)
    {
        var node = new Node("block") { Layer = (int)layer, Position = (min + max) / 2 };
        node.Add<BoxCollider>().Size = max - min;
        return node;
    }
}
