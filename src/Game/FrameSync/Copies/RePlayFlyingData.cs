namespace LastCamp.Game.FrameSync;

/// <summary>A copy of something that comes and goes quickly: a bullet, a thrown grenade, the area of a skill.</summary>
public sealed class RePlayFlyingData : Kept<RePlayFlyingDataInfo>
{
    public void initData(ObjBase flying)
    {
        var special = flying as SpecialActionObj;
        Record.Kind = (int)flying.charType;
        Record.Model = special is null ? flying.poolname : "";
        Record.SpecialId = special?.spId ?? 0;
        (Record.LocalPos, _, Record.Turn) = Kept.Place(flying);
        Record.TimeLeft = flying.TimeLeft;
    }

    /// <summary>Makes it where it was. What it is about to do comes with the rest of the rules' state.</summary>
    internal static void Make(RePlayFlyingDataInfo record)
    {
        ObjManager objects = ObjManager.Instance;
        ObjBase? made = record.SpecialId != 0
            ? objects.CreateSpecialObjById(record.SpecialId, null, 0, true, false)
            : objects.CreatObjBase(record.Model, null, 0, (GameEnum.ObjType)record.Kind, true, false);
        if (made is null)
            return;
        made.nodeTrans.Position = Kept.Read(record.LocalPos);
        made.nodeTrans.Rotation = Kept.Read(record.Turn);
        made.autoDestroy(record.TimeLeft);
        (made as Missile)?.FlyOn();
    }
}
