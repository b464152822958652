namespace LastCamp.Game.World;

/// <summary>A way for the camera before the fight; a long one may consist of several.</summary>
public sealed class CameraPath : Component
{
    public CameraPath? nextPath;

    /// <summary>What moves the camera; without one, the mover on the same node.</summary>
    public PathMover? animator;

    public PathMover? Animator => animator ? animator : Get<PathMover>();
}
