using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.World;

public class LootTests
{
    [Theory]
    [InlineData(GameEnum.RefreshEnable.ALL_100, 10, 10)]
    [InlineData(GameEnum.RefreshEnable.B_75, 10, 8)]
    [InlineData(GameEnum.RefreshEnable.C_55, 1, 1)]
    [InlineData(GameEnum.RefreshEnable.E_30, 10, 3)]
    [InlineData(GameEnum.RefreshEnable.E_30, 50, 16)] // the single-precision product lies just above 15
    [InlineData(GameEnum.RefreshEnable.E_30, 100, 31)]
    public void An_area_uses_its_share_of_places_and_fills_forty_at_a_time(GameEnum.RefreshEnable share, int places, int used)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        ItemsRefresh area = Area<ItemsRefresh>(arena, places);
        area.RefreshEnable = share;
        area.InitCreatPoint();
        Assert.Equal(used, area.getPointList().Count);
        Assert.Equal(used, area.getPointList().Distinct().Count());
        int calls = 1;
        while (!area.CreatByPoint())
            calls++;
        Assert.Equal((used + 39) / 40, calls);
    }

    [Fact]
    public void A_place_holds_one_gun_at_most_with_its_ammunition_and_never_the_air_drops_gun()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        ExcelData.AirWeaponItem own = GameSceneManager.Instance!.airWeaponItem = ExcelHelper.instance.airDropWeaponList[0];
        ItemsRefresh area = Area<ItemsRefresh>(arena, 300);
        area.RefreshEnable = GameEnum.RefreshEnable.ALL_100;
        area.outSideItemIdList.AddRange([300000001, 300000001]);
        area.InitCreatPoint();
        while (!area.CreatByPoint()) { }

        Item[] all = [.. arena.Registry.GetWeaponOnList(), .. arena.Registry.GetItemOnList()];
        Assert.InRange(all.Length, 300, 1000);
        Assert.Empty(area.outSideItemIdList);
        Assert.InRange(all.Count(i => i.ItemId == 300000001), 2, 1000);
        Gun[] guns = [.. arena.Registry.GetWeaponOnList().OfType<Gun>()];
        Assert.NotEmpty(guns);
        Assert.DoesNotContain(guns, g => g.ItemId / 1000 * 1000 == own.WeaponLink);
        foreach (Node place in area.getPointList())
        {
            Item[] here = [.. all.Where(i => MathHelper.HorizontalDistance(i.nodeTrans.Position, place.Position) < 2)];
            Gun? gun = here.OfType<Gun>().SingleOrDefault();
            Assert.True(gun is null || here.Any(i => i.ItemId == ExcelData.GunWp[gun.ItemId].BulletID));
        }
    }

    [Fact]
    public void What_lies_on_a_slope_lies_on_the_ground()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        new Node("slope") { Layer = (int)ELayer.Bound, Position = new V3(300, 50, 300), Euler = new V3(15, 0, 15) }.Add<BoxCollider>().Size = new V3(200, 0.2f, 200);
        ItemsRefresh area = Area<ItemsRefresh>(arena, 20);
        foreach (Node place in area.Node.Children)
            place.Position = Ground(place.Position);
        area.RefreshEnable = GameEnum.RefreshEnable.ALL_100;
        area.InitCreatPoint();
        while (!area.CreatByPoint()) { }
        Item[] all = [.. arena.Registry.GetWeaponOnList(), .. arena.Registry.GetItemOnList()];
        Assert.NotEmpty(all);
        Assert.All(all, static item => Assert.Equal(Ground(item.nodeTrans.Position).Y, item.nodeTrans.Position.Y, 0.01f));

        static V3 Ground(V3 at) => Physics.Ray(at with { Y = 200 }, new V3(0, -1, 0), out Hit ground, 400, LayerHelper.GetItemGroundLayerMask()) ? ground.Point : default;
    }

    [Fact]
    public void A_chest_opens_once_and_spreads_what_its_row_says()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        arena.Settings.initItemLayOut();
        Tables.LearnShippedActions();
        BoxsRefresh area = Area<BoxsRefresh>(arena, 5);
        area.RefreshEnable = GameEnum.RefreshEnable.ALL_100;
        area.InitCreatPoint();
        Assert.True(area.CreatByPoint());
        Assert.Equal(5, arena.Registry.GetBuildingOnList().Count);
        BattleBuilding box = arena.Registry.GetBuildingOnList()[0];
        Assert.True(box.chkCanOpen());
        box.OpenBox(null);
        arena.Run(60);
        Assert.False(box.chkCanOpen());
        Assert.Equal(box.buildingData.excelData!.ItemCount, arena.Registry.GetItemOnList().Count + arena.Registry.GetWeaponOnList().Count);
    }

    /// <summary>Where a chest and what the dead left stand, seen from somebody who walks by, and what lies between.</summary>
    [Theory]
    [InlineData(2, 0, 0, true)]
    [InlineData(2, 0, 1, false)] // a wall
    [InlineData(0, 2.5f, 2.3f, false)] // the floor above him
    [InlineData(0, 8, 0, false)]
    public void A_box_opens_for_whoever_sees_it_beside_him(float ahead, float above, float barrier, bool opens)
    {
        const int Chest = 500100001, Left = 500300001;
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(500, 0, 500));
        ObjManager.setMyPlayer(player);
        if (barrier > 0)
            new Node("barrier") { Layer = (int)ELayer.Bound, Position = player.nodeTrans.Position + (ahead > 0 ? new V3(0, 1, barrier) : new V3(0, barrier, 0)) }
                .Add<BoxCollider>().Size = ahead > 0 ? new V3(6, 3, 0.2f) : new V3(6, 0.2f, 6);
        BattleBuilding[] boxes = [.. new[] { Chest, Left }.Select(id => arena.Registry.CreateBuilding(id, -1)!)];
        foreach (BattleBuilding box in boxes)
            box.nodeTrans.Position = player.nodeTrans.Position + new V3(0, above, ahead);
        Item vest = arena.Registry.CreatItemById(300100001)!;
        ((ChestBox)boxes[1]).addOneItem(vest);
        arena.Run(15);
        Assert.Equal((opens, opens), (!boxes[0].chkCanOpen(), player.nearChestList.Contains(boxes[1])));
        // Whoever watches him sees no more than he does.
        Assert.Equal((opens, opens), (player.Nearby.Finds().Contains(vest), player.Nearby.FindsOfWatched().Contains(vest)));
    }

    [Fact]
    public void What_the_dead_had_lies_in_their_box_for_three_minutes()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(500, 0, 500));
        int[] had = [300100001, 300300001, 300200001, 300600001, 300400001];
        foreach (int id in had)
            player.GetBagPart().takeItem(arena.Registry.CreatItemById(id)!, false);
        player.EquipGunWeapon(201101000, -1, 1);

        DeadBox box = (DeadBox)arena.Registry.CreateBuilding(500300001, -1)!;
        box.nodeTrans.Position = player.nodeTrans.Position;
        box.initDeadPlayerToBox(player);
        Assert.All([.. had, 201101000], id => Assert.Single(box.boxItemList, i => i.ItemId == id));
        Assert.Equal(box.boxItemList.Select(i => i.PickupPriority()).OrderDescending(), box.boxItemList.Select(i => i.PickupPriority()));
        int id0 = box.getBuildingPvpId();
        arena.Run(2700);
        Assert.NotNull(arena.Registry.GetBuildingByPvpId(id0));
        arena.Run(2);
        Assert.Null(arena.Registry.GetBuildingByPvpId(id0));
        Assert.Empty(arena.Registry.GetItemOnList());
    }

    /// <summary>Things are used again. Whoever still took one for something in a box would end it, or reach for it, at the other end of the map.</summary>
    [Fact]
    public void A_box_forgets_what_was_taken_out_of_it_and_so_does_whoever_stands_beside_it()
    {
        const int Coins = 300000001, Bandage = 300600001;
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player fallen = arena.Join(new V3(500, 0, 500)), finder = arena.Join(new V3(501, 0, 500));
        ObjManager.setMyPlayer(finder);
        finder.charData.autoPickupBox = false;
        var box = (DeadBox)arena.Registry.CreateBuilding(500300001, -1)!;
        box.nodeTrans.Position = fallen.nodeTrans.Position;
        fallen.GetBagPart().takeItem(arena.Registry.CreatItemById(Bandage)!, false);
        box.initDeadPlayerToBox(fallen);
        Item coins = arena.Registry.CreatItemById(Coins)!, bandage = box.boxItemList[0];
        box.addOneItem(coins);
        arena.Run(10);
        Assert.Contains(bandage, finder.canPickUpChestItemList);

        finder.PickUpItem(coins, false);
        arena.Run(30);
        Assert.Same(coins, arena.Registry.CreatItemById(Coins));
        box.Dead();
        arena.Run();
        Assert.Same(bandage, arena.Registry.CreatItemById(Bandage));
        arena.Run(10);
        Assert.Equal((false, false), (coins.isRecycleState, bandage.isRecycleState));
        Assert.Empty(finder.canPickUpChestItemList);
    }

    static T Area<T>(Arena arena, int places) where T : RefreshArea, new()
    {
        arena.Settings.initItemLayOut();
        T area = new Node("Area") { Position = new V3(300, 0, 300) }.Add<T>();
        for (int i = 0; i < places; i++)
            _ = new Node("I_" + i, area.Node) { Tag = TagHelper.RefreshPoint, LocalPosition = new V3(i % 20 * 5, 0, i / 20 * 5) };
        return area;
    }
}
