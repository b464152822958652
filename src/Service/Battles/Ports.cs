using System.Net;
using System.Net.Sockets;

namespace LastCamp.Service.Battles;

/// <summary>The range of ports in which battles are played, so that a router needs only one rule.</summary>
sealed class Ports(int first)
{
    const int Count = 90;

    int next;

    public string Range => $"{first}–{first + Count - 1}";

    /// <summary>A port that nobody uses, or null. A battle that has just ended may still hold its own, so they go round.</summary>
    public int? Take(Func<int, bool> isTaken)
    {
        for (int tried = 0; tried < Count; tried++)
        {
            int port = first + next;
            next = (next + 1) % Count;
            if (!isTaken(port) && IsFree(port))
                return port;
        }
        return null;
    }

    public static bool IsFree(int port)
    {
        try
        {
            using var trial = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            trial.Bind(new IPEndPoint(IPAddress.Any, port));
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
