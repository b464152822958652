namespace LastCamp.Engine;

/// <summary>A place and a turn, relative to something else.</summary>
public readonly record struct Spot(V3 At, Q Turn)
{
    public static Spot Origin => new(default, Q.Identity);

    public Spot(float x, float y, float z) : this(new V3(x, y, z), Q.Identity) { }

    public V3 Point(V3 p) => At + SimMath.Rotate(Turn, p);
    public V3 Direction(V3 d) => SimMath.Rotate(Turn, d);

    /// <summary>The same spot, seen from where <paramref name="parent"/> is seen.</summary>
    public Spot In(in Spot parent) => new(parent.Point(At), parent.Turn * Turn);

    /// <summary>The same spot, seen from <paramref name="parent"/>.</summary>
    public Spot From(in Spot parent) => new(parent.Local(At), parent.Turn.Inverse * Turn);

    public V3 Local(V3 p) => SimMath.Rotate(Turn.Inverse, p - At);

    public static Spot Mix(in Spot a, in Spot b, float t) =>
        t <= 0 ? a : t >= 1 ? b : new Spot(a.At + (b.At - a.At) * t, SimMath.Slerp(a.Turn, b.Turn, t));
}
