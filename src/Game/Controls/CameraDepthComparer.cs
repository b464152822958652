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

/// <summary>Says which layers' things get pointer events through a camera.</summary>
public sealed class CameraProperties : Component
{
    public int eventMask = -1;

    protected override void OnCreate() => Apply();
    public override void OnSettingsChanged() => Apply();

    void Apply()
    {
        if (Node.Get<Camera>() is { } camera)
            camera.EventMask = eventMask;
    }
}
