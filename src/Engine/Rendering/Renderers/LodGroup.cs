namespace LastCamp.Engine;

/// <summary>One detail level: shown from this share of the screen's height on.</summary>
public sealed class LodLevel
{
    /// <summary>The group's size on the screen at which the next level takes over.</summary>
    public float Height;

    public Renderer[] Renderers = [];
}

/// <summary>
/// Chooses among detail levels by size on the screen. Below the last level's size nothing is drawn. A group whose finest level is empty
/// stands for a whole neighbourhood: while that level is chosen the things below its node show themselves, from afar only its own do.
/// </summary>
public sealed class LodGroup : Component
{
    /// <summary>How long two levels are mixed, in seconds.</summary>
    const float Change = 0.25f;

    /// <summary>A finer level must be clearly earned, or one would come and go at the border.</summary>
    const float Earned = 1.08f;

    LodLevel[] levels = [];
    int measuredIn = -1;
    LodGroup? neighbourhood;
    float size = -1;
    V3 center;
    Box place;

    // The level that goes out while the chosen one comes in, and how far it has gone, 0 to 1.
    int leaving;
    float changed = 1;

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

    /// <summary>The level that is shown; that many levels is none.</summary>
    internal int Chosen { get; private set; }

    /// <summary>The frame in which a picture or a shadow last asked for it; -1 is never.</summary>
    internal int LastSeen => measuredIn;

    internal bool IsNeighbourhood => levels.Length > 1 && levels[0].Renderers.Length == 0;

    protected override void OnActivate()
    {
        neighbourhood = null;
        for (Node? n = Node.Parent; n is not null && neighbourhood is null; n = n.Parent)
            neighbourhood = n.Get<LodGroup>() is { IsNeighbourhood: true } group ? group : null;
        Tie(this);
    }

    protected override void OnDeactivate() => Tie(null);

    /// <summary>Whether the whole neighbourhood is shown as one instead, and nothing of its things is left.</summary>
    internal bool IsReplaced(Viewpoint view, Tier tier)
    {
        if (neighbourhood is null)
            return false;
        neighbourhood.Choose(view, tier);
        return neighbourhood is { Chosen: > 0, changed: 1 };
    }

    /// <summary>
    /// Whether something that serves these levels is shown, and how far it has faded: below 0 it comes, above 0 it leaves. One level comes in where
    /// the other goes out, point by point; what belongs to both just stays.
    /// </summary>
    /// <param name="coarser">How many levels coarser than in the picture.</param>
    internal bool Shows(Renderer r, out float fade, int coarser = 0)
    {
        bool comes = Serves(Chosen), leaves = changed < 1 && Serves(leaving);
        fade = changed == 1 || comes == leaves ? 0 : comes ? changed - 1 : changed;
        // The things of a neighbourhood go out and come in with it.
        if (comes && fade == 0 && neighbourhood is { changed: < 1 } around)
            fade = around.Chosen > 0 ? around.changed : around.changed - 1;
        return comes || leaves;

        bool Serves(int level) => level < levels.Length && r.ServesLevel(Math.Min(level + coarser, levels.Length - 1));
    }

    /// <summary>Chooses a level once a frame, for the first camera that sees it.</summary>
    internal void Choose(Viewpoint view, Tier tier)
    {
        int frame = Time.FrameCount;
        if (measuredIn == frame)
            return;
        bool wasSeen = measuredIn == frame - 1 && !view.Jumped;
        measuredIn = frame;
        int level = Fitting(view, tier);
        // Levels are mixed for a moment; what just came into view has nothing to mix with.
        changed = wasSeen ? MathF.Min(1, changed + Time.UnscaledDelta / Change) : 1;
        // The next change waits until this one is over, or what is half there would jump.
        if (level == Chosen || changed < 1)
            return;
        (leaving, changed) = (Chosen, wasSeen ? 0 : 1);
        Chosen = level;
    }

    int Fitting(Viewpoint view, Tier tier)
    {
        if (size < 0)
            Measure();
        float across = size * SimMath.Largest(Node.WorldScale), away = SimMath.Distance(view.Eye, Node.ToWorld(center)), end = view.Camera.LayerDistance[Node.Layer];
        if (end > 0 && away - across / 2 > end)
            return levels.Length;
        if (Forced >= 0)
            return Math.Min(Forced, levels.Length - 1);
        float share = across * view.Zoom / MathF.Max(away, 0.01f);
        // A modest tier is sparing with all but the last level, so nothing vanishes earlier for it.
        float finest = levels.Length < 2 ? 1 : IsNeighbourhood ? tier.FinestSquare : Node.Static ? tier.FinestStill : tier.FinestMoving;
        float middle = IsNeighbourhood ? 1 : Node.Static ? CountsNearBy(view, away) : tier.MiddleMoving;
        int level = 0;
        while (level < levels.Length && share * Counts(level) < levels[level].Height * (level < Chosen ? Earned : 1))
            level++;
        return level;

        float Counts(int at) => at == 0 ? finest : at < levels.Length - 1 ? middle : 1;
    }

    /// <summary>
    /// A modest tier takes things for farther off than they are. Of a still one that is only the way up to it, or whoever stands before a house would see
    /// it as if from afar.
    /// </summary>
    float CountsNearBy(Viewpoint view, float away)
    {
        const float Thrift = 1.4f;
        float farther = view.Height / view.Zoom;
        return farther > 1 ? MathF.Max(1, away * farther / (away + view.DistanceTo(place) * (farther * Thrift - 1))) : 1;
    }

    // The group's middle may be far from its node: pieces of a map all stand at the map's corner.
    void Measure()
    {
        V3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (LodLevel level in levels)
        {
            foreach (Renderer r in level.Renderers)
            {
                if (!r)
                    continue;
                min = V3.Min(min, r.Bounds.Min);
                max = V3.Max(max, r.Bounds.Max);
            }
        }
        if (min.X > max.X)
            min = max = Node.Position;
        place = Box.Between(min, max);
        center = Node.ToLocal(place.Center);
        size = SimMath.Length(max - min) / MathF.Max(SimMath.Largest(Node.WorldScale), 0.001f);
    }

    void Tie(LodGroup? group)
    {
        for (int i = 0; i < levels.Length; i++)
        {
            foreach (Renderer r in levels[i].Renderers)
            {
                // A renderer may serve several levels.
                if (!Gone(r))
                    (r.Lod, r.LodLevels) = group is null ? (null, 0u) : (group, (ReferenceEquals(r.Lod, group) ? r.LodLevels : 0u) | 1u << i);
            }
        }
    }
}
