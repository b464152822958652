namespace LastCamp.Engine;

/// <summary>The objects that scripts hold. A script only has a number, so what it keeps can't reach into an object that has ended.</summary>
sealed class ObjectTable
{
    const int CheckedEachFrame = 256;

    readonly Dictionary<object, int> numbers = new(ReferenceEqualityComparer.Instance);
    readonly Stack<int> free = new();
    object?[] objects = new object?[256];
    int used = 1;
    int nextToCheck;

    internal int Count => numbers.Count;

    /// <summary>The number of an object, 0 when scripts don't hold it.</summary>
    internal int NumberOf(object o) => numbers.GetValueOrDefault(o);

    /// <summary>Gives an object a new number, also when an old one is still waiting to be freed.</summary>
    internal int Add(object o)
    {
        if (!free.TryPop(out int slot))
        {
            if (used == objects.Length)
                Array.Resize(ref objects, used * 2);
            slot = used++;
        }
        objects[slot] = o;
        return numbers[o] = slot;
    }

    /// <summary>The object, or null when it has ended.</summary>
    internal object? Find(int number) => objects[number] is { } o && !EngineObject.Gone(o) ? o : null;

    /// <summary>Scripts hold this number no more.</summary>
    internal void Free(int number)
    {
        Forget(number);
        free.Push(number);
    }

    /// <summary>Lets go of some objects that have ended, though a script still holds their numbers.</summary>
    internal void ForgetEnded()
    {
        for (int i = Math.Min(CheckedEachFrame, used); i > 0; i--)
        {
            nextToCheck = nextToCheck + 1 < used ? nextToCheck + 1 : 1;
            if (nextToCheck < used && objects[nextToCheck] is EngineObject e && EngineObject.Gone(e))
                Forget(nextToCheck);
        }
    }

    void Forget(int number)
    {
        if (objects[number] is { } o && numbers.TryGetValue(o, out int current) && current == number)
            numbers.Remove(o);
        objects[number] = null;
    }
}
