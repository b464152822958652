namespace LastCamp.Game.Render;

/// <summary>A wave of light that runs from its place over all that is solid, for as long as its node is active.</summary>
public sealed class ScanEffectObj : Component
{
    public enum BlendMode
    {
        Ovelay = 1,
        Aditive,
        BlackOverlay,
    }

    /// <summary>Shows what a look is made of, for whoever sets one up.</summary>
    public enum DebugMode
    {
        None,

        /// <summary>Where the wave is.</summary>
        ScanMask,

        /// <summary>How much of it covers the picture.</summary>
        ColorMask,

        /// <summary>Its colour, everywhere.</summary>
        Color,

        /// <summary>Its colour as far as it covers, on black.</summary>
        FinalColor,
    }

    public float startRadius, endRadius = 10, scanDuration;

    /// <summary>Seconds in which it fades after its way; below 0 it stays.</summary>
    public float disappearDuration = -1;

    /// <summary>Degrees round the forward direction.</summary>
    public float angle = 360;

    public BlendMode blendMode = BlendMode.Ovelay;
    public float width = 30, power = 1, colorIntensity = 1;
    public Color mainColor = new(1, 1, 1, 1);

    /// <summary>How strongly edges and height lines shine.</summary>
    public float scanMaskIntensity = 1;

    public DebugMode debugMode;

    /// <summary>The wave covers all ground alike: above 1 the power keeps that to its front, the intensity makes it denser.</summary>
    public bool useFlatColorMask = true;
    public float flatColorMaskPower = 1, flatColorMaskIntensity = 1;

    /// <summary>It covers what turns away from the eye; the higher the power, the thinner these rims are.</summary>
    public bool useFresnelMask;
    public float fresnelMaskPower = 3;

    /// <summary>It covers all creases, also those between two things at one distance.</summary>
    public bool useSobelMask;

    /// <summary>It covers what is bright in a picture, laid over the world so many times a metre; below 0 its smaller copies are chosen by distance.</summary>
    public bool useTextureOverlayMask;
    public Texture? textureOverlayMask;
    public float textureOverlayMaskScale = 0.1f, textureOverlayMaskLod = -1;

    /// <summary>Its colour changes behind the front, over the middle one to that of its end. Above 1 the first stays longer.</summary>
    public bool useGradientColor;
    public Color middleColor = new(1, 1, 1, 1), trailColor = new(1, 1, 1, 1);
    public float gradientFalloff = 1;

    /// <summary>Level bars run across it: so many in the height of the picture, thinner the higher their size is.</summary>
    public bool useHorizontalBar;
    public Color horizontalBarColor = new(1, 1, 1, 1);
    public float horizontalBarScale = 100, horizontalBarSize = 2;

    float intensityScale, duration;

    public static IReadOnlyList<ScanEffectObj> list => Peer.Current.Get<ScanList>().All;

    public V3 ScanPos => Node.Position;
    public V3 ScanDir => Node.Forward;
    public float Radius => startRadius + (endRadius - startRadius) * Share(duration, scanDuration);
    public float Intensity => colorIntensity * intensityScale;

    /// <summary>It wants more than the usual look, which a shader of its own draws.</summary>
    internal bool IsSpecial =>
        debugMode != DebugMode.None || !useFlatColorMask || flatColorMaskPower != 1 || flatColorMaskIntensity != 1 || useFresnelMask || useSobelMask || useTextureOverlayMask
        || useGradientColor || useHorizontalBar;

    protected override void OnActivate()
    {
        (intensityScale, duration) = (1, 0);
        Peer.Current.Get<ScanList>().All.Add(this);
    }

    protected override void OnDeactivate() => Peer.Current.Get<ScanList>().All.Remove(this);

    protected override void Tick()
    {
        duration += Time.Delta;
        if (disappearDuration >= 0 && duration >= scanDuration)
            intensityScale = 1 - Share(duration - scanDuration, disappearDuration);
    }

    static float Share(float passed, float whole) => whole > 0 ? Math.Clamp(passed / whole, 0, 1) : 1;

    sealed class ScanList
    {
        internal List<ScanEffectObj> All { get; } = [];
    }
}
