namespace LastCamp.Engine;

/// <summary>All flat small things that a camera sees, drawn with one order from the farthest to the nearest.</summary>
sealed class SpriteList
{
    /// <summary>Shapes beyond those of particles.</summary>
    internal const int Line = 14, Mark = 15;

    internal const float NoFloor = -1e4f;

    const int Shapes = 16, Room = 4096;

    internal enum Lying
    {
        Facing,
        Streak,
        Flat,
        Line,
    }

    internal struct Sprite
    {
        /// <summary>A streak trails behind by its way; what is flat lies across it.</summary>
        internal V3 At, Way;
        internal float Size, Floor, Turn, Age, Glow;
        internal Color Color;
        internal Lying Lies;
        internal int Shape;
    }

    ModelInstance[] sprites = new ModelInstance[Room], sorted = new ModelInstance[Room];
    float[] distances = new float[Room];
    int[] order = new int[Room];
    GpuShape? shape;
    int count;

    /// <summary>From where the picture is seen.</summary>
    internal V3 Eye { get; private set; }

    internal void Begin(V3 seenFrom) => (Eye, count) = (seenFrom, 0);

    internal void Add(in Sprite s)
    {
        if (s.Size > 0 && s.Color.A > 0)
            Put(new ModelInstance { X = new V4(s.At, s.Size), Y = new V4(s.Way, s.Floor), Z = s.Color.Vector, Extra = new V4(Kind(s.Lies, s.Shape), s.Turn, s.Age, s.Glow) }, s.At);
    }

    /// <summary>Of two lines on one way, the wider counts as farther and becomes the rim of the other.</summary>
    internal void AddLine(V3 from, V3 to, float width, float endWidth, Color color, float glow) =>
        Put(new ModelInstance { X = new V4(from, width), Y = new V4(to, endWidth), Z = color.Vector, Extra = new V4(Kind(Lying.Line, Line), 0, 0, glow) }, (from + to) / 2, width);

    /// <summary>How far a flat sprite must be turned for its top to point somewhere.</summary>
    internal static float TurnOf(V3 across, V3 top)
    {
        V3 side = SimMath.Normalize(SimMath.Cross(MathF.Abs(across.Y) > 0.9f ? V3.UnitX : V3.UnitY, across));
        return MathF.Atan2(-SimMath.Dot(top, side), SimMath.Dot(top, SimMath.Cross(across, side)));
    }

    static int Kind(Lying lies, int shape) => (int)lies * Shapes + shape;

    void Put(in ModelInstance sprite, V3 at, float farther = 0)
    {
        if (count == sprites.Length)
        {
            Array.Resize(ref sprites, count * 2);
            Array.Resize(ref sorted, count * 2);
            Array.Resize(ref distances, count * 2);
            Array.Resize(ref order, count * 2);
        }
        distances[count] = -V3.DistanceSquared(at, Eye) - farther;
        order[count] = count;
        sprites[count++] = sprite;
    }

    internal void Draw(Painter painter)
    {
        if (count == 0)
            return;
        Array.Sort(distances, order, 0, count);
        for (int i = 0; i < count; i++)
            sorted[i] = sprites[order[i]];
        painter.Copies(sorted.AsSpan(0, count));
        Shader shader = Shader.Find("Hidden/Sprites")!;
        if (painter.Program(shader) is not { } program)
            return;
        shape ??= painter.Gpu.Shape("sprites", CornerForm.Numbers, null, null, painter.Instances);
        painter.Apply(program, null);
        painter.Draw(new DrawCall { Program = program, Shape = shape, Count = 6, Instances = count, State = shader.State });
    }
}
