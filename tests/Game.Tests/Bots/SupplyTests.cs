using LastCamp.Game.Bots;
using LastCamp.Game.Tests.Items;

namespace LastCamp.Game.Tests.Bots;

/// <summary>What bots do with the things and coins of a battle royale.</summary>
public sealed class SupplyTests
{
    const int LightAmmo = 300400001, SniperAmmo = 300400003;
    const int Kestrel = 201101000, Condor = 201301000, Trident = 201103000, Boar = 201601000;

    /// <summary>How far away the enemy is, a mate from him, and a wall from the bot, how high that is, and whether the bot throws at all.</summary>
    [Theory]
    [InlineData(14, 50, 50, 4, true)]
    [InlineData(24, 15, 50, 4, true)]
    [InlineData(36, 50, 50, 4, true)]
    [InlineData(8, 50, 50, 4, false)]
    [InlineData(45, 50, 50, 4, false)]
    [InlineData(24, 3, 50, 4, false)]
    [InlineData(16, 50, 4, 4, true)]
    [InlineData(34, 50, 4, 4, true)]
    [InlineData(24, 50, 4, 40, false)]
    public void A_grenade_lands_beside_the_enemy_and_the_gun_comes_back_into_the_hands(float far, float mate, float wall, float high, bool throws)
    {
        using var stage = new BotStage("""{"root":["ThrowGrenade",{"Wait":{"seconds":99}}]}""", arena: Finds.Island());
        using Peer.Scope _ = stage.Enter();
        stage.Bot.ctrlType = GameEnum.CtrlType.AiCtrl;
        stage.Bot.EquipGunWeapon(Kestrel, -1, 1);
        stage.Bot.Take(Finds.Frag, 2);
        Player enemy = stage.Enemy(0, far);
        stage.Arena.Join(enemy.trans.Position + new V3(mate, 0, 0), stage.Bot.charData.camp);
        enemy.charData.SetHp(1000, 1000);
        new Node("wall") { Layer = (int)ELayer.Terrain, Position = stage.Bot.trans.Position + new V3(0, high / 2, wall) }.Add<BoxCollider>().Size = new V3(8, high, 0.2f);
        stage.Bot.FocusTarget = enemy;
        V3 burst = default;
        for (int i = 0; i < 160; i++)
        {
            if (i % 4 == 0)
                stage.Think();
            stage.Arena.Run();
            if (stage.Arena.Registry.ObjPool.getOnList().OfType<Missile>().FirstOrDefault(static m => m.Shooting) is { } missile)
                burst = missile.nodeTrans.Position;
        }
        Assert.Equal(throws, burst != default);
        Assert.Equal(throws ? 1 : 2, stage.Bot.GetBagPart().GetItemCount(Finds.Frag));
        Assert.Null(stage.Bot.weaponSystem.ActiveGrenade);
        Assert.NotNull(stage.Bot.weaponSystem.GetGunOnHand());
        if (throws)
            Assert.InRange(SimMath.Length((burst - enemy.trans.Position) with { Y = 0 }), 0, 2);
    }

