namespace LastCamp.Game.Core;

/// <summary>Base of managers without a node: each running program has one, made on first use.</summary>
public abstract class SingletonT<T> where T : SingletonT<T>, new()
{
    public static T Instance => Peer.Current.Get<T>();
}
