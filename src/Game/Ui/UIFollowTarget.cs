namespace LastCamp.Game.Ui;

/// <summary>Keeps a marker on the screen where something of the world is seen.</summary>
[AutoRegistLua]
public sealed class UIFollowTarget : Component
{
    CanvasGroup canvasGroup = null!;

    public Node? target;

    /// <summary>Followed while there is no target.</summary>
    public V3 targetPosition;

    public Camera? overrideTargetCamera, overrideUICamera;

    /// <summary>Shows the whole picture of the target's camera.</summary>
    public UIRect? targetCameraRect;

    public V3 worldOffset;
    public V2 localOffset;

    public static UIFollowTarget Get(Node node) => node.Get<UIFollowTarget>() ?? node.Add<UIFollowTarget>();

    protected override void OnCreate() => canvasGroup = Node.Get<CanvasGroup>() ?? Node.Add<CanvasGroup>();

    protected override void LateTick()
    {
        Camera? camera = overrideTargetCamera ? overrideTargetCamera : CameraManager.Instance?.cam;
        if (!camera || Node.Parent is not { } parent)
            return;
        V3 seen = camera.ToScreen((target ? target.Position : targetPosition) + worldOffset);
        canvasGroup.Alpha = seen.Z > 0 ? 1 : 0;
        if (seen.Z <= 0)
            return;
        V3 at;
        if (targetCameraRect)
        {
            V2 size = targetCameraRect.Extent, picture = Engine.App.ScreenSize;
            at = parent.ToLocal(targetCameraRect.Node.ToWorld(new V3((seen.X / picture.X - 0.5f) * size.X, (seen.Y / picture.Y - 0.5f) * size.Y, 0)));
        }
        else
        {
            at = UIUtils.ScreenPointToLocalPoint(Node, new V2(seen.X, seen.Y), overrideUICamera);
        }
        Node.LocalPosition = new V3(at.X + localOffset.X, at.Y + localOffset.Y, 0);
    }
}
