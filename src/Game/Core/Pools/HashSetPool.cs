namespace LastCamp.Game.Core;

/// <summary>Lends short-lived sets to code that would otherwise make a new one every frame. They come back empty.</summary>
public sealed class HashSetPool<T> : PoolBase<HashSet<T>>
{
    public HashSetPool() : base(static () => new HashSet<T>()) => onDespawn = static items => items.Clear();

    public static HashSetPool<T> Instance => Peer.Current.Get<HashSetPool<T>>();

    public static HashSet<T> Get() => Instance.Spawn()!;

    /// <summary>Gives it back; false when it was not lent here.</summary>
    public static bool Release(HashSet<T>? items) => Instance.Despawn(items);
}
