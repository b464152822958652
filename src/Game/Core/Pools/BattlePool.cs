namespace LastCamp.Game.Core;

/// <summary>
/// The pool of what happens in a battle: commands, actions, buffs, linkers, end judges and the records of snapshots and replays.
/// </summary>
public static class BattlePool
{
    public static MultiplePool Own => Peer.Current.Get<CorePools>().Battle;

    public static T get<T>(string poolname) where T : PoolObj, new() => Own.get<T>(poolname);
    public static T get<T>(string poolname, Type type) where T : PoolObj => Own.get<T>(poolname, type);
    public static void clear(string poolname) => Own.clear(poolname);
    public static void clearAll() => Own.clearAll();
    public static int getCount(string poolname) => Own.getCount(poolname);
}
