namespace LastCamp.Game.Render;

/// <summary>Draws a line round an object, in the colour of its side or its quality.</summary>
public sealed class Outlines : ObjEffectBase
{
    /// <summary>Whose line it is, and so its colour.</summary>
    [Flags]
    public enum OutlineMode
    {
        Nothing = 1,
        OutlineMask = 2,
        Enemy = 4,
        Teammate = 8,
        TeammateHidden = 16,
        ItemWhite = 32,
        ItemGreen = 64,
        ItemBlue = 128,
        ItemPurple = 256,
        ItemOrange = 512,
    }

    public const uint AllMask = 1022;

    OutlineMode mode = OutlineMode.Nothing;

    public OutlineMode Mode
    {
        get => mode;
        set
        {
            if (mode == value)
                return;
            OutlineMode before = mode;
            mode = value;
            if (Enabled)
                Mark();
            if (before == OutlineMode.TeammateHidden || value == OutlineMode.TeammateHidden)
                m_Manager?.UpdateOcclusionCulling();
        }
    }

    /// <summary>Teammates are outlined through walls, so they must be drawn there.</summary>
    public override bool AllowOcclusionCullingWhenDynamic
    {
        get => mode != OutlineMode.TeammateHidden;
        set { }
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        Mark();
    }

    public override void OnSettingsChanged()
    {
        base.OnSettingsChanged();
        if (Running)
            Mark();
    }

    protected override void BeforeRenderersChange() => LayerMark.Set(m_Renderers, AllMask, 0);

    protected override void OnRenderersChanged()
    {
        SmoothNormalBaker.LoadSmoothNormals(m_Renderers);
        Mark();
    }

    void Mark() => LayerMark.Set(m_Renderers, AllMask, (uint)mode);
}
