namespace LastCamp.Game.Core;

/// <summary>The array pools by element type.</summary>
public static class ArrayPoolHelper
{
    public static SizedArrayPool<T> GetArrayPool<T>() => Peer.Current.Get<SizedArrayPool<T>>();

    /// <summary>An array of exactly this length; what stands in it is old.</summary>
    public static T[] Alloc<T>(int count) => GetArrayPool<T>().Alloc(count);

    public static void Collect<T>(T[] array) => GetArrayPool<T>().Collect(array);
}
