namespace LastCamp.Tests;

/// <summary>Counts what code allocates.</summary>
static class Garbage
{
    const int Tries = 5;

    /// <summary>
    /// Bytes that an action allocates on this thread, by the best of several tries: a collection that a test beside it starts can spoil a count.
    /// </summary>
    public static long Of(Action action)
    {
        long least = long.MaxValue;
        for (int i = 0; i < Tries && least > 0; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            action();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }

    /// <summary>
    /// The same for generic code, which boxes until the runtime has optimised it. That happens on another thread, and late on a busy machine.
    /// </summary>
    public static long OnceOptimised(Action action)
    {
        SpinWait.SpinUntil(() => Of(action) == 0, TimeSpan.FromSeconds(30));
        return Of(action);
    }
}
