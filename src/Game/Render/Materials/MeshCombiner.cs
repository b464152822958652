namespace LastCamp.Game.Render;

/// <summary>Switches an object between its separate meshes and a joined copy of them, detail level by detail level.</summary>
public sealed class MeshCombiner : Component
{
    /// <summary>The renderers of one detail level.</summary>
    public sealed class SerializeLOD
    {
        public Renderer[] renderers = [];
    }

    public SerializeLOD[]? originalLODs, combinedLODs;

    LodGroup? lodGroup;

    protected override void OnCreate() => lodGroup = Node.Get<LodGroup>();

    public void SetOriginalLODS(LodLevel[]? levels) => originalLODs = Keep(levels);
    public void SetCombinedLODs(LodLevel[]? levels) => combinedLODs = Keep(levels);

    public void ApplyOriginalLODs() => Apply(originalLODs, combinedLODs, firstOnly: true);
    public void ApplyCombinedLODs() => Apply(combinedLODs, originalLODs, firstOnly: false);

    public void DestroyOriginalLODs() => End(ref originalLODs);
    public void DestroyCombinedLODs() => End(ref combinedLODs);

    static SerializeLOD[]? Keep(LodLevel[]? levels) => levels?.Select(static l => new SerializeLOD { renderers = l.Renderers }).ToArray();

    void Apply(SerializeLOD[]? shown, SerializeLOD[]? hidden, bool firstOnly)
    {
        if (shown is { Length: > 0 })
        {
            if (lodGroup != null)
            {
                LodLevel[] levels = lodGroup.Levels;
                for (int i = 0; i < Math.Min(levels.Length, shown.Length); i++)
                {
                    levels[i].Renderers = shown[i].renderers;
                    Switch(shown[i], true);
                }
                lodGroup.Levels = levels;
            }
            else
            {
                for (int i = 0; i < (firstOnly ? 1 : shown.Length); i++)
                    Switch(shown[i], true);
            }
        }
        foreach (SerializeLOD level in hidden ?? [])
            Switch(level, false);
    }

    static void Switch(SerializeLOD level, bool on)
    {
        foreach (Renderer r in level.renderers)
        {
            if (r != null)
                r.Node.Active = on;
        }
    }

    static void End(ref SerializeLOD[]? levels)
    {
        foreach (SerializeLOD level in levels ?? [])
        {
            foreach (Renderer r in level.renderers)
            {
                if (r != null)
                    r.Node.Destroy();
            }
        }
        levels = null;
    }
}
