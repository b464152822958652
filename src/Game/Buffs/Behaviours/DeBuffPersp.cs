namespace LastCamp.Game.Buffs;

/// <summary>The caster's side sees the holder through walls.</summary>
sealed class DeBuffPersp : BuffBehaviour
{
    public override void onExecute()
    {
        if (Holder?.viewNode is { } view && Registry.GetCharacterByPvpId(buff.casterPvpId) is { } caster && IsOnWatchedSide(caster))
            view.EnableHighlight().Mode = Highlight.HighlightMode.AllRed;
    }

    public override void onClearBuff(bool reSetLiftTimeClear) => Holder?.viewNode?.DisableHighlight();
}
