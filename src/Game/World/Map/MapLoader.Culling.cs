/*
 * Hands the static nodes of a scene to the camera culling and takes the same nodes out again. What
 * AddSceneCulling collects is kept in a list under the scene's path, and RemoveSceneCulling works
 * from that list alone, so both calls need the same path string. Without a culling instance the
 * nodes are only recorded.
 */
namespace LastCamp.Game.World;

public sealed partial class MapLoader
{
    readonly Dictionary<string, List<Node>> _existRendererObjects = [];

    /// <summary>Lets the camera's culling take care of a scene's still things. Maps don't need it: what hides behind others is left out anyway.</summary>
    public void AddSceneCulling(string path, Scene scene)
    {
        if (!_existRendererObjects.TryGetValue(path, out List<Node>? still))
            _existRendererObjects[path] = still = [];
        var next = new Queue<Node>(scene.Roots);
        while (next.TryDequeue(out Node? node))
        {
            bool isGroup = node.Get<LodGroup>() is not null;
            if (node.Static && (isGroup || node.Get<MeshRenderer>() is not null))
                still.Add(node);
            // A group stands for its whole branch, so nothing below it is searched, even when the
            // group itself isn't static.
            if (isGroup)
                continue;
            foreach (Node child in node.Children)
                next.Enqueue(child);
        }
        if (!IsServer)
            CameraManager.Instance?.CheckMainCamera();
        if (CameraCulling.Instance is { } culling)
            still.ForEach(culling.AddCullingObject);
    }

    public void RemoveSceneCulling(string path)
    {
        if (_existRendererObjects.Remove(path, out List<Node>? still) && CameraCulling.Instance is { } culling)
            still.ForEach(culling.RemoveCullingObject);
    }
}
