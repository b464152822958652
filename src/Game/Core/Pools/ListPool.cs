namespace LastCamp.Game.Core;

/// <summary>Lends short-lived lists to code that would otherwise make a new one every frame. They come back empty.</summary>
public sealed class ListPool<T> : PoolBase<List<T>>
{
    public ListPool() : base(static () => new List<T>()) => onDespawn = static items => items.Clear();

    public static ListPool<T> Instance => Peer.Current.Get<ListPool<T>>();

    public static List<T> Get() => Instance.Spawn()!;

    /// <summary>Gives it back; false when it was not lent here.</summary>
    public static bool Release(List<T>? items) => Instance.Despawn(items);
}
