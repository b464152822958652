using System.Net;
using System.Net.Sockets;

namespace LastCamp.Service.Links;

/// <summary>All who stand in one door. When there is no more room, a stranger gives way to the next: one who says nothing first.</summary>
sealed class Crowd(int most, int mostFromOne)
{
    const int NetworkBytes = 8;

    readonly Lock alone = new();
    readonly HashSet<Visitor> all = [];

    /// <summary>
    /// Whoever got in has to leave again. Those who are known leave room for strangers, and don't count among those of their network; this machine itself has
    /// all that there is.
    /// </summary>
    public void Enter(Visitor visitor)
    {
        Visitor? sentAway = null;
        lock (alone)
        {
            List<Visitor> strangers = [.. all.Where(static one => !one.IsKnown)];
            Dictionary<IPAddress, int> counts = strangers.CountBy(static one => one.Network).ToDictionary();
            bool isNetworkFull = !IPAddress.IsLoopback(visitor.Network) && counts.GetValueOrDefault(visitor.Network) >= mostFromOne;
            if (isNetworkFull || all.Count >= most)
            {
                // Where most of the strangers are from, nobody will miss one.
                sentAway = strangers.Where(one => !isNetworkFull || one.Network.Equals(visitor.Network)).MinBy(one => (-counts[one.Network], one.HasSpoken, one.Since));
                if (sentAway is not null)
                    all.Remove(sentAway);
            }
            all.Add(visitor);
        }
        sentAway?.Close();
    }

    public void Leave(Visitor visitor)
    {
        lock (alone)
            all.Remove(visitor);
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
}
