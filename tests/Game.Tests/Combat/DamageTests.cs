using ProtoNet;

namespace LastCamp.Game.Tests.Combat;

public class DamageTests
{
    static (Player Attacker, Player Victim, Gun Gun) Duel(Arena arena, GameEnum.CtrlType control = GameEnum.CtrlType.NetCtrl, float apart = 20)
    {
        Player attacker = arena.Join(new V3(100, 0, 100), control: control), victim = arena.Join(new V3(100, 0, 100 + apart), camp: 2);
        victim.charData.SetHp(1000, 1000);
        return (attacker, victim, attacker.Arm());
    }

    static void GiveBlade(Player player)
    {
        DataManager.Instance!.WeaponMeleeDic["Sword"] = new WeaponMelee_Serializable();
        player.weaponSystem.EquipWeapon(ObjManager.Instance.CreatWeaponById(102010001, -1)!, WeaponSystem.MeleePos);
    }

    static int Taken(Player victim) => 1000 - victim.charData.HPCur;

    static void Hit(Player attacker, Player victim, Gun gun, int distance = 20, GameEnum.HitPos part = GameEnum.HitPos.Chest) =>
        DamageHelper.Battle_DefaultMode_GunDamage_Sync(gun.getItemPvpId(), attacker.charData.PvpId, distance, part, victim.charData.PvpId, victim.Chest());

