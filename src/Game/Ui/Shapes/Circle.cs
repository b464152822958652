namespace LastCamp.Game.Ui;

/// <summary>Draws any number of filled discs.</summary>
[AutoRegistLua]
public sealed class Circle : ShapeList<CircleValue>
{
    public List<CircleValue> circles = [];

    private protected override List<CircleValue> Values => circles;

    public void Add(V2 offset, float radius, int segment) => Add(new CircleValue { offset = offset, radius = radius, segment = segment });

    /// <summary>Replaces a disc; nothing is drawn anew when it is the same.</summary>
    public void Set(int index, V2 offset, float radius, int segment)
    {
        if ((uint)index >= (uint)circles.Count)
            return;
        CircleValue now = circles[index];
        if (now.radius != radius || now.segment != segment || !AreNear(now.offset, offset))
            this[index] = new CircleValue { offset = offset, radius = radius, segment = segment };
    }

    public override void Build(MeshSink sink)
    {
        Span<V2> corners = stackalloc V2[3];
        foreach (CircleValue circle in circles)
        {
            if (circle.segment < 1)
                continue;
            float step = MathF.Tau / circle.segment;
            // One slice more than asked for: the last covers the first.
            for (int i = 0; i <= circle.segment; i++)
            {
                corners[0] = circle.offset;
                corners[1] = circle.offset + new V2(SimMath.Cos(step * i), SimMath.Sin(step * i)) * circle.radius;
                corners[2] = circle.offset + new V2(SimMath.Cos(step * (i + 1)), SimMath.Sin(step * (i + 1))) * circle.radius;
                sink.Shape(corners, [0, 2, 1], Tint);
            }
        }
    }
}
