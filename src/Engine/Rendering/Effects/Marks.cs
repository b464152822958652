namespace LastCamp.Engine;

/// <summary>The marks that decals have left. When there are too many, the oldest gives way.</summary>
sealed class Marks
{
    const int Most = 192;
    const float FadeSeconds = 3, GoldenAngle = 2.4f;

    struct Mark
    {
        internal Node? Surface;
        internal V3 At, Normal;
        internal float Size;
        internal Color Color;
        internal double Ends;
    }

    readonly Mark[] all = new Mark[Most];
    int next;

    internal void Add(Decal decal, in Hit hit)
    {
        Node surface = hit.Collider.Node;
        all[next] = new Mark
        {
            Surface = surface,
            At = surface.ToLocal(hit.Point),
            Normal = surface.DirToLocal(hit.Normal),
            Size = decal.Size,
            Color = decal.Color,
            Ends = Time.Seconds + decal.Seconds,
        };
        next = (next + 1) % Most;
    }

    internal void Show(SpriteList into, in Frustum frustum)
    {
        for (int i = 0; i < Most; i++)
        {
            ref Mark mark = ref all[i];
            float left = (float)(mark.Ends - Time.Seconds);
            if (left <= 0 || mark.Surface == null)
            {
                mark.Surface = null;
                continue;
            }
            V3 at = mark.Surface.ToWorld(mark.At);
            if (!frustum.Sees(new Box(at, new V3(mark.Size))))
                continue;
            into.Add(new SpriteList.Sprite
            {
                At = at,
                Size = mark.Size,
                Lies = SpriteList.Lying.Flat,
                Way = mark.Surface.DirToWorld(mark.Normal),
                Floor = SpriteList.NoFloor,
                Color = mark.Color with { A = mark.Color.A * MathF.Min(1, left / FadeSeconds) },
                Shape = SpriteList.Mark,
                Turn = i * GoldenAngle,
            });
        }
    }
}
