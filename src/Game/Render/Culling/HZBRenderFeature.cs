namespace LastCamp.Game.Render;

/// <summary>Gives the battle's camera a depth pyramid while what hides behind other things is left out, on devices that can ask it for themselves.</summary>
public sealed class HZBRenderFeature : Feature
{
    public sealed class HZBSettings
    {
        public int Event = PassQueue.BeforeTransparent;
        public bool mainCameraOnly = true;
    }

    readonly HZBRenderPass pass = new();

    public HZBSettings settings { get; } = new();

    public override void AddPasses(PassQueue queue, Camera camera)
    {
        if ((!settings.mainCameraOnly || camera.Node.Tag == "MainCamera")
            && Peer.Current.Get<Drawing>().Gpu is { HasCompute: true, InSoftware: false }
            && CameraCulling.Instance?.CurrentCullingType == EnumCullingSystemType.HierarchicalZBuffering)
            queue.Add(settings.Event, pass);
    }
}
