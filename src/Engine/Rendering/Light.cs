namespace LastCamp.Engine;

public enum LightKind
{
    /// <summary>Parallel light along the node's forward axis; the first one lights the world and throws the shadows.</summary>
    Sun,

    /// <summary>A lamp, a fire, a muzzle flash.</summary>
    Point,
}

/// <summary>Lights what is around it.</summary>
public sealed class Light : Component
{
    public LightKind Kind;

    /// <summary>The usual colour is that of the evening sun.</summary>
    public Color Color = new(1, 0.74f, 0.47f);

    public float Strength = 3.7f;

    /// <summary>How far a lamp reaches.</summary>
    public float Range = 8;

    protected override void OnActivate() => Peer.Current.Get<LightList>().All.Add(this);
    protected override void OnDeactivate() => Peer.Current.Get<LightList>().All.Remove(this);
}

/// <summary>The lights that are on, oldest first.</summary>
sealed class LightList
{
    internal List<Light> All { get; } = [];

    internal Light? Sun
    {
        get
        {
            foreach (Light l in All)
            {
                if (l.Kind == LightKind.Sun)
                    return l;
            }
            return null;
        }
    }
}
