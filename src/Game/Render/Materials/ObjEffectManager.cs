namespace LastCamp.Game.Render;

/// <summary>Holds an object's renderers for its effects, and decides whether those may be left out when hidden while moving.</summary>
public sealed class ObjEffectManager : Component
{
    public Action<ObjEffectManager>? onOcclusionChanged;

    readonly List<Renderer> m_Renderers = new(64);
    readonly List<ObjEffectBase> effects = [];

    public List<Renderer> renderers => m_Renderers;

    /// <summary>True while no effect wants the object seen through walls.</summary>
    public bool AllowOcclusionWhenDynamic { get; private set; } = true;

    /// <summary>The node's own one, added when missing.</summary>
    public static ObjEffectManager Get(Node node) => node.AddMissingComponent<ObjEffectManager>();

    public void Register(ObjEffectBase effect)
    {
        effects.Add(effect);
        if (!effect.AllowOcclusionCullingWhenDynamic)
            UpdateOcclusionCulling();
    }

    public void Unregister(ObjEffectBase effect)
    {
        effects.Remove(effect);
        if (!effect.AllowOcclusionCullingWhenDynamic)
            UpdateOcclusionCulling();
    }

    public void UpdateOcclusionCulling()
    {
        bool allowed = true;
        foreach (ObjEffectBase e in effects)
            allowed &= e == null || e.AllowOcclusionCullingWhenDynamic;
        if (allowed == AllowOcclusionWhenDynamic)
            return;
        AllowOcclusionWhenDynamic = allowed;
        foreach (Renderer r in m_Renderers)
        {
            if (r != null)
                r.OccludeWhileMoving = allowed;
        }
        onOcclusionChanged?.Invoke(this);
    }

    public void SetRenderers(Renderer[]? now)
    {
        if ((now is null || now.Length == 0) && m_Renderers.Count == 0)
            return;
        m_Renderers.Clear();
        foreach (Renderer r in now ?? [])
        {
            if (r != null)
                m_Renderers.Add(r);
        }
        Tell();
    }

    /// <summary>Takes all renderers of the node and below.</summary>
    public void UpdateRenderers()
    {
        m_Renderers.Clear();
        Node.AllBelow(m_Renderers, inactive: true);
        Tell();
    }

    void Tell()
    {
        foreach (Renderer r in m_Renderers)
            r.OccludeWhileMoving = AllowOcclusionWhenDynamic;
        foreach (ObjEffectBase e in effects)
        {
            if (e != null)
                e.OnRenderersChanged(m_Renderers);
        }
    }
}
