using System.Runtime.CompilerServices;

namespace LastCamp.Game.Actions.Framework;

/// <summary>
/// The up to five values a starter hands to an action, written <c>[direction, 0.3f]</c>; <c>default</c> for none.
/// Each action says what they mean to it. A struct, since actions start on logic frames, where nothing is allocated.
/// </summary>
[CollectionBuilder(typeof(ActionParams), nameof(Create))]
public readonly struct ActionParams
{
    public const int Max = 5;

    readonly Values values;

    ActionParams(ReadOnlySpan<ActionValue> from)
    {
        Count = Math.Min(from.Length, Max);
        for (int i = 0; i < Count; i++)
            values[i] = from[i];
    }

    public static ActionParams Create(ReadOnlySpan<ActionValue> from) => new(from);

    public int Count { get; }

    /// <summary>A value by its place; past the end, one that reads as 0, false and empty.</summary>
    public ActionValue this[int i] => (uint)i < (uint)Count ? values[i] : default;

    public Enumerator GetEnumerator() => new(this);

    [InlineArray(Max)]
    struct Values
    {
        ActionValue first;
    }

    public struct Enumerator(ActionParams all)
    {
        int at = -1;

        public readonly ActionValue Current => all[at];
        public bool MoveNext() => ++at < all.Count;
    }
}
