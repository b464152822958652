using System.Text;
using LastCamp.Game.Bots;
using LastCamp.Game.Tests.Combat;

namespace LastCamp.Game.Tests.Battle;

/// <summary>Three squads of two in the fight of a battle royale: camps 1, 3 and 4, with the players 11, 12, 31, 32, 41 and 42.</summary>
public sealed class RoyaleTests : IDisposable
{
    const int Island = 1, Mode = 10001;

    readonly Arena arena = new(GameEnum.BattleModeType.BattleRoyale);
    readonly BattleLogic_BattleRoyale rules = new();

    public RoyaleTests()
    {
        using Peer.Scope _ = arena.Enter();
        (BattleData.Instance.SceneID, BattleData.Instance.ModeID) = (Island, Mode);
        arena.Registry.Node.Add<PoisonCircleManager>();
        arena.Registry.Node.Add<ParachutingManager>();
        rules.Init();
        foreach (int pvpId in (ReadOnlySpan<int>)[11, 12, 31, 32, 41, 42])
        {
            int camp = pvpId / 10;
            PlayerBattleInfo player = BattleData.Instance.AddPlayer($"p{pvpId}", camp, camp, "", false, 101010000, 0, 0, 0, 0);
            player.PvpId = pvpId;
            player.Status = PlayerBattleStatus.Entered;
            arena.Join(new V3(500 + pvpId, 0, 500), camp, id: pvpId);
        }
        rules.ChangeState(BattlePhase.Battle, null, true);
        rules.Phase = BattlePhase.Battle;
    }

    BattleRoyaleBattlingState Fight => (BattleRoyaleBattlingState)rules.GetCurState()!;

    public void Dispose()
    {
        using (arena.Enter())
            rules.Release();
        arena.Dispose();
    }

    /// <summary>Coins of the fallen, of his mate and of an enemy, and who pays; then whether he returns, and the coins left. A first return costs 50.</summary>
    [Theory]
    [InlineData(70, 0, 0, 0, true, 20, 0)]
    [InlineData(30, 500, 0, 0, false, 30, 500)]
    [InlineData(30, 40, 0, 12, true, 0, 20)]
    [InlineData(80, 90, 0, 12, true, 30, 90)]
    [InlineData(30, 10, 0, 12, false, 30, 10)]
    [InlineData(0, 0, 500, 31, false, 0, 0)]
    public void A_return_is_paid_by_the_fallen_and_a_mate_for_the_rest(int own, int mates, int enemys, int helper, bool returns, int ownLeft, int matesLeft)
    {
        using Peer.Scope _ = arena.Enter();
        Fall(11, 31);
        (Info(11).battleCoinCount, Info(12).battleCoinCount, Info(31).battleCoinCount) = (own, mates, enemys);
        Assert.Equal(returns, Fight.SelectRevengeAndAddRevive(11, helper));
        Assert.Equal((ownLeft, matesLeft, enemys), (Info(11).battleCoinCount, Info(12).battleCoinCount, Info(31).battleCoinCount));
        Assert.Equal(returns, Fight.ReviveListContains(11));
        Assert.False(Fight.SelectRevengeAndAddRevive(11, helper) && returns);
    }

    /// <summary>Of what one kill brings, whoever falls himself leaves a share in his box.</summary>
    [Theory]
    [InlineData(11)]
    [InlineData(12)]
    public void One_kill_pays_the_first_return_of_the_killer_or_his_mate(int fallen)
    {
        const int ShareRow = 45;
        using Peer.Scope _ = arena.Enter();
        Fall(41, 11);
        Fall(fallen, 31);
        if (fallen == 11)
            Info(11).battleCoinCount -= (int)MathF.Ceiling(Info(11).battleCoinCount * ExcelData.BattleConfig.Find(ShareRow)!.Para[0] / 100);
        Assert.True(Fight.SelectRevengeAndAddRevive(fallen, 11));
    }

