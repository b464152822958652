namespace LastCamp.Game.Render;

/// <summary>An effect that marks the object's renderers for a pass, with its own bits of their rendering layers.</summary>
/// <param name="own">All bits that the effect may set.</param>
/// <param name="seenThroughWalls">The mark of objects that must be drawn even when something hides them.</param>
public abstract class LayerEffect(uint own, uint seenThroughWalls) : ObjEffectBase
{
    protected uint Mark
    {
        get;
        set
        {
            if (field == value)
                return;
            bool changesHiding = field == seenThroughWalls || value == seenThroughWalls;
            field = value;
            if (Enabled)
                Write(value);
            if (changesHiding)
                m_Manager?.UpdateOcclusionCulling();
        }
    } = 1;

    public override bool AllowOcclusionCullingWhenDynamic
    {
        get => Mark != seenThroughWalls;
        set { }
    }

    protected override void BeforeRenderersChange() => Write(0);
    protected override void OnRenderersChanged() => Write(Mark);

    void Write(uint mark)
    {
        foreach (Renderer r in m_Renderers)
        {
            if (r != null)
                r.RenderLayers = mark | (r.RenderLayers & ~own);
        }
    }
}
