using LastCamp.Game.Tests.Moves;

namespace LastCamp.Game.Tests.Buffs;

/// <summary>What the behaviours do in numbers, case by case.</summary>
public sealed class BehaviourNumberTests : IDisposable
{
    const int Subject = 1, Reward = 50;

    readonly Arena arena = new(GameEnum.BattleModeType.TestMode);
    Player holder = null!, enemy = null!;

    CharData Data => holder.charData;

    public void Dispose() => arena.Dispose();

    Peer.Scope Begin()
    {
        Peer.Scope scope = arena.Enter();
        holder = arena.Join(new V3(100, 0, 100));
        enemy = arena.Join(new V3(106, 0, 100), camp: 2);
        for (int id = Reward - 10; id <= Reward + 10; id++)
            Rows.Buff(id, 17);
        return scope;
    }

    void Give(int kind, int[]? value1 = null, int[]? value2 = null, int stacks = 0)
    {
        Rows.Buff(Subject, kind, value1, value2, stacks: stacks);
        holder.Add(Subject);
    }

    void Kill(GameEnum.HitPos place = GameEnum.HitPos.Chest, int weapon = 201501000) => EventCenter.sendForNative(SystemEvent.CHARACTER_ON_KILLED,
        new KillInfo { killerPvpId = Data.PvpId, weaponId = weapon, damageType = (GameEnum.DamageType)weapon, hitPos = place });

    void Hit(int damage, int weapon = 201101000) => holder.GetEvent().send(SystemEvent.CHARACTER_ON_ATTACK, enemy.charData.PvpId,
        new SynHurtInfo { atkerPvpId = Data.PvpId, damage = damage, weaponId = weapon, type = (GameEnum.DamageType)weapon });

    void Heal() => holder.GetEvent().send(CharEvent.ON_USE_ITEM_COMPLETED, Armoury.Make<BattleItem>(300600002, GameEnum.ItemType.Drug_Healing));

    /// <summary>The sum after one, two and three applications, and at the first of a new buff after they have ended.</summary>
    [Theory]
    [InlineData(25, new[] { 1000 }, new[] { 100 }, 3, "1100 1300 1600 1100")]
    [InlineData(25, new[] { 1000 }, new[] { 100 }, 0, "1000 1000 1000 1000")]
    [InlineData(26, new[] { 1000 }, new int[0], 3, "1000 1000 1000 1000")]
    [InlineData(23, new[] { 100, 0, 0, 0, 0, 10, 0, 0, 0, 0 }, new[] { 1, 0, 0, 0, 0 }, 3, "110 120 130 110")]
    [InlineData(23, new[] { 100, 0, 0, 0, 0 }, new[] { 1, 0, 0, 0, 0 }, 3, "100 100 100 100")]
    [InlineData(34, new[] { 300, 0, 0, 0, 50, 0, 0, 0 }, new[] { 2011 }, 3, "350 400 450 350")]
    [InlineData(34, new[] { 300, 0, 0, 0, 50, 0, 0, 0 }, new[] { 2011 }, 0, "300 300 300 300")]
    [InlineData(34, new[] { 300, 0, 0, 0 }, new int[0], 3, "300 300 300 300")]
    [InlineData(42, new[] { 300, 0, 50, 0 }, new int[0], 3, "300 350 400 300")]
    [InlineData(83, new[] { 300, 50 }, new int[0], 3, "350 400 450 350")]
    [InlineData(84, new[] { 300 }, new[] { 50 }, 3, "350 400 450 350")]
    public void Amounts_follow_the_stack(int kind, int[] value1, int[] value2, int stacks, string expected)
    {
        using Peer.Scope _ = Begin();
        Rows.Buff(Subject, kind, value1, value2, stacks: stacks);
        var seen = new List<int>();
        for (int i = 0; i < 4; i++)
        {
            if (i == 3)
            {
                holder.GetBuffPart().removeBuff(Subject);
                Rows.EndFrame();
            }
            holder.Add(Subject);
            seen.Add(kind switch
            {
                23 => (int)MathF.Round((1 - Data.GetDamageReduceRate(GameEnum.DamageSumType.Sub_Rate_Gun)) * 10000),
                25 => Data.HealAffectRateBuff,
                26 => Data.ArmorDamageReduceBuff,
                34 => Data.GetPropDic(GameEnum.GunBuffPropType.HipAccuracy)![GameEnum.Weapon_GunType.AR],
                42 => Data.GetPropDic(GameEnum.GunBuffPropType.RecoilYaw)![GameEnum.Weapon_GunType.AR],
                83 => Data.RevengeDamageBuff,
                _ => Data.RavlenStoneAtkBuff,
            });
        }
        Assert.Equal(expected, string.Join(' ', seen));
    }

