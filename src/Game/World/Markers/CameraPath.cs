namespace LastCamp.Game.World;

/// <summary>A way for the camera before the fight. Where paths lead to each other, the one that none leads to is flown.</summary>
public sealed class CameraPath : Component
{
    public CameraPath? nextPath;

    /// <summary>What moves the camera; without one, the mover on the same node.</summary>
    public PathMover? animator;

    public PathMover? Animator => animator ? animator : Get<PathMover>();
}
