namespace LastCamp.Game.Core;

/// <summary>Finds components in one scene.</summary>
public static class SceneExtensions
{
    public static T? FindObjectOfType<T>(this Scene scene, bool includeInactive) where T : class
    {
        List<T> found = ListPool<T>.Get();
        scene.FindObjectsOfType(includeInactive, found);
        T? first = found.Count > 0 ? found[0] : null;
        ListPool<T>.Release(found);
        return first;
    }

    public static void FindObjectsOfType<T>(this Scene scene, bool includeInactive, List<T> result) where T : class
    {
        foreach (Node root in scene.Roots)
            root.AllBelow(result, includeInactive);
    }

    public static T[] FindObjectsOfType<T>(this Scene scene, bool includeInactive) where T : class
    {
        List<T> found = ListPool<T>.Get();
        scene.FindObjectsOfType(includeInactive, found);
        T[] all = [.. found];
        ListPool<T>.Release(found);
        return all;
    }
}
