using LastCamp.Game.Tests.Moves;

namespace LastCamp.Game.Tests.Buffs;

public class BehaviourTests
{
    const int Subject = 1, Mark = 2, Harmless = 3;

    /// <summary>Kind, values, and the number that shows that it works; none where it changes nothing of the holder itself.</summary>
    public static TheoryData<int, int[], int[], string?> Kinds => new()
    {
        { 1, [500, 100], [0, 0, 0, 0, 0, 0, 0, 1], "movePoint" },
        { 2, [], [], "beGod" },
        { 3, [(int)GameEnum.BaseActionId.AddIdle], [], null },
        { 4, [3001], [1], null },
        { 5, [1, 1, 1, 1], [], "hideAimBtn" },
        { 6, [50, 5], [120, 10], "HpMax" },
        { 7, [500, 100], [300, 10], "movePoint" },
        { 8, [1000, 500], [100, 50], "BombRadiusPer" },
        { 9, [100, 10], [2011], "gunProps[3][AR]" },
        { 10, [300400001, 300500001], [10, 5], "itemExtraCapacityBuff[300400001]" },
        { 11, [400], [], "MeleeDamageRateBuff" },
        { 12, [Harmless], [3000], "hears of CHARACTER_ON_KILLED" },
        { 13, [100, 10], [], "gunProps[1][SMG]" },
        { 14, [2011], [500, 1, 1, 1, 100], "movePoint" },
        { 15, [200], [300], "HangShootTimeBuff" },
        { 16, [1000], [200, 1000], "BeatBackDamageRateBuff" },
        { 17, [], [], null },
        { 18, [Harmless], [], "hears Char_ButtleHit" },
        { 19, [700], [], "PowerRecoverRateBuff" },
        { 20, [100, 10], [2015], "gunProps[0][SMG]" },
        { 21, [Harmless], [], "hears CHARACTER_ON_HURT" },
        { 22, [30], [], "HpMax" },
        { 23, [100, 200, 300, 400, 500, 1, 2, 3, 4, 5], [1, 1, 1, 1, 1], "damageSums[3]" },
        { 24, [Harmless], [], "hears ON_USE_ITEM_COMPLETED" },
        { 25, [1000], [100], "HealAffectRateBuff" },
        { 26, [1000], [100], "ArmorDamageReduceBuff" },
        { 27, [500], [], null },
        { 29, [1], [1], null },
        { 30, [1, 1, 1, 1, 1, 1, 1, 1], [1], null },
        { 31, [Harmless, 0], [], "hears Char_ButtleHit" },
        { 32, [34], [1000, 100], "actionCostTimeBuff[34]" },
        { 33, [1], [], null },
        { 34, [300, 0, 200, 100, 50, 0, 0, 10], [2011], "gunProps[2][AR]" },
        { 35, [Harmless, 0], [], "hears of CHARACTER_ON_KILLED" },
        { 36, [Harmless, 0], [], "hears of CHARACTER_ON_KNOCKDOWN" },
        { 37, [5000], [], "BleedChangedValue" },
        { 38, [], [], "CanUseHealItemBuff" },
        { 39, [], [], null },
        { 40, [], [], "gunSilencerBuff" },
        { 41, [20, 5], [], "gunProps[6][DMR]" },
        { 42, [100, 200, 10, 20], [], "gunProps[8][AR]" },
        { 44, [], [], null },
        { 45, [3000], [Harmless], "hears CHARACTER_ON_HURT" },
        { 46, [Harmless, 1], [], "hears of CHARACTER_ON_KILLED" },
        { 47, [Harmless, 1], [], "hears of CHARACTER_ON_KNOCKDOWN" },
        { 48, [20000, 5], [], "hears CHARACTER_ON_ATTACK" },
        { 49, [Harmless, 0], [], "hears ON_USE_ITEM_BEGIN" },
        { 52, [Mark], [], "marks" },
        { 53, [1000], [], "MarkDamageRateBuff" },
        { 54, [10, Mark, 1000], [100], "MarkArmorDamageRateBuff" },
        { 55, [Harmless], [], "hears CHARACTER_ON_ATTACK" },
        { 56, [], [], null },
        { 58, [40, 360], [Harmless], null },
        { 59, [], [], "state" },
        { 60, [], [], null },
        { 61, [6, 6, -1], [], "jumpPower" },
        { 63, [Harmless], [], null },
        { 64, [1, 2, 3, 4, 5], [], "efId_Gunfire_HitOther" },
        { 65, [1000], [], "gunProps[9][AR]" },
        { 67, [1], [], null },
        { 68, [], [], null },
        { 70, [], [], "isHideBody" },
        { 71, [], [], null },
        { 72, [], [], null },
        { 73, [], [], null },
        { 74, [2011], [1000, 100], "Add_Rate_Gun" },
        { 75, [1000], [], "IgnoreArmorPer" },
        { 76, [], [], "isLowBloodChopping" },
        { 77, [], [], "CanPenetrate" },
        { 78, [4, 30], [], "buffAutoAim" },
        { 79, [Harmless, 0], [], "hears Char_ButtleHit" },
        { 80, [1000], [], "hears CHARACTER_ON_ATTACK" },
        { 81, [500, 50], [1500, 100], "Add_Rate_Gun" },
        { 82, [2000, 100], [], "Add_Rate_FullMagzine" },
        { 83, [1000, 100], [], "RevengeDamageBuff" },
        { 84, [1000], [100], "RavlenStoneAtkBuff" },
        { 85, [1000], [100], "MoreIconBuff" },
        { 86, [1000], [100], "CoinToATKBuff" },
        { 87, [500, 1500], [10, 30], "hears ON_USE_ITEM_COMPLETED" },
        { 88, [5000], [], "canHelpMySelf" },
        { 89, [20, 50], [], "HpMax" },
        { 90, [500, 50], [10, 1], null },
        { 91, [1000], [], "hears CHARACTER_ON_ATTACK" },
        { 93, [Harmless, 0], [], null },
        { 94, [10], [1], "HpMax" },
        { 95, [], [], "needCostDash" },
        { 96, [500, 50], [], "damageSums[5]" },
    };

