namespace LastCamp.Game.Controls;

/// <summary>Knows whom the player watches, and owns the one main camera.</summary>
public sealed class CameraManager : ComponentSingleton<CameraManager>
{
    /// <summary>The character the camera follows.</summary>
    public Character? target;

    /// <summary>Its camp; 0 for none.</summary>
    public int targetCamp;

    public int targetPvpId;

    /// <summary>The enemy under the crosshair.</summary>
    public Character? lastHitter;

    public MotionData MotionData { get; set; } = new();

    /// <summary>The main battle camera; none on a headless program.</summary>
    public Camera? cam;

    public Node? mainCameraTrans => cam ? cam.Node : null;

    /// <summary>The place on the interface that covers a point of the world.</summary>
    public V3 GetUIpos(V3 pos) => cam ? cam.ToScreen(pos) : default;

    public bool isTargetPlayerTeam(int campId) => targetCamp == 0 || targetCamp == campId;
}
