namespace LastCamp.Game.Core;

/// <summary>Lends plain objects. They keep their old values: the borrower sets what it needs.</summary>
public sealed class ClassPool<T> : PoolBase<T> where T : class, new()
{
    public ClassPool() : base(static () => new T()) { }

    public static ClassPool<T> Instance => Peer.Current.Get<ClassPool<T>>();

    public static T Get() => Instance.Spawn()!;

    public static bool Release(T? item) => Instance.Despawn(item);
}
