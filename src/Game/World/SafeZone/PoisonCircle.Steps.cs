namespace LastCamp.Game.World;

public sealed partial class PoisonCircle
{
    static SyncServerGameFrame? Orders => SyncServerGameFrame.Instance;

    public void Action_CreateCircle()
    {
        switchingStatus = true;
        int next = CurrentIndex + 1;
        Vet3Int at = MathHelper.VectorFToVectorI(safeAreas[next].center);
        Orders?.AddPoisonCircleCreate(ID, next, at.x, at.y, at.z);
    }

    public void Action_StartShrink()
    {
        switchingStatus = true;
        Orders?.AddPoisonCircleShrinkStart(ID, CurrentIndex);
    }

    public void Action_Shrink() => OnShrink();

    public void Action_ShrinkFinished()
    {
        switchingStatus = true;
        Orders?.AddPoisonCircleShrinkEnd(ID, CurrentIndex);
    }

    /// <summary>The next circle becomes known. Its centre comes in thousandths.</summary>
    public void OnCreateCircle(int id, int index, int centerX, int centerY, int centerZ)
    {
        if (id != ID || (uint)index >= (uint)parameters.Count)
            return;
        DebugLog.Log("The next ring is drawn:", id, index, centerX, centerY, centerZ);
        CurrentIndex = index;
        InnerCenter = MathHelper.VectorIToVectorF(centerX, centerY, centerZ);
        InnerRadius = Stage.Radius;
        Enter(PoisonCircleStatus.Stay);
        if (index == 1)
            EventCenter.sendForLua(SystemEvent.ON_POISON_CIRCLE_OCCUR, ID, 1);
        EventCenter.sendForLua(SystemEvent.ON_POISON_CIRCLE_CREATE, ID, index);
    }

    public void OnStartShrink(int id, int index)
    {
        if (id != ID)
            return;
        if (index != CurrentIndex)
            DebugLog.LogError($"Ring {index} is to close, but ring {CurrentIndex} is due");
        DebugLog.Log("The ring begins to close:", id, index);
        ShrinkStartCenter = OutterCenter;
        shrinkStartRadius = OutterRadius;
        Enter(PoisonCircleStatus.Shrink);
        EventCenter.sendForLua(SystemEvent.ON_POISON_CIRCLE_SHRINK_START, ID, index);
    }

    void OnShrink()
    {
        // Around the same centre the border waits and jumps at the end.
        if (MathHelper.HorizontalDistance(OutterCenter, InnerCenter) <= 0)
            return;
        float t = SimMath.Clamp01(Elapsed / Stage.ShrinkTime);
        OutterCenter = SimMath.Lerp(ShrinkStartCenter, InnerCenter, t);
        OutterRadius = SimMath.Lerp(shrinkStartRadius, InnerRadius, t);
        EventCenter.sendForLua(SystemEvent.ON_POISON_CIRCLE_SHRINKING, ID);
    }

    public void OnShrinkFinished(int id, int index)
    {
        if (id != ID)
            return;
        if (index != CurrentIndex)
            DebugLog.LogError($"Ring {index} is to rest, but ring {CurrentIndex} is due");
        DebugLog.Log("The ring has closed:", id, index);
        OutterCenter = InnerCenter;
        OutterRadius = InnerRadius;
        Enter(PoisonCircleStatus.ShrinkEnd);
        EventCenter.sendForLua(SystemEvent.ON_POISON_CIRCLE_SHRINK_END, ID, index);
    }

    void Enter(PoisonCircleStatus status)
    {
        Status = status;
        switchingStatus = false;
        LastActionFrameId = Now;
    }

    /// <summary>Takes over the state of a snapshot.</summary>
    public void Sync(PoisonCircleStatus status, int index, V3 outterCenter, float outterRadius, V3 innerCenter, float innerRadius,
        V3 ShrinkStartCenter, float shrinkStartRadius, int lastActionFrameId, List<SafeArea> safeAreas)
    {
        Status = status;
        CurrentIndex = index;
        OutterCenter = outterCenter;
        OutterRadius = outterRadius;
        InnerCenter = innerCenter;
        InnerRadius = innerRadius;
        this.ShrinkStartCenter = ShrinkStartCenter;
        this.shrinkStartRadius = shrinkStartRadius;
        LastActionFrameId = lastActionFrameId;
        this.safeAreas = safeAreas;
        switchingStatus = false;
    }

    public void GetShrinkStart(out V3 center, out float radius)
    {
        center = ShrinkStartCenter;
        radius = shrinkStartRadius;
    }
}
