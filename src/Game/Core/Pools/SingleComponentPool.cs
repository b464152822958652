/*
 * Adds node handling to PoolBase: Spawn activates the node once the base has lent the component,
 * and a return parks it inactive below root.
 */
namespace LastCamp.Game.Core;

/// <summary>Lends components, each on a node of its own that waits inactive below the pool's node.</summary>
public sealed class SingleComponentPool<T> : PoolBase<T> where T : Component, new()
{
    readonly Node root = new($"{typeof(T).Name}Pool") { KeepOnLoad = true };

    public SingleComponentPool() : base(CreateComponent, DestroyComponent) { }

    public static SingleComponentPool<T> Instance => Peer.Current.Get<SingleComponentPool<T>>();

    public static T CreateComponent() => new Node(typeof(T).Name).Add<T>();

    public static void DestroyComponent(T component) => component.Node.Destroy();

    public override T? Spawn()
    {
        T? item = base.Spawn();
        // The parent is left alone: a reused node still hangs below root until the borrower moves
        // it.
        if (item)
            item.Node.Active = true;
        return item;
    }

    public override bool Despawn(T? item)
    {
        // The base decides first, so a component that was not lent here keeps its node untouched.
        if (!base.Despawn(item))
            return false;
        Park(item!);
        return true;
    }

    public override void DespawnAll()
    {
        // Parking must come before the base call, which empties Spawned.
        foreach (T item in Spawned)
            Park(item);
        base.DespawnAll();
    }

    void Park(T item)
    {
        item.Node.SetParent(root);
        item.Node.Active = false;
    }
}
