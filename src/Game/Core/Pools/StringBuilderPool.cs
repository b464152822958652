using System.Text;

namespace LastCamp.Game.Core;

/// <summary>Lends text builders by capacity.</summary>
public sealed class StringBuilderPool
{
    readonly Dictionary<int, Stack<StringBuilder>> cache = [];

    static StringBuilderPool Own => Peer.Current.Get<StringBuilderPool>();

    public static StringBuilder Get(int capacity) =>
        Own.cache.TryGetValue(capacity, out Stack<StringBuilder>? free) && free.TryPop(out StringBuilder? builder)
            ? builder
            : new StringBuilder(capacity);

    /// <summary>Files the builder under the capacity it has now, which may have grown.</summary>
    public static void Release(StringBuilder builder)
    {
        int capacity = builder.Capacity;
        builder.Clear();
        if (!Own.cache.TryGetValue(capacity, out Stack<StringBuilder>? free))
            Own.cache[capacity] = free = new Stack<StringBuilder>();
        free.Push(builder);
    }
}
