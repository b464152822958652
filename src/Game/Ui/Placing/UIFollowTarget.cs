namespace LastCamp.Game.Ui;

/// <summary>Keeps a marker on the screen where something of the world is seen.</summary>
[AutoRegistLua]
public sealed class UIFollowTarget : UIComponent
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

    protected override void OnCreate()
    {
        canvasGroup = Node.Get<CanvasGroup>() ?? Node.Add<CanvasGroup>();
        // Only the first frame tells where it belongs.
        canvasGroup.Alpha = 0;
    }

    protected override void LateTick()
    {
        Camera? camera = overrideTargetCamera ? overrideTargetCamera : CameraManager.Instance?.cam;
        if (!camera || Node.Parent is not { } parent)
            return;
        V3 point = (target ? target.Position : targetPosition) + worldOffset, seen = camera.ToScreen(point);
        canvasGroup.Alpha = seen.Z > 0 ? 1 : 0;
        if (seen.Z <= 0)
            return;
        V3 at;
        if (targetCameraRect)
        {
            V3 share = camera.ToViewport(point);
            at = parent.ToLocal(targetCameraRect.Node.ToWorld(new V3(targetCameraRect.Corner + new V2(share.X, share.Y) * targetCameraRect.Extent, 0)));
        }
        else
        {
            at = UIUtils.ScreenPointToLocalPoint(Node, new V2(seen.X, seen.Y), overrideUICamera);
        }
        Rect.Place = new V2(at.X, at.Y) + localOffset;
    }
}
