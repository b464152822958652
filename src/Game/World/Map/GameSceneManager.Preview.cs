namespace LastCamp.Game.World;

public sealed partial class GameSceneManager
{
    /// <summary>Poses in which the camps are shown before the fight.</summary>
    public readonly List<M4> PreviewRedPoints = [], PreviewBluePoints = [], PreviewFreePoints = [];

    PathMover? previewCameraRedAnimator, previewCameraBlueAnimator, previewCameraFreeAnimator;

    public List<M4> PreviewPoints(BornType side) => side switch
    {
        BornType.Red => PreviewRedPoints,
        BornType.Blue => PreviewBluePoints,
        _ => PreviewFreePoints,
    };

    public void ClearPreviewPoints()
    {
        PreviewRedPoints.Clear();
        PreviewBluePoints.Clear();
        PreviewFreePoints.Clear();
    }

    public void SetPreviewCameraRedAnimator(PathMover? mover) => previewCameraRedAnimator = mover;
    public void SetPreviewCameraBlueAnimator(PathMover? mover) => previewCameraBlueAnimator = mover;
    public void SetPreviewCameraFreeAnimator(PathMover? mover) => previewCameraFreeAnimator = mover;
    public PathMover? GetPreviewCameraRedAnimator() => previewCameraRedAnimator;
    public PathMover? GetPreviewCameraBlueAnimator() => previewCameraBlueAnimator;
    public PathMover? GetPreviewCameraFreeAnimator() => previewCameraFreeAnimator;

    public void ClearPreviewCameraAnimator() =>
        previewCameraRedAnimator = previewCameraBlueAnimator = previewCameraFreeAnimator = null;
}
