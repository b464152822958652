namespace LastCamp.Game.Render;

/// <summary>Culls by the edges of the picture; what is near enough keeps its shadow.</summary>
public sealed class CullingGroupManager : CullingManager
{
    protected override void Cull()
    {
        View.Look(Eye);
        foreach (CullingRenderGroup group in Still)
            group.Apply(ModeOf(group.bounds));
        foreach (DynamicCullingObject obj in Moving)
            obj.OnRenderModeChanged(ModeOf(obj.Soon));
    }

    RenderMode ModeOf(in Box box)
    {
        RenderMode shadow = SimMath.Distance(Eye.Node.Position, box.Center) - SimMath.Length(box.Half) < Quality.ShadowReach ? RenderMode.ShadowOnly : RenderMode.None;
        return shadow | (View.Shows(box) ? RenderMode.RenderOnly : RenderMode.None);
    }
}
