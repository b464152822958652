namespace LastCamp.Game.Controls;

/// <summary>Orders cameras by when they are drawn.</summary>
public sealed class CameraDepthComparer(bool descendingOrder) : IComparer<Camera>
{
    public static readonly CameraDepthComparer AcsendingComparer = new(false), DesendingComparer = new(true);

    public int Compare(Camera? x, Camera? y)
    {
        int order = (x?.Depth ?? 0).CompareTo(y?.Depth ?? 0);
        return descendingOrder ? -order : order;
    }
}
