using System.Net;
using LastCamp.Service.Links;

namespace LastCamp.Service.People;

/// <summary>How many new names may be taken in a day, so that nobody takes them all.</summary>
sealed class Newcomers
{
    const int FromDevice = 5, FromNetwork = 100;
    const double Day = 86400;

    readonly Dictionary<string, Rate> all = [];

    /// <summary>This machine itself may bring as many devices as it wants: all players may come over a tunnel.</summary>
    public bool Admit(byte[] device, IPAddress from) =>
        Take(Convert.ToBase64String(device), FromDevice) && (IPAddress.IsLoopback(from) || Take($"{Crowd.NetworkOf(from)}", FromNetwork));

    public void ForgetOld()
    {
        foreach ((string who, _) in all.Where(static one => one.Value.IsUnused).ToList())
            all.Remove(who);
    }

    bool Take(string who, int most)
    {
        if (!all.TryGetValue(who, out Rate? taken))
            all[who] = taken = new Rate(most / Day, most);
        return taken.Take();
    }
}
