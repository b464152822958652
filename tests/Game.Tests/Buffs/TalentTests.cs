/*
 * Checks that a talent raises maximum and current hit points, and that backUp takes the raise back
 * while cancelALL leaves it.
 */
namespace LastCamp.Game.Tests.Buffs;

public class TalentTests
{
    [Theory]
    [InlineData(300, true, 500, 300)]
    [InlineData(650, true, 500, 500)]
    [InlineData(300, false, 700, 300)]
    public void A_talent_gives_hit_points_until_it_is_undone(int hp, bool undone, int maxAfter, int hpAfter)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        ExcelData.Talent.Store(1, new ExcelData.TalentItem { TalentId = 1, Type1 = 1, Value1_1 = [200] });
        CharData data = arena.Join(new V3(100, 0, 100)).charData;
        data.SetHp(100, 500);
        var talents = new TalentPart(data.getChar()!);
        talents.addPassiveSkill(1);
        // Id 2 adds no hit points and leaves one problem behind.
        talents.addPassiveSkill(2);
        Assert.Equal((700, 300), (data.HpMax, data.HPCur));
        Assert.Single(arena.Problems);
        data.SetHp(hp);
        if (undone)
            talents.backUp();
        else
            talents.cancelALL();
        // After backUp the current value is cut to the lowered maximum: 650 becomes 500, while 300
        // stays.
        Assert.Equal((maxAfter, hpAfter), (data.HpMax, data.HPCur));
    }
}
