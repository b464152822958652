namespace LastCamp.Game.Buffs;

/// <summary>The holder is marked; when this ends, whoever marked it forgets the mark.</summary>
sealed class DeBuffMarked : BuffBehaviour
{
    public override void onExecute() => DebugLog.Log("Marked:", Me, "by", buff.casterPvpId);

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (!reSetLiftTimeClear && Holder is { charData: not null } && Registry.GetCharacterByPvpId(buff.casterPvpId) is { } caster)
            caster.charData.MarkPlayers.Remove(Me);
    }
}
