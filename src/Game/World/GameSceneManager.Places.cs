namespace LastCamp.Game.World;

public sealed partial class GameSceneManager
{
    // What lies on the ground in battle royale, by its footprint.
    public RectQuadTree<Item>? wpQuadTree;
    public RectQuadTree<Item>? itemQuadTree;
    public RectQuadTree<Node>? itemPointListQuadTree;

    public readonly List<Node> BoxPointList = []; // where boxes may stand

    public Portal? GetOriginPortal(int id, int instanceId) => null;
    public Portal? GetTargetPortal(int id, int instanceId) => null;
}
