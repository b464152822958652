namespace LastCamp.Game.Render;

/// <summary>Lays each running scan over the picture, one after the other.</summary>
public sealed class ScanEffectFeature : Feature
{
    /// <summary>Where the shapes of surfaces come from. Cameras keep no picture of them, so for the second they are worked out from the depth as well as can be.</summary>
    public enum DepthSource
    {
        Depth,
        DepthNormals,
    }

    /// <summary>How many neighbours of a point tell how its surface lies: two, four or eight. With two, edges are frayed.</summary>
    public enum NormalQuality
    {
        Low,
        Medium,
        High,
    }

    public sealed class ScanEffectSettings
    {
        public DepthSource Source = DepthSource.Depth;
        public NormalQuality NormalSamples = NormalQuality.Low;

        internal NormalQuality Normals => Source == DepthSource.DepthNormals ? NormalQuality.High : NormalSamples;
    }

    readonly ScanEffectPass pass;

    public ScanEffectFeature() => pass = new ScanEffectPass(settings);

    public ScanEffectSettings settings { get; } = new();

    public override void AddPasses(PassQueue queue, Camera camera)
    {
        if (ScanEffectObj.list.Count > 0 || queue.WarmsUp)
            queue.Add(PassQueue.AfterTransparent, pass);
    }

    sealed class ScanEffectPass(ScanEffectSettings settings) : Pass
    {
        const string Special = "SPECIAL";

        static readonly int Pos = Shader.Id("_pos"), Dir = Shader.Id("_dir"), Radius = Shader.Id("_radius"), Angle = Shader.Id("_angle"), Width = Shader.Id("_width"),
            Power = Shader.Id("_power"), Lines = Shader.Id("_scanMaskIntensity"), Strength = Shader.Id("_colorIntensity"), MainColor = Shader.Id("_mainColor"), Mode = Shader.Id("_blendMode");

        static readonly int Debug = Shader.Id("_debugMode"), Normals = Shader.Id("_normalSamples"), FlatMask = Shader.Id("_flatColorMask"), Masks = Shader.Id("_masks"),
            Overlay = Shader.Id("_textureOverlayMask"), OverlayPlace = Shader.Id("_textureOverlayPlace"), MiddleColor = Shader.Id("_middleColor"),
            TrailColor = Shader.Id("_trailColor"), Gradient = Shader.Id("_gradient"), BarColor = Shader.Id("_horizontalBarColor"), Bar = Shader.Id("_horizontalBar");

        readonly List<Material> materials = [];

        public override void Run(PassContext x)
        {
            IReadOnlyList<ScanEffectObj> scans = ScanEffectObj.list;
            for (int i = 0; i < scans.Count; i++)
            {
                ApplyParameters(MaterialFor(i), scans[i]);
                x.Cover(materials[i]);
            }
            if (scans.Count == 0)
                x.Cover(MaterialFor(0));
        }

        Material MaterialFor(int place)
        {
            if (place == materials.Count)
                materials.Add(new Material(Shader.Find("Hidden/Project/PostProcess/ScanEffect")));
            return materials[place];
        }

        void ApplyParameters(Material m, ScanEffectObj scan)
        {
            m.Set(Pos, new V4(scan.ScanPos, 0));
            m.Set(Dir, new V4(scan.ScanDir, 0));
            m.Set(Radius, scan.Radius);
            m.Set(Angle, scan.angle);
            m.Set(Width, scan.width);
            m.Set(Power, scan.power);
            m.Set(Lines, scan.scanMaskIntensity);
            m.Set(Strength, scan.Intensity);
            m.Set(MainColor, scan.mainColor);
            m.Set(Mode, (float)scan.blendMode);
            bool isSpecial = scan.IsSpecial || settings.Normals != NormalQuality.Low;
            m.Keyword(Special, isSpecial);
            if (isSpecial)
                ApplySpecial(m, scan);
        }

        void ApplySpecial(Material m, ScanEffectObj scan)
        {
            m.Set(Debug, (float)scan.debugMode);
            m.Set(Normals, (float)settings.Normals);
            m.Set(FlatMask, new V4(scan.flatColorMaskPower, scan.useFlatColorMask ? scan.flatColorMaskIntensity : 0, 0, 0));
            m.Set(Masks, new V4(One(scan.useFresnelMask), scan.fresnelMaskPower, One(scan.useSobelMask), One(scan.useTextureOverlayMask && scan.textureOverlayMask)));
            m.Set(Overlay, scan.textureOverlayMask);
            m.Set(OverlayPlace, new V4(scan.textureOverlayMaskScale, scan.textureOverlayMaskLod, 0, 0));
            m.Set(MiddleColor, scan.middleColor);
            m.Set(TrailColor, scan.trailColor);
            m.Set(Gradient, new V4(One(scan.useGradientColor), scan.gradientFalloff, 0, 0));
            m.Set(BarColor, scan.horizontalBarColor);
            m.Set(Bar, new V4(One(scan.useHorizontalBar), scan.horizontalBarScale, scan.horizontalBarSize, 0));
        }

        static float One(bool on) => on ? 1 : 0;
    }
}
