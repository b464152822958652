namespace LastCamp.Game.Core;

/// <summary>Base of managers that are made on first use, on a node of their own that stays when the map changes.</summary>
public abstract class LazySingleton<T> : ComponentSingleton<T> where T : LazySingleton<T>, new()
{
    public static new T Instance => ComponentSingleton<T>.Instance ?? new Node(typeof(T).Name) { KeepOnLoad = true }.Add<T>();
}
