using LastCamp.Game.Tests.Combat;
using LastCamp.Game.Tests.Moves;
using LastCamp.Game.Tests.Ui;
using static LastCamp.Game.Tests.Net.OnePerson;

namespace LastCamp.Game.Tests.Net;

/// <summary>Keys that a person's own device carries out before the server has heard of them.</summary>
public sealed class PredictedKeysTests
{
    const int Lark = 101020000, Ember = 101040000, Wren = 101060000, Frag = 204010001, Hook = 300700001;

    public static TheoryData<string, int, int, Action<Player>, float, int> Hooks => new()
    {
        { "pays for it", Wren, 2, static own => own.GrapplingUse(isSkill: false), 11, 1 },
        { "has it by his skill", Lark, 0, static own => Press(own, GameEnum.KeyInput.Skill_1, 1), 11, 0 },
        { "has none, and changed his program", Wren, 0, static own => Press(own, GameEnum.KeyInput.Grappling, 0), 0, 0 },
        { "has none, and says so by the other kind of key", Wren, 0, static own => own.GetCmdPart().On_KeyState(GameEnum.KeyInput.Grappling, 0, 0), 0, 0 },
    };

    [Theory]
    [MemberData(nameof(Hooks))]
    public void Only_who_has_a_hook_is_pulled(string who, int fighter, int hooks, Action<Player> press, float metres, int left)
    {
        using var battle = new SharedBattle(bots: 0);
        Peer[] both = [battle.Join("Ada", fighter: fighter).Program.Peer, battle.Server.Peer];
        battle.AwaitFight();
        V3 start = default;
        foreach (Peer program in both)
            In(program, player => (player.charData.GrappleCount, start) = (hooks, player.nodeTrans.Position));
        In(both[0], static own => own.cameraCtrl.SetHV(own.cameraCtrl.GetH(), -8));
        battle.Run(0.5);
        In(both[0], press);
        battle.Run(0.5);
        In(both[0], static own => own.GrapplingBegin());
        battle.Run(2);
        foreach (Peer program in both)
        {
            In(program, player =>
            {
                Assert.True(Math.Abs(SimMath.Distance(start, player.nodeTrans.Position) - metres) < 1, $"Who {who} was pulled from {start} to {player.nodeTrans.Position}.");
                Assert.Equal(("Stand", "UpIdle", left), (player.Base(), player.Up(), player.charData.GrappleCount));
            });
        }
    }

    [Fact]
    public void A_board_throws_somebody_as_high_on_his_own_device_as_for_all_others()
    {
        using var battle = new SharedBattle(bots: 0, delay: 75);
        Peer[] both = [battle.Join("Ada").Program.Peer, battle.Server.Peer];
        battle.AwaitFight();
        float power = 0;
        In(both[1], player => power = new Node("board") { Position = player.nodeTrans.Position }.Add<Springboard>().UpPower);
        In(both[0], own => own.GetCmdPart().On_Char_SpringBoard(power));
        float[] highest = [float.MinValue, float.MinValue];
        for (int picture = 0; picture < 60; picture++)
        {
            battle.Run(1 / 30.0);
            for (int i = 0; i < both.Length; i++)
                In(both[i], player => highest[i] = MathF.Max(highest[i], player.nodeTrans.Position.Y));
        }
        Assert.True(highest[0] > 5);
        Assert.Equal(highest[1], highest[0], 0.5f);
    }

    /// <summary>Else one of the two pulls him and takes the hook out of his bag, and the other doesn't.</summary>
    [Fact]
    public void A_hook_flies_where_its_player_looks_as_he_lets_go_and_not_where_he_looked_in_the_frame_before()
    {
        using var battle = new SharedBattle(bots: 0);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer;
        battle.AwaitFight();
        foreach (Peer program in (Peer[])[own, battle.Server.Peer])
            In(program, static player => player.charData.GrappleCount = 1);
        In(own, static player => player.cameraCtrl.SetHV(player.cameraCtrl.GetH(), 30));
        battle.Run(0.5);
        In(own, static player => player.GrapplingUse(isSkill: false));
        battle.Run(0.5);
        In(own, static player => player.cameraCtrl.Node.Rotation = SimMath.Euler(8, player.cameraCtrl.GetH(), 0));
        In(own, static player => player.GrapplingBegin());
        V3 here = In(own, static player => player.charData.HookPoint);
        battle.RunUntil(() => In(battle.Server.Peer, static player => player.charData.HookPoint != default));
        Assert.InRange(SimMath.Distance(here, In(battle.Server.Peer, static player => player.charData.HookPoint)), 0, 0.05f);
    }

