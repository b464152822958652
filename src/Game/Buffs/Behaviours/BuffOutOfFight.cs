/*
 * Grants the buff Value2[0] at the start, removes it when the holder is hurt, and grants it again
 * once the countdown in buff.intValue has run out.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Keeps another buff on the holder while nobody hurts it.</summary>
sealed class BuffOutOfFight : BuffBehaviour, IBattleListener
{
    public override void onExecute()
    {
        if (Holder is not { } who)
            return;
        Listen(BattleEars.To.Hurt);
        Grant(who, Value2[0], 0);
    }

    public override void onUpdate()
    {
        if (buff.intValue < 1)
            return;
        buff.intValue--;
        if (buff.intValue == 0 && !Holder!.GetBuffPart().chkHasBuff(Value2[0]))
            Grant(Holder, Value2[0], 0);
    }

    public void OnHurt(int attackerPvpId)
    {
        // Each further hit starts the whole wait again.
        buff.intValue = Frames(Value1[0]);
        Holder?.GetBuffPart().removeBuff(Value2[0]);
    }
}
