namespace LastCamp.Game.Buffs;

/// <summary>Gives the holder another buff again and again.</summary>
sealed class BuffIntervalHandler : BuffBehaviour
{
    public override void onInterval()
    {
        if (Holder is { } who && !who.IsDeadState())
            Grant(who, Value1[0], 0);
    }
}
