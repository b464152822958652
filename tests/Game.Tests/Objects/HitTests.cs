namespace LastCamp.Game.Tests.Objects;

public class HitTests
{
    /// <summary>What the hit left behind, and what the attacker hears of it.</summary>
    public record Outcome(int Hp, int Shield, int Damage, bool HitShield = false, bool Breaks = false, bool Execution = false, int Credit = 0);

    public static TheoryData<string, int, int, int, int, bool, Outcome> Hits => new()
    {
        { "bare", 30, 0, 100, 0, false, new(70, 0, 30, Credit: 30) },
        { "into the shield", 30, 50, 100, 0, false, new(100, 20, 30, HitShield: true, Credit: 30) },
        { "just through the shield", 50, 50, 100, 0, false, new(100, 0, 50, HitShield: true, Credit: 50) },
        { "breaks the shield and pierces", 100, 30, 100, 5000, false, new(15, 0, 115, HitShield: true, Breaks: true, Credit: 115) },
        { "executes", 100, 30, 100, 5000, true, new(0, 0, 130, HitShield: true, Breaks: true, Execution: true, Credit: 130) },
        { "more than there was", 50, 0, 30, 0, false, new(0, 0, 50, Credit: 30) },
    };

    [Theory]
    [MemberData(nameof(Hits))]
    public void A_hit_goes_through_shield_and_body(string _, int damage, int shield, int hp, int pierce, bool executes, Outcome expected)
    {
        using var arena = new Arena();
        using Peer.Scope scope = arena.Enter();
        Player attacker = arena.Join(new V3(100, 0, 100)), victim = arena.Join(new V3(102, 0, 100), camp: 2);
        attacker.charData.IgnoreArmorPer = pierce;
        attacker.charData.isLowBloodChopping = executes;
        victim.charData.TakeOver(hp, shield);
        PlayerBattleInfo record = BattleData.Instance.AddPlayer("attacker", 1, 1, "attacker", false, 0, 0, 0, 0, 0);
        record.PvpId = attacker.charData.PvpId;
        SynHurtInfo told = default;
        attacker.GetEvent().addListener<int, SynHurtInfo>(SystemEvent.CHARACTER_ON_ATTACK, (_, info) => told = info);

        victim.DoHurt(Blow(attacker, damage), false, 0);

        CharData after = victim.charData;
        Assert.Equal(expected, new Outcome(after.HPCur, after.ShieldCur, told.damage, told.hitShield, told.isBreakShield, told.miracleKill,
            after.HurtDic.GetValueOrDefault(attacker.charData.PvpId)));
        Assert.Equal(expected.Hp > 0, !victim.IsDeadState());
        Assert.Equal(damage, record.DamageCount);
    }

    /// <summary>On a battle server all hits of a frame come into force in the next one. A buff may answer the first of them.</summary>
    [Fact]
    public void A_hit_between_two_others_finds_what_both_have_left()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player attacker = arena.Join(new V3(100, 0, 100)), victim = arena.Join(new V3(102, 0, 100), camp: 2);
        arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        int heard = 0;
        victim.GetEvent().addListener<int>(SystemEvent.CHARACTER_ON_HURT, _ =>
        {
            if (heard++ == 0)
                victim.DoHurt(Blow(attacker, 10), false, 0);
        });
        victim.DoHurt(Blow(attacker, 10), false, 0);
        victim.DoHurt(Blow(attacker, 20), false, 0);
        SyncServerGameFrame.Instance!.CloseFrame();
        SyncServerGameFrame.Instance.CloseFrame();
        Assert.Equal((3, 60), (heard, victim.charData.HPCur));
    }

    [Theory]
    [InlineData("invulnerable")]
    [InlineData("attacker down")]
    [InlineData("attacker gone")]
    [InlineData("nobody")]
    public void A_hit_that_cannot_be_leaves_no_trace(string why)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player attacker = arena.Join(new V3(100, 0, 100)), victim = arena.Join(new V3(102, 0, 100), camp: 2);
        HurtInfo blow = Blow(attacker, 500);
        if (why == "invulnerable")
            victim.charData.beGod = true;
        if (why == "attacker down")
            attacker.charData.serverDead = GameEnum.CharDeadState.NearDead;
        if (why == "attacker gone")
            attacker.recycleSelfImm();
        if (why == "nobody")
            blow.atkerPvpId = 0;
        victim.DoHurt(blow, false, 0);
        Assert.Equal((100, GameEnum.CharDeadState.Live, 0), (victim.charData.HPCur, victim.charData.serverDead, victim.charData.HurtDic.Count));
    }

    [Theory]
    [InlineData(true, GameEnum.CharState.Char_NearDeath)]
    [InlineData(false, GameEnum.CharState.Char_Dead)]
    public void In_battle_royale_a_living_teammate_saves_from_death_once(bool helped, int state)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player attacker = arena.Join(new V3(100, 0, 100)), victim = arena.Join(new V3(102, 0, 100), camp: 2);
        if (helped)
            arena.Join(new V3(110, 0, 100), camp: 2);
        List<int> dead = [];
        EventCenter.eventDispatcher.addListener<KillInfo>(SystemEvent.CHARACTER_ON_KILLED, kill => dead.Add(kill.victimPvpId));

        victim.DoHurt(Blow(attacker, 200), false, 0);
        Assert.Equal(state, victim.GetCurStateID());
        Assert.Equal(helped ? 0 : 1, dead.Count);
        arena.Run(40); // who has just gone down is safe for a moment

        while (victim.charData.beGod) // whoever is brought down is safe for a moment
            arena.Run();
        victim.DoHurt(Blow(attacker, 5000), false, 0);
        Assert.Equal(GameEnum.CharState.Char_Dead, victim.GetCurStateID());
        Assert.Equal([victim.charData.PvpId], dead);
    }

    [Fact]
    public void Bleeding_ends_a_life_without_counting_as_damage()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player attacker = arena.Join(new V3(100, 0, 100)), victim = arena.Join(new V3(102, 0, 100), camp: 2);
        arena.Join(new V3(110, 0, 100), camp: 2);
        HurtInfo shot = Blow(attacker, 200);
        shot.hitpos = GameEnum.HitPos.Head;
        victim.DoHurt(shot, false, 0);
        int credit = victim.charData.HurtDic[attacker.charData.PvpId];
        arena.Run(60); // whoever stands has forgotten by then who hurt him

        while (victim.charData.beGod)
            arena.Run();
        victim.charData.SetHp(1);
        victim.NearDeadSubHp();
        Assert.Equal(GameEnum.CharState.Char_Dead, victim.GetCurStateID());
        Assert.Equal(credit, victim.charData.HurtDic[attacker.charData.PvpId]);
    }

    static HurtInfo Blow(Player attacker, int damage) =>
        new() { atkerPvpId = attacker.charData.PvpId, damage = damage, type = GameEnum.DamageType.Sword };
}