    /// <summary>
    /// A mate comes along, and takes only what lies near the person; whoever isn't armed may go farther for a gun. Bots among themselves leave each
    /// other more room, and look for guns wherever they lie.
    /// </summary>
    [Theory]
    [InlineData(true, true, 25, false)]
    [InlineData(true, true, 40, true)]
    [InlineData(true, false, 40, false)]
    [InlineData(true, false, 70, true)]
    [InlineData(false, true, 40, false)]
    [InlineData(false, false, 70, false)]
    public void The_mates_of_a_person_stay_with_him(bool hasPerson, bool isArmed, float away, bool comes)
    {
        using Peer.Scope _ = arena.Enter();
        Info(12).IsAI = true;
        Info(11).IsAI = !hasPerson;
        Player leader = arena.Registry.GetCharacterByPvpId(11)!, mate = arena.Registry.GetCharacterByPvpId(12)!;
        mate.trans.Position = mate.charData.AFC_Pos = leader.trans.Position + new V3(away, 0, 0);
        if (isArmed)
            mate.Arm();
        Assert.Equal(comes, Says(mate, "\"FarFromSquadChk\""));
        Assert.Equal(!comes, Checks.IsWithSquad(mate, mate.trans.Position));
        if (comes)
            Assert.InRange(SimMath.Distance(mate.charData.AFC_Pos, leader.trans.Position), 0, 6);
        // Whoever has nothing else to do goes with him sooner.
        Assert.Equal(hasPerson, Says(mate, "\"LeftBehindChk\""));
    }

    /// <summary>How far a mate is, and how far from the person something lies that he goes for; 0 for one who has turned back already.</summary>
    [Theory]
    [InlineData(25, 0, true)]
    [InlineData(10, 0, false)]
    [InlineData(40, 20, false)]
    [InlineData(40, 35, true)]
    [InlineData(70, 20, true)]
    public void A_mate_comes_near_before_he_leaves_again_and_may_go_round_a_house_for_a_find(float away, int find, bool comes)
    {
        using Peer.Scope _ = arena.Enter();
        Info(12).IsAI = true;
        Player leader = arena.Registry.GetCharacterByPvpId(11)!, mate = arena.Registry.GetCharacterByPvpId(12)!;
        mate.Arm();
        mate.trans.Position = leader.trans.Position + new V3(away, 0, 0);
        (mate.charData.AFC_Pos, mate.charData.currentItemPointID) = (leader.trans.Position + new V3(0, 0, find), find);
        Assert.Equal(comes, Says(mate, "\"FarFromSquadChk\""));
    }

    /// <summary>Whom the bot follows, and whether he is in the next ring already.</summary>
    [Theory]
    [InlineData(true, false, false)]
    [InlineData(true, true, true)]
    [InlineData(false, false, true)]
    public void A_mate_leaves_for_the_ring_with_the_person_he_plays_with(bool hasPerson, bool isThere, bool leaves)
    {
        using Peer.Scope _ = arena.Enter();
        Info(12).IsAI = true;
        Player leader = arena.Registry.GetCharacterByPvpId(11)!, mate = arena.Registry.GetCharacterByPvpId(12)!;
        Info(11).IsAI = leader.charData.Is_AI = !hasPerson;
        PoisonCircle zone = PoisonCircleManager.Instance!.FirstCircle ?? PoisonCircleManager.Instance.CreateCircle(Island, 1)!;
        while (zone.Status == PoisonCircleStatus.None)
            arena.Run(15);
        mate.trans.Position = zone.InnerCenter + new V3(zone.InnerRadius + 50, 0, 0);
        leader.trans.Position = isThere ? zone.InnerCenter : mate.trans.Position;
        Assert.Equal(leaves, Says(mate, """{"FindNextCirclePos":{"hurry":999}}"""));
        if (isThere)
            Assert.InRange(SimMath.Distance(mate.charData.AFC_Pos, leader.trans.Position), 0, 6);
    }

