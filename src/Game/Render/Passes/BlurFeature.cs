namespace LastCamp.Game.Render;

/// <summary>Keeps a blurred copy of the picture for widgets that want a soft background, while there is one.</summary>
public sealed class BlurFeature : Feature
{
    public sealed class BlurSettings
    {
        public int renderPassEvent = PassQueue.AfterTransparent;
        public int blurPasses = 2;

        /// <summary>The copy is smaller by this factor.</summary>
        public int downSample = 1;

        /// <summary>Blurs the picture itself instead of publishing a copy.</summary>
        public bool copyToFramebuffer;

        public string targetName = "_BlurTexture";
        public bool alwaysActive = true;
    }

    static readonly int FirstTarget = Shader.Id("tmpBlurRT1"), Offset = Shader.Id("_Offset");

    readonly BlurPass pass;

    public BlurFeature(BlurSettings settings)
    {
        this.settings = settings;
        pass = new BlurPass(settings);
    }

    public BlurSettings settings { get; }

    /// <summary>How many widgets ask for a blurred background.</summary>
    public static int RegisterBlurCount
    {
        get => Peer.Current.Get<BlurRequests>().Count;
        set => Peer.Current.Get<BlurRequests>().Count = value;
    }

    public override void AddPasses(PassQueue queue, Camera camera)
    {
        if (settings.alwaysActive || RegisterBlurCount > 0 || (queue.WarmsUp && !settings.copyToFramebuffer))
            queue.Add(settings.renderPassEvent, pass);
    }

    sealed class BlurRequests
    {
        internal int Count;
    }

    sealed class BlurPass(BlurSettings settings) : Pass
    {
        readonly Material material = new(Shader.Find("Hidden/RenderFeature/IteratedBlur"));
        readonly int target = Shader.Id(settings.targetName);
        RenderTexture? result;

        public override void Run(PassContext x)
        {
            int width = Math.Max(1, x.Color.Width / settings.downSample), height = Math.Max(1, x.Color.Height / settings.downSample);
            if (result is null || result.Width != width || result.Height != height)
            {
                result?.DestroyNow();
                result = new RenderTexture(width, height, x.Color.Format) { Name = "tmpBlurRT2" };
            }
            x.Global(target, result);
            RenderTexture a = x.Temp(FirstTarget, new V2(width, height), x.Color.Format), b = result;
            Blur(x, x.Color, a, 1.5f);
            for (int i = 1; i <= settings.blurPasses - 2; i++)
            {
                Blur(x, a, b, i + 0.5f);
                (a, b) = (b, a);
            }
            float last = settings.blurPasses - 0.5f;
            if (settings.copyToFramebuffer)
            {
                Blur(x, a, x.Color, last);
                return;
            }
            Blur(x, a, b, last);
            if (!ReferenceEquals(b, result))
                x.Blit(b, result);
        }

        void Blur(PassContext x, RenderTexture from, RenderTexture to, float offset)
        {
            x.Global(Offset, new V4(offset, 0, 0, 0));
            x.Blit(from, to, material);
        }
    }
}
