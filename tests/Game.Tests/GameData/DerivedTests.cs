namespace LastCamp.Game.Tests.GameData;

public class DerivedTests
{
    const string Constants = "*BattleConfig^5^^99.9|-2.5|15|120^\n*BattleConfig^8^^0.5^\n*GlobalBaseConfig^5^^60|180^\n*GlobalBaseConfig^21^^60^\n";

    [Fact]
    public void Constants_come_from_the_tables()
    {
        using TestPeer test = Tables.From(Constants + "*BattleConfig^24^^4^");
        using Peer.Scope _ = test.Peer.Enter();
        Assert.Equal((7, 99, -2, 4f), (GameConfig.ComboFrameInterval, GameConfig.NormalKillScore, GameConfig.SevereWoundScore, GameConfig.ExhibitionHerotime));
        Assert.Equal((900, 2700, 900), (GameConfig.MaxReconnectedFrame, GameConfig.MaxRoyaleReconnectedFrame, GameConfig.EmptyBattleExitFrame));
        Assert.Empty(test.Problems);
    }

    [Fact]
    public void A_missing_constant_is_reported_once_and_leaves_those_after_it_at_0()
    {
        using TestPeer test = Tables.From(Constants);
        using Peer.Scope _ = test.Peer.Enter();
        Assert.Equal((7, 120, 0f, 0), (GameConfig.ComboFrameInterval, GameConfig.SkillKillScore, GameConfig.ExhibitionHerotime, GameConfig.EmptyBattleExitFrame));
        Assert.Contains("row 24", Assert.Single(test.Problems));
    }

    [Theory]
    [InlineData(20199, "Weapon")]
    [InlineData(20200, "")]
    [InlineData(20402, "Missile")]
    [InlineData(20403, "")]
    [InlineData(20509, "Slot")]
    [InlineData(30030, "Bag")]
    [InlineData(30040, "")]
    [InlineData(30050, "Other")]
    public void The_class_of_an_item_decides_its_air_drop_list(int typeId, string list)
    {
        string lines = string.Concat(new[] { 11, 13, 14, 15, 59 }.Select(id => $"*BattleConfig^{id}^^0.2|1|2.5^\n"));
        using TestPeer test = Tables.From($"{lines}*BattleItemRefresh^5^^{typeId}^^^0^True^0^0^0^0^0^0^^0^0^^1^1^2^3^4^5^6^7^0^0^0^0\n");
        using Peer.Scope _ = test.Peer.Enter();
        ExcelHelper lists = ExcelHelper.instance;
        Assert.Equal([1, 1, 3], lists.ItemRefreshTime);
        var drops = new Dictionary<string, int>
        {
            ["Weapon"] = lists.AirDropWeapon_Weight.Count,
            ["Missile"] = lists.AirDropMissile_Weight.Count,
            ["Slot"] = lists.AirDropSlot_Weight.Count,
            ["Bag"] = lists.AirDropBag_Weight.Count,
            ["Other"] = lists.AirDropOther_Weight.Count,
        };
        Assert.Equal(list, string.Concat(drops.Where(d => d.Value > 0).Select(d => d.Key)));
        Assert.Equal([4, 7], new[] { lists.BoxItemWeight1, lists.BoxItemWeight4 }.Select(l => l.Single().weight));
    }

    [Fact]
    public void Server_and_client_draw_the_same_hot_zone_and_a_scene_without_one_gets_the_default()
    {
        using TestPeer server = Tables.From(Tables.Shipped);
        using TestPeer client = Tables.FromScripts(Tables.RunShippedScripts);
        var drawn = new HashSet<int>();
        for (int seed = 0; seed < 20; seed++)
        {
            var zones = new List<(int, V3, int)>();
            foreach (TestPeer test in new[] { server, client })
            {
                using Peer.Scope _ = test.Peer.Enter();
                RandomSeed.inst.Init(seed, 100);
                ExcelHelper lists = ExcelHelper.instance;
                lists.InitHotZoneArea(1);
                zones.Add((lists.HotZoneId, lists.HotZonePoint, lists.HotZoneRadius));
                lists.InitHotZoneArea(7);
                Assert.Equal((0, default(V3), 125), (lists.HotZoneId, lists.HotZonePoint, lists.HotZoneRadius));
            }
            Assert.Equal(zones[0], zones[1]);
            drawn.Add(zones[0].Item1);
        }
        Assert.Equal(3, drawn.Count);
    }
}
