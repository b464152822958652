/*
 * Listens to battle events through BattleEars and answers them with the buff in value1[0]. The
 * kind decides which event is heard: PassiveHurtAddBuff hears its player being hurt,
 * PassiveMarkEnemy hears its attacks.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The passive skills that answer with a buff: on their player when it is hurt, or on the enemy that it hits.</summary>
sealed class PassiveBuffs : PassiveSkill, IBattleListener
{
    readonly BattleEars ears;

    public PassiveBuffs(Character character, int passiveSkillId) : base(character, passiveSkillId) => ears = new BattleEars(this);

    public override void onPassiveSkillExecute()
    {
        if (obj is { } player)
            ears.Open(player, Kind == PassiveKind.PassiveHurtAddBuff ? BattleEars.To.Hurt : BattleEars.To.Attack);
    }

    public void OnHurt(int attackerPvpId)
    {
        // A player that has the Rush buff gets neither the buff nor the light.
        if (obj is not { charData: { } data } player || player.GetBuffPart().chkHasBuff(BuffRewards.Rush))
            return;
        Activate();
        player.GetBuffPart().addBuff(value1[0], data.PvpId, 0);
    }

    public void OnAttack(int victimPvpId, SynHurtInfo hurt)
    {
        // Hits without damage, on a teammate or on somebody no longer found do not count.
        if (hurt.damage == 0 || obj is not { charData: { } data } || ObjManager.Instance.GetCharacterByPvpId(victimPvpId) is not { } victim
            || victim.charData.camp == data.camp)
            return;
        Activate();
        victim.GetBuffPart().addBuff(value1[0], data.PvpId, 0);
    }

    public override void onRelease() => ears.Close();
}