    /// <summary>Whomever the person fights, the mate finds him without looking for him, but nobody else behind his own back.</summary>
    [Theory]
    [InlineData("has hurt the person", true)]
    [InlineData("is shot at", true)]
    [InlineData("stands there", false)]
    public void The_mates_of_a_person_fight_whom_he_fights(string rival, bool helps)
    {
        using Peer.Scope _ = arena.Enter();
        Info(12).IsAI = true;
        Player leader = arena.Registry.GetCharacterByPvpId(11)!, mate = arena.Registry.GetCharacterByPvpId(12)!, enemy = arena.Registry.GetCharacterByPvpId(31)!;
        enemy.trans.Position = leader.trans.Position + new V3(0, 0, 20);
        mate.Arm();
        enemy.Arm();
        enemy.charData.isInBattle = true;
        if (rival == "has hurt the person")
            (leader.charData.isInBattle, leader.charData.HurtDic[31]) = (true, 20);
        mate.cameraCtrl.setForward(new V3(0, 0, -1));
        leader.cameraCtrl.setPosition(leader.RuleBone(HumanBone.Head));
        leader.cameraCtrl.setForward(new V3(0, 0, 1));
        leader.charData.Btn_Fire = rival == "is shot at";
        Assert.Equal(helps, Says(mate, "\"MateFightsChk\""));
        Assert.Equal(helps ? 31 : null, mate.FocusTarget?.charData.PvpId);
        Assert.Equal(helps, Says(mate, "\"CanSeeWpDicNearTargetChk_AI\""));
    }

    /// <summary>A wall stands before the place to which he wants to go, and his enemy is too far away for the gun in his hands.</summary>
    [Fact]
    public void Whoever_helps_goes_where_he_can_shoot_with_the_gun_that_reaches()
    {
        const int Shotgun = 201601000;
        using Peer.Scope _ = arena.Enter();
        new Node("wall") { Layer = (int)ELayer.Terrain, Position = new V3(511, 0, 502) }.Add<BoxCollider>().Size = new V3(6, 9, 0.2f);
        NavMesh.Add(NavBaker.Bake(), default, Q.Identity);
        Player mate = arena.Registry.GetCharacterByPvpId(12)!, enemy = arena.Registry.GetCharacterByPvpId(31)!;
        enemy.trans.Position = new V3(511, 0, 530);
        (mate.FocusTarget, mate.charData.AFC_Pos) = (enemy, new V3(511, 0, 500));
        Gun far = mate.Arm();
        mate.Arm(Shotgun, slot: 2);
        Assert.True(Says(mate, "\"FindSight\""));
        V3 place = mate.charData.AFC_Pos, up = new(0, 1.2f, 0);
        Assert.InRange(SimMath.Distance(place, new V3(511, 0, 500)), 1, 9);
        Assert.False(Physics.Line(place + up, enemy.trans.Position + up, out Hit _, LayerHelper.GetGroundLayerMask()));
        Assert.True(Says(mate, "\"TakeFartherGun\""));
        arena.Run(60);
        Assert.Same(far, mate.weaponSystem.getGun());
        // He fills it, and doesn't go back to one that is loaded and of no use.
        (far.gunD.CurrentMagzine, far.gunD.CurrentBackMagzine) = (0, 30);
        enemy.trans.Position = mate.trans.Position + new V3(0, 0, 30);
        Assert.False(Says(mate, "\"IsReloadingOrNoBulletChk_AI\""));
    }

