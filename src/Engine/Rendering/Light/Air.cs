namespace LastCamp.Engine;

/// <summary>Haze of one colour, which is also all that is seen behind everything. It begins at a distance and covers most from another one on.</summary>
public readonly record struct Air(Color Color, float Start, float End, float Most)
{
    /// <summary>Metres; nothing grows from clear to thick within less.</summary>
    const float Thinnest = 0.01f;

    internal void Describe(ref FrameBlock frame)
    {
        frame.OwnAir = Color.Vector with { W = 1 };
        frame.OwnReach = new V4(Start, 1 / MathF.Max(End - Start, Thinnest), Most, 0);
    }
}
