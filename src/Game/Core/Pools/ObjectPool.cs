/*
 * Forwards to the Objects pool in the current Peer's CorePools, so the free objects belong to that
 * peer, not to this class.
 */
namespace LastCamp.Game.Core;

/// <summary>The pool of the map's quadtree pieces.</summary>
public static class ObjectPool
{
    public static MultiplePool Own => Peer.Current.Get<CorePools>().Objects;

    public static T get<T>(string poolname) where T : PoolObj, new() => Own.get<T>(poolname);
    public static void clear(string poolname) => Own.clear(poolname);
    public static void clearAll() => Own.clearAll();
}