    /// <summary>What there is besides the rival who has shot the mate and stands 20 m from him, and how many seconds the mate has left.</summary>
    [Theory]
    [InlineData("nothing", 40, false)]
    [InlineData("nothing", 10, true)]
    [InlineData("a wall", 40, true)]
    [InlineData("somebody who fights him", 40, true)]
    [InlineData("somebody who fights him, but he is near", 40, false)]
    [InlineData("somebody who has hit another mate", 40, false)]
    public void Nobody_kneels_where_his_mates_rival_would_shoot_him_while_there_is_time(string besides, int seconds, bool kneels)
    {
        using Peer.Scope _ = arena.Enter();
        Player bot = arena.Registry.GetCharacterByPvpId(11)!, mate = arena.Registry.GetCharacterByPvpId(12)!, rival = arena.Registry.GetCharacterByPvpId(31)!;
        (mate.charData.serverDead, mate.charData.HurtDic[31]) = (GameEnum.CharDeadState.NearDead, 100);
        mate.charData.SetHp(seconds * mate.charData.GetRescueItem()!.FallingInjury);
        rival.trans.Position = mate.trans.Position + new V3(0, 0, 20);
        BattleData.Instance.AddPlayer("p13", 1, 1, "", false, 101010000, 0, 0, 0, 0).PvpId = 13;
        Player other = arena.Join(mate.trans.Position, id: 13);
        switch (besides)
        {
            case "a wall":
                new Node("wall") { Layer = (int)ELayer.Terrain, Position = mate.trans.Position + new V3(0, 0, 10) }.Add<BoxCollider>().Size = new V3(99, 9, 1);
                break;
            case "somebody who fights him" or "somebody who fights him, but he is near":
                if (!kneels)
                    rival.trans.Position = mate.trans.Position + new V3(0, 0, 10);
                (other.charData.aIState, other.FocusTarget) = (GameEnum.AIState.Attack, rival);
                break;
            case "somebody who has hit another mate":
                (rival.charData.serverDead, rival) = (GameEnum.CharDeadState.NearDead, arena.Registry.GetCharacterByPvpId(41)!);
                other.charData.HurtDic[41] = 20;
                break;
        }
        Assert.Equal(kneels, Says(bot, "\"NeedRescueTeammateChk_AI\""));
        Assert.Equal(!kneels, Says(bot, "\"MateIsWatchedChk\""));
        Assert.Equal(kneels ? null : rival, bot.FocusTarget);
    }

    [Theory]
    [InlineData(GameEnum.ActionLabel.NearDeath, true)]
    [InlineData(GameEnum.ActionLabel.BeRescued, false)]
    public void Only_one_mate_kneels_beside_the_downed(string does, bool kneels)
    {
        using Peer.Scope _ = arena.Enter();
        Player bot = arena.Registry.GetCharacterByPvpId(11)!, mate = arena.Registry.GetCharacterByPvpId(12)!;
        (mate.charData.serverDead, mate.charData.currentBaseAction) = (GameEnum.CharDeadState.NearDead, does);
        (bot.RescuePvpId, bot.trans.Position) = (12, mate.trans.Position);
        Assert.Equal(kneels, Says(bot, "\"CanRescueActionChk_AI\""));
    }

    [Theory]
    [InlineData(false, 0.9f)]
    [InlineData(true, 0)]
    public void Whoever_helps_kneels_beside_the_downed_unless_a_wall_stands_there(bool hasWall, float beside)
    {
        using Peer.Scope _ = arena.Enter();
        NavMesh.Add(NavBaker.Bake(), default, Q.Identity);
        Player bot = arena.Registry.GetCharacterByPvpId(11)!, mate = arena.Registry.GetCharacterByPvpId(12)!;
        (mate.charData.serverDead, bot.RescuePvpId) = (GameEnum.CharDeadState.NearDead, 12);
        bot.trans.Position = mate.trans.Position + new V3(0, 0, 10);
        if (hasWall)
            new Node("wall") { Layer = (int)ELayer.Terrain, Position = mate.trans.Position + new V3(0, 0, 0.5f) }.Add<BoxCollider>().Size = new V3(9, 9, 0.1f);
        Assert.False(Says(bot, "\"CanRescueActionChk_AI\""));
        Assert.Equal(beside, SimMath.Distance(bot.charData.AFC_Pos, mate.trans.Position), 0.2f);
    }

