/*
 * Checks the shop in which players spend battle coins, both as a server that answers with orders
 * and in a game alone. Customer makes a player with coins and a fresh offer; Told.Everybody then
 * turns the program into a server, whose orders are compared as text. Without that call BuyItem
 * pays and delivers by itself.
 */
namespace LastCamp.Game.Tests.Items;

public class ShopTests
{
    const int Shop = GameEnum.RandomType.Shop;
    const float ReachForGuns = 1.5f;

    /// <summary>A bandage costs 40, a refresh 50; whoever has just as much keeps it.</summary>
    [Theory]
    [InlineData(Finds.Bandage, 41, "spend 300600001 1 0")]
    [InlineData(Finds.Bandage, 40, "spend 300600001 40 1")]
    [InlineData(1, 60, "spend 1 10 0")]
    [InlineData(1, 50, "spend 1 50 1")]
    [InlineData(Finds.Medkit, 9000, "spend 300600002 9000 1")] // not for sale
    [InlineData(12345, 9000, "spend 12345 9000 1")]
    public void The_server_sells_what_is_on_offer_to_who_can_pay(int item, int coins, string answer)
    {
        using Arena arena = Finds.Island();
        using Peer.Scope _ = arena.Enter();
        Player player = Customer(arena, coins);
        Told told = Told.Everybody(arena);
        // Item 1 stands for the refresh. A price is paid only with more coins than it costs: 41
        // for a bandage leave 1, while 40 are refused and stay 40.
        player.GetSteryShopPart().OnSpendBattleCoins(item, player.charData.PvpId);
        Assert.Equal([answer], told.Lines);
    }

    [Fact]
    public void A_gun_is_sold_once_until_the_next_refresh_and_nobody_pays_for_another()
    {
        using Arena arena = Finds.Island();
        using Peer.Scope _ = arena.Enter();
        Player player = Customer(arena, 100000);
        SteryShopPart shop = player.GetSteryShopPart();
        Told told = Told.Everybody(arena);
        int gun = player.charData.SteryShopGun[0], id = player.charData.PvpId;
        // A request in the name of somebody else gets no answer at all, not even a refusal.
        shop.OnSpendBattleCoins(gun, id + 1);
        Assert.Empty(told.Lines);
        shop.OnSpendBattleCoins(gun, id);
        // This answer marks the gun as bought. The test passes it in by hand between the two
        // requests, so that the second one is refused.
        shop.BuyInfoCallBack(gun, id, 0);
        shop.OnSpendBattleCoins(gun, id);
        Assert.EndsWith(" 0", told.Lines[0]);
        Assert.Equal($"create {gun} 1", told.Lines[1]);
        Assert.EndsWith(" 1", told.Lines[2]);
        // The answer to a refresh empties the list of bought things, and with it the guns can be
        // sold again.
        shop.BuyInfoCallBack(1, id, 0);
        Assert.Empty(player.charData.SteryShopIsBuy);
    }

    [Fact]
    public void Equal_places_in_the_random_numbers_make_equal_offers_without_repeats()
    {
        using Arena arena = Finds.Island();
        using Peer.Scope _ = arena.Enter();
        CharData one = arena.Join(new V3(100, 0, 100)).charData, two = arena.Join(new V3(104, 0, 100)).charData;
        SteryShopManager shops = SteryShopManager.Instance;
        RandomSeed.inst.SetSeedIndex(Shop, 40);
        shops.RefreshShopItem(one, 0);
        // One refresh uses eight random numbers, although it offers four guns and ten items.
        Assert.Equal(48, RandomSeed.inst.GetSeedIndex(Shop));
        // Turned back to 40, so that the second player draws the same eight numbers. Had BeginShop
        // refreshed the first player as well, the index would end at 56 and not at 48.
        RandomSeed.inst.SetSeedIndex(Shop, 40);
        shops.BeginShop(); // passes the first, whose shop is open
        Assert.Equal(one.SteryShopGun, two.SteryShopGun);
        Assert.Equal(one.SteryShopItem, two.SteryShopItem);
        Assert.Equal((4, 10), (one.SteryShopGun.Distinct().Count(), one.SteryShopItem.Distinct().Count()));
        Assert.Equal(48, RandomSeed.inst.GetSeedIndex(Shop));
    }

    [Fact]
    public void Alone_one_pays_the_same_and_the_purchase_falls_beside_the_buyer_after_two_seconds()
    {
        using Arena arena = Finds.Island();
        using Peer.Scope _ = arena.Enter();
        Player player = Customer(arena, 100);
        arena.Run(3);
        player.GetSteryShopPart().BuyItem(Finds.Bandage);
        Item bought = arena.Registry.GetItemOnList().Single();
        Assert.Equal(60, player.Info!.battleCoinCount);
        arena.Run(29);
        // The thing exists and is paid for at once, 100 - 40 = 60, but stays at the origin. It is
        // still there after 29 frames and beside the buyer after 32; two seconds are 30.
        Assert.Equal(default, bought.nodeTrans.Position);
        arena.Run(3);
        V3 way = bought.nodeTrans.Position - player.nodeTrans.Position;
        Assert.Equal(0.4f, way.Y, 0.02f);
        Assert.True(way.Z > 0 && bought.chkCanPickUp());
        Assert.InRange(player.getBodyDic(bought.nodeTrans.Position, 0, false), 0, ReachForGuns);
    }

    static Player Customer(Arena arena, int coins)
    {
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run();
        player.Info = BattleData.Instance.AddPlayer("uid", 1, 1, "name", false, 101010000, 0, 0, 0, 0);
        // The record with the coins and the player in the battle must bear the same id. The coins
        // are set before the caller makes any request.
        player.Info.PvpId = player.charData.PvpId;
        player.Info.battleCoinCount = coins;
        SteryShopManager.Instance.RefreshShopItem(player.charData, 0);
        return player;
    }
}
