using System.Net;

namespace LastCamp.Service.Links;

/// <summary>A connection, from its first moment on.</summary>
sealed class Visitor(IPAddress from, Action close)
{
    public IPAddress Network { get; } = Crowd.NetworkOf(from);
    public long Since { get; } = Environment.TickCount64;
    public bool HasSpoken { get; set; }

    /// <summary>Where he talks with the lobby.</summary>
    public Link? Link { get; set; }

    /// <summary>He has proved who he is.</summary>
    public bool IsKnown => Link is { Player: not null } or { Battle: not null };

    public void Close() => close();
}
