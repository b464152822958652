/*
 * Tests active skills and the Ravlen slots on a single player. Begin enters the arena, writes the
 * row for Subject and puts a new skill into the player's skill part; tests of the slots pass an
 * empty fill and use only the player. Skills are used by their button or by UseSkill, and then
 * onUpdate is called in a loop to count the steps until they are ready. The slots follow the
 * player's data each time SynUpdate is called.
 */
using LastCamp.Game.Tests.Moves;

namespace LastCamp.Game.Tests.Buffs;

public sealed class SkillTests : IDisposable
{
    const int Subject = 9000;

    readonly Arena arena = new();
    Player player = null!;
    Skill skill = null!;

    CharData Data => player.charData;

    public void Dispose() => arena.Dispose();

    /// <summary>
    /// The row has to be complete before the skill is made from it. The field and the player's
    /// ActiveSkill are the same object, so the button and direct calls work on one state. The
    /// caller disposes the scope.
    /// </summary>
    Peer.Scope Begin(Action<ExcelData.SkillItem> fill)
    {
        Peer.Scope scope = arena.Enter();
        player = arena.Join(new V3(100, 0, 100));
        Rows.Skill(Subject, fill);
        player.GetSkillPart().ActiveSkill = skill = new Skill(player, Subject);
        return scope;
    }

    /// <summary>Seconds until the skill can be used again, after it was used by its button.</summary>
    [Theory]
    [InlineData(20000, 0, 1, 20)]
    [InlineData(20000, 0, 1.25f, 15)]
    [InlineData(20000, 0, 2, 0)]
    [InlineData(20000, 3000, 1, 23)]
    [InlineData(0, 3000, 1, 3)]
    public void A_skill_works_for_its_time_and_then_cools_down(int cooldown, int duration, float speed, float seconds)
    {
        using Peer.Scope _ = Begin(row => (row.SkillCD, row.SKillDuration) = (cooldown, duration));
        // The cooldown shrinks by what the speed has above 1: at 1.25 a quarter of 20 seconds goes
        // and 15 are left, at 2 nothing is left.
        Data.skillSpeed = speed;
        player.Key(GameEnum.KeyInput.Skill_1, 1);
        // A skill with a duration is active first and cools only afterwards, so 3000 ms and 20000
        // ms add up to 23 seconds. Without a duration it cools at once.
        Assert.Equal((duration > 0, duration == 0), (skill.isActiving, skill.isCDing));
        // Milliseconds become frames at 15 a second: 3000 gives 45.
        Assert.Equal((int)MathF.Ceiling(duration * 0.015f), Data.ActiveSkillCloseFrame);
        int frames = 0;
        for (; !skill.chkCanUseSKill(); frames++)
            skill.onUpdate();
        // A step is a little short of a fifteenth of a second.
        Assert.InRange(frames, seconds * 15, seconds * 15 + 2);
    }

    [Fact]
    public void Linked_cooldowns_hold_the_other_skill_back()
    {
        using Peer.Scope _ = Begin(row => (row.SkillCD, row.UseLinkCD, row.LinkCD) = (10000, true, 30000));
        Rows.Skill(9001, row => row.SkillType = 3);
        player.GetSkillPart().UltimateSkill = new Skill(player, 9001);
        player.Key(GameEnum.KeyInput.Skill_1, 1);
        // Both skills take the linked 30 seconds, although the used one has a cooldown of only 10
        // in its row. The used one gets a tenth of a second more.
        Assert.Equal((30.1f, 30f, true), (skill.liftTime, player.GetSkillPart().UltimateSkill!.liftTime, player.GetSkillPart().UltimateSkill!.isCDing));
    }

