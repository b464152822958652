using LastCamp.Game.Bots;
using LastCamp.Game.Tests.Combat;

namespace LastCamp.Game.Tests.Bots;

public sealed class SenseAndCheckTests
{
    const string Idle = """{"root":{"Wait":{"seconds":99}}}""";

    [Fact]
    public void A_bot_hears_the_nearest_living_enemy_who_moves()
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        Player far = stage.Enemy(0, 15), near = stage.Enemy(0, 6), still = stage.Enemy(0, 3), dead = stage.Enemy(0, 2);
        still.charData.isMoving = still.charData.isInBattle = false;
        dead.isDead = true;
        Assert.Equal(TaskResult.Success, stage.Ask("\"CanHearTargetChk_AI\""));
        Assert.Same(near, stage.Bot.FocusTarget);
        near.isDead = far.isDead = true;
        Assert.Equal(TaskResult.Failure, stage.Ask("\"CanHearTargetChk_AI\""));
    }

    /// <summary>Where the enemy stands, the bot looking along z, whether its gun touches a wall, and whether it helps a mate up; it feels who is within 5 m, then 12.</summary>
    [Theory]
    [InlineData(0, 12, false, false, TaskResult.Success)]
    [InlineData(0, 12, true, false, TaskResult.Failure)]
    [InlineData(0, -12, false, false, TaskResult.Failure)]
    [InlineData(0, -3, false, false, TaskResult.Success)]
    [InlineData(3, 0, true, false, TaskResult.Success)]
    [InlineData(0, -8, false, false, TaskResult.Failure)]
    [InlineData(0, -8, false, true, TaskResult.Success)]
    public void Nobody_can_stand_beside_an_armed_bot_unnoticed(float x, float z, bool atWall, bool helps, TaskResult expected)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        stage.Bot.Arm();
        stage.Bot.weaponSystem.setVBlockedAim(atWall);
        stage.Bot.RescuePvpId = helps ? 7 : 0;
        stage.Enemy(x, z);
        stage.Arena.Run();
        Assert.Equal(expected, stage.Ask("\"CanSeeWpDicNearTargetChk_AI\""));
    }

    /// <summary>Only whoever stands there hides his mate.</summary>
    [Theory]
    [InlineData(GameEnum.CharDeadState.NearDead, true)]
    [InlineData(GameEnum.CharDeadState.Live, false)]
    public void Nobody_can_hide_behind_somebody_who_lies(GameEnum.CharDeadState state, bool isNoticed)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        Player between = stage.Enemy(0.6f, 2), behind = stage.Enemy(0, 4);
        between.charData.serverDead = state;
        between.CC.Radius = 0.8f;
        stage.Arena.Run();
        stage.Ask("\"AtHand\"");
        Assert.Equal(isNoticed, stage.Bot.FocusTarget == behind);
    }

    [Theory]
    [InlineData(15, true)]
    [InlineData(25, false)]
    public void A_bot_turns_to_whoever_hurts_it_unless_he_is_far_away(float far, bool turns)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        Player near = stage.Enemy(-3, 10), attacker = stage.Enemy(3, far);
        stage.Bot.charData.HurtDic[attacker.charData.PvpId] = 20;
        stage.Arena.Run();
        stage.Ask("""{"CanSeeTargetChk_AI":{"Radius":60}}""");
        Assert.Same(turns ? attacker : near, stage.Bot.FocusTarget);
    }

    /// <summary>How far away the enemy is, and how far the bot walks towards him at least.</summary>
    [Theory]
    [InlineData(60, 0)]
    [InlineData(20, -2)]
    public void Whoever_fights_from_afar_comes_nearer(float far, float least)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        NavMesh.Add(NavBaker.Bake(), default, Q.Identity);
        stage.Bot.FocusTarget = stage.Enemy(0, far);
        stage.Bot.charData.aIState = GameEnum.AIState.Attack;
        float[] steps = [.. Enumerable.Range(0, 20).Select(_ =>
        {
            stage.Ask("\"RandomMoveRange_AI\"");
            return stage.Bot.charData.targetPosList[^1].Z - stage.Bot.trans.Position.Z;
        })];
        Assert.InRange(steps.Min(), least, least < 0 ? -0.3f : 1.5f);
    }

    /// <summary>How far behind the bot an enemy stands, and what the bot still has in its first and second gun.</summary>
    [Theory]
    [InlineData(2, 0, null, true)]
    [InlineData(8, 0, null, false)]
    [InlineData(2, 10, null, false)]
    [InlineData(2, 0, 10, false)]
    [InlineData(2, 0, 0, true)]
    public void Who_has_no_round_left_strikes_whoever_stands_beside_him(float away, int rounds, int? others, bool strikes)
    {
        using var stage = new BotStage("""{"root":[["UnreadyChk","AtHand"],"Brawl"]}""");
        using Peer.Scope _ = stage.Enter();
        stage.Bot.Arm().gunD.CurrentMagzine = rounds;
        if (others is { } left)
            stage.Bot.Arm(slot: 2).gunD.CurrentMagzine = left;
        stage.Bot.weaponSystem.UseActivePos = 1;
        stage.Enemy(0, -away);
        stage.Arena.Run();
        stage.Think(2);
        Assert.Equal(strikes, stage.Mind.Doing == "Brawl");
    }

    /// <summary>His rival has run upstairs, or round a corner.</summary>
    [Theory]
    [InlineData(0, false, TaskResult.Running)]
    [InlineData(3, false, TaskResult.Failure)]
    [InlineData(0, true, TaskResult.Failure)]
    public void Nobody_goes_on_striking_at_a_ceiling_or_a_wall(float up, bool hasWall, TaskResult expected)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        stage.Bot.FocusTarget = stage.Enemy(0, 1.5f);
        stage.Arena.Run();
        stage.Bot.FocusTarget.trans.Position += new V3(0, up, 0);
        if (hasWall)
            new Node("wall") { Layer = (int)ELayer.Terrain, Position = stage.Bot.trans.Position + new V3(0, 1, 0.75f) }.Add<BoxCollider>().Size = new V3(4, 3, 0.1f);
        Assert.Equal(expected, stage.Ask("\"Brawl\""));
    }

    /// <summary>A strike or a hit can swallow the command that begins a way.</summary>
    [Fact]
    public void Whoever_was_kept_from_setting_off_does_not_wait_for_ever()
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        NavMesh.Add(NavBaker.Bake(), default, Q.Identity);
        BotTask walk = stage.Make("""{"RandomMoveRange_AI":{"Range":12,"minRange":4}}""");
        TaskResult result = walk.Tick();
        Assert.NotEmpty(stage.Bot.charData.targetPosList);
        for (int i = 0; i < 100 && result == TaskResult.Running; i++)
        {
            stage.Bot.charData.isMoving = false;
            result = walk.Tick();
        }
        Assert.Equal(TaskResult.Success, result);
    }

    /// <summary>A mate stands in the bot; a person aims past it, and past the place where he himself stands.</summary>
    [Theory]
    [InlineData(0.5f, 0, 90, true)]
    [InlineData(0.5f, -8, 0, false)]
    public void Nobody_wanders_into_a_mate_or_before_his_gun(float x, float z, float looks, bool isBot)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        NavMesh.Add(NavBaker.Bake(), default, Q.Identity);
        Player mate = stage.Arena.Join(stage.Bot.trans.Position + new V3(x, 0, z), stage.Bot.charData.camp);
        mate.charData.Is_AI = isBot;
        mate.cameraCtrl.Node.Rotation = SimMath.Euler(0, looks, 0);
        for (int i = 0; i < 20; i++)
        {
            stage.Ask("\"RandomMoveRange_AI\"");
            Assert.InRange(stage.Bot.charData.targetPosList[^1].X - stage.Bot.trans.Position.X, -9, 0.1f);
        }
    }

    /// <summary>Both run the same way from the same spot. Once there is room between them, nobody dawdles.</summary>
    [Fact]
    public void Whoever_runs_in_a_mate_lets_him_go_ahead()
    {
        var arena = new Arena();
        Player mate = arena.Join(new V3(500, 0, 500));
        using var stage = new BotStage("""{"root":{"With":[{"Wait":{"seconds":99}},"KeepStep"]}}""", arena: arena);
        using Peer.Scope _ = stage.Enter();
        foreach (Player runner in (Player[])[mate, stage.Bot])
            runner.MoveToTargetPoint(new V3(500, 0, 600), true, false, false, false);
        for (int i = 0; i < 60; i++)
        {
            stage.Think();
            arena.Run();
        }
        Assert.InRange(SimMath.Distance(mate.trans.Position, stage.Bot.trans.Position), 1.5f, 3);
        Assert.Equal((true, true), (mate.charData.isDashing, stage.Bot.charData.isDashing));
    }

    /// <summary>Whoever lies at a bot's feet is fair game, unless a mate of his shoots back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Mates_who_shoot_back_draw_a_rival_off_the_downed(bool shootsBack)
    {
        using var stage = new BotStage("""{"root":{"Attack_AI":{"atkRayTestTime":0.1,"noTargetTime":0.3}}}""");
        using Peer.Scope _ = stage.Enter();
        stage.Bot.Arm();
        Player downed = stage.Enemy(0, 8), mate = stage.Enemy(10, 20);
        downed.charData.SetHp(100000, 100000);
        downed.charData.serverDead = GameEnum.CharDeadState.NearDead;
        stage.Bot.FocusTarget = downed;
        if (shootsBack)
            stage.Bot.charData.HurtDic[mate.charData.PvpId] = 10;
        bool ends = false;
        for (int i = 0; i < 20; i++)
        {
            stage.Think();
            stage.Arena.Run();
            ends |= stage.Mind.Doing.Length == 0;
        }
        Assert.Equal(shootsBack, ends);
    }

    /// <summary>Near an enemy bursts are long, far from him short; without a limit the trigger is held until the magazine is empty.</summary>
    [Theory]
    [InlineData(12, 4, 5, 14)]
    [InlineData(12, 24, 3, 6)]
    [InlineData(0, 24, 25, 99)]
    public void A_bot_fires_in_bursts(int burst, float away, int shortest, int longest)
    {
        using var stage = new BotStage("""{"variables":{"Burst":0},"root":{"Attack_AI":{"atkRayTestTime":0.1}}}""".Replace(":0}", $":{burst}}}", StringComparison.Ordinal));
        using Peer.Scope _ = stage.Enter();
        stage.Bot.Arm();
        Player enemy = stage.Enemy(0, away);
        enemy.charData.SetHp(100000, 100000);
        stage.Bot.FocusTarget = enemy;
        List<int> bursts = [0];
        for (int i = 0, rounds = 0; i < 150; i++)
        {
            stage.Think();
            stage.Arena.Run();
            int left = stage.Bot.weaponSystem.getActiveGun()!.gunD.CurrentMagzine;
            bursts[^1] += Math.Max(0, rounds - left);
            rounds = left;
            if (!stage.Bot.charData.Btn_Fire && bursts[^1] > 0)
                bursts.Add(0);
        }
        Assert.InRange(bursts[0], shortest, longest);
        Assert.All(bursts, b => Assert.InRange(b, 0, longest));
    }

    /// <summary>Whoever runs round a bot at arm's length is no safer than from afar.</summary>
    [Fact]
    public void A_bot_keeps_up_with_somebody_who_runs_round_it()
    {
        using var stage = new BotStage("""{"root":{"Attack_AI":{"atkRayTestTime":0.1}}}""");
        using Peer.Scope _ = stage.Enter();
        stage.Bot.Arm();
        Player enemy = stage.Enemy(0, 2.5f);
        enemy.charData.SetHp(100000, 100000);
        stage.Bot.FocusTarget = enemy;
        float behind = 0;
        for (int i = 0; i < 90; i++)
        {
            (float x, float z) = MathF.SinCos(i * 0.1f);
            V3 way = new V3(x, 0, z) * 2.5f;
            enemy.nodeTrans.Position = stage.Bot.nodeTrans.Position + way;
            stage.Think();
            stage.Arena.Run();
            Node eye = stage.Bot.cameraCtrl.Node;
            behind = SimMath.Angle(eye.Forward, enemy.RuleBone(HumanBone.UpperChest) - eye.Position);
        }
        Assert.InRange(behind, 0, 30);
    }

    /// <summary>A ninth of the hits is a third of the shots, of which a third hit.</summary>
    [Fact]
    public void A_bot_that_should_rarely_hit_somebody_rarely_fires_at_him()
    {
        Assert.InRange(Fired(1f / 9) / (float)Fired(1), 0.2f, 0.45f);

        static int Fired(float hitRate)
        {
            using var stage = new BotStage("""{"variables":{"Burst":12},"root":{"Attack_AI":{"atkRayTestTime":0.1}}}""");
            using Peer.Scope _ = stage.Enter();
            ExcelData.AILevel[stage.Bot.charData.AI_Level].Atk_HitRate = hitRate;
            Player person = stage.Enemy(0, 24);
            person.charData.SetHp(100000, 100000);
            BattleData.Instance.AddPlayer("person", person.charData.PvpId, person.charData.camp, "", false, 0, 0, 0, 0, 0);
            stage.Bot.FocusTarget = person;
            Gun gun = stage.Bot.Arm();
            gun.gunD.CurrentMagzine = 1000;
            for (int i = 0; i < 300; i++)
            {
                stage.Think();
                stage.Arena.Run();
            }
            return 1000 - gun.gunD.CurrentMagzine;
        }
    }

    /// <summary>The bot's level, whether the enemy has a gun, whether he has hurt the bot, and how many seconds ago he landed.</summary>
    [Theory]
    [InlineData(1, false, false, 60, TaskResult.Failure)]
    [InlineData(3, false, false, 60, TaskResult.Success)]
    [InlineData(1, true, false, 60, TaskResult.Success)]
    [InlineData(1, true, false, 10, TaskResult.Failure)]
    [InlineData(3, true, false, 10, TaskResult.Failure)]
    [InlineData(1, true, true, 10, TaskResult.Success)]
    [InlineData(1, false, true, 60, TaskResult.Success)]
    public void Bots_leave_those_in_peace_who_have_just_landed_and_on_Easy_also_who_look_for_a_gun(int level, bool isArmed, bool hasStruck, int landed, TaskResult expected)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        GameSettings.Instance.modeType = GameEnum.BattleModeType.BattleRoyale;
        stage.Bot.charData.AI_Level = level;
        Player enemy = stage.Enemy(0, 12);
        enemy.charData.inBattleStateFrame = ObjManager.CurrRenderFrameId - landed * GameSettings.Instance.FixFrameRate;
        if (isArmed)
            enemy.Arm();
        if (hasStruck)
            stage.Bot.charData.HurtDic[enemy.charData.PvpId] = 10;
        Assert.Equal(expected, stage.Ask("\"CanHearTargetChk_AI\""));
    }

    [Theory]
    [InlineData("""{"LowHpChk_AI":{"lowHP":50}}""", 50, TaskResult.Success)]
    [InlineData("""{"LowHpChk_AI":{"lowHP":50}}""", 51, TaskResult.Running)]
    [InlineData("""{"LowHpChk_AI":{"lowHP":50,"onceReturn":"Failure"}}""", 51, TaskResult.Failure)]
    [InlineData("\"NoMaxHpChk_AI\"", 100, TaskResult.Failure)]
    [InlineData("\"NoMaxHpChk_AI\"", 99, TaskResult.Success)]
    public void Checks_answer_with_what_the_tree_asks_for(string task, int points, TaskResult expected)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        stage.Bot.charData.SetHp(points, 100);
        Assert.Equal(expected, stage.Ask(task));
    }

    /// <summary>How far away the enemy is, whether he has a gun, and whether he has hurt the bot.</summary>
    [Theory]
    [InlineData(8, false, false, TaskResult.Success)]
    [InlineData(8, true, false, TaskResult.Failure)]
    [InlineData(2, true, false, TaskResult.Failure)]
    [InlineData(2, true, true, TaskResult.Success)]
    [InlineData(8, true, true, TaskResult.Failure)]
    public void Nobody_runs_with_a_blade_at_a_gun_that_leaves_him_in_peace(float far, bool isArmed, bool hasHurt, TaskResult expected)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        Player enemy = stage.Enemy(0, far);
        stage.Bot.FocusTarget = enemy;
        if (isArmed)
            enemy.Arm();
        if (hasHurt)
            stage.Bot.charData.HurtDic[enemy.charData.PvpId] = 10;
        Assert.Equal(expected, stage.Ask("\"FocusTargetToStrikeChk\""));
    }

    [Fact]
    public void The_nearest_bot_that_a_calm_player_does_not_see_is_sent_to_him()
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        Player calm = stage.Enemy(0, 300), near = Patrols(0, 150), seen = Patrols(0, 420);
        stage.Bot.charData.aIState = GameEnum.AIState.Patrol;
        (calm.cameraCtrl.Node.Position, calm.cameraCtrl.Node.Rotation) = (calm.trans.Position, Q.Identity);
        Assert.Same(near, calm.getOnSeekPlayerAI());
        calm.cameraCtrl.Node.Rotation = SimMath.Euler(0, 180, 0);
        Assert.Same(seen, calm.getOnSeekPlayerAI());

        Player Patrols(float x, float z)
        {
            Player bot = stage.Arena.Join(new V3(500 + x, 0, 500 + z), camp: 3);
            bot.charData.Is_AI = true;
            bot.charData.aIState = GameEnum.AIState.Patrol;
            return bot;
        }
    }

    [Fact]
    public void No_bot_is_put_elsewhere_before_the_eyes_of_a_fallen_player()
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        Player waiting = stage.Enemy(0, 300);
        stage.Bot.charData.aIState = GameEnum.AIState.Patrol;
        PlayerBattleInfo fallen = BattleData.Instance.AddPlayer("fallen", 3, 3, "Fallen", false, 0, 0, 0, 0, 0);
        Assert.Same(stage.Bot, waiting.getOnSeekPlayerAI());
        fallen.CameraTargetPvpId = stage.Bot.charData.PvpId;
        Assert.Null(waiting.getOnSeekPlayerAI());
        fallen.ConnectionStatus = PlayerConnectionStatus.Disconnected;
        Assert.Same(stage.Bot, waiting.getOnSeekPlayerAI());
    }

    [Fact]
    public void A_visitor_who_had_to_fight_on_his_way_goes_on()
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        Player calm = stage.Enemy(0, 100), other = stage.Enemy(10, 20);
        stage.Bot.FocusTarget = other;
        Assert.Equal(TaskResult.Failure, stage.Ask("\"VisitsChk\""));
        calm.aiPlayerSeekToAtkMe = stage.Bot;
        Assert.Equal(TaskResult.Success, stage.Ask("\"VisitsChk\""));
        Assert.Same(calm, stage.Bot.FocusTarget);
    }

    /// <summary>A body is used again: who was sent may come back as a mate.</summary>
    [Theory]
    [InlineData("down")]
    [InlineData("lost")]
    [InlineData("somebody else")]
    public void A_calm_player_waits_for_no_visitor_who_is(string what)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        Player calm = stage.Enemy(0, 100), sent = stage.Bot;
        // On his way he has to see to his wounds.
        (sent.FocusTarget, sent.charData.aIState) = (calm, GameEnum.AIState.Patrol);
        calm.aiPlayerSeekToAtkMe = sent;
        calm.charData.inBattleStateFrame = -10_000;
        calm.checkNoBattleInTime();
        Assert.Same(sent, calm.aiPlayerSeekToAtkMe);
        // He has seen a mate of the calm player behind a window, and sees him no more.
        sent.FocusTarget = null;
        calm.checkNoBattleInTime();
        Assert.Same(sent, calm.aiPlayerSeekToAtkMe);
        if (what == "down")
        {
            sent.charData.serverDead = GameEnum.CharDeadState.NearDead;
        }
        else if (what == "lost")
        {
            calm.charData.lastAISeekPlayerFrame = -10_000;
        }
        else
        {
            sent.recycleSelfImm();
            Assert.Same(sent, stage.Arena.Join(new V3(500, 0, 500), camp: 2));
        }
        calm.checkNoBattleInTime();
        Assert.Null(calm.aiPlayerSeekToAtkMe);
    }

    [Fact]
    public void Whose_visitor_was_beaten_on_his_way_soon_gets_another()
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        Player calm = stage.Enemy(0, 100), next = stage.Arena.Join(new V3(500, 0, 650), camp: 3);
        next.charData.Is_AI = true;
        next.Arm();
        (calm.aiPlayerSeekToAtkMe, stage.Bot.charData.serverDead) = (stage.Bot, GameEnum.CharDeadState.NearDead);
        (calm.charData.isBreathingRecover, calm.charData.inBattleStateFrame) = (true, -10_000);
        calm.checkNoBattleInTime();
        Assert.Null(calm.aiPlayerSeekToAtkMe);
        stage.Arena.Run(75);
        calm.checkNoBattleInTime();
        Assert.Same(next, calm.aiPlayerSeekToAtkMe);
    }

    /// <summary>He would walk into him and stand there until the first ring is announced.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_looks_for_a_gun_gets_no_visitor_that_leaves_him_in_peace(bool isArmed)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        GameSettings.Instance.modeType = GameEnum.BattleModeType.BattleRoyale;
        stage.Bot.charData.AI_Level = 1;
        stage.Bot.Arm();
        Player calm = stage.Enemy(0, 100);
        if (isArmed)
            calm.Arm();
        (calm.charData.isBreathingRecover, calm.charData.inBattleStateFrame, calm.charData.lastAISeekPlayerFrame) = (true, -10_000, -10_000);
        calm.checkNoBattleInTime();
        Assert.Equal(isArmed, calm.aiPlayerSeekToAtkMe == stage.Bot);
    }

    [Theory]
    [InlineData("WaitForReborn", TaskResult.Success, GameEnum.AIState.WaitForReborn)]
    [InlineData("Patrol", TaskResult.Failure, GameEnum.AIState.Attack)]
    public void The_dead_change_to_no_state_but_that_of_waiting(string state, TaskResult expected, GameEnum.AIState then)
    {
        using var stage = new BotStage(Idle);
        using Peer.Scope _ = stage.Enter();
        stage.Bot.charData.aIState = GameEnum.AIState.Attack;
        stage.Bot.isDead = true;
        Assert.Equal(expected, stage.Ask($$$"""{"ChangeState_AI":{"State":"{{{state}}}"}}"""));
        Assert.Equal(then, stage.Bot.charData.aIState);
    }

    [Fact]
    public void Being_shot_counts_only_out_of_a_fight_and_names_the_enemy()
    {
        using var stage = new BotStage("""{"variables":{"hurt":0},"root":["NormalStateBeHurtChk_AI",{"Remember":{"variable":"hurt"}},{"Wait":{"seconds":99}}]}""");
        using Peer.Scope _ = stage.Enter();
        Player enemy = stage.Enemy(0, 30);
        stage.Bot.charData.aIState = GameEnum.AIState.Attack;
        Hurt(enemy.charData.PvpId);
        stage.Bot.charData.aIState = GameEnum.AIState.Patrol;
        Hurt(0);
        Assert.Equal(0, stage.Mind.Variables[0]);
        Hurt(enemy.charData.PvpId);
        Assert.Equal(1, stage.Mind.Variables[0]);
        Assert.Same(enemy, stage.Bot.FocusTarget);
        // His own grenade. He would look for himself from now on.
        Hurt(stage.Bot.charData.PvpId);
        Assert.Same(enemy, stage.Bot.FocusTarget);

        void Hurt(int attacker)
        {
            stage.Bot.GetEvent().send(SystemEvent.CHARACTER_ON_HURT, attacker);
            stage.Think();
        }
    }
}
