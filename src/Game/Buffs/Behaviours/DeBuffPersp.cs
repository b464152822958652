/*
 * Highlights the holder while the camera watches the caster's side. Look repeats the check
 * whenever the camera changes its target, and ends the buff if the new one is on another side.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The caster's side sees the holder shine. Whoever begins to watch another side loses its rivals' marks.</summary>
sealed class DeBuffPersp : BuffBehaviour
{
    readonly DynamicDelegate.Callback look;

    public DeBuffPersp() => look = Look;

    public override void onExecute()
    {
        // Removing first keeps a single registration however often this runs.
        EventCenter.eventDispatcher.removeListener(SystemEvent.UI_CAMERA_FOCUS_TARGET, look);
        EventCenter.eventDispatcher.addListener(SystemEvent.UI_CAMERA_FOCUS_TARGET, look);
        // An unseen holder is just not highlighted here; the buff ends only at a later change of
        // camera target.
        if (IsSeen)
            Shine();
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        EventCenter.eventDispatcher.removeListener(SystemEvent.UI_CAMERA_FOCUS_TARGET, look);
        Holder?.viewNode?.DisableHighlight();
    }

    bool IsSeen => Registry.GetCharacterByPvpId(buff.casterPvpId) is { } caster && IsOnWatchedSide(caster);

    void Shine() => Holder?.viewNode?.EnableHighlight().Mode = Highlight.HighlightMode.AllRed;

    void Look()
    {
        if (IsSeen)
            Shine();
        else
            buff.Finish();
    }
}
