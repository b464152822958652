/*
 * Grants a second buff while the holder uses a healing or armour item. OnItemBegin grants it,
 * OnItemUsed notes that the use was completed, and OnItemPutAway removes it unless that note was
 * set, so the note has to come first.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Gives the holder another buff while it uses medicine. Broken off, that ends; a completed use lets it run out.</summary>
sealed class BuffUseItemProp : BuffBehaviour, IBattleListener
{
    int buffId;
    bool completed;

    public override void onExecute()
    {
        if (Holder is null)
            return;
        buffId = StackedId(Value1);
        Listen(BattleEars.To.ItemUse);
        // The use may have begun before this buff did, and its start would then go unheard.
        if (Data.currentUpLayerAction == GameEnum.ActionLabel.UseItem)
            OnItemBegin(Data.UsedItemId);
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        // When this buff ends or is renewed, the granted one goes too, even after a completed use.
        Holder?.GetBuffPart().removeBuff(buffId);
        base.onClearBuff(reSetLiftTimeClear);
    }

    public void OnItemBegin(int itemId)
    {
        completed = false;
        // The item type is the id without its last four digits.
        if (Holder is not { } who || (GameEnum.ItemType)(itemId / 10000) is not (GameEnum.ItemType.Drug_Healing or GameEnum.ItemType.Drug_Armoring))
            return;
        Show(true);
        if (who.GetBuffPart().chkHasBuff(buffId))
            return;
        DebugLog.Log("Uses items faster:", itemId);
        Grant(who, buffId, 0);
    }

    public void OnItemUsed(BattleItem item) => completed = true;

    public void OnItemPutAway()
    {
        Show(false);
        if (completed)
            return;
        DebugLog.Log("Uses items as fast as before");
        Holder?.GetBuffPart().removeBuff(buffId);
    }
}