    [Fact]
    public void Charges_come_back_one_by_one_whether_the_skill_cools_or_not()
    {
        using Peer.Scope _ = Begin(row => (row.CostSkillTotal, row.CostSkillCreateTime) = (2, 5000));
        Assert.True(skill.UseSkill());
        skill.onUpdate();
        // Using the second charge does not start the running recharge again. It counts from the
        // first use, and 5 seconds are full at the 76th update: one before this use, 74 in the
        // loop and one after it.
        Assert.True(skill.UseSkill());
        Assert.Equal((0, false, false), (skill.SkillCostCount, skill.chkCanUseSKill(), skill.UseSkill()));
        for (int i = 2; i <= 75; i++)
            skill.onUpdate();
        Assert.Equal(0, skill.SkillCostCount);
        skill.onUpdate();
        Assert.Equal((1, true), (skill.SkillCostCount, skill.chkCanUseSKill()));
        // Gives the next charge some progress, so that Begin has a time to set back to zero.
        skill.onUpdate();
        // The next life begins alike on all devices, whoever had the skill before.
        skill.Begin(player, Subject);
        Assert.Equal((2, 0), (skill.SkillCostCount, skill.SkillCostCurrentCreatTime));
    }

    /// <summary>
    /// A negative number is a price and must be covered in full: 9999 anger does not pay 10000, and
    /// a refused skill takes nothing. A positive number is a gain that stops at the maximum: 9800 +
    /// 500 ends at 10000, and 900 + 300 stamina at 1000.
    /// </summary>
    [Theory]
    [InlineData(-10000, 0, 9999, 100, false, 9999, 100)]
    [InlineData(-10000, 0, 10000, 100, true, 0, 100)]
    [InlineData(0, -200, 0, 199, false, 0, 199)]
    [InlineData(0, -200, 0, 500, true, 0, 300)]
    [InlineData(500, 300, 10000, 900, true, 10000, 1000)]
    [InlineData(500, 0, 9800, 900, true, 10000, 900)]
    public void Anger_and_stamina_are_paid_or_gained(int angerNum, int costStamina, int anger, int stamina, bool works, int angerAfter, int staminaAfter)
    {
        using Peer.Scope _ = Begin(row => (row.AngerNum, row.CostStamina) = (angerNum, costStamina));
        (Data.AngerCur, Data.StaminaCur) = (anger, stamina);
        Assert.Equal(works, skill.chkCanUseSKill());
        player.Key(GameEnum.KeyInput.Skill_1, 1);
        Assert.Equal((angerAfter, staminaAfter), (Data.AngerCur, Data.StaminaCur));
    }

    [Theory]
    [InlineData(false, 500, 1, false)]
    [InlineData(true, 300, 0, true)]
    public void Some_skills_pay_only_when_they_are_carried_out(bool carriedOut, int stamina, int charges, bool cools)
    {
        using Peer.Scope _ = Begin(row => (row.SkillCaseType, row.SKillDuration, row.CostStamina, row.CostSkillTotal, row.SkillCD) = (2, 1000, -200, 1, 5000));
        Data.StaminaCur = 500;
        Assert.True(skill.UseSkill());
        // A hundred steps are far more than the duration of 1000 ms. A skill of this case type
        // does not end by itself but waits to be finished or cancelled, and until then nothing is
        // paid.
        for (int i = 0; i < 100; i++)
            skill.onUpdate();
        Assert.Equal((true, 500, 1), (skill.isActiving, Data.StaminaCur, skill.SkillCostCount));
        if (carriedOut)
            skill.Type2UseSkillFInish();
        else
            skill.Type2CancelUseSkill();
        // Finishing takes 200 stamina and the charge and starts the cooldown. Cancelling takes
        // nothing, and the skill can be used again at once.
        Assert.Equal((false, stamina, charges, cools), (skill.isActiving, Data.StaminaCur, skill.SkillCostCount, skill.isCDing));
        Assert.Equal(!carriedOut, skill.chkCanUseSKill());
    }

    [Fact]
    public void A_skill_waits_for_an_action_that_does_not_give_way()
    {
        using Peer.Scope _ = Begin(row => (row.AngerNum, row.SkillCD) = (-100, 5000));
        // The anger covers the price, so the refusal is due to the running action. Neither anger
        // nor cooldown may be touched by the attempt.
        Data.AngerCur = 100;
        Actions.Stage.Author("Rigid", 100, layer: 1, priority: 3);
        player.Start("Rigid");
        Assert.False(skill.UseSkill());
        Assert.Equal((100, 0f, false), (Data.AngerCur, skill.liftTime, skill.isCDing));
    }

    // Ravlen slots

