namespace LastCamp.Game.Render;

/// <summary>One setting of a renderer, kept while something else overrides it.</summary>
public interface RenderProperty
{
    void Retrive(Renderer renderer);
    void Apply(Renderer renderer);
}

public sealed class RenderLayerProperty : RenderProperty
{
    public int layer;

    public void Retrive(Renderer renderer) => layer = renderer.Node.Layer;
    public void Apply(Renderer renderer) => renderer.Node.Layer = layer;
}

public sealed class RenderShadowCastingModeProperty : RenderProperty
{
    public Shadows shadowCastingMode;

    public void Retrive(Renderer renderer) => shadowCastingMode = renderer.Shadows;
    public void Apply(Renderer renderer) => renderer.Shadows = shadowCastingMode;
}

public sealed class RenderingLayerMaskProperty : RenderProperty
{
    public uint renderingLayerMask;

    public void Retrive(Renderer renderer) => renderingLayerMask = renderer.RenderLayers;
    public void Apply(Renderer renderer) => renderer.RenderLayers = renderingLayerMask;
}
