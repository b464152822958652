namespace LastCamp.Engine;

public enum LightKind
{
    /// <summary>Parallel light along the node's forward axis; the newest one lights the world and throws the shadows.</summary>
    Sun,

    /// <summary>A lamp, a fire, a muzzle flash. It throws no shadows, and only those that matter most are drawn.</summary>
    Point,
}

/// <summary>Lights what is around it.</summary>
public sealed class Light : Component
{
    internal const float EveningStrength = 3.7f;

    public LightKind Kind;
    public Color Color = Evening;

    /// <summary>A point light is this bright close by; the evening sun has 3.7.</summary>
    public float Strength = EveningStrength;

    /// <summary>Where a point light ends.</summary>
    public float Range = 8;

    /// <summary>How much it wavers, from 0 for a bulb to 1; a camp fire has about 0.3.</summary>
    public float Flicker;

    /// <summary>The one that lights the world; none before a map is there.</summary>
    public static Light? Sun => Peer.Current.Get<LightList>().Sun;

    internal static Color Evening => new(1, 0.74f, 0.47f);

    /// <summary>Its strength in this frame.</summary>
    internal float Shine => Flicker > 0 ? Strength * (1 + Flicker * Waver(11, Node.Position.X) * Waver(4.3, Node.Position.Z)) : Strength;

    static float Waver(double speed, float start) => (float)Math.Sin(Time.Seconds * speed + start);

    protected override void OnActivate() => Peer.Current.Get<LightList>().All.Add(this);
    protected override void OnDeactivate() => Peer.Current.Get<LightList>().All.Remove(this);
}

/// <summary>The lights that are on, oldest first.</summary>
sealed class LightList
{
    internal List<Light> All { get; } = new(256);

    internal Light? Sun => All.FindLast(static light => light.Kind == LightKind.Sun);
}