    /// <summary>
    /// Whatever a buff does, alone or stacked, and whatever it has seen meanwhile: when it has ended, its holder is as before.
    /// </summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_buff_takes_off_all_that_it_put_on(int kind, int[] value1, int[] value2, string? shown)
    {
        using var arena = new Arena(GameEnum.BattleModeType.TestMode);
        using Peer.Scope _ = arena.Enter();
        Player holder = arena.Join(new V3(100, 0, 100)), enemy = arena.Join(new V3(104, 0, 100), camp: 2);
        holder.weaponSystem.EquipWeapon(Armoury.MakeGun(201101000), 1);
        holder.weaponSystem.EquipWeapon(Armoury.MakeGun(201101000), 2);
        arena.Run(3);
        holder.charData.currentBaseAction = "Walk";
        holder.charData.Life_Total_Frame = 15 * 150;
        // What damage earns, and what stays without harm.
        holder.charData.AngerCur = holder.charData.AngerMax;
        holder.charData.RescueMySelfTime = 5;
        holder.charData.SetHp(kind == 16 ? 65 : 100, 100);
        Rows.Buff(Mark, 39);
        Rows.Buff(Harmless, 17);
        LiveThrough(holder, enemy);
        foreach (int stacks in (int[])[0, 3])
        {
            Rows.Buff(Subject + stacks * 10, kind, value1, value2, stacks: stacks, interval: kind == 63 ? 100 : 0);
            SortedDictionary<string, string> before = CharacterNotes.Of(holder);
            for (int i = 0; i < 3; i++)
            {
                Assert.NotNull(holder.Add(Subject + stacks * 10, enemy.charData.PvpId));
                holder.GetBuffPart().SynUpdate();
                LiveThrough(holder, enemy);
            }
            SortedDictionary<string, string> during = CharacterNotes.Of(holder);
            if (shown is not null)
                Assert.Contains(CharacterNotes.Changes(before, during), line => line.StartsWith(shown));

            holder.GetBuffPart().cancelALL();
            enemy.GetBuffPart().cancelALL();
            Rows.EndFrame();
            Assert.Empty(CharacterNotes.Changes(before, CharacterNotes.Of(holder)));
        }
        Assert.Empty(arena.Problems);
    }

    /// <summary>All that behaviours listen to happens once.</summary>
    static void LiveThrough(Player holder, Player enemy)
    {
        int me = holder.charData.PvpId, other = enemy.charData.PvpId;
        EventDispatcher own = holder.GetEvent();
        own.send(SystemEvent.CHARACTER_ON_HURT, other);
        own.send(SystemEvent.CHARACTER_ON_ATTACK, other, new SynHurtInfo
        {
            atkerPvpId = me,
            damage = 10,
            weaponId = 201101000,
            type = (GameEnum.DamageType)201101000,
            isBreakShield = true,
        });
        var hit = new CmdEvt_Char_BulletHit { beaterPvpId = other };
        own.send(CharEvent.Char_ButtleHit, hit);
        BattleItem medkit = Armoury.Make<BattleItem>(300600002, GameEnum.ItemType.Drug_Healing);
        own.send(CharEvent.ON_USE_ITEM_BEGIN, 300600002);
        own.send(CharEvent.ON_USE_ITEM_COMPLETED, medkit);
        own.send(CharEvent.ON_USE_ITEM_CANCELLED);
        EventCenter.sendForNative(SystemEvent.CHARACTER_ON_KILLED, new KillInfo
        {
            killerPvpId = me,
            victimPvpId = other,
            weaponId = 201501000,
            damageType = (GameEnum.DamageType)201501000,
            hitPos = GameEnum.HitPos.Head,
        });
        EventCenter.sendForNative(SystemEvent.CHARACTER_ON_KNOCKDOWN, me, 201101000, other);
        medkit.recycleSelfImm();
    }
}
