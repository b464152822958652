namespace LastCamp.Game.Animation;

// A body of six parts is drawn as one mesh for each level of detail. The parts stay below it, for whoever wants to change or show a single one.
public sealed partial class AvatarSystem
{
    readonly List<(Mesh Mesh, Material? Painted)> meshes = [];

    /// <summary>The levels of the single parts, and the renderers that stand for them all.</summary>
    LodLevel[] single = [new LodLevel()];
    SkinnedRenderer[] combined = [];

    /// <summary>The parts are drawn together.</summary>
    public bool combineMesh { get; set; }

    /// <summary>Parts that wear pictures share one then, or they would all have that of the first.</summary>
    public bool combineTexture { get; set; } = true;

    bool IsCombined => combined.Length > 0 && combined[0].Node.Active;

    /// <summary>Shows what is worn now as one mesh a level.</summary>
    void CombineMeshs()
    {
        if (!combineMesh || !root || IsDressing)
            return;
        if (combined.Length != single.Length)
            MakeLevels();
        for (int level = 0; level < single.Length; level++)
            Combine(level, combined[level]);
        for (int level = 0; level < single.Length && IsCombined; level++)
            lodGroup!.Levels[level].Height = single[level].Height;
        if (!IsCombined)
            ShowSingle(false);
    }

    void MakeLevels()
    {
        foreach (SkinnedRenderer old in combined)
            old.Node.DestroyNow();
        combined = new SkinnedRenderer[single.Length];
        for (int level = 0; level < combined.Length; level++)
            combined[level] = new Node($"Combined_LOD_{level}", root) { Layer = (int)ELayer.Player, Active = false }.Add<SkinnedRenderer>();
    }

    void Combine(int level, SkinnedRenderer into)
    {
        meshes.Clear();
        Material?[] first = [];
        foreach (Renderer r in single[level].Renderers)
        {
            if (!r || r is not SkinnedRenderer { Mesh: { } mesh } part || part.Node.Parent is not { Active: true })
                continue;
            if (meshes.Count == 0)
                (into.Root, first) = (OwnBone(part.Root), part.Shared);
            meshes.Add((mesh, combineTexture ? CombineLOD.PaintedOf(part) : null));
        }
        (Mesh joined, Material? painted) = Peer.Current.Get<CombineLOD>().Get(meshes);
        if (into.Mesh == joined)
            return;
        if (painted is not null)
            into.Shared = [painted];
        else if (into.Shared.Length == 0 || CombineLOD.PaintedOf(into) is not null)
            into.Shared = first;
        into.Mesh = joined;
        into.Bones = Array.ConvertAll(joined.BoneNames, name => GetBones().GetValueOrDefault(name));
    }

    /// <summary>Draws the parts by themselves, until the next change, or all together again.</summary>
    void ShowSingle(bool shown)
    {
        foreach (LodLevel level in single)
        {
            foreach (Renderer part in level.Renderers)
            {
                if (part)
                    part.Node.Active = shown;
            }
        }
        foreach (SkinnedRenderer level in combined)
            level.Node.Active = !shown;
        lodGroup!.Levels = shown ? single : [.. single.Select((level, i) => new LodLevel { Height = level.Height, Renderers = [combined[i]] })];
        TellOwner();
    }

    /// <summary>Hands over all that is drawn of the body.</summary>
    void TellOwner()
    {
        if (owner is null || !root)
            return;
        if (IsCombined)
        {
            skins = combined;
        }
        else
        {
            List<SkinnedRenderer> found = ListPool<SkinnedRenderer>.Get();
            root!.AllBelow(found, inactive: true);
            skins = [.. found.Where(skin => !combined.Contains(skin))];
            ListPool<SkinnedRenderer>.Release(found);
        }
        owner.SetRenderers(skins);
        owner.UpdateObjEffectRenderers();
    }
}
