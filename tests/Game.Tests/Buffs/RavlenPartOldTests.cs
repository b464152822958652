/*
 * Follows one player's RavlenPartOld from adding stacks, through removing some, to breaking up the
 * items in the bag. The steps build on each other, since the bag, the count and the player's data
 * carry over.
 */
namespace LastCamp.Game.Tests.Buffs;

public class RavlenPartOldTests
{
    [Fact]
    public void Stacks_and_a_full_set_are_worth_hit_points_and_broken_items_become_stones()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CharData data = player.charData;
        data.SetHp(100, 100);
        var old = new RavlenPartOld();
        old.Init(player);
        ExcelData.RavlenSkill[1].UltimateSkillId = 2004;
        ExcelData.BattleItem.Store(301100001, new ExcelData.BattleItemItem { Id = 301100001, Name = "", ModelUrl = "", RavlenItemBuffID = 1 });
        BagPart bag = player.GetBagPart();
        for (int i = 0; i < 4; i++)
            bag.ravlenBag[i] = arena.Registry.CreatItemById(301100001)!;

        old.AddRavlenBuffById(1, 0, 2, true);
        old.AddRavlenBuffById(3, 0, 3, true);
        // Each counted point is worth 10 hit points on top of the base of 100: 10 points give 200,
        // and the 7 left after the removal give 170.
        Assert.Equal((10, 5000, 200, 200, 2004), (old.totalCount, data.RavlenStoneAdd, data.HpMax, data.HPCur, data.UltimateSkillId));
        old.RemoveRavlenBuffById(3, true);
        Assert.Equal((7, 170, 170), (old.totalCount, data.HpMax, data.HPCur));

        var seen = new List<(int Points, int Stones)>();
        // Five points make a stone and the rest is carried on: 3 stays 3, 3 + 4 = 7 gives one
        // stone and 2, 2 + 6 = 8 gives a second stone and 3.
        foreach (int count in (int[])[3, 4, 6])
        {
            var item = (BattleItem)bag.ravlenBag[seen.Count]!;
            item.itemCount = count;
            old.DecomposeRavlenStone(item);
            seen.Add((data.DecomposeCount, bag.ravlenStone?.getItemCount() ?? 0));
        }
        Assert.Equal([(3, 0), (2, 1), (3, 2)], seen);
        Assert.Single(bag.ravlenBag.OfType<Item>());
        Assert.Equal(0, data.UltimateSkillId);
    }
}
