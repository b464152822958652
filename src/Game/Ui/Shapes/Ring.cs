namespace LastCamp.Game.Ui;

/// <summary>Draws any number of flat rings, such as zones on a map.</summary>
[AutoRegistLua]
public sealed class Ring : ShapeList<RingValue>
{
    public List<RingValue> rings = [];

    private protected override List<RingValue> Values => rings;

    public void Add(V2 center, float innerRadius, float thinckness, int segment) => Add(Make(center, innerRadius, thinckness, segment));

    /// <summary>Replaces a ring; nothing is drawn anew when it is the same.</summary>
    public void Set(int index, V2 center, float innerRadius, float thinckness, int segment)
    {
        if ((uint)index >= (uint)rings.Count)
            return;
        RingValue now = rings[index];
        if (now.innerRadius != innerRadius || now.thinckness != thinckness || now.segment != segment || !AreNear(now.center, center))
            this[index] = Make(center, innerRadius, thinckness, segment);
    }

    public override void Build(MeshSink sink)
    {
        Span<V2> corners = stackalloc V2[4];
        foreach (RingValue ring in rings)
        {
            if (ring.segment < 1)
                continue;
            float outer = ring.innerRadius + ring.thinckness, step = MathF.Tau / ring.segment;
            V2 before = new(1, 0);
            for (int i = 1; i <= ring.segment; i++)
            {
                V2 now = new(SimMath.Cos(step * i), SimMath.Sin(step * i));
                corners[0] = ring.center + before * ring.innerRadius;
                corners[1] = ring.center + before * outer;
                corners[2] = ring.center + now * ring.innerRadius;
                corners[3] = ring.center + now * outer;
                sink.Shape(corners, [0, 1, 2, 1, 3, 2], Tint);
                before = now;
            }
        }
    }

    static RingValue Make(V2 center, float innerRadius, float thinckness, int segment) =>
        new() { center = center, innerRadius = innerRadius, thinckness = thinckness, segment = segment };
}
