using System.Net;
using System.Net.Sockets;

namespace LastCamp.Service.Links;

/// <summary>All who stand in one door. When there is no more room, a stranger gives way to the next: one who says nothing first.</summary>
sealed class Crowd(int most, int mostFromOne)
{
    const int NetworkBytes = 8;

    readonly Lock alone = new();
    readonly HashSet<Visitor> all = [];
    readonly Dictionary<IPAddress, int> counts = [];

    /// <summary>Whether there is room for one more; whoever got in has to leave again. This machine itself has all that there is.</summary>
    public bool Enter(Visitor visitor)
    {
        Visitor? sentAway = null;
        lock (alone)
        {
            bool isNetworkFull = !IPAddress.IsLoopback(visitor.Network) && CountOf(visitor) >= mostFromOne;
            if (isNetworkFull || all.Count >= most)
            {
                // Where most of the strangers are from, nobody will miss one.
                sentAway = all.Where(one => !one.IsKnown && (!isNetworkFull || one.Network.Equals(visitor.Network)))
                    .MinBy(one => (-CountOf(one), one.HasSpoken, one.Since));
                if (sentAway is null)
                    return false;
                Remove(sentAway);
            }
            all.Add(visitor);
            counts[visitor.Network] = CountOf(visitor) + 1;
        }
        sentAway?.Close();
        return true;
    }

    public void Leave(Visitor visitor)
    {
        lock (alone)
            Remove(visitor);
    }

    /// <summary>Who has one address of the newer kind has all that begin alike.</summary>
    public static IPAddress NetworkOf(IPAddress address)
    {
        if (address.AddressFamily != AddressFamily.InterNetworkV6 || IPAddress.IsLoopback(address))
            return address;
        byte[] network = address.GetAddressBytes();
        network.AsSpan(NetworkBytes).Clear();
        return new IPAddress(network);
    }

    int CountOf(Visitor visitor) => counts.GetValueOrDefault(visitor.Network);

    void Remove(Visitor visitor)
    {
        if (!all.Remove(visitor))
            return;
        if (--counts[visitor.Network] == 0)
            counts.Remove(visitor.Network);
    }
}
