namespace LastCamp.Game.Objects;

public sealed partial class ViewObj
{
    // What a switch overwrote, to be put back when the body goes.
    readonly Dictionary<Renderer, int> ownLayers = [];
    readonly Dictionary<Renderer, Shadows> ownShadows = [];

    LodGroup[] lodGroups = [];
    int forceLODLevel = -1;
    bool m_UseCustomLayer;
    ELayer m_Layer;
    bool m_CastingShadow = true;
    bool m_UseGrassBender;
    float m_BenderRadius = 0.5f;
    GrassBender? m_BenderTrail, m_BenderSphere;
    ObjEffectManager? effectMgr;

    /// <summary>Bits that the scripts keep here.</summary>
    public int RenderingLayerMask { get; set; } = 1;

    /// <summary>The layer for all renderers while <see cref="UseCustomLayer"/> is on.</summary>
    public ELayer Layer
    {
        get => m_Layer;
        set
        {
            if (m_Layer == value)
                return;
            m_Layer = value;
            UpdateLayers();
        }
    }

    public bool UseCustomLayer
    {
        get => m_UseCustomLayer;
        set
        {
            if (m_UseCustomLayer == value)
                return;
            m_UseCustomLayer = value;
            UpdateLayers();
        }
    }

    public bool CastingShadow
    {
        get => m_CastingShadow;
        set
        {
            if (m_CastingShadow == value)
                return;
            m_CastingShadow = value;
            UpdateShadowCaster();
        }
    }

    /// <summary>The detail level to show; -1 lets the engine choose.</summary>
    public int ForceLODLevel
    {
        get => forceLODLevel;
        set
        {
            if (forceLODLevel == value)
                return;
            forceLODLevel = value;
            UpdateForceLODLevel();
        }
    }

    /// <summary>The body bends the grass it stands in.</summary>
    public bool UseGrassBender
    {
        get => m_UseGrassBender;
        set
        {
            if (m_UseGrassBender == value)
                return;
            m_UseGrassBender = value;
            if (value)
                AddBender();
            else
                RemoveBender();
        }
    }

    public float BenderRaidus
    {
        get => m_BenderRadius;
        set
        {
            m_BenderRadius = value;
            if (m_BenderTrail != null && m_BenderSphere != null)
                m_BenderTrail.Radius = m_BenderSphere.Radius = value;
        }
    }

    public void UpdateLayers()
    {
        if (!m_UseCustomLayer)
        {
            RevertLayers();
            return;
        }
        foreach (Renderer renderer in cachedRenderers)
        {
            if (renderer == null)
                continue;
            ownLayers.TryAdd(renderer, renderer.Node.Layer);
            renderer.Node.Layer = (int)m_Layer;
        }
    }

    public void UpdateShadowCaster()
    {
        if (m_CastingShadow)
        {
            RevertShadows();
            return;
        }
        foreach (Renderer renderer in cachedRenderers)
        {
            if (renderer == null)
                continue;
            ownShadows.TryAdd(renderer, renderer.Shadows);
            renderer.Shadows = Shadows.Off;
        }
    }

    /// <summary>Gives every renderer back what it was authored with.</summary>
    public void RevertRenderProperties()
    {
        if (ownLayers.Count == 0 && ownShadows.Count == 0)
            return;
        RevertLayers();
        RevertShadows();
        m_UseCustomLayer = false;
        m_CastingShadow = true;
    }

    public void UpdateForceLODLevel()
    {
        foreach (LodGroup group in lodGroups)
        {
            if (group != null && group.Running)
                group.Forced = Math.Min(group.Levels.Length - 1, forceLODLevel);
        }
    }

    public void UpdateLODGroups()
    {
        ClearLODGroups();
        lodGroups = All<LodGroup>(inactive: false);
        UpdateForceLODLevel();
    }

    public void ClearLODGroups()
    {
        foreach (LodGroup group in lodGroups)
        {
            if (group != null)
                group.Forced = -1;
        }
        lodGroups = [];
    }

    public ObjEffectManager GetEffectMgr()
    {
        if (effectMgr == null)
        {
            effectMgr = ObjEffectManager.Get(gameObj);
            effectMgr.onOcclusionChanged += OnOcclusionChanged;
        }
        return effectMgr;
    }

    public void OnOcclusionChanged(ObjEffectManager manager) => logicObj?.OnOcclusionChanged(manager);

    public void UpdateObjEffectRenderers()
    {
        if (Drawn)
            GetEffectMgr().SetRenderers(cachedRenderers);
    }

    public void BlockOutline() => SetOutine(Outlines.OutlineMode.OutlineMask);

    public void SetOutine(Outlines.OutlineMode mode)
    {
        if (!Drawn)
            return;
        GetEffectMgr();
        Outlines outlines = gameObj.Get<Outlines>() ?? gameObj.Add<Outlines>();
        outlines.Enabled = true;
        outlines.Mode = mode;
    }

    public void ClearOutline()
    {
        if (!Drawn || gameObj.Get<Outlines>() is not { } outlines)
            return;
        outlines.Enabled = false;
        outlines.Mode = Outlines.OutlineMode.Nothing;
    }

    public Highlight EnableHighlight()
    {
        GetEffectMgr();
        return Highlight.EnableHighlight(gameObj);
    }

    public void DisableHighlight() => Highlight.DisableHighlight(gameObj);

    public void AddBender()
    {
        if (Drawn && !Peer.Current.Headless)
            (m_BenderTrail, m_BenderSphere) = (Bender(m_BenderTrail, "GrassBend/Trail"), Bender(m_BenderSphere, "GrassBend/Sphere"));
    }

    /// <summary>They stay with the body, switched off, for the next time it is watched.</summary>
    public void RemoveBender()
    {
        if (m_BenderTrail != null && m_BenderSphere != null)
            m_BenderTrail.Enabled = m_BenderSphere.Enabled = false;
    }

    bool Drawn => !GameSettings.IsServerPort && gameObj != null;

    GrassBender? Bender(GrassBender? known, string template)
    {
        GrassBender? bender = known != null && known.Node.Parent == gameObj ? known : Resources.Load<Template>(template)?.Copy(gameObj).Get<GrassBender>();
        if (bender != null)
            (bender.Radius, bender.Enabled) = (m_BenderRadius, true);
        return bender;
    }

    void RevertLayers()
    {
        foreach ((Renderer renderer, int layer) in ownLayers)
        {
            if (renderer != null)
                renderer.Node.Layer = layer;
        }
        ownLayers.Clear();
    }

    void RevertShadows()
    {
        foreach ((Renderer renderer, Shadows shadows) in ownShadows)
        {
            if (renderer != null)
                renderer.Shadows = shadows;
        }
        ownShadows.Clear();
    }
}
