/*
 * Drives passive skills by hand and reads their effect off the owner's data and held buffs. A test
 * calls Begin first, which fills owner and enemy, then Learn, which writes a table row and starts
 * the skill from it. Hurt and Hit send the events that skills listen to, and onUpdate moves a
 * skill's own time on. Where a test calls arena.Run instead, the whole game steps and the skill is
 * reached through the owner's skill part.
 */
using LastCamp.Game.Tests.Moves;

namespace LastCamp.Game.Tests.Buffs;

public sealed class PassiveSkillTests : IDisposable
{
    const int Subject = 9500, Reward = 50, Rush = 108021100;

    readonly Arena arena = new(GameEnum.BattleModeType.BattleRoyale);
    Player owner = null!, enemy = null!;

    CharData Data => owner.charData;

    public void Dispose() => arena.Dispose();

    /// <summary>
    /// The caller has to dispose the scope that comes back. Owner and enemy are null until this has
    /// run, so it comes before Learn, Hurt and Hit.
    /// </summary>
    Peer.Scope Begin()
    {
        Peer.Scope scope = arena.Enter();
        owner = arena.Join(new V3(100, 0, 100));
        enemy = arena.Join(new V3(105, 0, 100), camp: 2);
        Data.SetHp(100, 100);
        Rows.Buff(Reward, 17);
        return scope;
    }

    /// <summary>
    /// The row is stored before Create, which looks the skill up by its id. Cooldown and active
    /// time are in milliseconds. Putting the skill into the owner's skill part lets later steps of
    /// the arena find it; onPassiveSkillExecute then starts it.
    /// </summary>
    PassiveSkill Learn(int kind, int[] value1, int[] value2, int cooldown = 0, int active = 0)
    {
        Rows.Passive(Subject, kind, value1, value2, cooldown, active);
        PassiveSkill skill = PassiveSkill.Create(owner, Subject)!;
        owner.GetSkillPart().passiveSkill = skill;
        skill.onPassiveSkillExecute();
        return skill;
    }

    void Hurt() => owner.GetEvent().send(SystemEvent.CHARACTER_ON_HURT, enemy.charData.PvpId);

    void Hit(int damage) => owner.GetEvent().send(SystemEvent.CHARACTER_ON_ATTACK, enemy.charData.PvpId,
        new SynHurtInfo { atkerPvpId = Data.PvpId, damage = damage, weaponId = 201101000 });

    /// <summary>
    /// Kind, Value1, Value2 and the beginning of a line that must show up among the owner's changes
    /// while the skill works. With null nothing is asked about that moment, and the case only
    /// checks that nothing stays behind.
    /// </summary>
    public static TheoryData<int, int[], int[], string?> Kinds => new()
    {
        { 1, [Reward], [], "hears CHARACTER_ON_HURT" },
        { 2, [], [Reward], "hears CHARACTER_ON_ATTACK" },
        { 3, [2500], [], "ImmuneCtrlPer" },
        { 4, [38], [4000], "actionCostTimeBuff[38]" },
        { 5, [2000], [Reward], null },
        { 6, [1000], [], "MeleeCritPer" },
        { 7, [2000, 1000, 5], [204010001], "itemExtraCapacityBuff[204010001]" },
        { 8, [1000], [200, 1000], "BeatBackDamageRateBuff" },
        { 9, [15], [], "HpMax" },
        { 10, [Reward], [], "hears CHARACTER_ON_ATTACK" },
        { 11, [40], [], "StamCost_WallRun" },
        { 12, [30], [1], "hears CHARACTER_ON_HURT" },
        { 13, [1], [30, 1000], "AuditoryRange" },
        { 14, [1], [1000], null },
        { 15, [1000], [2011], "hears CHARACTER_ON_ATTACK" },
        { 16, [1000], [], "Add_Rate_FullMagzine" },
        { 17, [], [], null },
        { 18, [1], [1000], null },
        { 19, [], [30], null },
        { 20, [], [], null },
        { 21, [1500], [], "gunProps[1][AR]" },
    };

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_passive_skill_takes_back_all_that_it_gave(int kind, int[] value1, int[] value2, string? shown)
    {
        using Peer.Scope _ = Begin();
        owner.GiveGun();
        // One round of both events runs before the notes are taken, so that what they leave on the
        // owner without a skill counts as the starting state and not as something the skill
        // forgot.
        Hurt();
        Hit(10);
        // Kind 8 is tried on a wounded owner, 60 of 100; the other kinds start at full hit points.
        Data.SetHp(kind == 8 ? 60 : 100);
        SortedDictionary<string, string> before = CharacterNotes.Of(owner);
        PassiveSkill skill = Learn(kind, value1, value2);
        for (int i = 0; i < 3; i++)
        {
            skill.onUpdate();
            Hurt();
            Hit(10);
        }
        if (shown is not null)
            Assert.Contains(CharacterNotes.Changes(before, CharacterNotes.Of(owner)), line => line.StartsWith(shown));
        skill.Release();
        // Buffs that the skill handed out live on their own, so they are cancelled separately. The
        // end of the frame then lets them go back to their pool before the notes are compared.
        owner.GetBuffPart().cancelALL();
        Rows.EndFrame();
        Assert.Empty(CharacterNotes.Changes(before, CharacterNotes.Of(owner)));
        Assert.Empty(arena.Problems);
    }