    [Fact]
    public void A_skill_works_as_soon_as_the_own_device_has_it_ready_however_unsteady_the_network()
    {
        using var battle = new SharedBattle(bots: 0, jitter: 60);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer;
        battle.AwaitFight();
        for (int i = 0; i < 10; i++)
        {
            battle.RunUntil(() => In(own, static player => player.GetSkillPart().ActiveSkill!.chkCanUseSKill()));
            In(own, static player => Press(player, GameEnum.KeyInput.Skill_1, 1));
            battle.Run(0.5);
            Assert.True(In(battle.Server.Peer, static player => player.GetSkillPart().ActiveSkill!.liftTime > 1), $"use {i}");
        }
    }

    /// <summary>He reels there as he first says that he swims.</summary>
    [Fact]
    public void Whoever_swims_does_so_for_all()
    {
        using var battle = new SharedBattle(bots: 0);
        Peer[] both = [battle.Join("Ada").Program.Peer, battle.Server.Peer];
        battle.AwaitFight();
        In(both[1], static player =>
        {
            player.charData.hurtActionLabel = GameSettings.Instance.DeadHitData;
            player.ChangeState(GameEnum.CharState.Char_Hurt, null, true);
        });
        foreach (Peer program in both)
            In(program, static player => new Node("lake") { Layer = (int)ELayer.Water, Position = player.nodeTrans.Position + new V3(0, 4, 0) }.Add<BoxCollider>().Size = new V3(30, 0.01f, 30));
        battle.Run(4);
        foreach (Peer program in both)
            Assert.Equal((GameEnum.CharState.Char_Swimming, "Swimming"), In(program, static player => (player.GetCurStateID(), player.Base())));
    }

    /// <summary>He presses the key, and has fallen already for all others.</summary>
    [Fact]
    public void A_skill_that_comes_too_late_costs_nothing()
    {
        using var battle = new SharedBattle(bots: 1, delay: 100);
        Peer own = battle.Join("Ada", fighter: Ember).Program.Peer;
        battle.AwaitFight();
        foreach (Peer program in (Peer[])[own, battle.Server.Peer])
            In(program, static player => player.GetSkillPart().ChargeUltimateSkill());
        In(battle.Server.Peer, static player => Battles.TakeOut(player, by: ObjManager.Instance.GetCharOnList().First(other => other != player)));
        In(own, static player => Press(player, GameEnum.KeyInput.Skill_2, 1));
        battle.Run(0.1);
        Assert.Equal(0, In(own, static player => player.charData.AngerCur));
        battle.RunUntil(() => In(own, static player => player.IsDeadState()));
        battle.Run(1);
        Assert.Equal(In(battle.Server.Peer, static player => player.charData.AngerCur), In(own, static player => player.charData.AngerCur));
        Assert.True(In(own, static player => player.charData.AngerCur == player.charData.AngerMax));
    }

    /// <summary>Its bolts come by commands, later than what he makes himself meanwhile, and must not take its numbers.</summary>
    [Fact]
    public void Two_strikes_in_a_row_fall_for_everybody()
    {
        using var battle = new SharedBattle(bots: 0, delay: 75);
        Peer own = battle.Join("Ada", fighter: Ember).Program.Peer;
        battle.AwaitFight();
        for (int strike = 0; strike < 2; strike++)
        {
            foreach (Peer program in (Peer[])[own, battle.Server.Peer])
                In(program, static player => player.GetSkillPart().ChargeUltimateSkill());
            In(own, static player => Press(player, GameEnum.KeyInput.Skill_2, 1));
            battle.Run(2);
        }
        Assert.Equal(2, In(battle.Server.Peer, Working));
        Assert.Equal(2, In(own, Working));

        static int Working(Player player) => player.syncObjList.Values.OfType<CruiseMissile>().Count(static area => area.Works);
    }

