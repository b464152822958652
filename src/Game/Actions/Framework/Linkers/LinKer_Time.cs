namespace LastCamp.Game.Actions.Framework;

/// <summary>Puts a bought item down a little later; at once when its owner ends earlier.</summary>
public sealed class LinKer_Time : Linker, ISharedLinker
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

    void ISharedLinker.Save(RePlayLinkDataInfo to, SharedThings things) =>
        (to.Thing, to.Place, to.DueFrame) = (things.NameOf(item), Kept.Write(place, null), due);

    void ISharedLinker.Load(RePlayLinkDataInfo from, SharedThings things) =>
        (item, place, due) = (things.Find(from.Thing) as Item, Kept.Read(from.Place), from.DueFrame);

    protected override void Unlink()
    {
        SetItemPos();
        item = null;
    }
}
