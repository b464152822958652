namespace LastCamp.Game.Render;

/// <summary>Throws the shadow of one object onto a floor of a given height, made of its own meshes, whatever the tier's shadows do.</summary>
[AutoRegistLua]
public sealed class ProjectionShadow : Component
{
    const int DEFAULT_STENCIL_REF = 123;

    /// <summary>Seconds between two searches for renderers.</summary>
    public float UpdateRanderTimes;

    readonly Material material = new(Shader.Find("Project/ProjectionShadow"));
    readonly List<Renderer> renderers = [];
    float sinceRefresh;

    public ProjectionShadow()
    {
        material.Set(ShaderPropertyName.ShadowHeightID, ShadowPosY);
        material.Set(ShaderPropertyName.ShadowColorID, ShadowColor);
        material.Set(ShaderPropertyName.StencilRefD, StencilRef);
        Point(ShadowRotation);
    }

    public float ShadowPosY
    {
        get;
        set
        {
            if (field != value)
                material.Set(ShaderPropertyName.ShadowHeightID, field = value);
        }
    }

    public Q ShadowRotation
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Point(ShadowRotationForRendering);
        }
    } = Q.Identity;

    public Color ShadowColor
    {
        get;
        set
        {
            if (field != value)
                material.Set(ShaderPropertyName.ShadowColorID, field = value);
        }
    } = new(0, 0, 0, 0.35f);

    /// <summary>Decides the direction in place of the rotation.</summary>
    public Light? ShadowLight
    {
        get;
        set
        {
            if (ReferenceEquals(field, value))
                return;
            field = value;
            Point(ShadowRotationForRendering);
        }
    }

    /// <summary>1 to 255. Shadows of one number don't darken each other.</summary>
    public int StencilRef
    {
        get;
        set
        {
            value = Math.Clamp(value, 1, byte.MaxValue);
            if (field != value)
                material.Set(ShaderPropertyName.StencilRefD, field = value);
        }
    } = DEFAULT_STENCIL_REF;

    /// <summary>Finds its renderers by itself when it is switched on.</summary>
    public bool AutomaticOnEnable { get; set; } = true;

    public Q ShadowRotationForRendering => ShadowLight ? ShadowLight.Node.Rotation : ShadowRotation;

    public void ClearRenders() => renderers.Clear();

    public void AddRenderers(List<Renderer>? more)
    {
        if (more is not null)
            renderers.AddRange(more);
    }

    public void SetRenderers(List<Renderer>? all)
    {
        ClearRenders();
        AddRenderers(all);
    }

    /// <summary>The coarsest level of each thing that has levels, then all that has none.</summary>
    public List<Renderer> FindRenderers()
    {
        var found = new List<Renderer>();
        Find(found);
        return found;
    }

    protected override void OnActivate()
    {
        if (AutomaticOnEnable)
            Refresh();
        ProjectionShadowFeature.Register(this);
    }

    protected override void OnDeactivate()
    {
        if (AutomaticOnEnable)
            ClearRenders();
        ProjectionShadowFeature.Unregister(this);
    }

    protected override void LateTick()
    {
        // Whatever scripts have set stays.
        if (!AutomaticOnEnable)
            return;
        sinceRefresh += Time.Delta;
        if (sinceRefresh <= UpdateRanderTimes)
            return;
        sinceRefresh = 0;
        Refresh();
    }

    internal void Draw(PassContext x)
    {
        if (ShadowLight)
            Point(ShadowRotationForRendering);
        foreach (Renderer r in renderers)
        {
            if (!r)
                continue;
            int parts = r is SkinnedRenderer { Mesh: { } mesh } ? mesh.Parts : 1;
            for (int i = 0; i < parts; i++)
                x.Draw(r, i, material);
        }
    }

    void Refresh()
    {
        ClearRenders();
        Find(renderers);
    }

    void Find(List<Renderer> found)
    {
        List<LodGroup> groups = ListPool<LodGroup>.Get();
        List<Renderer> all = ListPool<Renderer>.Get(), taken = ListPool<Renderer>.Get();
        Node.AllBelow(groups, inactive: true);
        foreach (LodGroup group in groups)
        {
            for (int i = 0; i < group.Levels.Length; i++)
            {
                foreach (Renderer r in group.Levels[i].Renderers)
                {
                    taken.Add(r);
                    if (i == group.Levels.Length - 1 && r && r.Node.ActiveInTree && IsMesh(r))
                        found.Add(r);
                }
            }
        }
        Node.AllBelow(all, inactive: true);
        foreach (Renderer r in all)
        {
            if (IsMesh(r) && !taken.Contains(r))
                found.Add(r);
        }
        ListPool<LodGroup>.Release(groups);
        ListPool<Renderer>.Release(all);
        ListPool<Renderer>.Release(taken);
    }

    static bool IsMesh(Renderer r) => r is MeshRenderer or SkinnedRenderer;

    void Point(Q direction) => material.Set(ShaderPropertyName.ShadowDirID, new V4(SimMath.Rotate(direction, V3.UnitZ), 0));
}