    /// <summary>Half of all reloads came to nothing: the word of them came while the weapon was still being drawn there.</summary>
    [Fact]
    public void Whoever_reloads_as_soon_as_his_hands_are_free_has_reloaded_for_all()
    {
        using var battle = new SharedBattle(bots: 0, jitter: 60);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer;
        battle.AwaitFight();
        for (int i = 0; i < 8; i++)
        {
            foreach (Peer program in (Peer[])[own, battle.Server.Peer])
                In(program, static player => GunOf(player).CurrentMagzine = 5);
            foreach (int slot in (int[])[WeaponSystem.MeleePos, 1])
            {
                In(own, player => Press(player, GameEnum.KeyInput.CgWeapon, slot));
                battle.RunUntil(() => In(own, player => player.weaponSystem.UseActivePos == slot && player.Up() == "UpIdle"));
            }
            In(own, static player => Press(player, GameEnum.KeyInput.Reload, 0));
            battle.RunUntil(() => In(own, static player => GunOf(player).CurrentMagzine > 5));
            battle.Run(0.5);
            Assert.True(In(battle.Server.Peer, static player => GunOf(player).CurrentMagzine > 5), $"reload {i}");
        }
    }

    /// <summary>What somebody does in quick succession, each 0.1 s after the other, with a gun in either hand slot, a third at his feet, and a grenade.</summary>
    public static TheoryData<string, Action<Player>[]> Rushes => new()
    {
        { "changes to the other gun while he takes a third", [TakeGun, own => Choose(own, 2)] },
        { "drops a gun, and asks for the other and for the dropped one", [DropGun, own => Choose(own, 2), own => Choose(own, 1)] },
        { "drops a gun and has a grenade in hand at once", [DropGun, TakeGrenade] },
        { "takes a gun and has a grenade in hand at once", [TakeGun, TakeGrenade] },
        { "asks for a gun that he is about to get", [DropGun, own => Choose(own, 2), _ => { }, _ => { }, _ => { }, TakeGun, own => Choose(own, 1)] },
        { "drops a gun, and takes and puts away a grenade before he hears of it", [DropGun, TakeGrenade, TakeGrenade] },
        { "asks for two guns and drops the first", [own => Choose(own, 2), own => Choose(own, 1), DropGun] },
        { "asks for a gun and then for his blade while he draws another", [own => Choose(own, 2), own => Choose(own, 3)] },
        { "lets go of the trigger while he takes a gun", [TakeGun, LetGo] },
        { "pulls the trigger and draws his blade at once", [Fire, own => Choose(own, 3)] },
        { "drops a gun, asks for the other and has a grenade in hand at once", [DropGun, own => Choose(own, 2), TakeGrenade] },
        { "drops a gun, asks for it and has a grenade in hand at once", [DropGun, own => Choose(own, 1), _ => { }, TakeGrenade] },
        { "takes a gun and has his hook in hand at once", [TakeGun, static own => own.GrapplingUse(isSkill: false)] },
        { "has his hook in hand and takes a gun", [static own => own.GrapplingUse(isSkill: false), TakeGun, _ => { }, own => Choose(own, 2)] },
    };

    /// <summary>His own device is ahead of the battle, so the two hear of his keys and of what the battle decides in another order.</summary>
    [Theory]
    [MemberData(nameof(Rushes))]
    public void Whoever_hurries_holds_the_same_for_all(string who, Action<Player>[] deeds)
    {
        using var battle = new SharedBattle(bots: 0, delay: 120);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer;
        battle.AwaitFight();
        foreach (Peer program in (Peer[])[own, battle.Server.Peer])
            In(program, static _ => (GameSettings.Instance.modeType, InputSetting.Instance.NeedAutoPick) = (GameEnum.BattleModeType.BattleRoyale, false));
        In(battle.Server.Peer, static player =>
        {
            SyncServerGameFrame orders = SyncServerGameFrame.Instance!;
            GameSceneManager map = GameSceneManager.Instance!;
            int second = map.getItemPvpId();
            orders.addCreatOneWeapon(second, 201102000, (int)GameEnum.ItemType.Gun, player.nodeTrans.Position, 0);
            foreach (int item in (int[])[Frag, Hook])
                orders.addCreatItem(map.getItemPvpId(), item, player.nodeTrans.Position, 0, 2, 0, 0, player.charData.PvpId, 1);
        });
        battle.Run(1);
        In(own, TakeGun);
        battle.Run(2);
        In(battle.Server.Peer, static player => SyncServerGameFrame.Instance!.addCreatOneWeapon(GameSceneManager.Instance!.getItemPvpId(), 201103000, (int)GameEnum.ItemType.Gun, player.nodeTrans.Position, 0));
        battle.Run(1);
        string before = In(own, Holds);
        Assert.Equal(before, In(battle.Server.Peer, Holds));
        foreach (Action<Player> deed in deeds)
        {
            In(own, deed);
            battle.Run(0.1);
        }
        battle.Run(2);
        string here = In(own, Holds), there = In(battle.Server.Peer, Holds);
        Assert.True(here == there, $"Who {who} has {here} on his own device and {there} for others; before it was {before}.");
        Assert.NotEqual(before, here);
    }

