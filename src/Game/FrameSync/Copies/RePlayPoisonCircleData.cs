namespace LastCamp.Game.FrameSync;

/// <summary>A copy of a safe zone.</summary>
public sealed class RePlayPoisonCircleData : Kept<RePlayPoisonCircleDataInfo>
{
    public void initData(PoisonCircle zone)
    {
        zone.GetShrinkStart(out V3 from, out float fromRadius);
        if (zone.Status != PoisonCircleStatus.Shrink)
            (from, fromRadius) = (default, 0);
        zone.Save(Record);
        Record.SceneID = BattleData.Instance.SceneID;
        Record.Index = zone.CurrentIndex;
        Record.ShrinkStartRadius = MathHelper.FloatToInt(fromRadius);
        (Record.OutterCenterX, Record.OutterCenterY, Record.OutterCenterZ) = Kept.Thousandths(zone.OutterCenter);
        (Record.InnerCenterX, Record.InnerCenterY, Record.InnerCenterZ) = Kept.Thousandths(zone.InnerCenter);
        (Record.ShrinkStartX, Record.ShrinkStartY, Record.ShrinkStartZ) = Kept.Thousandths(from);
        Record.Outter = Exact(zone.OutterCenter, zone.OutterRadius);
        Record.Inner = Exact(zone.InnerCenter, zone.InnerRadius);
        Record.ShrinkStart = Exact(from, fromRadius);
        Record.SafeAreas.Clear();
        foreach (SafeArea area in zone.safeAreas)
            Record.SafeAreas.Add(Exact(area.center, area.radius));
    }

    /// <summary>Closes the zone as far as it was; one that isn't there is made.</summary>
    public void ApplyData()
    {
        if (PoisonCircleManager.Instance is not { } zones || (zones.GetCircle(Record.ID) ?? zones.CreateCircle(Record.SceneID, Record.ID)) is not { } zone)
            return;
        SafeArea outter = Read(Record.Outter), inner = Read(Record.Inner), from = Read(Record.ShrinkStart);
        zone.Sync((PoisonCircleStatus)Record.Status, Record.Index, outter.center, outter.radius, inner.center, inner.radius, from.center, from.radius,
            Record.LastActionFrameId, [.. Record.SafeAreas.Select(Read)]);
    }

    static ReplaySafeAreaInfo Exact(V3 center, float radius)
    {
        (int x, int y, int z) = Kept.Thousandths(center);
        return new ReplaySafeAreaInfo { CenterX = x, CenterY = y, CenterZ = z, Radius = MathHelper.FloatToInt(radius), Center = Kept.Write(center, null), Reach = radius };
    }

    static SafeArea Read(ReplaySafeAreaInfo from) => new(Kept.Read(from.Center), from.Reach);
}
