namespace LastCamp.Game.Render;

/// <summary>Draws the outlines of marked objects: first their shapes into the stencil, then a shell round each in its colour.</summary>
public sealed class OutlineFeature : Feature
{
    public sealed record OutlineFilterSettings(int layerMask, Outlines.OutlineMode renderingLayerMask, int minRendererQueue = 1500, int maxRendererQueue = 2500);

    public sealed record OutlineDrawSettings(Color outlineColor, float outlineWidth, Compare ZTest = Compare.LessOrEqual, Cull CullMode = Cull.Front);

    public sealed record DrawParameters(OutlineFilterSettings filter, OutlineDrawSettings drawSettings);

    readonly OutlinePass pass;

    public OutlineFeature(List<DrawParameters> drawParameters, int stencilRef = 1) => pass = new OutlinePass(drawParameters, stencilRef);

    /// <summary>Off leaves all outlines away.</summary>
    public bool active { get; set; } = true;

    public override void AddPasses(PassQueue queue, Camera camera)
    {
        if (active)
            queue.Add(PassQueue.AfterOpaque, pass);
    }

    sealed class OutlinePass(List<DrawParameters> drawParameters, int stencilRef) : Pass
    {
        const uint ThroughWalls = (uint)Outlines.OutlineMode.TeammateHidden;

        // A shape hides its own shell but for the lines inside it, and beyond so many metres nobody can make those out.
        const float MaskReach = 30, UsualFov = 60;

        readonly List<Material> fills = [];
        Material? throughWalls, inSight;

        public override void Run(PassContext x)
        {
            // Whoever stands behind a wall must not cut a hole into the line of somebody who is seen through it, or it would tell where he is.
            throughWalls ??= MakeMask(Compare.Always);
            inSight ??= MakeMask(Compare.LessOrEqual);
            x.DrawCulled(new Filter { MaxQueue = 2500, RenderLayers = ThroughWalls }, throughWalls, 0);
            x.DrawCulled(new Filter { MaxQueue = 2500, RenderLayers = Outlines.AllMask & ~ThroughWalls, Reach = MaskReach * UsualFov / x.Camera.Fov }, inSight, 0);
            for (int i = 0; i < drawParameters.Count; i++)
            {
                (OutlineFilterSettings f, OutlineDrawSettings d) = drawParameters[i];
                if (i == fills.Count)
                    fills.Add(MakeFill(d));
                var filter = new Filter { MinQueue = f.minRendererQueue, MaxQueue = f.maxRendererQueue, Layers = f.layerMask, RenderLayers = (uint)f.renderingLayerMask };
                x.DrawCulled(filter, fills[i], 0);
            }
        }

        static Material MakeMask(Compare depth)
        {
            var mask = new Material(Shader.Find("Project/Effect/OutlineMask"));
            mask.Set(ShaderPropertyName.ZTestID, (float)depth);
            return mask;
        }

        Material MakeFill(OutlineDrawSettings d)
        {
            var fill = new Material(Shader.Find("Project/Effect/OutlineFill"));
            fill.Set(ShaderPropertyName.StencilCompD, (float)Compare.NotEqual);
            fill.Set(ShaderPropertyName.CullID, (float)d.CullMode);
            fill.Set(ShaderPropertyName.ZTestID, (float)d.ZTest);
            fill.Set(ShaderPropertyName.OutlineColorID, d.outlineColor);
            fill.Set(ShaderPropertyName.OutlineWidthID, d.outlineWidth);
            fill.Set(ShaderPropertyName.StencilRefD, stencilRef);
            return fill;
        }
    }
}
