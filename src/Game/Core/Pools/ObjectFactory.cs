namespace LastCamp.Game.Core;

/// <summary>Makes objects of a type that is known only at run time, for pools and for incoming messages.</summary>
public sealed class ObjectFactory
{
    readonly Dictionary<Type, Func<object>> creators = [];

    static ObjectFactory Own => Peer.Current.Get<ObjectFactory>();

    /// <summary>Remembers how to make a type; the first registration stays.</summary>
    public static void Register<T>() where T : new() => Own.creators.TryAdd(typeof(T), static () => new T());

    public static object Create(Type type) =>
        Own.creators.TryGetValue(type, out Func<object>? make) ? make() : Activator.CreateInstance(type, nonPublic: true)!;
}
