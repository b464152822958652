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
    public Color Color = Color.White;
    public float Strength = 1;

    /// <summary>How far a lamp reaches.</summary>
    public float Range = 8;
}
