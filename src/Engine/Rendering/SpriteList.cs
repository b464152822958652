namespace LastCamp.Engine;

/// <summary>All flat small things that a camera sees, drawn with one order from the farthest to the nearest.</summary>
sealed class SpriteList
{
    internal const int Line = 5, Mark = 6;

    ModelInstance[] sprites = new ModelInstance[512], sorted = new ModelInstance[512];
    float[] distances = new float[512];
    int[] order = new int[512];
    GpuShape? shape;
    V3 eye;
    int count;

    internal void Begin(V3 seenFrom) => (eye, count) = (seenFrom, 0);

    internal void Add(V3 at, float size, V3 way, Color color, int kind, float turn, float age, float glow)
    {
        if (size <= 0 || color.A <= 0)
            return;
        Put(new ModelInstance { X = new V4(at, size), Y = new V4(way, 0), Z = color.Vector, Extra = new V4(kind, turn, age, glow) }, at);
    }

    internal void AddLine(V3 from, V3 to, float width, float endWidth, Color color, float glow) =>
        Put(new ModelInstance { X = new V4(from, width), Y = new V4(to, endWidth), Z = color.Vector, Extra = new V4(Line, 0, 0, glow) }, (from + to) / 2);

    void Put(in ModelInstance sprite, V3 at)
    {
        if (count == sprites.Length)
        {
            Array.Resize(ref sprites, count * 2);
            Array.Resize(ref sorted, count * 2);
            Array.Resize(ref distances, count * 2);
            Array.Resize(ref order, count * 2);
        }
        distances[count] = -V3.DistanceSquared(at, eye);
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