    [Fact]
    public void Being_hurt_starts_a_rush_unless_one_runs()
    {
        using Peer.Scope _ = Begin();
        Learn(1, [Reward], []);
        owner.Add(Rush);
        Hurt();
        // The hurt added no Reward, because the Rush buff was still held. Once that is removed,
        // the same event gives Reward.
        Assert.Equal([Rush], owner.Held());
        owner.GetBuffPart().removeBuff(Rush);
        Hurt();
        Assert.Equal([Reward], owner.Held());
    }

    /// <summary>Thirty percent of hit points and armour within ten seconds.</summary>
    [Theory]
    [InlineData(45, 0, false)]
    [InlineData(46, 0, true)]
    [InlineData(46, 150, true)]
    [InlineData(46, 151, false)]
    public void Much_damage_in_little_time_weakens_the_victim(int damage, int framesBetween, bool weakens)
    {
        using Peer.Scope _ = Begin();
        // Hit points and armour make 150 together, and thirty percent of that is 45. The sum has
        // to be above it: 45 does nothing, 46 weakens.
        enemy.charData.SetHp(100, 100);
        enemy.charData.SetShield(0, 50);
        PassiveSkill skill = Learn(2, [], [Reward]);
        Hit(20);
        // Moves the clock without running frames. At 15 frames a second 150 frames are ten seconds
        // and still count; after 151 the first hit of 20 has dropped out and the remaining 26 are
        // too few.
        ObjManager.CurrRenderFrameId += framesBetween;
        Hit(damage - 20);
        skill.onUpdate();
        Assert.Equal(weakens ? [Reward] : [], enemy.Held());
    }

    [Theory]
    [InlineData("time", false)]
    [InlineData("revived", true)]
    [InlineData("dead", false)]
    public void The_downed_vanish_once(string end, bool again)
    {
        using Peer.Scope _ = Begin();
        arena.Join(new V3(120, 0, 100));
        Learn(5, [2000], [Reward], cooldown: 1000);
        owner.DoSynHurt(new SynHurtInfo { atkerPvpId = enemy.charData.PvpId, damage = 100, isDead = GameEnum.CharDeadState.NearDead });
        arena.Run(2);
        Assert.Equal((GameEnum.CharState.Char_NearDeath, true), (owner.GetCurStateID(), Data.isHideBody));
        Assert.Contains(Reward, owner.Held());
        // Value1 hides the owner for 2000 ms, about 30 steps. The long run goes past that; the
        // short one stays well below it, so there the change of state must end the hiding.
        arena.Run(end == "time" ? 30 : 5);
        if (end != "time")
        {
            Data.serverDead = end == "dead" ? GameEnum.CharDeadState.Dead : GameEnum.CharDeadState.Live;
            owner.ChangeState(end == "dead" ? GameEnum.CharState.Char_Dead : GameEnum.CharState.Char_Idle, null, false);
            arena.Run(2);
        }
        Assert.False(Data.isHideBody);
        Assert.DoesNotContain(Reward, owner.Held());
        // Goes down a second time. Only the revived owner vanishes again; neither running out of
        // time nor dying makes the skill ready for another use.
        Data.serverDead = GameEnum.CharDeadState.NearDead;
        owner.ChangeState(GameEnum.CharState.Char_NearDeath, null, false);
        arena.Run(2);
        Assert.Equal(again, Data.isHideBody);
    }