    /// <summary>A person notices when everybody aims better from one second to the next.</summary>
    [Fact]
    public void Rivals_spare_a_persons_mates_less_and_less_once_the_first_ring_closes()
    {
        using Peer.Scope _ = arena.Enter();
        Player rival = arena.Registry.GetCharacterByPvpId(31)!, mate = arena.Registry.GetCharacterByPvpId(12)!;
        Info(12).IsAI = Info(31).IsAI = rival.charData.Is_AI = mate.charData.Is_AI = true;
        (rival.charData.AI_Level, Info(11).StillFrames) = (1, int.MinValue);
        PoisonCircle zone = PoisonCircleManager.Instance!.FirstCircle ?? PoisonCircleManager.Instance.CreateCircle(Island, 1)!;
        float first = Restraint.ShotRate(rival, mate), last = first, step = 0;
        while (zone.SecondsToShrink(3) > 0)
        {
            arena.Run(15);
            float rate = Restraint.ShotRate(rival, mate);
            (step, last) = (MathF.Max(step, MathF.Abs(rate - last)), rate);
            if (zone.SecondsToShrink(1) > 0)
                Assert.Equal(first, rate);
        }
        Assert.Equal(1, last, 0.01);
        Assert.InRange(step, 0, 0.02f);
    }

    /// <summary>Instead of the nearest bot his leader is sent, whom he follows. The mates of another person stay with him.</summary>
    [Theory]
    [InlineData(true, 31)]
    [InlineData(false, null)]
    public void A_squad_of_bots_visits_a_calm_player_once_the_first_ring_closes(bool isLedByBot, int? visitor)
    {
        using Peer.Scope _ = arena.Enter();
        Player calm = arena.Registry.GetCharacterByPvpId(11)!, leader = arena.Registry.GetCharacterByPvpId(31)!, nearest = arena.Registry.GetCharacterByPvpId(32)!;
        PoisonCircle zone = PoisonCircleManager.Instance!.FirstCircle ?? PoisonCircleManager.Instance.CreateCircle(Island, 1)!;
        while (zone.SecondsToShrink(1) > 0)
            arena.Run(15);
        Info(31).IsAI = leader.charData.Is_AI = isLedByBot;
        Info(32).IsAI = nearest.charData.Is_AI = true;
        leader.Arm();
        nearest.Arm();
        nearest.trans.Position = calm.trans.Position + new V3(5, 0, 0);
        calm.charData.isBreathingRecover = true;
        calm.charData.inBattleStateFrame = calm.charData.lastAISeekPlayerFrame = -10_000;
        calm.checkNoBattleInTime();
        Assert.Equal(visitor, calm.aiPlayerSeekToAtkMe?.charData.PvpId);
    }

    [Fact]
    public void Only_the_fallen_with_a_mate_on_his_feet_return_near_him_and_armed()
    {
        const int Boar = 201601000;
        using Peer.Scope _ = arena.Enter();
        Info(11).battleCoinCount = Info(31).battleCoinCount = Info(32).battleCoinCount = 1000;
        Assert.False(Fight.SelectRevengeAndAddRevive(11, 0));
        arena.Registry.GetCharacterByPvpId(11)!.charData.serverDead = GameEnum.CharDeadState.NearDead;
        Assert.False(Fight.SelectRevengeAndAddRevive(11, 0)); // only knocked down
        Fall(11, 31);
        Info(11).deadGunItemId = Boar + 1;
        Fall(31, 41);
        Fall(32, 41);
        Assert.True(Fight.SelectRevengeAndAddRevive(11, 0));
        Assert.False(Fight.SelectRevengeAndAddRevive(31, 0));
        Run(Wait(1) - 1);
        Assert.True(arena.Registry.checkDeadByPvpId(11));
        Run(2);
        Player back = arena.Registry.GetCharacterByPvpId(11)!;
        Player mate = arena.Registry.GetCharacterByPvpId(12)!;
        Assert.False(back.IsDeadState());
        Assert.InRange(MathHelper.HorizontalDistance(back.trans.Position, mate.trans.Position), 20, 82);
        Assert.InRange(back.trans.Position.Y, 100, 200);
        Assert.InRange(SimMath.Angle(back.trans.Forward with { Y = 0 }, (mate.trans.Position - back.trans.Position) with { Y = 0 }), 0, 5);
        Assert.Equal(Boar, back.weaponSystem.getWeaponByPos(1)?.getItemId());
    }

