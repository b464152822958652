namespace LastCamp.Game.Objects;

public sealed partial class ViewObj
{
    /// <summary>The renderers to switch; without any given, all of the model. A gun may load while its bearer is hidden.</summary>
    public void SetRenderers(Renderer[]? renderers)
    {
        RevertRenderProperties();
        // Who dresses while he is hidden stays so, and what he takes off is hidden no longer.
        if (!isVisible)
            Enable(true);
        cachedRenderers = renderers ?? All<Renderer>(inactive: true);
        if (!isVisible)
            Enable(false);
        UpdateLayers();
        UpdateShadowCaster();
        UpdateLODGroups();
        UpdateMaterials();
        if (alpha < 1)
            ApplyTransparency();
    }

    /// <summary>Shows or hides the model by the object's wish.</summary>
    public void SetVisible(bool v)
    {
        isVisible = v;
        Enable(v);
    }

    public bool isVisibleState() => isVisible;

    /// <summary>Shows or hides the model by its distance, unless the culling has it off.</summary>
    public void chkVisible(bool v)
    {
        Enable(v && (cullingComponent == null || cullingComponent.CurrentRenderMode is RenderMode.RenderOnly or RenderMode.Normal));
        renderVisible = v;
    }

    public void OnItemRenderModeChanged(RenderMode mode) => chkVisible(renderVisible);

    public void AddDynamicCulling(Box bounds, UpdateMode updateMode, float updateInterval, Action<RenderMode>? onChanged)
    {
        if (cullingComponent == null)
            cullingComponent = gameObj.Add<DynamicCullingObject>();
        cullingComponent.Enabled = true;
        cullingComponent.SetBounds(bounds);
        cullingComponent.updateMode = updateMode;
        cullingComponent.updateInterval = updateInterval;
        cullingComponent.onRenderModeChanged = onChanged;
    }

    public void RemoveDynamicCulling()
    {
        if (cullingComponent != null)
            cullingComponent.Enabled = false;
    }

    /// <summary>In a menu a body is always there, and in all detail.</summary>
    public void StandInMenu(bool inMenu)
    {
        ForceLODLevel = inMenu ? 0 : -1;
        if (inMenu)
            RemoveDynamicCulling();
    }

    public void UpdateDynamicCulling(Box bounds) => cullingComponent?.SetBounds(bounds);

    public void SetDynamicCullingModeChanged(Action<RenderMode>? onChanged)
    {
        if (cullingComponent != null)
            cullingComponent.onRenderModeChanged = onChanged;
    }

    public static DynamicCullingObject? CopyDynamicCulling(Node source, Node target)
    {
        DynamicCullingObject? copy = target.Get<DynamicCullingObject>();
        if (source.Get<DynamicCullingObject>() is not { } from)
        {
            copy?.Destroy();
            return null;
        }
        copy ??= target.Add<DynamicCullingObject>();
        copy.Enabled = from.Enabled;
        copy.SetBounds(from.bounds);
        copy.updateMode = from.updateMode;
        copy.updateInterval = from.updateInterval;
        copy.onRenderModeChanged = from.onRenderModeChanged;
        return copy;
    }

    void Enable(bool on)
    {
        foreach (Renderer renderer in cachedRenderers)
        {
            if (renderer != null)
                renderer.Enabled = on;
        }
    }

    T[] All<T>(bool inactive) where T : Component
    {
        List<T> found = ListPool<T>.Get();
        gameObj.AllBelow(found, inactive);
        T[] all = [.. found];
        ListPool<T>.Release(found);
        return all;
    }
}