    [Fact]
    public void A_small_shield_comes_at_thirty_percent_and_not_again_before_it_has_cooled()
    {
        using Peer.Scope _ = Begin();
        PassiveSkill skill = Learn(12, [30], [101], cooldown: 1000, active: 1000);
        // The limit itself counts: 31 of 100 gives nothing, 30 gives the shield.
        Data.SetHp(31);
        Hurt();
        Assert.Empty(owner.Held());
        Data.SetHp(30);
        Hurt();
        Assert.Equal([108001010], owner.Held());
        // The buff is taken away so that the loop can count the steps until the skill gives it
        // again, with the owner hurt at 30 hit points in each of them.
        owner.GetBuffPart().removeBuff(108001010);
        int frames = 0;
        for (; !owner.GetBuffPart().chkHasBuff(108001010); frames++)
        {
            skill.onUpdate();
            Hurt();
        }
        // A step is slightly shorter than a fifteenth of a second, so one second takes 16 steps.
        // Active time and cooldown follow one another, 16 + 16 = 32.
        Assert.Equal(32, frames);
    }

    [Fact]
    public void Only_the_first_hit_carries_the_bonus()
    {
        using Peer.Scope _ = Begin();
        owner.GiveGun();
        Data.UnLockRavlenSkill = true;
        PassiveSkill skill = Learn(15, [1000], [2011], cooldown: 1000);
        Assert.Equal(0, Data.Add_Rate_Gun);
        // Learning alone gives no bonus; the first update does.
        skill.onUpdate();
        Assert.Equal(1000, Data.Add_Rate_Gun);
        // A hit without damage does not use the bonus up. The next one, with 10, does and starts
        // the cooldown of 1000 ms, which ends with the sixteenth update.
        Hit(0);
        Assert.Equal(1000, Data.Add_Rate_Gun);
        Hit(10);
        Assert.Equal(0, Data.Add_Rate_Gun);
        for (int i = 0; i < 15; i++)
            skill.onUpdate();
        Assert.Equal(0, Data.Add_Rate_Gun);
        skill.onUpdate();
        Assert.Equal(1000, Data.Add_Rate_Gun);
    }

    [Theory]
    [InlineData(14, 60, 50)]
    [InlineData(18, 50, 60)]
    public void Who_is_left_in_peace_recovers(int kind, int hp, int shield)
    {
        using Peer.Scope _ = Begin();
        PassiveSkill skill = Learn(kind, [1], [1000]);
        Data.SetHp(50, 100);
        Data.SetShield(50, 100);
        skill.onUpdate();
        Assert.False(skill.isActiving);
        // Peace is said to have begun at frame 1000. Value1 asks for one second: at 1015 the skill
        // turns active but gives nothing yet, and at 1016 the first portion arrives. The value
        // 1000 is worth 10 of 100 points, for kind 14 as hit points and for kind 18 as shield.
        Data.isBreathingRecover = true;
        Data.inBreathingFrame = 1000;
        ObjManager.CurrRenderFrameId = 1015;
        skill.onUpdate();
        Assert.Equal((50, 50, true), (Data.HPCur, Data.ShieldCur, skill.isActiving));
        ObjManager.CurrRenderFrameId = 1016;
        skill.onUpdate();
        Assert.Equal((hp, shield), (Data.HPCur, Data.ShieldCur));
    }
}