    /// <summary>He asks, and the first bot of his camp that can pays.</summary>
    [Theory]
    [InlineData(70, true)]
    [InlineData(40, false)]
    public void A_bot_pays_for_a_mate_who_asks(int coins, bool returns)
    {
        using Peer.Scope _ = arena.Enter();
        BattleManager.Instance!.BattleScene = new Scene(rules);
        Fall(11, 31);
        (Info(11).battleCoinCount, Info(12).battleCoinCount, Info(32).battleCoinCount) = (0, coins, 1000);
        Ask(12);
        Assert.False(Fight.ReviveListContains(11));
        Fight.TeammateHelpRevive(11, 1);
        arena.Run(2);
        Ask(32);
        Assert.False(Fight.ReviveListContains(11));
        Ask(12);
        Assert.Equal((returns, returns ? coins - 50 : coins), (Fight.ReviveListContains(11), Info(12).battleCoinCount));

        void Ask(int pvpId) => Says(arena.Registry.GetCharacterByPvpId(pvpId)!, "\"HelpReiveByGold_AI\"");
    }

    /// <summary>What a task says that a fighter does once.</summary>
    static bool Says(Player bot, string task)
    {
        bot.charData.AITreeName = "Mate";
        var tree = new BotTree { root = SourceReader.Read(Encoding.UTF8.GetBytes($$$"""[{{{task}}},{"Wait":{"seconds":99}}]"""), "Mate.json") };
        tree.Grow();
        DataManager.Instance!.AI_TreeDic["Mate"] = tree;
        AIManager.Instance.StartAI(bot);
        bool waits = AIManager.Instance.AIList[^1].Doing.Contains("Wait");
        AIManager.Instance.RemoveAI(bot.charData.PvpId);
        return waits;
    }

    sealed class Scene : BattleSceneBase
    {
        public Scene(IBattleLogic rules) => logic = rules;
        protected override IBattleLogic? LogicFor(GameEnum.BattleModeType mode) => null;
    }

    [Fact]
    public void Whoever_has_left_asks_his_mates_for_nothing()
    {
        using Peer.Scope _ = arena.Enter();
        Fall(11, 31);
        Fight.TeammateHelpRevive(11, 1);
        arena.Run(2);
        Assert.Equal([11], arena.Registry.GetCanHelpReiveTeammates(12));
        Leave(11);
        Assert.Empty(arena.Registry.GetCanHelpReiveTeammates(12));
    }

    [Fact]
    public void A_bot_who_takes_another_fighter_takes_his_blade()
    {
        using Peer.Scope _ = arena.Enter();
        PlayerBattleInfo bot = SinglePlay.AddBot("bot", "", 5, 51, []);
        bot.SetSelectCharacter(101050000);
        Assert.Equal(102020001, bot.GetSpecialWeaponId());
    }

    [Fact]
    public void A_camp_is_ranked_when_its_last_member_falls()
    {
        using Peer.Scope _ = arena.Enter();
        Fall(41, 11);
        Fall(42, 11);
        Fall(31, 11);
        Assert.Equal((0, 0, 3), Ranks());
        // One blast kills the last enemy and a mate.
        Fall(32, 11);
        Fall(12, 11);
        Assert.Equal((1, 2, 3), Ranks());
        Assert.Equal(1, BattleData.Instance.VictoryCampId);

        static (int, int, int) Ranks() => (Camp(1), Camp(3), Camp(4));
        static int Camp(int camp) => BattleData.Instance.GetCamp(camp)!.RoyaleRank;
    }