    [Fact]
    public void Anger_fills_the_slots_and_at_last_brings_the_ultimate_skill()
    {
        using Peer.Scope _ = Begin(_ => { });
        RavlenPart slots = player.GetRavlenPart();
        (Data.ravlenWeaponBuffId, Data.ravlenBuffId1, Data.ravlenBuffId3, Data.UltimateSkillId) = (7, 1, 5, 2004);
        // Without anger no slot is filled, though the ids are already set.
        slots.SynUpdate();
        Assert.Empty(Slots());
        Data.AngerCur = 8000;
        slots.SynUpdate();
        Assert.Equal([108300007, 108300001, 108300005], Slots());
        // ravlenBuffId2 was not set, so its place stays empty and the later slot does not move up.
        Assert.Null(slots.m_BuffList[2]);
        Assert.Null(player.GetSkillPart().UltimateSkill);
        Assert.Equal(1100, Data.Add_Rate_Gun);

        // Full anger brings the ultimate skill, which starts with a cooldown of 10 seconds instead
        // of being ready at once.
        Data.AngerCur = Data.AngerMax;
        slots.SynUpdate();
        ISkill ultimate = player.GetSkillPart().UltimateSkill!;
        Assert.Equal((2004, 10f, true, true), (ultimate.skillId, ultimate.liftTime, ultimate.isCDing, Data.UnLockRavlenSkill));

        int[] Slots() => [.. slots.m_BuffList.OfType<Buff>().Select(b => b.buffData!.BuffId)];
    }

    /// <summary>A slot whose buff has ended must not go on with an object that serves somebody else by now.</summary>
    [Fact]
    public void A_slot_whose_buff_has_ended_fills_anew_but_not_for_the_dead()
    {
        using Peer.Scope _ = Begin(_ => { });
        RavlenPart slots = player.GetRavlenPart();
        (Data.ravlenWeaponBuffId, Data.AngerCur) = (7, 1);
        slots.SynUpdate();
        Buff first = slots.m_BuffList[0]!;
        first.Finish();
        Rows.EndFrame();
        // Takes the ended buff out of the pool, as another user would. The slot still refers to
        // this object and has to notice that it is no longer its own.
        Assert.Same(first, Buff.Create(108300007));
        slots.SynUpdate();
        Assert.NotSame(first, slots.m_BuffList[0]);
        // The new buff gives its bonus once; nothing of the first one is added to it.
        Assert.Equal(800, Data.Add_Rate_Gun);

        player.ChangeState(GameEnum.CharState.Char_Dead, null, false);
        slots.SynUpdate();
        Rows.EndFrame();
        slots.SynUpdate();
        Assert.Null(slots.m_BuffList[0]);
        Assert.Equal(0, Data.Add_Rate_Gun);
    }

    /// <summary>
    /// CheckSkillMode returns the id if it fits and 0 if not. Id 1 is refused in the weapon slot
    /// and id 7 outside it; id 90 is allowed in BattleRoyale by its row but not in TeamMode.
    /// </summary>
    [Theory]
    [InlineData(GameEnum.BattleModeType.TeamMode, 1, false, 1)]
    [InlineData(GameEnum.BattleModeType.TeamMode, 1, true, 0)]
    [InlineData(GameEnum.BattleModeType.TeamMode, 7, false, 0)]
    [InlineData(GameEnum.BattleModeType.TeamMode, 90, false, 0)]
    [InlineData(GameEnum.BattleModeType.BattleRoyale, 90, false, 90)]
    [InlineData(GameEnum.BattleModeType.TrainingMode, 7, true, 7)]
    [InlineData(GameEnum.BattleModeType.SpecialTraining, 1, false, 0)]
    public void A_Ravlen_skill_must_fit_its_slot_and_the_mode(GameEnum.BattleModeType mode, int id, bool weapon, int expected)
    {
        using Peer.Scope _ = Begin(_ => { });
        ExcelData.RavlenSkill.Store(90, new ExcelData.RavlenSkillItem { Id = 90, GroupType = 1, IsBattleRoyaleMode = true });
        arena.Settings.modeType = mode;
        Assert.Equal(expected, player.GetRavlenPart().CheckSkillMode(id, weapon));
    }
}
