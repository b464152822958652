namespace LastCamp.Game.Core;

/// <summary>Lends short-lived stacks to code that would otherwise make a new one every frame. They come back empty.</summary>
public sealed class StackPool<T> : PoolBase<Stack<T>>
{
    public StackPool() : base(static () => new Stack<T>()) => onDespawn = static items => items.Clear();

    public static StackPool<T> Instance => Peer.Current.Get<StackPool<T>>();

    public static Stack<T> Get() => Instance.Spawn()!;

    /// <summary>Gives it back; false when it was not lent here.</summary>
    public static bool Release(Stack<T>? items) => Instance.Despawn(items);
}
