namespace LastCamp.Game.Render;

/// <summary>What was asked in one frame; it is answered when the slot's turn comes again.</summary>
sealed class HZFrame
{
    const int Room = 4096;

    internal List<CullingRenderGroup> Groups { get; } = new(Room);
    internal List<DynamicCullingObject> DynamicObjects { get; } = new(Room);

    /// <summary>First those of the groups, then those of moving things.</summary>
    internal List<RenderMode> Results { get; } = new(Room);

    internal void UpdateData(List<CullingRenderGroup> groups, List<DynamicCullingObject> moving)
    {
        Groups.Clear();
        Groups.AddRange(groups);
        DynamicObjects.Clear();
        DynamicObjects.AddRange(moving);
    }

    /// <summary>Still things are left out while they are drawn, in the very same frame: an answer from here would show them too late.</summary>
    internal void End(Hiding view, Camera camera)
    {
        Results.Clear();
        foreach (CullingRenderGroup group in Groups)
            Results.Add(SimMath.Distance(camera.Node.Position, group.bounds.Center) - SimMath.Length(group.bounds.Half) < camera.Far ? RenderMode.Normal : RenderMode.None);
        foreach (DynamicCullingObject obj in DynamicObjects)
            Results.Add(view.HidesWhole(obj.Soon) ? RenderMode.None : RenderMode.Normal);
    }
}
