/*
 * Sets isHideBody on the holder at the start and lowers it on clearing, refreshing the body both
 * times. onUpdate polls the two fire inputs and finishes the buff once either is set.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Hides the holder until it fires.</summary>
sealed class BuffInvisible : BuffBehaviour
{
    public override void onExecute()
    {
        if (Holder is not { } who)
            return;
        Data.isHideBody = true;
        Data.inVisibleFrame = 0;
        who.RefreshHideBody();
    }

    public override void onUpdate()
    {
        if (Data.Btn_LeftFire || Data.Btn_Fire)
            buff.Finish();
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (Holder is not { charData: { } data } who)
            return;
        data.isHideBody = false;
        who.RefreshHideBody();
    }
}
