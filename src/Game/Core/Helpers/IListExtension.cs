namespace LastCamp.Game.Core;

/// <summary>Searching and stable sorting of short lists in place.</summary>
public static class IListExtension
{
    /// <summary>Where a value belongs in a sorted part of a list; with equal ones, the place of any of them.</summary>
    public static int BinarySearchInsert<T>(this IList<T> list, int index, int length, T value, IComparer<T> comparer)
    {
        int low = index, high = index + length - 1;
        while (low <= high)
        {
            int middle = low + (high - low) / 2;
            int order = comparer.Compare(list[middle], value);
            if (order == 0)
                return middle;
            if (order < 0)
                low = middle + 1;
            else
                high = middle - 1;
        }
        return low;
    }

    public static void InsertionSort<T>(this IList<T> list) where T : IComparable<T> => list.InsertionSort(Comparer<T>.Default);

    public static void InsertionSort<T>(this IList<T> list, Comparison<T> comparison) => list.InsertionSort(Comparer<T>.Create(comparison));

    /// <summary>Sorts in place; equal entries keep their order.</summary>
    public static void InsertionSort<T>(this IList<T> list, IComparer<T> comparer)
    {
        for (int i = 1; i < list.Count; i++)
        {
            T value = list[i];
            int at = i;
            for (; at > 0 && comparer.Compare(value, list[at - 1]) < 0; at--)
                list[at] = list[at - 1];
            list[at] = value;
        }
    }
}
