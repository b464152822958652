namespace LastCamp.Game.Actions.Framework;

/// <summary>Puts a bought item down a little later; at once when its owner ends earlier.</summary>
public sealed class LinKer_Time : Linker
{
    Item? item;
    V3 place;
    int due;

    public LinKer_Time initData(int frames, Item item, V3 point)
    {
        this.item = item;
        place = point;
        due = ObjManager.CurrRenderFrameId + frames;
        return this;
    }

    public override bool doLink() => ObjManager.CurrRenderFrameId >= due;

    public void SetItemPos()
    {
        if (item is not { isRecycleState: false } placed)
            return;
        placed.nodeTrans.Active = true;
        placed.nodeTrans.Position = place;
        placed.checkInView();
        placed.onGroundScale();
        placed.OnGround();
    }

    protected override void Unlink()
    {
        SetItemPos();
        item = null;
    }
}
