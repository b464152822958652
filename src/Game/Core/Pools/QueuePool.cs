namespace LastCamp.Game.Core;

/// <summary>Lends short-lived queues to code that would otherwise make a new one every frame. They come back empty.</summary>
public sealed class QueuePool<T> : PoolBase<Queue<T>>
{
    public QueuePool() : base(static () => new Queue<T>()) => onDespawn = static items => items.Clear();

    public static QueuePool<T> Instance => Peer.Current.Get<QueuePool<T>>();

    public static Queue<T> Get() => Instance.Spawn()!;

    /// <summary>Gives it back; false when it was not lent here.</summary>
    public static bool Release(Queue<T>? items) => Instance.Despawn(items);
}