    /// <summary>Coins, whether the bot has a gun, its hit points, and the kind of what it buys; everybody keeps 100 for his mates, but not unarmed or badly hurt.</summary>
    [Theory]
    [InlineData(500, false, 100, GameEnum.ItemType.Gun)]
    [InlineData(90, false, 100, GameEnum.ItemType.Null)]
    [InlineData(145, true, 100, GameEnum.ItemType.Drug_Healing)]
    [InlineData(135, true, 100, GameEnum.ItemType.Null)]
    [InlineData(45, true, 20, GameEnum.ItemType.Drug_Healing)]
    [InlineData(900, true, 20, GameEnum.ItemType.Drug_Healing)]
    public void Coins_go_into_what_the_bot_lacks_most(int coins, bool armed, int points, GameEnum.ItemType bought)
    {
        using var stage = new BotStage("""{"root":["GoShopping",{"Wait":{"seconds":99}}]}""", arena: Finds.Island());
        using Peer.Scope _ = stage.Enter();
        PlayerBattleInfo info = stage.Bot.Info = BattleData.Instance.AddPlayer("bot", 1, 1, "", true, 101010000, 0, 0, 0, 0);
        info.PvpId = stage.Bot.charData.PvpId;
        info.battleCoinCount = coins;
        stage.Bot.charData.SetHp(points);
        SteryShopManager.Instance.BeginShop();
        if (armed)
            stage.Bot.EquipGunWeapon(Kestrel, -1, 1);
        stage.Arena.Run(3);
        for (int i = 0; i < 12; i++)
        {
            stage.Think();
            stage.Arena.Run(4);
        }
        Item? there = stage.Arena.Registry.ItemDic.Values.FirstOrDefault(i => info.buyItems.ContainsKey(i.getItemId()) && !i.hasOwner());
        Assert.Equal(bought, there?.itemType ?? GameEnum.ItemType.Null);
        if (there is not null)
            Assert.InRange(SimMath.Distance(there.trans.Position, stage.Bot.charData.AFC_Pos), 0, 1);
    }

    [Fact]
    public void Whoever_was_kept_from_a_gun_sets_out_for_it_anew_but_not_for_ever()
    {
        using var stage = new BotStage("""{"root":{"Wait":{"seconds":99}}}""", arena: Finds.Island());
        using Peer.Scope _ = stage.Enter();
        Item gun = Finds.Make(Kestrel, at: stage.Bot.trans.Position + new V3(0, 0, 8));
        stage.Arena.Run();
        BotTask finds = stage.Make("""{"CanFindItemInRangeChk_AI":{"Radius":40}}""");
        Assert.Equal([TaskResult.Success, TaskResult.Success, TaskResult.Success, TaskResult.Failure], Enumerable.Range(0, 4).Select(_ => finds.Tick()));
        Assert.Equal(gun.trans.Position, stage.Bot.charData.AFC_Pos);
    }

    [Fact]
    public void An_unarmed_bot_takes_its_gun_from_what_a_fallen_player_has_left()
    {
        const int Left = 500300001;
        using var stage = new BotStage("""{"root":{"Wait":{"seconds":99}}}""", arena: Finds.Island());
        using Peer.Scope _ = stage.Enter();
        stage.Bot.ctrlType = GameEnum.CtrlType.AiCtrl;
        var box = (DeadBox)stage.Arena.Registry.CreateBuilding(Left, -1)!;
        box.nodeTrans.Position = stage.Bot.trans.Position + new V3(0, 0, 12);
        box.addOneItem(Finds.Make(Kestrel));
        Assert.Equal(TaskResult.Success, stage.Make("""{"CanFindItemInRangeChk_AI":{"Radius":40}}""").Tick());
        stage.Bot.trans.Position = stage.Bot.charData.AFC_Pos;
        stage.Make("\"PickUp_AI\"").Tick();
        stage.Arena.Run(4);
        Assert.True(stage.Bot.weaponSystem.hasGun());
        Assert.Empty(box.boxItemList);
    }

