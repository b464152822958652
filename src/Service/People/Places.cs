using System.Net;
using LastCamp.Service.Links;

namespace LastCamp.Service.People;

/// <summary>Who gets the places of a camp, so that no crowd takes them all.</summary>
static class Places
{
    /// <summary>
    /// Whether one of so many is left, beside players from these addresses. The last tenth is for those who have been here before, and one network has no more
    /// than a quarter; over this machine itself all players may come.
    /// </summary>
    public static bool HasOneFor(IPAddress from, bool isNew, int places, IReadOnlyCollection<IPAddress> taken)
    {
        if (taken.Count >= (isNew ? places - places / 10 : places))
            return false;
        IPAddress network = Crowd.NetworkOf(from);
        return IPAddress.IsLoopback(from) || taken.Count(other => Crowd.NetworkOf(other).Equals(network)) < places / 4;
    }
}
