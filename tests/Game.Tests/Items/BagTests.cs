using LastCamp.Game.Tests.Combat;
using static LastCamp.Game.Tests.Items.Finds;

namespace LastCamp.Game.Tests.Items;

public class BagTests
{
    /// <summary>Bandages come five to a stack, unless a buff makes room for more.</summary>
    [Theory]
    [InlineData(3, 2, 0, "300600001x5")]
    [InlineData(3, 4, 0, "300600001x5 300600001x2")]
    [InlineData(5, 5, 0, "300600001x5 300600001x5")]
    [InlineData(3, 4, 2, "300600001x7")]
    public void A_pick_up_fills_stacks_before_it_takes_a_slot(int held, int found, int extra, string bag)
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.charData.SetItemExtraCapacity(Bandage, extra);
        player.Take(Bandage, held);
        player.Take(Bandage, found);
        Assert.Equal(bag, player.Contents());
    }

    /// <summary>What finds no place lies there for others, and only what was taken counts.</summary>
    [Theory]
    [InlineData(4, 3, 2, 1)]
    [InlineData(5, 3, 3, 0)]
    public void A_full_bag_leaves_the_rest_on_the_ground(int held, int found, int left, int counted)
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.Info = new PlayerBattleInfo();
        player.Take(Bandage, held);
        for (int i = 1; i < 8; i++)
            player.Take(Medkit, 3);
        player.Info.pickUpItems.Clear();
        Item item = Make(Bandage, found);
        item.serverSetOwnerFirst(player);
        player.GetBagPart().takeItem(item, false);
        Assert.Equal((left, true), (item.getItemCount(), item.chkCanPickUp()));
        Assert.Equal(counted, player.Info.pickUpItems.GetValueOrDefault(Bandage));
        Assert.Equal(counted == 0 ? 1 : 0, arena.Problems.Count);
    }

    [Fact]
    public void With_a_full_bag_the_pick_up_key_gets_past_what_has_no_room()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.Take(HeavyAmmo, 20);
        for (int i = 1; i < 8; i++)
            player.Take(Medkit, 3);
        Item bandage = Make(Bandage), rounds = Make(HeavyAmmo, 10);
        player.canPickUpList.AddRange([bandage, rounds]);
        Assert.Same(rounds, player.getNearCanPickUpItem());
        player.GetBagPart().RemoveItem(player.GetBagPart().itemBag[0]!);
        Assert.Same(bandage, player.getNearCanPickUpItem());
    }

    /// <summary>Pressed quickly, it put on a worse vest, and then each time the other one.</summary>
    [Fact]
    public void The_pick_up_key_changes_nothing_for_something_as_good()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.Take(CarbonVest, 100);
        player.Take(Cap);
        Item vest = Make(Vest, 50), cap = Make(Cap), bandage = Make(Bandage);
        player.canPickUpList.AddRange([vest, cap, bandage]);
        Assert.Same(bandage, player.getNearCanPickUpItem());

        // Nor does it ask twice for what the battle has not handed over yet.
        ObjManager.CurrRenderFrameId = bandage.TryTikeFrame = 100;
        Assert.Null(player.getNearCanPickUpItem());
        player.canPickUpList.Remove(bandage);

        // What his own can still take counts, not what it was made for.
        player.charData.SetShield(30, player.charData.ShieldMax);
        Assert.Same(vest, player.getNearCanPickUpItem());
        Item worn = player.GetBagPart().curArmor!;
        player.GetBagPart().takeItem(vest, false);
        player.canPickUpList[0] = worn;
        Assert.Null(player.getNearCanPickUpItem());

        // A gun may be changed for any other, but not back at once.
        Item gun = player.Arm();
        player.weaponSystem.DropWeapon(1);
        player.canPickUpList[0] = gun;
        Assert.Null(player.getNearCanPickUpItem());
        ObjManager.CurrRenderFrameId += 15;
        Assert.Same(gun, player.getNearCanPickUpItem());
    }

    [Fact]
    public void Slots_are_sorted_by_want_then_by_size_and_a_smaller_backpack_sheds_the_last()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        BagPart bag = player.GetBagPart();
        player.Take(ExpeditionBag);
        Assert.Equal(14, bag.itemBag.Count);
        player.Take(Bandage, 2);
        player.Take(HeavyAmmo, 60);
        player.Take(FirstAid, 1);
        for (int i = 0; i < 8; i++)
            player.Take(Medkit, 3);
        Item[] before = [.. bag.itemBag.OfType<Item>()];
        Assert.Equal(before.OrderByDescending(i => i.PickupPriority()), before);

        player.Take(DayBag);
        Assert.Equal((10, 10), (bag.itemBag.Count, bag.curBagVolume));
        Assert.Equal(before[..10], bag.itemBag);
        Assert.Equal((null, false), (before[10].ownerPlayer, before[10].itemData.ItemOnBag));
        arena.Run(30);
        Assert.True(before[10].chkCanPickUp());
    }

    [Fact]
    public void A_player_walks_past_his_own_drop_for_a_minute()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100)), other = arena.Join(new V3(104, 0, 100));
        Item bandage = player.Take(Bandage, 2);
        player.GetBagPart().RemoveItem(bandage);
        for (int frames = 0; frames < 1200; frames += 300)
        {
            Assert.Equal((frames >= 900, true), (player.GetBagPart().checkCanAutoPickUpItem(bandage), other.GetBagPart().checkCanAutoPickUpItem(bandage)));
            ObjManager.CurrRenderFrameId += 300;
        }
    }

    [Fact]
    public void Armour_keeps_its_dents_when_it_changes_hands()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CharData data = player.charData;
        Item vest = player.Take(Vest, 50);
        Assert.Equal((50, 50), (data.ShieldCur, data.ShieldMax));
        data.SetShield(20, data.ShieldMax);
        player.Take(CarbonVest, 100);
        Assert.Equal((100, 100, 20, false), (data.ShieldCur, data.ShieldMax, vest.getItemCount(), vest.hasOwner()));
        player.Take(Cap);
        Assert.Equal((0.8f, 1f), (player.GetBagPart().GetDamageRate(GameEnum.HitPos.Head), player.GetBagPart().GetDamageRate(GameEnum.HitPos.Chest)));
        player.GetBagPart().RemoveItem(player.GetBagPart().curArmor!);
        Assert.Equal((0, 0, null), (data.ShieldCur, data.ShieldMax, player.GetBagPart().curArmor));
    }

    /// <summary>Reloads take from the back; bots need a tenth. Rounds that a smaller magazine can't hold come back.</summary>
    [Theory]
    [InlineData(false, 25, 25, "300400002x105 300400002x0")]
    [InlineData(false, 200, 130, "")]
    [InlineData(true, 25, 2, "300400002x120 300400002x8")]
    [InlineData(true, 9, 1, "300400002x120 300400002x9")]
    [InlineData(false, -6, 0, "300400002x120 300400002x16")]
    public void A_reload_takes_rounds_out_of_the_bag(bool bot, int wanted, int taken, string bag)
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.charData.Is_AI = bot;
        player.Take(HeavyAmmo, 120);
        player.Take(HeavyAmmo, 10);
        Assert.Equal(taken, player.GetBagPart().UseBagMagazine(201102000, wanted));
        Assert.Equal(bag.Replace(" 300400002x0", ""), player.Contents());
    }

    [Fact]
    public void Nobody_drops_what_another_carries()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player owner = arena.Join(new V3(100, 0, 100)), thief = arena.Join(new V3(104, 0, 100));
        Item card = MakeCard(5000);
        owner.GetBagPart().takeItem(card, false);
        Item bandage = owner.Take(Bandage);
        foreach (Item item in (Item[])[card, bandage])
        {
            thief.GetCmdPart().On_KeyState(GameEnum.KeyInput.DropItem, 1, item.getItemPvpId());
            arena.Run();
            Assert.Equal(owner, item.ownerPlayer);
        }
        Assert.Equal(2, arena.Problems.Count);
        owner.GetCmdPart().On_KeyState(GameEnum.KeyInput.DropItem, 1, bandage.getItemPvpId());
        arena.Run();
        Assert.Equal(("", false), (owner.Contents(), bandage.hasOwner()));
    }

    [Fact]
    public void A_death_costs_the_middle_perk_card_and_a_fourth_stays_for_others()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.Info = new PlayerBattleInfo();
        BagPart bag = player.GetBagPart();
        Item[] cards = [.. Enumerable.Range(5000, 4).Select(MakeCard)];
        foreach (Item card in cards)
        {
            card.serverSetOwnerFirst(player);
            bag.takeItem(card, false);
        }
        Assert.Equal(cards[..3], bag.fragmentBag);
        Assert.True(cards[3].chkCanPickUp());

        Assert.Equal([cards[1]], bag.RemoveUnsafeItem());
        bag.Reset();
        bag.ResetSafeItems();
        Assert.Equal([cards[0], null, cards[2]], bag.fragmentBag);
        Assert.Equal(player.nodeTrans.Position, cards[2].nodeTrans.Position);
    }

    /// <summary>Each list of medicine names other first choices; the bag holds them all.</summary>
    [Theory]
    [InlineData(25, 0, 0, Medkit)] // no armour
    [InlineData(100, 0, 0, 0)]
    [InlineData(50, 50, 100, FirstAid)]
    [InlineData(70, 100, 100, Bandage)]
    [InlineData(69, 100, 100, Medkit)]
    [InlineData(100, 70, 100, ArmourKit)]
    [InlineData(100, 71, 100, ArmourCell)]
    [InlineData(80, 80, 100, 0)]
    public void The_recommended_medicine_follows_health_and_armour(int health, int shield, int shieldMax, int drug)
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        foreach (int id in (int[])[Bandage, Medkit, FirstAid, ArmourCell, ArmourKit])
            player.Take(id, 1);
        CharData data = player.charData;
        data.SetHp(health, 100);
        data.SetShield(shield, shieldMax);
        Assert.Equal(drug, player.GetBagPart().Recommend(data));
    }

    [Fact]
    public void The_last_resort_is_advised_only_when_nothing_smaller_is_left()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CharData data = player.charData;
        data.SetHp(25, 100);
        data.SetShield(0, 0);
        player.Take(FirstAid, 1);
        Assert.Equal(FirstAid, player.GetBagPart().Recommend(data));
        player.Take(ArmourCell, 1);
        Assert.Equal(0, player.GetBagPart().Recommend(data));
    }
}
