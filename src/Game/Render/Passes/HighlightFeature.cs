namespace LastCamp.Game.Render;

/// <summary>Draws highlighted objects once more in one colour, brightest at their rims.</summary>
public sealed class HighlightFeature : Feature
{
    /// <summary>Which renderers one draw takes, and how it shows them.</summary>
    public sealed record DrawParameters(Filter filter, Compare ZTest, Color highlightColor, float fresnelPower);

    readonly HighlightPass pass;

    public HighlightFeature(List<DrawParameters> drawParameters) => pass = new HighlightPass(drawParameters);

    public override void AddPasses(PassQueue queue, Camera camera)
    {
        if (Highlight.highlights.Count > 0 || queue.WarmsUp)
            queue.Add(PassQueue.AfterTransparent, pass);
    }

    sealed class HighlightPass(List<DrawParameters> drawParameters) : Pass
    {
        readonly List<Material> materials = [];

        public override void Run(PassContext x)
        {
            for (int i = 0; i < drawParameters.Count; i++)
            {
                if (i == materials.Count)
                    materials.Add(new Material(Shader.Find("Project/Effect/Highlight")));
                DrawParameters p = drawParameters[i];
                Material m = materials[i];
                // Setting a value counts as a change, so it happens only for one.
                if (m.Get(ShaderPropertyName.ColorID) != p.highlightColor.Vector || m.Get(ShaderPropertyName.ZTestID).X != (float)p.ZTest)
                {
                    m.Set(ShaderPropertyName.ZTestID, (float)p.ZTest);
                    m.Set(ShaderPropertyName.ZWriteID, 1);
                    m.Set(ShaderPropertyName.ColorID, p.highlightColor);
                    m.Set(ShaderPropertyName.FresnelPowerID, p.fresnelPower);
                }
                x.DrawCulled(p.filter, m, 0);
            }
        }
    }
}
