namespace LastCamp.Engine;

/// <summary>One detail level: shown from this share of the screen's height on.</summary>
public sealed class LodLevel
{
    /// <summary>The group's size on the screen at which the next level takes over.</summary>
    public float Height;

    /// <summary>The share of that size over which both are mixed.</summary>
    public float Fade;

    public Renderer[] Renderers = [];
}

/// <summary>Chooses among detail levels by size on the screen. Below the last level's size nothing is drawn.</summary>
public sealed class LodGroup : Component
{
    LodLevel[] levels = [];
    int measuredIn = -1;
    float size = -1;

    public LodLevel[] Levels
    {
        get => levels;
        set
        {
            Tie(null);
            levels = value;
            size = -1;
            if (Running)
                Tie(this);
        }
    }

    /// <summary>-1 is automatic.</summary>
    public int Forced = -1;

    /// <summary>The level that was chosen last; that many levels is none.</summary>
    internal int Chosen { get; private set; }

    /// <summary>How far the next level has come in, 0 to 1.</summary>
    internal float Next { get; private set; }

    protected override void OnActivate() => Tie(this);
    protected override void OnDeactivate() => Tie(null);

    /// <summary>Chooses a level for what a camera sees, once for each camera and frame.</summary>
    internal void Choose(int frame, V3 eye, float zoom, int first)
    {
        if (measuredIn == frame)
            return;
        measuredIn = frame;
        Next = 0;
        if (Forced >= 0)
        {
            Chosen = Math.Min(Forced, levels.Length - 1);
            return;
        }
        if (size < 0)
            Measure();
        float share = size * SimMath.Largest(Node.WorldScale) * zoom / MathF.Max(SimMath.Distance(eye, Node.Position), 0.01f);
        int level = 0;
        while (level < levels.Length && share < levels[level].Height)
            level++;
        if (level < levels.Length && levels[level].Fade > 0)
        {
            float edge = levels[level].Height * (1 + levels[level].Fade);
            Next = SimMath.Clamp01((edge - share) / (edge - levels[level].Height));
        }
        // A modest tier leaves out the finest level, but nothing vanishes earlier for it.
        Chosen = level < levels.Length ? Math.Max(level, Math.Min(first, levels.Length - 1)) : level;
        if (Chosen != level)
            Next = 0;
    }

    void Measure()
    {
        size = 0;
        foreach (LodLevel level in levels)
        {
            foreach (Renderer r in level.Renderers)
            {
                if (r)
                    size = MathF.Max(size, SimMath.Length(r.Bounds.Half) * 2 / MathF.Max(SimMath.Largest(Node.WorldScale), 0.001f));
            }
        }
    }

    void Tie(LodGroup? group)
    {
        for (int i = 0; i < levels.Length; i++)
        {
            foreach (Renderer r in levels[i].Renderers)
            {
                // A renderer may serve several levels.
                if (!EngineObject.Gone(r))
                    (r.Lod, r.LodLevels) = group is null ? (null, 0u) : (group, (ReferenceEquals(r.Lod, group) ? r.LodLevels : 0u) | 1u << i);
            }
        }
    }
}