    [Fact]
    public void Whoever_leaves_takes_his_body_along_but_not_his_finds_and_his_squad_goes_on()
    {
        const int Bandage = 300600001, Box = 20009;
        using Peer.Scope _ = arena.Enter();
        Fall(41, 11);
        Info(31).IsLeader = true;
        Player body = arena.Registry.GetCharacterByPvpId(31)!;
        V3 place = body.nodeTrans.Position;
        body.charData.deadBoxPvpId = Box;
        // He has landed.
        ParachutingManager.Instance!.Ship!.playerSeats.Remove(31);
        body.GetBagPart().takeItem(arena.Registry.CreatItemById(Bandage)!, false);
        Leave(31);
        DeadBox left = Assert.IsType<DeadBox>(arena.Registry.GetBuildingByPvpId(Box));
        Assert.Equal((place, Bandage), (left.nodeTrans.Position, Assert.Single(left.boxItemList).ItemId));
        Assert.Null(arena.Registry.GetCharacterByPvpId(31));
        Assert.True(body.isRecycleState);
        Assert.Equal((false, true, 0), (Info(31).IsLeader, Info(32).IsLeader, BattleData.Instance.GetCamp(3)!.RoyaleRank));
        Leave(32);
        Assert.Equal(3, BattleData.Instance.GetCamp(3)!.RoyaleRank);
        Fall(42, 11);
        // A place is not changed by a fallen who stops watching.
        Leave(42);
        Assert.Equal((1, 2), (BattleData.Instance.GetCamp(1)!.RoyaleRank, BattleData.Instance.GetCamp(4)!.RoyaleRank));
    }

    /// <summary>Seconds between the last hit and leaving, and whether a mate stands by who would have lifted him up.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(20, false)]
    public void Whoever_flees_from_a_fight_has_fallen_to_his_rival(int later, bool isKill)
    {
        const int Kestrel = 201101000;
        using Peer.Scope _ = arena.Enter();
        Fall(11, 31);
        int usual = Info(31).battleCoinCount;
        Player hit = arena.Registry.GetCharacterByPvpId(31)!;
        hit.DoSynHurt(new SynHurtInfo { atkerPvpId = 12, damage = 30, hpCur = 70, weaponId = Kestrel, type = GameEnum.DamageType.M4A4 });
        Run(15 * later);
        Leave(31);
        Assert.Equal((isKill ? 1 : 0, isKill ? usual : 0, isKill ? 0 : 31), (Info(12).KillTimes, Info(12).battleCoinCount, Info(11).RevengeTargetPvpId));
        Assert.Null(arena.Registry.GetCharacterByPvpId(31));
    }

    [Fact]
    public void Nobody_is_waited_for_whose_squad_is_out()
    {
        using Peer.Scope _ = arena.Enter();
        Fall(31, 11);
        Fall(32, 11);
        Fall(41, 11);
        (arena.Settings.isServer, arena.Settings.playMode) = (true, GameEnum.PlayMode.MultiplayerMode);
        int now = ObjManager.CurrRenderFrameId;
        foreach (int away in (int[])[11, 31, 41])
            EventCenter.sendForNative(SystemEvent.PLAYER_DISCONNECTED, away, now);
        ObjManager.CurrRenderFrameId = now + GameConfig.MaxRoyaleReconnectedFrame / 4;
        rules.Update(0);
        Assert.Equal([31], BattleData.Instance.players.Values.Where(static p => p.Status == PlayerBattleStatus.Exiting).Select(static p => p.PvpId));
    }

    [Fact]
    public void Whoever_comes_back_sees_himself_unless_he_is_out()
    {
        using Peer.Scope _ = arena.Enter();
        Player own = arena.Registry.GetCharacterByPvpId(11)!;
        CameraManager view = CameraManager.Instance!;
        view.cam = new Node("Eye").Add<Camera>();
        GameSceneManager.Instance!.MypvpId = 11;
        view.FocusPlayer(own);
        own.charData.serverDead = GameEnum.CharDeadState.NearDead;
        EventCenter.sendForNative(SystemEvent.PLAYER_ENTER, 11);
        Assert.Same(own, view.target);
        Fall(11, 31);
        EventCenter.sendForNative(SystemEvent.PLAYER_ENTER, 11);
        Assert.Equal(12, view.target!.charData.PvpId);
    }

