namespace LastCamp.Game.Core;

/// <summary>
/// Base of managers that sit on a node. <see cref="Instance"/> is the one added last, and null before the first or after its end;
/// reading it never makes one.
/// </summary>
public abstract class ComponentSingleton<T> : Component where T : ComponentSingleton<T>
{
    protected ComponentSingleton() => Peer.Current.Set(this as T);

    public static T? Instance => Peer.Current.Find<T>() is { } found && !Gone(found) ? found : null;
}
