using System.Collections.Concurrent;
using System.Net;

namespace LastCamp.Service.Links;

/// <summary>How many connections come from each address, so that one stranger can't take all places of a camp.</summary>
sealed class Crowd(int mostFromOne)
{
    readonly ConcurrentDictionary<IPAddress, int> counts = [];

    /// <summary>Whether there is room for one more; whoever got in has to leave again. This machine itself has all it wants.</summary>
    public bool Enter(IPAddress from)
    {
        if (IPAddress.IsLoopback(from) || counts.AddOrUpdate(from, 1, static (_, count) => count + 1) <= mostFromOne)
            return true;
        Leave(from);
        return false;
    }

    public void Leave(IPAddress from)
    {
        if (!IPAddress.IsLoopback(from) && counts.AddOrUpdate(from, 0, static (_, count) => count - 1) == 0)
            counts.TryRemove(KeyValuePair.Create(from, 0));
    }
}
