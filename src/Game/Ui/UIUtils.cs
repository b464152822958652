namespace LastCamp.Game.Ui;

/// <summary>Finds places of the screen on the interface.</summary>
[AutoRegistLua]
public static class UIUtils
{
    /// <summary>The point of the parent's rectangle that lies under a screen point.</summary>
    public static V3 ScreenPointToLocalPoint(Node trans, V2 screenPoint) => ScreenPointToLocalPoint(trans, screenPoint, CameraManager.Instance?.uiCam);

    public static V3 ScreenPointToLocalPoint(Node trans, V2 screenPoint, Camera? camera)
    {
        if (trans.Parent is not { } parent || parent.Get<UIRect>() is not { } rect || !rect.ToPlane(screenPoint, SeenThrough(parent, camera), out V3 world))
            return default;
        V3 at = parent.ToLocal(world);
        return new V3(at.X, at.Y, 0);
    }

    /// <summary>Canvases on the screen are measured in its pixels, whatever camera is named.</summary>
    static Camera? SeenThrough(Node node, Camera? camera) => node.GetInParents<Canvas>() is { Mode: CanvasMode.World } canvas ? camera ? camera : canvas.Camera : null;
}
