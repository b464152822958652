using System.Net.Sockets;

namespace LastCamp.Game.Net;

/// <summary>Where a program gets its wires from: the system, unless a test has a network of its own.</summary>
public sealed class Wires
{
    public static Wires Own => Peer.Current.Get<Wires>();

    /// <summary>Opens the port under which players reach a battle server.</summary>
    public Func<ushort, IWire> Listen { get; set; } = UdpWire.Listen;

    /// <summary>Opens a client's wire to addresses of a family.</summary>
    public Func<AddressFamily, IWire> Open { get; set; } = UdpWire.Open;

    /// <summary>The clock of all links.</summary>
    public static long Now => (long)(Time.RealSeconds * 1000);
}
