namespace LastCamp.Game.Render;

/// <summary>Lights all detail levels below its node as the finest one was baked, so that none stands out.</summary>
public sealed class TerrainLightmappedLOD : Component
{
    protected override void OnActivate()
    {
        List<LodGroup> groups = ListPool<LodGroup>.Get();
        Node.AllBelow(groups, inactive: false);
        foreach (LodGroup group in groups)
        {
            for (int level = 1; level < group.Levels.Length; level++)
                Copy(group.Levels[0].Renderers, group.Levels[level].Renderers);
        }
        ListPool<LodGroup>.Release(groups);
    }

    static void Copy(Renderer[] finest, Renderer[] coarser)
    {
        for (int i = 0; i < Math.Min(finest.Length, coarser.Length); i++)
        {
            if (finest[i] != null && coarser[i] != null)
                coarser[i].Lightmap = finest[i].Lightmap;
        }
    }
}