    [Fact]
    public void Speed_comes_with_the_gaits_it_is_for_and_follows_the_stack_at_once()
    {
        using Peer.Scope _ = Begin();
        Rows.Buff(Subject, 1, [500, 100], [1, 0, 0, 0, 0, 0, 0, 0], stacks: 3);
        Data.currentBaseAction = "Walk";
        holder.Add(Subject);
        Assert.Equal(10000, Data.movePoint);
        var seen = new List<int>();
        foreach (string label in (string[])["Walk", "Run", "Stand"])
        {
            Data.currentBaseAction = label;
            holder.GetBuffPart().SynUpdate();
            seen.Add(Data.movePoint);
        }
        holder.Add(Subject);
        seen.Add(Data.movePoint);
        holder.Add(Subject);
        seen.Add(Data.movePoint);
        Assert.Equal([10600, 10000, 10600, 10700, 10800], seen);
    }

    [Theory]
    [InlineData(6, new[] { 50 }, new[] { 120 }, "150 200 220 220")]
    [InlineData(81, new[] { 500 }, new[] { 1500 }, "500 1000 1500 1500")]
    [InlineData(89, new[] { 20, 50 }, new int[0], "120 140 150 150")]
    public void Holders_grow_with_kills_or_medicine_up_to_a_cap(int kind, int[] value1, int[] value2, string expected)
    {
        using Peer.Scope _ = Begin();
        Data.SetHp(100, 100);
        Give(kind, value1, value2);
        var seen = new List<int>();
        for (int i = 0; i < 4; i++)
        {
            if (kind == 89)
                Heal();
            else
                Kill();
            seen.Add(kind == 81 ? Data.Add_Rate_Gun : Data.HpMax);
        }
        Assert.Equal(expected, string.Join(' ', seen));
        Assert.Equal(Data.HpMax, Data.HPCur);
    }

    [Theory]
    [InlineData(65, 600)]
    [InlineData(40, 1000)]
    [InlineData(91, 0)]
    public void Lost_health_adds_damage(int hp, int bonus)
    {
        using Peer.Scope _ = Begin();
        Data.SetHp(hp, 100);
        Give(16, [1000], [200, 1000]);
        Assert.Equal(bonus, Data.BeatBackDamageRateBuff);
    }

    public static TheoryData<string, int, int[], int[], int, int[]> Rewards => new()
    {
        { "kill", 12, [Reward], [3000], 0, [Reward] },
        { "kill with a rifle", 12, [Reward], [3000], 0, [] },
        { "kill", 35, [Reward, 1], [2015], 3, [Reward] },
        { "kill with a rifle", 35, [Reward, 1], [2015], 3, [] },
        { "kill", 46, [Reward, 1], [], 0, [] },
        { "head shot", 46, [Reward, 1], [], 0, [Reward] },
        { "head shot", 46, [Reward, 0], [], 0, [] },
        { "bullet", 79, [Reward, 5], [], 0, [Reward - 5] },
        { "bullet", 79, [Reward, 5], [], 3, [Reward] },
        { "hurt", 21, [Reward], [], 0, [Reward] },
    };

    [Theory]
    [MemberData(nameof(Rewards))]
    public void What_the_holder_does_earns_another_buff(string what, int kind, int[] value1, int[] value2, int stacks, int[] earned)
    {
        using Peer.Scope _ = Begin();
        Give(kind, value1, value2, stacks);
        switch (what)
        {
            case "kill":
                Kill();
                break;
            case "kill with a rifle":
                Kill(weapon: 201101000);
                break;
            case "head shot":
                Kill(GameEnum.HitPos.Head);
                break;
            case "bullet":
                holder.GetEvent().send(CharEvent.Char_ButtleHit, new CmdEvt_Char_BulletHit { beaterPvpId = enemy.charData.PvpId });
                break;
            default:
                holder.GetEvent().send(SystemEvent.CHARACTER_ON_HURT, enemy.charData.PvpId);
                break;
        }
        Assert.Equal([Subject, .. earned], holder.Held());
    }

    [Theory]
    [InlineData(18, new[] { Reward }, new[] { 5 }, 0, Reward - 5)]
    [InlineData(18, new[] { Reward }, new[] { 5 }, 3, Reward)]
    [InlineData(31, new[] { Reward, 5 }, new int[0], 3, Reward)]
    public void Bullets_weaken_whom_they_hit(int kind, int[] value1, int[] value2, int stacks, int debuff)
    {
        using Peer.Scope _ = Begin();
        Give(kind, value1, value2, stacks);
        holder.GetEvent().send(CharEvent.Char_ButtleHit, new CmdEvt_Char_BulletHit { beaterPvpId = enemy.charData.PvpId });
        Assert.Equal([debuff], enemy.Held());
        Assert.Equal(Data.PvpId, enemy.GetBuffPart().BuffQueue[0].casterPvpId);
    }

