namespace LastCamp.Engine;

/// <summary>Shows what hangs below only inside its rectangle.</summary>
public sealed class RectMask : UIComponent
{
    internal Rect Narrow(Rect clip)
    {
        Rect own = Rect.Bounds;
        (float left, float right, float low, float high) = (own.XMin, own.XMax, own.YMin, own.YMax);
        if (clip.Width > 0)
        {
            left = MathF.Max(left, clip.X);
            low = MathF.Max(low, clip.Y);
            right = MathF.Min(right, clip.X + clip.Width);
            high = MathF.Min(high, clip.Y + clip.Height);
        }
        // A mask that leaves nothing still has a size, since none means no clipping.
        return new Rect(left, low, MathF.Max(right - left, 0.001f), MathF.Max(high - low, 0.001f));
    }
}