    /// <summary>What lies there, and whether the bot that has only a shotgun plays with a person.</summary>
    [Theory]
    [InlineData(Kestrel, true, true)]
    [InlineData(Boar, true, false)]
    [InlineData(Kestrel, false, false)]
    public void A_persons_mate_with_a_shotgun_fetches_a_rifle_and_then_helps_across_a_field(int found, bool hasPerson, bool fetches)
    {
        using var stage = new BotStage("""{"root":{"Wait":{"seconds":99}}}""", arena: Finds.Island());
        using Peer.Scope _ = stage.Enter();
        stage.Bot.Info = BattleData.Instance.AddPlayer("bot", 1, 1, "", !hasPerson, 101010000, 0, 0, 0, 0);
        stage.Bot.EquipGunWeapon(Boar, -1, 1);
        Finds.Make(found, at: stage.Bot.trans.Position + new V3(0, 0, 8));
        stage.Arena.Run();
        (stage.Bot.FocusTarget, stage.Bot.charData.AFC_Pos) = (stage.Enemy(0, 60), stage.Bot.trans.Position);
        BotTask wants = stage.Make("\"NeedFinGunChk_AI\""), finds = stage.Make("""{"CanFindItemInRangeChk_AI":{"Radius":40}}"""), helps = stage.Make("\"CanHelpChk\"");
        Assert.Equal(fetches, wants.Tick() == TaskResult.Success && finds.Tick() == TaskResult.Success);
        Assert.Equal(TaskResult.Failure, helps.Tick());
        stage.Bot.EquipGunWeapon(Kestrel, -1, 2);
        Assert.Equal((TaskResult.Failure, TaskResult.Success), (wants.Tick(), helps.Tick()));
    }

    /// <summary>Rounds in the bag for the first gun, which is loaded, and those that lie there; the second gun has none.</summary>
    [Theory]
    [InlineData(60, SniperAmmo, true)]
    [InlineData(60, LightAmmo, false)]
    [InlineData(0, SniperAmmo, true)]
    [InlineData(0, LightAmmo, true)]
    public void Bots_fetch_rounds_for_the_gun_that_lacks_them(int reserve, int lying, bool fetches)
    {
        using var stage = new BotStage("""{"root":{"Wait":{"seconds":99}}}""", arena: Finds.Island());
        using Peer.Scope _ = stage.Enter();
        stage.Bot.EquipGunWeapon(Kestrel, -1, 1);
        stage.Bot.EquipGunWeapon(Condor, -1, 2);
        stage.Bot.weaponSystem.getGunByPos(2)!.gunD.CurrentMagzine = 0;
        if (reserve > 0)
            stage.Bot.Take(LightAmmo, reserve);
        Finds.Make(lying, 20, stage.Bot.trans.Position + new V3(0, 0, 8));
        stage.Arena.Run();
        Assert.Equal(TaskResult.Success, stage.Make("\"NeedFinBulletChk_AI\"").Tick());
        Assert.Equal(fetches, stage.Make("\"CanFindBulletInRangeChk_AI\"").Tick() == TaskResult.Success);
    }

    /// <summary>What the bot has in its first and second place, what lies there, and where that goes. Boars shoot only from near.</summary>
    [Theory]
    [InlineData(Trident, Kestrel, Condor, 2)]
    [InlineData(Boar, Boar, Kestrel, 1)]
    [InlineData(Boar, Trident, Kestrel, null)]
    public void A_better_gun_takes_the_place_of_the_worse_one_and_nobody_keeps_two_shotguns(int first, int second, int found, int? place)
    {
        using var stage = new BotStage("""{"root":{"With":[{"Wait":{"seconds":99}},"PickUp_AI","TakeBetterGun"]}}""", arena: Finds.Island());
        using Peer.Scope _ = stage.Enter();
        stage.Bot.ctrlType = GameEnum.CtrlType.AiCtrl;
        stage.Bot.EquipGunWeapon(first, -1, 1);
        stage.Bot.EquipGunWeapon(second, -1, 2);
        stage.Bot.weaponSystem.UseWeaponPos(1);
        Item gun = Finds.Make(found, at: stage.Bot.trans.Position + new V3(0, 0, 0.5f));
        for (int i = 0; i < 30; i++)
        {
            stage.Think();
            stage.Arena.Run(4);
        }
        int[] expected = [first, second];
        if (place is { } slot)
            expected[slot - 1] = found;
        Assert.Equal(expected, Enumerable.Range(1, 2).Select(i => stage.Bot.weaponSystem.getWeaponByPos(i)!.getItemId()));
        Assert.Equal(place is not null, gun.hasOwner());
    }
}
