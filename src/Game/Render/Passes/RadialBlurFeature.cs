namespace LastCamp.Game.Render;

/// <summary>Blurs the picture along lines from a point while a volume asks for it.</summary>
public sealed class RadialBlurFeature(int at = PassQueue.AfterTransparent) : Feature
{
    readonly RadialBlurPass pass = new();

    /// <summary>The player's own switch.</summary>
    public static bool globalActive
    {
        get => Peer.Current.Get<RadialBlurSwitch>().On;
        set => Peer.Current.Get<RadialBlurSwitch>().On = value;
    }

    public override void AddPasses(PassQueue queue, Camera camera)
    {
        if (globalActive && camera.PostProcessing && Find(camera) is { Active: true, SampleDist: > 0, SampleStrength: > 0 } blur)
            pass.Blur = blur;
        else if (!queue.WarmsUp)
            return;
        queue.Add(at, pass);
    }

    // The first volume that has one decides.
    static RadialBlur? Find(Camera camera)
    {
        foreach (Volume v in Volume.All)
        {
            if ((camera.VolumeMask >> v.Node.Layer & 1) != 0 && v.Profile.Get<RadialBlur>() is { } found)
                return found;
        }
        return null;
    }

    sealed class RadialBlurSwitch
    {
        internal bool On = true;
    }

    sealed class RadialBlurPass : Pass
    {
        static readonly int Sharp = Shader.Id("_TempRT"), Small = Shader.Id("_TempRT0"), Blurred = Shader.Id("_TempRT1"),
            Params = Shader.Id("_Params"), SampleDist = Shader.Id("_SampleDist"), SourceTex = Shader.Id("_SourceTex"), BlurTex = Shader.Id("_BlurTex");

        readonly Material material = new(Shader.Find("Hidden/RadialBlur"));

        internal RadialBlur Blur { get; set; } = new();

        public override void Run(PassContext x)
        {
            RenderTexture source = x.Color;
            V2 size = new(source.Width, source.Height), half = new(source.Width >> (Blur.DownSampleFactor & 31), source.Height >> (Blur.DownSampleFactor & 31));
            RenderTexture sharp = x.Temp(Sharp, size, source.Format), small = x.Temp(Small, half, source.Format), blurred = x.Temp(Blurred, half, source.Format);
            x.Global(Params, new V4(Blur.ScreenCenter, Blur.BlurFactor, Blur.SampleStrength));
            x.Global(SampleDist, new V4(Blur.SampleDist, 0, 0, 0));
            x.Blit(source, sharp);
            x.Blit(sharp, small);
            x.Global(SourceTex, small);
            x.Blit(small, blurred, material, 0);
            x.Global(BlurTex, blurred);
            x.Blit(sharp, source, material, 1);
        }
    }
}