    /// <summary>Nobody else saw him fire the gun that he got, so his hits counted for nothing.</summary>
    [Fact]
    public void Whoever_pulls_the_trigger_before_he_hears_of_his_new_gun_fires_that_for_all()
    {
        using var battle = new SharedBattle(bots: 0, delay: 400);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer, server = battle.Server.Peer;
        battle.AwaitFight();
        In(server, static player => SyncServerGameFrame.Instance!.addCreatOneWeapon(GameSceneManager.Instance!.getItemPvpId(), 201103000, (int)GameEnum.ItemType.Gun, player.nodeTrans.Position, 0));
        battle.Run(1);
        In(own, TakeGun);
        battle.Run(0.7);
        In(own, Fire);
        battle.Run(1.8);
        (int gun, int rounds) = In(own, Fired);
        Assert.Equal(gun, In(server, Fired).Gun);
        Assert.InRange(In(server, Fired).Rounds, rounds - 2, rounds + 2);
        Assert.True(rounds > 5);

        static (int Gun, int Rounds) Fired(Player player) => (player.weaponSystem.IdInHand, player.weaponSystem.getActiveGun()!.RoundsFired);
    }

    /// <summary>A rival's blow had thrown him off his own there, and the change to his gun made him let go of the trigger.</summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(0.3)]
    public void Whoever_takes_his_gun_out_of_a_blow_and_fires_does_so_for_all(double thrownOff)
    {
        using var battle = new SharedBattle(bots: 0, delay: 120);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer, server = battle.Server.Peer;
        battle.AwaitFight();
        In(own, static player => Choose(player, WeaponSystem.MeleePos));
        battle.Run(1);
        In(own, Fire);
        battle.Run(0.1);
        In(own, static player => Choose(player, 1));
        battle.Run(thrownOff);
        In(server, static player => player.ActAnyway("Stand"));
        battle.Run(2);
        int here = In(own, Fired);
        Assert.True(here > 5);
        Assert.InRange(In(server, Fired), here - 5, here + 5);

        static int Fired(Player player) => player.weaponSystem.getActiveGun()?.RoundsFired ?? 0;
    }

    /// <summary>People fire about while they wait for others. As the battle got ready nobody heard any more that they let go, and their guns emptied themselves.</summary>
    [Fact]
    public void Nobody_fires_while_the_battle_gets_ready()
    {
        using var battle = new SharedBattle(bots: 1, delay: 100);
        Peer server = battle.Server.Peer;
        Await(people: 2);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer;
        battle.RunUntil(static () => Ada is not null);
        battle.Run(1);
        Await(people: 1);
        In(own, Fire);
        battle.RunUntil(static () => BattleManager.Instance!.BattlePhase == BattlePhase.Prepare);
        battle.Run(0.5);
        Assert.False(In(own, static player => player.charData.HoldsTrigger));
        In(own, static player => player.GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.CgWeapon, WeaponSystem.MeleePos, 1));
        (int victim, V3 at) = In(server, static _ => ObjManager.Instance.GetCharOnList().Find(static other => other.charData.Is_AI) is { } bot ? (bot.charData.PvpId, bot.Chest()) : default);
        In(own, player => player.GetCmdPart().On_Char_BulletHit(player.weaponSystem.getWeaponByPos(1)!.getItemPvpId(), 2, (int)GameEnum.HitPos.Chest, victim, at));
        battle.Run(0.5);
        foreach (Peer program in (Peer[])[own, server])
            Assert.Equal((WeaponSystem.MeleePos, false), In(program, static player => (player.weaponSystem.UseActivePos, player.charData.HoldsTrigger)));
        Assert.DoesNotContain(battle.Server.Problems, static line => line.Contains("refused"));

