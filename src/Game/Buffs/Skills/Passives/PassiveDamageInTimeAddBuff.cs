/*
 * Adds up the player's damage to each victim and orders a buff for those who took more than their
 * limit. OnAttack files damage into one DamageInTimeHit per victim; onUpdate lets old damage lapse
 * and judges the rest. The records come from BattlePool and go back there when they trigger, run
 * empty or the skill is released.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Whoever takes much damage from the player within ten seconds gets a buff. Decided where the battle is.</summary>
sealed class PassiveDamageInTimeAddBuff : PassiveSkill, IBattleListener
{
    readonly List<DamageInTimeHit> listHit = [];
    readonly BattleEars ears;

    public PassiveDamageInTimeAddBuff(Character character, int passiveSkillId) : base(character, passiveSkillId) => ears = new BattleEars(this);

    public override void onPassiveSkillExecute()
    {
        // Without a SyncServerGameFrame nothing is heard, so listHit stays empty and onUpdate has
        // nothing to judge.
        if (obj is { } player && SyncServerGameFrame.Instance is not null)
            ears.Open(player, BattleEars.To.Attack);
    }

    public void OnAttack(int victimPvpId, SynHurtInfo hurt)
    {
        if (ObjManager.Instance.GetCharacterByPvpId(victimPvpId) is not { } victim)
            return;
        foreach (DamageInTimeHit known in listHit)
        {
            if (known.char_PvpId != victimPvpId)
                continue;
            known.add(hurt.damage);
            return;
        }
        DamageInTimeHit hit = BattlePool.get<DamageInTimeHit>(nameof(DamageInTimeHit));
        hit.init(victim);
        hit.add(hurt.damage);
        listHit.Add(hit);
    }

    public override void onUpdate()
    {
        base.onUpdate();
        // The index moves on just for a record that stays, because RemoveAt brings the next one to
        // the same place.
        for (int i = 0; i < listHit.Count;)
        {
            DamageInTimeHit hit = listHit[i];
            // Must come before needDel, which sees an empty record only after old frames are
            // dropped. With HpMax and ShieldMax of 100 each the limit is 60, so 61 triggers and 60
            // does not.
            bool much = hit.UpdateTotalDamage();
            if (!much && !hit.needDel())
            {
                i++;
                continue;
            }
            // Removed also when it triggers, so the victim's next damage is counted from zero.
            listHit.RemoveAt(i);
            if (much)
            {
                Activate();
                creatBuff(hit.char_PvpId);
            }
            // Recycled last, since the pool may hand the record out again.
            hit.recycleSelfImm();
        }
    }

    void creatBuff(int victimPvpId)
    {
        if (obj is { charData: { } data })
            SyncServerGameFrame.Instance?.addCreatBuff(victimPvpId, value2[0], data.PvpId);
    }

    public override void onRelease()
    {
        ears.Close();
        foreach (DamageInTimeHit hit in listHit)
            hit.recycleSelfImm();
        listHit.Clear();
    }
}
