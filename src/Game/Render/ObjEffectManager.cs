namespace LastCamp.Game.Render;

/// <summary>Tells the outline and highlight of an object which renderers are its own.</summary>
public sealed class ObjEffectManager : Component
{
    public Action<ObjEffectManager>? onOcclusionChanged;

    public Renderer[] Renderers { get; private set; } = [];

    public static ObjEffectManager Get(Node node) => node.Get<ObjEffectManager>() ?? node.Add<ObjEffectManager>();

    public void SetRenderers(Renderer[] renderers) => Renderers = renderers;
}
