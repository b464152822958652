namespace LastCamp.Game.FrameSync;

/// <summary>A copy of what a player carries, by battle ids.</summary>
public sealed class RePlayBagPartData : Kept<RePlayBagPartDataInfo>
{
    public void initData(BagPart bag) => bag.Save(Record);

    public void SetData(BagPart bag, int pvpId)
    {
        if (ObjManager.Instance.GetCharacterByPvpId(pvpId) is not { } owner)
            return;
        bag.Load(Record, owner);
        if (CameraManager.Instance?.target == owner)
            EventCenter.sendForLua(SystemEvent.ON_REPLAYE_HELMET_CHANGE);
        EventCenter.sendForLua(SystemEvent.ON_REPLAYE_BAGPART);
    }
}
