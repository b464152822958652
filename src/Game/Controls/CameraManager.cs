namespace LastCamp.Game.Controls;

/// <summary>Knows whom the player watches, and owns the one main camera.</summary>
public sealed class CameraManager : ComponentSingleton<CameraManager>, IWorldObject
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

    // Shakes take the manager for the main camera.
    Node IWorldObject.gameObj => mainCameraTrans ?? Node;
    Node IWorldObject.trans => mainCameraTrans ?? Node;
    bool IWorldObject.isDead => false;
    bool IWorldObject.isRecycleState => false;

    /// <summary>Brings the camera back to the middle of its rig.</summary>
    public void resetPos()
    {
        if (mainCameraTrans is { Parent: not null } node)
            node.LocalPosition = default;
    }

    /// <summary>Takes the camera off any rig.</summary>
    public void ResetMainCamera()
    {
        if (mainCameraTrans is { } node)
            node.SetParent(null);
    }

    /// <summary>Makes the camera follow a player, or nobody.</summary>
    public void FocusPlayer(Player? player)
    {
        target = player;
        if (player is null)
            return;
        targetPvpId = player.charData.PvpId;
        targetCamp = player.charData.camp;
    }

    public bool isTargetPlayerTeam(int campId) => targetCamp == 0 || targetCamp == campId;
}
