namespace LastCamp.Game.Tests.World;

public class AirDropTests
{
    const int Island = 1;

    [Fact]
    public void A_plane_drops_a_crate_into_the_zone_and_the_crate_lands_full()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        BattleData.Instance.ModeID = 10001;
        BattleData.Instance.SceneID = Island;
        PoisonCircleManager zones = new Node("Zones").Add<PoisonCircleManager>();
        zones.CreateCircle(Island, 1)!.Init();
        AirDropManager drops = new Node("Drops").Add<AirDropManager>();
        GameSceneManager.Instance!.airWeaponItem = ExcelHelper.instance.airDropWeaponList[0];
        arena.Run(1500);
        PoisonCircle zone = zones.FirstCircle!;

        drops.BeginAirDrop();
        int first = ExcelHelper.instance.NextAirDropTime[0] * 15, draws = RandomSeed.inst.GetSeedIndex(GameEnum.RandomType.AirDrop);
        arena.Run(first);
        Assert.Null(drops.CurrentAirShip);
        arena.Run(1);
        Assert.NotNull(drops.CurrentAirShip);
        Assert.Equal(3, RandomSeed.inst.GetSeedIndex(GameEnum.RandomType.AirDrop) - Math.Max(0, draws));

        while (arena.Registry.GetBuildingOnList().Count == 0)
            arena.Run();
        var crate = (AirBox)arena.Registry.GetBuildingOnList()[0];
        Assert.InRange(crate.nodeTrans.Position.Y, 190, 200);
        Assert.InRange(MathHelper.HorizontalDistance(crate.nodeTrans.Position, zone.OutterCenter), 0.3f * zone.OutterRadius - 2, 0.8f * zone.OutterRadius + 2);
        while (!crate.buildingData.isOpen)
            arena.Run();
        Assert.InRange(crate.nodeTrans.Position.Y, -0.5f, 0.5f);
        Assert.True(crate.boxItemList.Count is 11 or 14, $"{crate.boxItemList.Count} things");
        Assert.Equal(GameSceneManager.Instance.airWeaponItem.Id, crate.boxItemList[0].ItemId);

        while (drops.CurrentAirShip is not null)
            arena.Run();
        Assert.Single(arena.Registry.GetBuildingOnList());
    }
}