    [Fact]
    public void A_close_kill_pays_once_in_three_seconds_and_peace_comes_back_after_as_long()
    {
        using Peer.Scope _ = Begin();
        Give(12, [Reward], [3000]);
        Rows.Buff(2, 45, [3000], [Reward + 1]);
        holder.Add(2);
        Kill();
        holder.GetEvent().send(SystemEvent.CHARACTER_ON_HURT, enemy.charData.PvpId);
        holder.GetBuffPart().removeBuff(Reward);
        Assert.Equal([Subject, 2], holder.Held());
        for (int frame = 1; frame < 45; frame++)
            holder.GetBuffPart().SynUpdate();
        Kill();
        Assert.Equal([Subject, 2], holder.Held());
        holder.GetBuffPart().SynUpdate();
        Kill();
        Assert.Equal([Subject, 2, Reward + 1, Reward], holder.Held());
    }

    [Theory]
    [InlineData(43, new[] { 2500, 0, 0, 0 }, 90, 0, 100, 0)]
    [InlineData(28, new[] { 5, 30, 0, 0 }, 90, 80, 95, 100)]
    [InlineData(69, new[] { 50 }, 80, 20, 100, 50)]
    [InlineData(69, new[] { 10 }, 80, 20, 90, 20)]
    public void Healing_fills_up_and_what_is_too_much_may_mend_armour(int kind, int[] value1, int hp, int armour, int hpAfter, int armourAfter)
    {
        using Peer.Scope _ = Begin();
        Data.SetHp(hp, 100);
        Data.SetShield(armour, 100);
        Give(kind, value1);
        Assert.Equal((hpAfter, armourAfter), (Data.HPCur, Data.ShieldCur));
    }

    [Fact]
    public void Healing_over_time_is_spread_over_the_life_of_the_buff()
    {
        using Peer.Scope _ = Begin();
        Data.SetHp(1, 1000);
        Rows.Buff(Subject, 62, [100], life: 10000, interval: 1000);
        holder.Add(Subject);
        Assert.Equal(11, Data.HPCur);
        for (int i = 0; i < 16; i++)
            holder.GetBuffPart().SynUpdate();
        Assert.Equal(21, Data.HPCur);
    }

    [Theory]
    [InlineData(80, 95, 60)]
    [InlineData(80, 0, 50)]
    [InlineData(91, 95, 30)]
    public void Damage_dealt_gives_back(int kind, int damage, int expected)
    {
        using Peer.Scope _ = Begin();
        Data.SetHp(50, 100);
        Data.SetShield(20, 50);
        Give(kind, [1000]);
        Hit(damage);
        Assert.Equal(expected, kind == 80 ? Data.HPCur : Data.ShieldCur);
    }

    [Theory]
    [InlineData(9.9f, true)]
    [InlineData(10, false)]
    public void Who_hits_from_near_is_marked_until_the_mark_ends(float distance, bool marked)
    {
        using Peer.Scope _ = Begin();
        Rows.Buff(Reward, 39);
        enemy.trans.Position = holder.trans.Position + new V3(distance, 0, 0);
        Give(54, [10, Reward, 1000]);
        for (int i = 0; i < 2; i++)
            holder.GetEvent().send(SystemEvent.CHARACTER_ON_HURT, enemy.charData.PvpId);
        Assert.Equal(marked ? 1.1f : 1, Data.GetMarkDamageRate(enemy), 0.0001f);
        enemy.GetBuffPart().removeBuff(Reward);
        Assert.Empty(Data.MarkPlayers);
    }

    /// <summary>A gun's hit goes off; a wall at hip and head shields, and the blast itself sets off nothing further.</summary>
    [Theory]
    [InlineData(0f, 2)]
    [InlineData(5f, 1)]
    [InlineData(1f, 2)]
    public void Bursting_bullets_hurt_those_beside_the_victim(float wall, int hurt)
    {
        using Peer.Scope _ = Begin();
        Player beside = arena.Join(new V3(107.5f, 0, 100), camp: 2), mate = arena.Join(new V3(106, 0, 101));
        if (wall > 0)
            Acting.Block(new V3(106.75f, 0, 100), new V3(0.1f, 2 * wall, 4));
        arena.Run();
        Give(48, [20000, 30]);
        Player[] all = [enemy, beside, mate];
        foreach (Player player in all)
            player.charData.SetHp(100, 100);
        Hit(10);
        Hit(10, 204010001 / 10000);
        Assert.Equal(hurt, all.Count(p => p.charData.HPCur < 100));
        Assert.Equal(100, mate.charData.HPCur);
    }

