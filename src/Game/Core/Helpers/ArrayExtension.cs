namespace LastCamp.Game.Core;

public static class ArrayExtension
{
    public static T[] ForEach<T>(this T[] array, Action<T> action)
    {
        foreach (T item in array)
            action(item);
        return array;
    }

    /// <summary>Shuffles in place, differently on every peer: only the side that decides may use it.</summary>
    public static T[]? RandomOrder<T>(this T[]? array)
    {
        for (int i = (array?.Length ?? 0) - 1; i > 0; i--)
        {
            int other = Chance.Int(0, i + 1);
            (array![i], array[other]) = (array[other], array[i]);
        }
        return array;
    }
}
