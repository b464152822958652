/*
 * Answers each of the holder's hits flagged isBreakShield by granting the victim the buff
 * Value1[0], provided the holder is on the watched side.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Shows the holder's side whose armour it has broken.</summary>
sealed class BuffBreakShield : BuffBehaviour, IBattleListener
{
    public override void onExecute() => Listen(BattleEars.To.Attack);

    public void OnAttack(int victimPvpId, SynHurtInfo hurt)
    {
        if (hurt.isBreakShield && Holder is { } who && IsOnWatchedSide(who) && Registry.GetCharacterByPvpId(victimPvpId) is { } victim)
            Grant(victim, Value1[0], hurt.atkerPvpId);
    }
}