    [Fact]
    public void Frost_on_frost_thaws_with_the_last()
    {
        using Peer.Scope _ = Begin();
        Rows.Buff(1, 59, life: 1000);
        Rows.Buff(2, 59, life: 2000);
        holder.ChangeState(GameEnum.CharState.Char_Crouch, null, false);
        holder.Add(1);
        holder.Add(2);
        holder.Add(1);
        arena.Run(20);
        Assert.Equal(GameEnum.CharState.Char_Freeze, holder.GetCurStateID());
        arena.Run(15);
        Assert.Equal(GameEnum.CharState.Char_Crouch, holder.GetCurStateID());
    }

    [Theory]
    [InlineData(GameEnum.CharState.Char_Crouch, GameEnum.CharState.Char_Freeze, GameEnum.CharState.Char_Crouch)]
    [InlineData(GameEnum.CharState.Char_Swimming, GameEnum.CharState.Char_Freeze, GameEnum.CharState.Char_Idle)]
    [InlineData(GameEnum.CharState.Char_NearDeath, GameEnum.CharState.Char_NearDeath, GameEnum.CharState.Char_NearDeath)]
    public void Frost_lets_go_of_everybody(int before, int during, int after)
    {
        using Peer.Scope _ = Begin();
        Rows.Buff(1, 59, life: 1000);
        holder.ChangeState(before, null, false);
        int falls = Data.NearDeathCount;
        holder.Add(1);
        Assert.Equal(during, holder.GetCurStateID());
        holder.GetBuffPart().removeBuff(1);
        Assert.Equal((after, falls), (holder.GetCurStateID(), Data.NearDeathCount));
    }

    [Theory]
    [InlineData(179, 120)]
    [InlineData(180, 130)]
    public void Life_in_battle_adds_hit_points_by_the_minute(int seconds, int hp)
    {
        using Peer.Scope _ = Begin();
        Data.SetHp(100, 100);
        Data.Life_Total_Frame = 15 * seconds;
        Give(94, [10]);
        holder.GetBuffPart().SynUpdate();
        Assert.Equal((hp, hp), (Data.HpMax, Data.HPCur));
    }

    [Fact]
    public void Comrades_within_a_hundred_metres_strengthen_each_other()
    {
        using Peer.Scope _ = Begin();
        Give(93, [Reward]);
        Player far = arena.Join(new V3(201, 0, 100));
        arena.Run(32);
        Assert.Equal([Subject], holder.Held());
        Player near = arena.Join(new V3(199, 0, 100));
        arena.Run(32);
        Assert.Equal([Subject, Reward], holder.Held());
        Assert.Equal([Reward], near.Held());
        Assert.Empty(far.Held().Concat(enemy.Held()));
    }

    [Fact]
    public void Help_for_oneself_comes_back_after_two_minutes()
    {
        using Peer.Scope _ = Begin();
        Give(88, [5000], [0]);
        Assert.Equal((true, 5f), (Data.canHelpMySelf, Data.RescueMySelfTime));
        arena.Run(3);
        holder.GetEvent().send(SystemEvent.ON_RESCUE_SELF_COMPLETE);
        arena.Run(1800);
        Assert.False(Data.canHelpMySelf);
        holder.Add(Subject);
        Assert.False(Data.canHelpMySelf);
        arena.Run();
        Assert.True(Data.canHelpMySelf);
    }

    [Theory]
    [InlineData(30, 75, 10, 300100002)]
    [InlineData(50, 100, 5, 300100003)]
    public void Armour_beyond_its_points_saves_up_for_the_next_better(int points, int max, int stored, int item)
    {
        using Peer.Scope _ = Begin();
        Item armour = arena.Registry.CreatItemById(300100002)!;
        holder.GetBagPart().curArmor = armour;
        Data.SetShield(55, 75);
        Give(50, [points], [4]);
        Assert.Equal((max, max, stored, item), (Data.ShieldMax, Data.ShieldCur, Data.ShieldStore, armour.getItemId()));
    }

    [Fact]
    public void A_share_of_the_magazine_ends_the_reload_and_cooldowns_shrink_by_a_share()
    {
        using Peer.Scope _ = Begin();
        Gun gun = holder.GiveGun(loaded: 4);
        arena.Run(2);
        holder.Start("Reloading");
        Rows.Buff(Subject, 51, [5000], life: 0);
        holder.Add(Subject);
        Assert.Equal(("UpIdle", 19), (holder.Up(), gun.gunD.CurrentMagzine));

        Rows.Skill(9000, row => row.SkillCD = 20000);
        Skill skill = holder.GetSkillPart().ActiveSkill = new Skill(holder, 9000);
        Rows.Buff(2, 57, [2], [3000], life: 0);
        skill.UseSkill();
        skill.liftTime = 12;
        holder.Add(2);
        Assert.Equal(6, skill.liftTime, 0.001f);
    }
}
