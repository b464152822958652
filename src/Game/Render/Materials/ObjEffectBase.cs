namespace LastCamp.Game.Render;

/// <summary>An effect on the renderers of one object: its outline, its highlight.</summary>
public abstract class ObjEffectBase : Component
{
    protected readonly List<Renderer> m_Renderers = [];

    ObjEffectManager? manager;
    List<Renderer>? allRenderers;
    bool autoUpdateRenderers = true;
    bool allowOcclusionWhenDynamic = true;
    RenderType type = RenderType.SkinnedMeshRender | RenderType.MeshRender;

    /// <summary>The object's renderers may be left out when they are hidden while moving.</summary>
    public virtual bool AllowOcclusionCullingWhenDynamic
    {
        get => allowOcclusionWhenDynamic;
        set
        {
            if (allowOcclusionWhenDynamic == value)
                return;
            allowOcclusionWhenDynamic = value;
            if (Enabled)
                manager?.UpdateOcclusionCulling();
        }
    }

    /// <summary>Follows the renderers that the object reports.</summary>
    public bool AutoUpdateRenderers
    {
        get => autoUpdateRenderers;
        set
        {
            if (autoUpdateRenderers == value)
                return;
            autoUpdateRenderers = value;
            if (value)
                SetRenderers(manager?.renderers);
        }
    }

    public RenderType renderType
    {
        get => type;
        set
        {
            if (type == value)
                return;
            type = value;
            UpdateRenderers();
        }
    }

    protected ObjEffectManager? m_Manager => manager;

    protected override void OnCreate() => manager = ObjEffectManager.Get(Node);

    protected override void OnActivate()
    {
        manager ??= ObjEffectManager.Get(Node);
        manager.Register(this);
        SetRenderers(manager.renderers);
    }

    protected override void OnDeactivate()
    {
        manager?.Unregister(this);
        SetRenderers(null);
    }

    public override void OnSettingsChanged()
    {
        if (!Running || manager is null)
            return;
        manager.UpdateOcclusionCulling();
        UpdateRenderers();
    }

    public void SetRenderers(List<Renderer>? renderers)
    {
        allRenderers = renderers;
        UpdateRenderers();
    }

    /// <summary>The object has other renderers now.</summary>
    public void OnRenderersChanged(List<Renderer> renderers)
    {
        if (autoUpdateRenderers)
            SetRenderers(renderers);
    }

    public void UpdateRenderers()
    {
        BeforeRenderersChange();
        FilterRenderers(allRenderers, m_Renderers);
        OnRenderersChanged();
    }

    /// <summary>Undoes the effect on the present renderers.</summary>
    protected abstract void BeforeRenderersChange();

    /// <summary>Applies it to the new ones.</summary>
    protected abstract void OnRenderersChanged();

    void FilterRenderers(List<Renderer>? from, List<Renderer> into)
    {
        into.Clear();
        if (from is null)
            return;
        foreach (Renderer r in from)
        {
            if (r == null)
                continue;
            RenderType kind = r switch { SkinnedRenderer => RenderType.SkinnedMeshRender, MeshRenderer => RenderType.MeshRender, Particles => RenderType.ParticleSystemRenderer, _ => 0 };
            if ((kind & type) != 0)
                into.Add(r);
        }
    }
}