        void Await(int people)
        {
            using Peer.Scope _ = server.Enter();
            GameSettings.Instance.PlayersExpected = people;
        }
    }

    /// <summary>His device told how many he has before the gun was up and fired.</summary>
    [Fact]
    public void Whoever_taps_the_trigger_as_soon_as_he_has_drawn_his_gun_has_as_many_rounds_left_for_all()
    {
        using var battle = new SharedBattle(bots: 0, jitter: 60, delay: 75);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer;
        battle.AwaitFight();
        for (int i = 0; i < 12; i++)
        {
            In(own, static player => Choose(player, WeaponSystem.MeleePos));
            battle.Run(1);
            In(own, static player => Choose(player, 1));
            battle.Run(0.37);
            In(own, Fire);
            battle.Run(0.03);
            In(own, LetGo);
            battle.Run(1);
            int here = In(own, static player => GunOf(player).CurrentMagzine), there = In(battle.Server.Peer, static player => GunOf(player).CurrentMagzine);
            Assert.True(here == there, $"tap {i}: {here} and {there}");
        }
        Assert.InRange(In(own, static player => GunOf(player).CurrentMagzine), 1, 20);
    }

    /// <summary>Others saw him put it away as he bent down, which his own device heard of only after the throw.</summary>
    [Fact]
    public void Whoever_picks_something_up_with_his_hook_in_hand_and_throws_it_is_pulled_for_all()
    {
        using var battle = new SharedBattle(bots: 0, delay: 120);
        Peer[] both = [battle.Join("Ada", fighter: Wren).Program.Peer, battle.Server.Peer];
        battle.AwaitFight();
        foreach (Peer program in both)
            In(program, static player => player.charData.GrappleCount = 2);
        In(both[1], static player => SyncServerGameFrame.Instance!.addCreatOneWeapon(GameSceneManager.Instance!.getItemPvpId(), 201103000, (int)GameEnum.ItemType.Gun, player.nodeTrans.Position, 0));
        In(both[0], static own => own.cameraCtrl.SetHV(own.cameraCtrl.GetH(), -8));
        battle.Run(1);
        In(both[0], static own => own.GrapplingUse(isSkill: false));
        battle.Run(0.2);
        In(both[0], TakeGun);
        battle.Run(0.1);
        In(both[0], static own => own.GrapplingBegin());
        battle.Run(2);
        Assert.Equal((1, 1), (In(both[0], static player => player.charData.GrappleCount), In(both[1], static player => player.charData.GrappleCount)));
    }

    /// <summary>What somebody does in the moment before he hears that he has been knocked down.</summary>
    public static TheoryData<string, Action<Player>[]> LastDeeds => new()
    {
        { "takes a grenade in hand", [TakeGrenade] },
        { "winds up a grenade", [TakeGrenade, Fire] },
        { "asks for his blade", [own => Choose(own, WeaponSystem.MeleePos)] },
        { "drops his gun and takes a grenade in hand", [DropGun, TakeGrenade] },
    };

    [Theory]
    [MemberData(nameof(LastDeeds))]
    public void Whoever_is_knocked_down_has_empty_hands_for_all_and_gets_up_with_the_same_weapon(string who, Action<Player>[] deeds)
    {
        using var battle = new SharedBattle(bots: 1, delay: 120);
        Peer[] both = [battle.Join("Ada", fighter: Wren).Program.Peer, battle.Server.Peer];
        battle.AwaitFight();
        battle.Run(3);
        foreach (Peer program in both)
        {
            In(program, static _ => (GameSettings.Instance.modeType, InputSetting.Instance.NeedAutoPick) = (GameEnum.BattleModeType.BattleRoyale, false));
            // While a mate lives he isn't out.
            In(program, static player => ObjManager.Instance.GetCharOnList().ForEach(other => other.charData.camp = player.charData.camp));
        }
        In(both[1], static player => SyncServerGameFrame.Instance!.addCreatItem(GameSceneManager.Instance!.getItemPvpId(), Frag, player.nodeTrans.Position, 0, 2, 0, 0, player.charData.PvpId, 1));
        battle.Run(1);
        In(both[1], static player => SyncServerGameFrame.Instance!.addDeadDamageCmd(
            new SynHurtInfo { damage = 100, isDead = GameEnum.CharDeadState.NearDead, atkerPvpId = player.charData.PvpId }, player.charData.PvpId, false, 0));
        foreach (Action<Player> deed in deeds)
        {
            In(both[0], deed);
            battle.Run(0.07);
        }
        battle.Run(1);
        In(both[0], LetGo);
        foreach (Peer program in both)
            Assert.Equal((GameEnum.CharState.Char_NearDeath, false, null, "UpIdle"), In(program, static player => (player.GetCurStateID(), player.weaponSystem.hasGrenade(), player.weaponSystem.GetGunOnHand(), player.Up())));
        foreach (Peer program in both)
            In(program, static player => player.ChangeState(GameEnum.CharState.Char_Idle, null, true));
        battle.Run(2);
        string here = In(both[0], Holds), there = In(both[1], Holds);
        Assert.True(here == there, $"Who {who} and goes down gets up with {here} on his own device and {there} for others.");
    }

    /// <summary>Things are named by their number, and one may have been thrown on his own device alone, or only for all others.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(0, 1)]
    public void A_grenade_bursts_for_all_however_many_each_has_counted_before(int here, int there)
    {
        using var battle = new SharedBattle(bots: 0, delay: 75);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer, server = battle.Server.Peer;
        battle.AwaitFight();
        In(server, static player => SyncServerGameFrame.Instance!.addCreatItem(GameSceneManager.Instance!.getItemPvpId(), Frag, player.nodeTrans.Position, 0, 2, 0, 0, player.charData.PvpId, 1));
        battle.Run(1);
        In(own, player => player.charData.SyncObjID += here);
        In(server, player => player.charData.SyncObjID += there);
        foreach (Action<Player> deed in (Action<Player>[])[TakeGrenade, Fire, LetGo])
        {
            In(own, deed);
            battle.Run(0.6);
        }
        battle.RunUntil(() => In(server, static player => player.syncObjList.Count > 0));
        battle.RunUntil(() => In(own, static player => player.syncObjList.Count == 0));
        Assert.Equal(0, In(server, static player => player.syncObjList.Count));
        Assert.Equal(In(own, static player => player.charData.SyncObjID), In(server, static player => player.charData.SyncObjID));
    }

    /// <summary>The word of a hit brought back what the server had before it heard of the skill, and the HUD showed it charged once more.</summary>
    [Fact]
    public void An_ultimate_that_is_spent_in_the_middle_of_a_fight_stays_spent()
    {
        using var battle = new SharedBattle(bots: 1, delay: 150);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer, server = battle.Server.Peer;
        battle.AwaitFight();
        battle.Run(3);
        foreach (Peer program in (Peer[])[own, server])
            In(program, static player => player.GetSkillPart().ChargeUltimateSkill());
        (int victim, int before) = In(server, static player =>
        {
            player.charData.beGod = true;
            Player bot = ObjManager.Instance.GetCharOnList().Find(static other => other.charData.Is_AI)!;
            bot.charData.camp = player.charData.camp + 1;
            return (bot.charData.PvpId, bot.charData.HPCur);
        });
        In(own, Fire);
        int most = 0, least = int.MaxValue;
        for (int picture = 0; picture < 60; picture++)
        {
            V3 at = In(server, player => ObjManager.Instance.GetCharacterByPvpId(victim)!.nodeTrans.Position = player.nodeTrans.Position + player.nodeTrans.Forward * 2);
            if (picture is > 10 and < 30 && picture % 4 == 0)
                In(own, player => player.GetCmdPart().On_Char_BulletHit(player.weaponSystem.IdInHand, 2, (int)GameEnum.HitPos.Chest, victim, at + V3.UnitY));
            if (picture == 30)
                In(own, static player => Press(player, GameEnum.KeyInput.Skill_2, 1));
            battle.Run(1 / 30.0);
            int anger = In(own, static player => player.charData.AngerCur);
            least = Math.Min(least, anger);
            if (anger > least)
                most = Math.Max(most, anger);
        }
        Assert.True(In(server, _ => ObjManager.Instance.GetCharacterByPvpId(victim)!.charData.HPCur) < before);
        Assert.InRange(least, 0, In(own, static player => player.charData.AngerMax) / 2);
        Assert.InRange(most, 0, In(own, static player => player.charData.AngerMax) / 2);
    }

    /// <summary>One crouch that came to nothing there, and from then on he would stand where others see him crouch.</summary>
    [Fact]
    public void Whoever_stands_otherwise_for_others_does_so_no_longer_after_the_next_key()
    {
        using var battle = new SharedBattle(bots: 0);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer;
        battle.AwaitFight();
        In(battle.Server.Peer, static player => player.ChangeState(GameEnum.CharState.Char_Crouch, null, true));
        foreach (int stance in (int[])[GameEnum.CharState.Char_Crouch, GameEnum.CharState.Char_Idle])
        {
            In(own, static player => Press(player, GameEnum.KeyInput.Squat, 0));
            battle.Run(1);
            Assert.Equal((stance, stance), (In(own, static player => player.GetCurStateID()), In(battle.Server.Peer, static player => player.GetCurStateID())));
        }
    }

    /// <summary>Where others saw him land a frame later the key came to nothing, and he stood in the open who thought himself behind cover.</summary>
    [Fact]
    public void Whoever_crouches_as_soon_as_he_has_landed_does_so_for_all()
    {
        using var battle = new SharedBattle(bots: 0, jitter: 60);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer;
        battle.AwaitFight();
        for (int i = 0; i < 10; i++)
        {
            In(own, static player => player.GetCmdPart().On_Jump(1));
            battle.RunUntil(() => In(own, static player => player.Base() == "Jump"));
            battle.RunUntil(() => In(own, static player => player.Base() != "Jump"));
            In(own, static player => Press(player, GameEnum.KeyInput.Squat, 0));
            battle.Run(0.7);
            int here = In(own, static player => player.GetCurStateID()), there = In(battle.Server.Peer, static player => player.GetCurStateID());
            Assert.True((here, there) == (GameEnum.CharState.Char_Crouch, GameEnum.CharState.Char_Crouch), $"landing {i}: {here} and {there}");
            In(own, static player => Press(player, GameEnum.KeyInput.Squat, 0));
            battle.Run(0.7);
        }
    }

    static string Holds(Player player)
    {
        WeaponSystem weapons = player.weaponSystem;
        return $"{Gun(1)} and {Gun(2)}, slot {weapons.UseActivePos} with {weapons.ActiveGrenade?.getItemPvpId()} in hand, {player.Up()}";

        string Gun(int slot) => weapons.getWeaponByPos(slot) is Gun gun ? $"{gun.getItemPvpId()} with {gun.gunD.CurrentMagzine} rounds" : "nothing";
    }

    static void Fire(Player own) => own.GetCmdPart().On_Attack(1, 0);
    static void LetGo(Player own) => own.GetCmdPart().On_Attack(0, 0);

    static void Choose(Player own, int slot) => Press(own, GameEnum.KeyInput.CgWeapon, slot);
    static void DropGun(Player own) => own.GetCmdPart().On_KeyState(GameEnum.KeyInput.DropItem, 0, own.weaponSystem.getActiveGun()!.getItemPvpId());
    static void TakeGun(Player own) =>
        own.GetCmdPart().On_KeyState(GameEnum.KeyInput.PickUp, ObjManager.Instance.GetWeaponOnList().Find(static weapon => weapon.itemData.isOnGround)!.getItemPvpId(), 0);
    static void TakeGrenade(Player own) => Press(own, GameEnum.KeyInput.UseItem, own.GetBagPart().GetItemById(Frag)!.getItemPvpId());

    static Weapon_GunData GunOf(Player player) => ((Gun)player.weaponSystem.getWeaponByPos(1)!).gunD;

    static void Press(Player own, int key, int value) => own.GetCmdPart().On_KeyStateClientFirst(key, value, 0);
}
