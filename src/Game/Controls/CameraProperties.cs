namespace LastCamp.Game.Controls;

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