    [Fact]
    public void All_factors_count_and_the_end_is_rounded_up_once()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player attacker, Player victim, Gun gun) = Duel(arena);
        attacker.charData.Add_Rate_Gun = 1000;
        victim.charData.ArmorType = 2; // 8 %
        victim.charData.ArmorDamageReduceBuff = 500;
        victim.charData.SetDamageReduce(GameEnum.DamageSumType.Sub_Rate_Gun, 2000);
        attacker.charData.MarkPlayers[victim.charData.PvpId] = 1;
        attacker.charData.MarkDamageRateBuff = 1000;
        attacker.charData.HurtDic[victim.charData.PvpId] = 1;
        attacker.charData.RevengeDamageBuff = 2000;
        victim.GetBagPart().curHelmet = ObjManager.Instance.CreatItemById(300300001); // 20 %
        ExcelData.SlotProperties[205060001].AddDamage = [3, 1];
        ExcelData.SlotProperties[205060001].AddPartDmgRate = [0, 0, 0.2f, 0, 0];
        gun.SlotSystem!.AddSlot(205060001);

        // (1.8 + 0.2) * (24 + 3) = 54; 54 * 1.1 * 0.87 * 0.8 * 1.1 * 0.8 * 1.2 = 43.65
        Hit(attacker, victim, gun, part: GameEnum.HitPos.Head);
        Assert.Equal(44, Taken(victim));
    }

    /// <summary>A holder's range counts one metre more than the table says; the end of a band belongs to it.</summary>
    [Theory]
    [InlineData(41, 24)]
    [InlineData(42, 20)]
    [InlineData(91, 20)]
    [InlineData(162, 16)]
    [InlineData(163, 0)]
    public void Damage_falls_in_bands(int distance, int damage)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player attacker, Player victim, Gun gun) = Duel(arena);
        Hit(attacker, victim, gun, distance);
        Assert.Equal(damage, Taken(victim));
    }

    [Theory]
    [InlineData("Head", GameEnum.HitPos.Head)]
    [InlineData("Leg", GameEnum.HitPos.Leg)]
    [InlineData("", GameEnum.HitPos.Chest)]
    [InlineData(null, GameEnum.HitPos.Chest)]
    public void Tags_name_parts_of_the_body(string? tag, GameEnum.HitPos part) => Assert.Equal(part, DamageHelper.getHitpos(tag));

    [Theory]
    [InlineData(false, 100, 12)]
    [InlineData(false, 30, 0)]
    [InlineData(true, 30, 24)]
    public void Bots_go_easy_on_people(bool onBot, int points, int damage)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player attacker, Player victim, Gun gun) = Duel(arena, GameEnum.CtrlType.AiCtrl);
        attacker.charData.Is_AI = true;
        victim.charData.Is_AI = onBot;
        ExcelData.AILevel[1].Atk_HitLowHp = 30;
        victim.charData.SetHp(points);
        Hit(attacker, victim, gun);
        Assert.Equal(damage, points - victim.charData.HPCur);
    }

    /// <summary>
    /// Bots miss people, on the Island never more at arm's length than from afar, and in the Quarry each other from afar. Whoever hasn't looked
    /// round for long is hit.
    /// </summary>
    [Theory]
    [InlineData("person on the Island", 3, 1, 0, true)]
    [InlineData("person on the Island", 30, 1, 0, false)]
    [InlineData("person on the Island", 3, 0, 1, true)]
    [InlineData("person on the Island", 30, 0, 1, true)]
    [InlineData("person on the Island", 30, 1, 0, false, 25)]
    [InlineData("person on the Island", 30, 1, 0, true, 35)]
    [InlineData("bot", 3, 1, 0, true)]
    [InlineData("bot", 30, 1, 0, false)]
    [InlineData("person", 10, 0, 0, false, 25)]
    [InlineData("person", 10, 0, 0, true, 35)]
    public void What_a_bot_misses_is_seen_to_pass(string whom, float apart, float close, float far, bool hits, int stillSeconds = 0)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player bot, Player victim, Gun gun) = Duel(arena, GameEnum.CtrlType.AiCtrl, apart);
        bot.charData.Is_AI = true;
        victim.charData.Is_AI = whom == "bot";
        arena.Settings.modeType = whom.EndsWith("Island") ? GameEnum.BattleModeType.BattleRoyale : GameEnum.BattleModeType.TeamMode;
        ExcelData.AILevelItem level = ExcelData.AILevel[1];
        (level.Atk_CloseHitRate, level.Atk_RoyaleHitRate, level.Atk_CloseBotHitRate, level.Atk_BotHitRate, level.Atk_HitRate) = (close, far, close, far, far);
        BattleData.Instance.AddPlayer("person", 2, 2, "", false, 0, 0, 0, 0, 0).StillFrames = stillSeconds * 15;
        arena.Run(5);
        float beside = SimMath.Distance(gun.Shoot<Bullet>(victim.Chest()).TargetPoint, victim.Chest());
        Assert.InRange(beside, hits ? 0 : 0.4f, hits ? 0.35f : 1.8f);
    }

    /// <summary>They are a squad of bots like any other from then on.</summary>
    [Theory]
    [InlineData(PlayerBattleStatus.Entered, 0.4f, 1.8f)]
    [InlineData(PlayerBattleStatus.Exited, 0, 0.35f)]
    public void Nobody_spares_the_mates_of_a_person_who_has_left(PlayerBattleStatus status, float least, float most)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player bot, Player mate, Gun gun) = Duel(arena, GameEnum.CtrlType.AiCtrl, 30);
        bot.charData.Is_AI = mate.charData.Is_AI = true;
        arena.Settings.modeType = GameEnum.BattleModeType.BattleRoyale;
        ExcelData.AILevel[1].Atk_RoyaleHitRate = 0;
        BattleData.Instance.AddPlayer("person", 2, 2, "", false, 0, 0, 0, 0, 0).Status = status;
        arena.Run(5);
        Assert.InRange(SimMath.Distance(gun.Shoot<Bullet>(mate.Chest()).TargetPoint, mate.Chest()), least, most);
    }

    /// <summary>Nobody hits with a gun that is in somebody else's hands; one on the ground may just have been dropped.</summary>
    [Theory]
    [InlineData("own", 24)]
    [InlineData("other", 0)]
    [InlineData("ground", 24)]
    public void Only_the_holder_hits_with_a_gun(string whose, int damage)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player attacker, Player victim, Gun gun) = Duel(arena);
        if (whose != "own")
            gun = whose == "other" ? arena.Join(new V3(150, 0, 100)).Arm() : Range.Make(Range.Kestrel);
        Hit(attacker, victim, gun);
        Assert.Equal(damage, Taken(victim));
    }

    [Theory]
    [InlineData("alone, somebody", "applied")]
    [InlineData("client, own", "sent")]
    [InlineData("client, somebody", "")]
    [InlineData("server, bot", "filed")]
    [InlineData("server, person", "")]
    public void Only_one_program_reports_a_hit(string who, string expected)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player attacker, Player victim, Gun gun) = Duel(arena, GameEnum.CtrlType.NetCtrl);
        arena.Settings.playMode = who.StartsWith("alone") ? GameEnum.PlayMode.SingleMode : GameEnum.PlayMode.MultiplayerMode;
        arena.Settings.isServer = who.StartsWith("server");
        var client = new SyncClientGameFrame();
        var server = new Filed();
        Peer.Current.Set(client);
        Peer.Current.Set<SyncServerGameFrame>(server);
        (attacker.charData.isMyPlayer, attacker.charData.Is_AI) = (who.Contains("own"), who.Contains("bot"));
        GameSceneManager.Instance!.MypvpId = who.Contains("own") ? attacker.charData.PvpId : 0;
        DamageHelper.Battle_DefaultMode_GunDamage(gun, attacker.charData.PvpId, 20, "Chest", victim, victim.Chest());
        Assert.Equal(expected, Taken(victim) > 0 ? "applied" : client.Pending!.CmdList.Count > 0 ? "sent" : server.Commands > 0 ? "filed" : "");
    }

    sealed class Filed : SyncServerGameFrame
    {
        internal int Commands;

        public override void addServerEventCmd(int pvpId, BattleCmdMsg msg) => Commands++;
    }

    [Theory]
    [InlineData(0, false, 42)]
    [InlineData(10000, false, 83)] // 45 doubled before the armour takes 8 %
    [InlineData(0, true, 21)]
    public void A_critical_blow_counts_twice_before_armour(int critical, bool bot, int damage)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player attacker, Player victim, Gun _) = Duel(arena, GameEnum.CtrlType.NetCtrl, 1);
        attacker.charData.Is_AI = bot;
        GiveBlade(attacker);
        victim.charData.ArmorType = 2;
        attacker.charData.MeleeCritPer = critical;
        DamageHelper.Battle_DefaultMode_ActionDamage_Sync("Slash", 0, attacker, victim, 0);
        Assert.Equal(damage, Taken(victim));
    }

    /// <summary>Rivals of the tutorial come with blades when they are near.</summary>
    [Theory]
    [InlineData(GameEnum.BattleModeType.TeachMode, 49, 0)]
    [InlineData(GameEnum.BattleModeType.TeachMode, 50, 22)]
    [InlineData(GameEnum.BattleModeType.TeamMode, 49, 22)]
    public void No_blow_finishes_a_beginner_in_the_tutorial(GameEnum.BattleModeType mode, int health, int damage)
    {
        using var arena = new Arena(mode);
        using Peer.Scope _ = arena.Enter();
        (Player attacker, Player victim, Gun _) = Duel(arena, GameEnum.CtrlType.NetCtrl, 1);
        attacker.charData.Is_AI = true;
        GiveBlade(attacker);
        victim.charData.SetHp(health, 1000);
        DamageHelper.Battle_DefaultMode_ActionDamage_Sync("Slash", 0, attacker, victim, 0);
        Assert.Equal(damage, health - victim.charData.HPCur);
    }

    /// <summary>A blast 3 m away, with walls between it and parts of the body.</summary>
    [Theory]
    [InlineData(GameEnum.HitBoomType.ImmBoom, 2, false, "near")]
    [InlineData(GameEnum.HitBoomType.RayBoom, 0, false, "near")]
    [InlineData(GameEnum.HitBoomType.RayBoom, 1.3f, false, "near")]
    [InlineData(GameEnum.HitBoomType.RayBoom, 3, false, "")]
    [InlineData(GameEnum.HitBoomType.RayForwardBoom, 0, false, "near")]
    [InlineData(GameEnum.HitBoomType.RayForwardBoom, 3, false, "far")]
    [InlineData(GameEnum.HitBoomType.RayForwardBoom, 0, true, "far")]
    public void A_blast_reaches_whom_its_kind_reaches(GameEnum.HitBoomType kind, float wall, bool looksAway, string hit)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player attacker, Player victim, Gun _) = Duel(arena);
        ExcelData.SkillItem fired = ExcelData.Skill[3004], near = ExcelData.Skill[3104], far = ExcelData.Skill[3105];
        (fired.HitBoomType, fired.HitBoomSkillId2, near.Damage, far.Damage, far.HitBoomSkillId) = ((int)kind, 3105, 50, 7, 1);
        arena.Run(10);
        V3 blast = victim.trans.Position + new V3(0, 1, -3);
        if (wall > 0)
            new Node("wall") { Layer = (int)ELayer.Terrain, Position = blast + new V3(0, wall / 2 - 1, 2) }.Add<BoxCollider>().Size = new V3(9, wall, 0.1f);
        victim.cameraCtrl.setForward(looksAway ? new V3(0, 0, 1) : new V3(0, 0, -1));
        victim.cameraCtrl.setPosition(victim.trans.Position + new V3(0, 1.7f, 0));
        DamageHelper.Battle_DefaultMode_ActionBoom_Sync(3004, attacker, blast, 0);
        Assert.Equal(hit, Taken(victim) switch { 50 => "near", 7 => "far", 0 => "", int other => other.ToString() });
    }
}
