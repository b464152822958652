namespace LastCamp.Game.Buffs;

/// <summary>The behaviours that mark enemies, against whom the holder then does more damage: whoever it hits, or whoever hits it from near.</summary>
sealed class BuffMarks : BuffBehaviour, IBattleListener
{
    bool MarksAttackers => Kind == GameEnum.BuffPropType.BuffMarkEnhance;

    public override void onExecute()
    {
        if (MarksAttackers)
            Add(Stat.MarkArmorDamage, Value1[2] + Count * At(Value2, 0));
        Listen(MarksAttackers ? BattleEars.To.Hurt : BattleEars.To.Attack);
    }

    public void OnHurt(int attackerPvpId)
    {
        if (Holder is { } who && Registry.GetCharacterByPvpId(attackerPvpId) is { } attacker
            && SimMath.Distance(attacker.nodeTrans.Position, who.nodeTrans.Position) < Value1[0])
            Mark(attacker, Value1[1]);
    }

    public void OnAttack(int victimPvpId, SynHurtInfo hurt)
    {
        if (Holder is not null && Registry.GetCharacterByPvpId(victimPvpId) is { } victim)
            Mark(victim, Value1[0]);
    }

    void Mark(Player enemy, int debuff)
    {
        Data.MarkPlayers.TryAdd(enemy.charData.PvpId, 0);
        Grant(enemy, debuff, Me);
    }
}
