namespace LastCamp.Game.Core;

/// <summary>
/// Remembers a pooled object for one use: once it has gone back to its pool this reads as null, also when somebody else has
/// taken it out again since.
/// </summary>
public readonly struct PoolRef<T>(T item) where T : PoolObj
{
    readonly T? item = item;
    readonly int use = item.HandOuts;

    public T? Item => item is { isRecycleState: false } && item.HandOuts == use ? item : null;
}
