namespace LastCamp.Game.Render;

/// <summary>Culls by the edges of the picture; what is near enough keeps its shadow.</summary>
public sealed class CullingGroupManager : CullingManager
{
    /// <summary>Moving things hear their answer a frame later, in metres.</summary>
    const float Ahead = 1;

    protected override void Cull()
    {
        View.Look(Eye);
        foreach (CullingRenderGroup group in Still)
            group.Apply(ModeOf(group.bounds));
        foreach (DynamicCullingObject obj in Moving)
            obj.OnRenderModeChanged(ModeOf(new Box(obj.bounds.Center, obj.bounds.Half + new V3(Ahead))));
    }

    RenderMode ModeOf(in Box box)
    {
        RenderMode shadow = SimMath.Distance(Eye.Node.Position, box.Center) - SimMath.Length(box.Half) < Quality.ShadowReach ? RenderMode.ShadowOnly : RenderMode.None;
        return shadow | (View.Shows(box) ? RenderMode.RenderOnly : RenderMode.None);
    }
}
