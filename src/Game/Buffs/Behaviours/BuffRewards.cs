/*
 * Listens for one kind of battle event, chosen by Kind, and answers it by granting a buff, through
 * Reward when the grant should come with a flash. Each handler first drops events that don't
 * qualify, then splits by Kind where several kinds share it. buff.intValue is a countdown for
 * BuffStrike, but a note about the last hit for BuffSpecialFall.
 */
namespace LastCamp.Game.Buffs;

/// <summary>
/// The behaviours that answer something that happens with another buff: on the holder for a kill, a knock-down, a hit or a used item, or on
/// the enemy that was hit.
/// </summary>
sealed class BuffRewards : BuffBehaviour, IBattleListener
{
    /// <summary>While the holder rushes, being hurt brings no second rush.</summary>
    internal const int Rush = 108021100;

    public override void onExecute() => Listen(Kind switch
    {
        GameEnum.BuffPropType.BuffHitAgility => BattleEars.To.Hurt,
        GameEnum.BuffPropType.BuffArmorHeal => BattleEars.To.ItemUse,
        GameEnum.BuffPropType.BuffTacticalFall or GameEnum.BuffPropType.BuffSpecialFall => BattleEars.To.KnockDown,
        GameEnum.BuffPropType.BuffStrike or GameEnum.BuffPropType.BuffTacticalKill or GameEnum.BuffPropType.BuffSpecialKill => BattleEars.To.Kill,
        _ => BattleEars.To.BulletHit,
    });

    public override void onUpdate()
    {
        // Runs down the wait that OnKill set, one per update; the next reward is possible at 0.
        if (Kind == GameEnum.BuffPropType.BuffStrike && buff.intValue > 0)
            buff.intValue--;
        else if (Kind == GameEnum.BuffPropType.BuffHitAgility && Holder is { } who && who.isCamTarget())
            Show(who.GetBuffPart().chkHasBuff(Value1[0]));
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        base.onClearBuff(reSetLiftTimeClear);
        // This happens on a renewal too, so a renewed buff can reward the next kill without
        // waiting.
        if (Kind == GameEnum.BuffPropType.BuffStrike)
            buff.intValue = 0;
    }

    public void OnHurt(int attackerPvpId)
    {
        if (Holder is { } who && !who.GetBuffPart().chkHasBuff(Rush))
            Grant(who, Value1[0], 0);
    }

    public void OnItemUsed(BattleItem item)
    {
        if (Holder is null || item is not { itemType: GameEnum.ItemType.Drug_Armoring })
            return;
        // The flash comes even when Value1[0] is 0, which means that no buff is granted.
        Flash();
        if (Value1[0] != 0)
            Grant(Holder, Value1[0], Me);
    }

    public void OnKill(KillInfo kill)
    {
        if (Holder is not { } who || kill.killerPvpId != Me)
            return;
        switch (Kind)
        {
            case GameEnum.BuffPropType.BuffStrike:
                // Kills during the wait are ignored and don't lengthen it; other guns than the
                // four in IsForClose don't start it.
                if (buff.intValue > 0 || !IsForClose((GameEnum.GunNameLink)kill.damageType))
                    return;
                buff.intValue = Frames(Value2[0]);
                Reward(who, Value1[0], Me);
                break;
            case GameEnum.BuffPropType.BuffTacticalKill:
                // A holder that is dead by the time its kill is reported gets nothing.
                if (!who.IsDeadState() && IsListed(kill.weaponId, Value2))
                    Reward(who, StackedId(Value1), 0);
                break;
            default:
                // BuffSpecialKill asks for a headshot with a listed weapon, and for a 1 in
                // Value1[1].
                if (Value1[1] == 1 && kill.hitPos == GameEnum.HitPos.Head && IsListed(kill.weaponId, Value2))
                    Reward(who, Value1[0], 0);
                break;
        }
    }

    public void OnKnockDown(int attackerPvpId, int weaponId, int victimPvpId)
    {
        if (Holder is not { } who || attackerPvpId != Me || !IsListed(weaponId, Value2))
            return;
        if (Kind == GameEnum.BuffPropType.BuffSpecialFall)
        {
            // The Ravlen slots note here whether the last hit went through a strong scope.
            if (Value1[1] == 1 && buff.intValue == 1)
                Reward(who, Value1[0], 0);
        }
        else if (!who.IsDeadState())
        {
            // A 1 in the third value turns the buff on the enemy that went down, without a flash;
            // otherwise the holder is rewarded.
            if (At(Value1, 2) != 1)
                Reward(who, StackedId(Value1), 0);
            else if (Registry.GetCharacterByPvpId(victimPvpId) is { } victim)
                Grant(victim, StackedId(Value1), Me);
        }
    }

    public void OnBulletHit(CmdEvt_Char_BulletHit hit)
    {
        if (Holder is not { } who)
            return;
        if (Kind == GameEnum.BuffPropType.BuffHitAddBuff)
        {
            // The hit itself is not looked at: what counts is whether the player holds a listed
            // weapon.
            if (Player is { } player && HoldsListed(player, Value2))
                Grant(who, StackedId(Value1), Me);
            return;
        }
        if (Registry.GetCharacterByPvpId(hit.beaterPvpId) is not { } victim)
            return;
        if (Kind == GameEnum.BuffPropType.BuffInjureCantHeal)
        {
            Flash();
            // Each stack after the first moves the id on by Value2[0]: 5000 with a step of 10 and
            // a count of 3 gives 5020. An empty Value2 leaves the id as it is.
            Grant(victim, Value1[0] + (Value2.Length > 0 ? Value2[0] * (Count - 1) : 0), Me);
        }
        else
        {
            Grant(victim, StackedId(Value1), Me);
        }
    }

    static bool IsForClose(GameEnum.GunNameLink gun) =>
        gun is GameEnum.GunNameLink.MP5 or GameEnum.GunNameLink.MP9 or GameEnum.GunNameLink.NOVA or GameEnum.GunNameLink.XM1014;

    void Reward(Character who, int buffId, int caster)
    {
        Flash();
        Grant(who, buffId, caster);
    }
}
