using LastCamp.Game.Tests.Moves;

namespace LastCamp.Game.Tests.Buffs;

public class BuffAllocationTests
{
    /// <summary>All buffs of the game come and go, and the skills that leave something in the world are used, without making garbage.</summary>
    [Fact]
    public void Buffs_and_skills_that_were_used_before_allocate_nothing()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player hero = arena.Join(new V3(500, 0, 500)), enemy = arena.Join(new V3(506, 0, 500), camp: 2);
        hero.GetSkillPart().passiveSkill = Game.Buffs.PassiveSkill.Create(hero, 6005);
        int[] all = [.. ExcelData.Buff.Keys];
        Round(3);
        Assert.Equal(0, Garbage.Of(() => Round(4)));

        void Round(int rounds)
        {
            for (int i = 0; i < rounds * 240; i++)
            {
                int step = i % 240;
                if (step < 2 * all.Length)
                    hero.GetBuffPart().addBuff(all[step / 2], enemy.charData.PvpId, 0);
                if (step == 120)
                    hero.GetBuffPart().cancelALL();
                if (step is 130 or 180)
                    hero.GetSkillPart().doActionSkillByLabel(step == 130 ? "Skill_MendField" : "Skill_SkyStrike", 0, false, default, step == 130 ? 3003 : 2005, false);
                arena.Run();
            }
        }
    }
}
