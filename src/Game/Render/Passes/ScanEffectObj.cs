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

    float intensityScale, duration;

    public static IReadOnlyList<ScanEffectObj> list => Peer.Current.Get<ScanList>().All;

    public V3 ScanPos => Node.Position;
    public V3 ScanDir => Node.Forward;
    public float Radius => startRadius + (endRadius - startRadius) * Share(duration, scanDuration);
    public float Intensity => colorIntensity * intensityScale;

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