    [Fact]
    public void Revenge_in_time_pays_more_for_each_who_wanted_it_too()
    {
        using Peer.Scope _ = arena.Enter();
        Fall(11, 31);
        Fall(41, 31);
        int usual = Info(31).battleCoinCount / 2;
        Assert.True(usual > 0);
        // 12 avenges nobody: only the victim himself can. 42 is not after 31 either.
        Fall(31, 12);
        Assert.Equal((usual, 0, 0), (Info(12).battleCoinCount, Info(11).RevengeTargetPvpId, Info(41).RevengeTargetPvpId));

        Info(12).RevengeTargetPvpId = 32;
        Info(42).RevengeTargetPvpId = 12;
        Info(12).RevengeStartFrameId = Info(42).RevengeStartFrameId = ObjManager.CurrRenderFrameId;
        Fall(32, 12);
        Assert.Equal(2 * usual + (int)ExcelData.BattleConfig.Find(36)!.Para[2], Info(12).battleCoinCount);
    }

    /// <summary>What both have done is told to all only in the next frame.</summary>
    [Fact]
    public void Whoever_gets_as_many_kills_in_the_same_frame_doesnt_take_the_title()
    {
        using Peer.Scope _ = arena.Enter();
        (arena.Settings.isServer, arena.Settings.playMode) = (true, GameEnum.PlayMode.MultiplayerMode);
        Info(11).KillTimes = Info(31).KillTimes = (int)ExcelData.BattleConfig.Find(67)!.Para[0] - 1;
        Fall(41, 11);
        Fall(42, 31);
        Assert.Equal((11, Info(11).KillTimes), (BattleData.Instance.KillKingPvpId, BattleData.Instance.KingKillsNum));
    }

    [Fact]
    public void The_fight_ends_once_when_one_camp_is_left()
    {
        using Peer.Scope _ = arena.Enter();
        int stops = 0;
        EventCenter.eventDispatcher.addListener<int>(SystemEvent.BATTLELOGIC_ON_STOP, _ => stops++);
        foreach (int pvpId in (ReadOnlySpan<int>)[31, 32, 41, 11, 42])
        {
            Run(1);
            Assert.Equal(0, stops);
            Fall(pvpId, 12);
        }
        Run(2);
        Assert.Equal((1, true, BattlePhase.Finished), (stops, arena.Settings.noDamage, rules.Phase));
    }

    [Fact]
    public void A_bot_that_has_won_stops_once_he_has_ground_under_his_feet()
    {
        using Peer.Scope _ = arena.Enter();
        Player bot = arena.Registry.GetCharacterByPvpId(12)!;
        bot.charData.Is_AI = true;
        foreach (int pvpId in (ReadOnlySpan<int>)[31, 32, 41, 42])
            Fall(pvpId, 11);
        Run(3);
        Assert.False(bot.charData.isBeginNoCtrl);
        bot.ChangeState(GameEnum.CharState.Char_Idle, null, true);
        Run(1);
        Assert.True(bot.charData.isBeginNoCtrl);
    }

    void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            arena.Run();
            rules.Update(arena.Settings.fixDeltaTime);
        }
    }

    int Wait(int deaths) => (int)MathF.Ceiling(ExcelData.ResurrectionTime.Find(deaths)!.Resurrection / arena.Settings.fixDeltaTime);

    static PlayerBattleInfo Info(int pvpId) => BattleData.Instance.GetPlayerByPvpId(pvpId)!;

    static void Leave(int pvpId) => EventCenter.sendForNative(SystemEvent.PLAYER_EXIT, pvpId);

    void Fall(int victim, int killer)
    {
        Player fallen = arena.Registry.GetCharacterByPvpId(victim)!;
        fallen.isDead = true;
        fallen.charData.serverDead = GameEnum.CharDeadState.Dead;
        var kill = new KillInfo { killerPvpId = killer, victimPvpId = victim, damageType = GameEnum.DamageType.M4A4 };
        EventCenter.sendForNative(SystemEvent.CHARACTER_ON_KILLED, kill);
        EventCenter.sendForNative(SystemEvent.CHARACTER_AFTER_KILLED, kill);
    }
}
