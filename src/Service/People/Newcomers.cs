using System.Net;
using LastCamp.Service.Links;

namespace LastCamp.Service.People;

/// <summary>How many new names may be taken in a day, so that nobody takes them all.</summary>
sealed class Newcomers
{
    const int FromDevice = 5, FromNetwork = 100;
    const double Day = 86400;

    readonly Dictionary<string, Rate> all = [];

    /// <summary>
    /// This machine itself may bring as many devices as it wants: all players may come over a tunnel. A network that has had its names leaves no more
    /// devices to remember, and costs them nothing.
    /// </summary>
    public bool Admit(byte[] device, IPAddress from)
    {
        Rate? network = NetworkOf(from);
        return network is not { IsSpent: true } && DeviceOf(device).Take() && network?.Take() != false;
    }

    /// <summary>His name could not be kept, so he has taken none.</summary>
    public void GiveBack(byte[] device, IPAddress from)
    {
        DeviceOf(device).GiveBack();
        NetworkOf(from)?.GiveBack();
    }

    public void ForgetOld()
    {
        foreach ((string who, _) in all.Where(static one => one.Value.IsUnused).ToList())
            all.Remove(who);
    }

    Rate DeviceOf(byte[] device) => Of(Convert.ToBase64String(device), FromDevice);
    Rate? NetworkOf(IPAddress from) => IPAddress.IsLoopback(from) ? null : Of($"{Crowd.NetworkOf(from)}", FromNetwork);

    Rate Of(string who, int most)
    {
        if (!all.TryGetValue(who, out Rate? taken))
            all[who] = taken = new Rate(most / Day, most);
        return taken;
    }
}
