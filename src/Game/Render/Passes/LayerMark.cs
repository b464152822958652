namespace LastCamp.Game.Render;

/// <summary>Writes an effect's mode into the rendering layers of renderers and leaves all other bits alone.</summary>
static class LayerMark
{
    internal static void Set(List<Renderer> renderers, uint own, uint mode)
    {
        foreach (Renderer r in renderers)
        {
            if (r != null)
                r.RenderLayers = mode | (r.RenderLayers & ~own);
        }
    }
}
