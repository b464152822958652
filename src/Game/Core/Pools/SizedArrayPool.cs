namespace LastCamp.Game.Core;

/// <summary>Lends arrays of exactly the wanted length, for callers that hand the whole array on.</summary>
public sealed class SizedArrayPool<T>
{
    readonly Dictionary<int, Stack<T[]>> free = [];

    public T[] Alloc(int count) =>
        free.TryGetValue(count, out Stack<T[]>? arrays) && arrays.TryPop(out T[]? array) ? array : new T[count];

    public void Collect(T[] array)
    {
        if (!free.TryGetValue(array.Length, out Stack<T[]>? arrays))
            free[array.Length] = arrays = new Stack<T[]>();
        arrays.Push(array);
    }
}
