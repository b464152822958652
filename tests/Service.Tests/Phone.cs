using System.Net;
using System.Net.Sockets;
using LastCamp.Engine;

namespace LastCamp.Service.Tests;

/// <summary>Sends numbered words in place of speech, and tells whose have come.</summary>
sealed class Phone : IDisposable
{
    readonly Socket socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly byte[] packet = new byte[SpeechPacket.Most], came = new byte[1500], opened = new byte[1500];
    readonly SpeechSeal seal;
    ushort list;

    public Phone(int port, byte[] secret)
    {
        seal = new SpeechSeal(secret, isCamp: false);
        socket.Connect(IPAddress.Loopback, port);
        socket.Send(Array.Empty<byte>());
        Send(SpeechPacket.WriteHere(packet));
    }

    public void Dispose() => socket.Dispose();

    public void Say(ushort word)
    {
        SpeechPacket.Write(packet, SpeechFlags.None, word, list);
        Send(SpeechPacket.Head + 60);
    }

    public void SpeakOnlyTo(params ulong[] hearers) =>
        Send(SpeechPacket.WriteHere(packet, ++list, hearers, all: false));

    void Send(int length) => socket.Send([.. BitConverter.GetBytes(seal.Ticket), .. Sealed(packet.AsSpan(0, length))]);

    byte[] Sealed(ReadOnlySpan<byte> open)
    {
        var closed = new byte[open.Length + SpeechSeal.Added];
        seal.Close(open, closed);
        return closed;
    }

    /// <summary>Who has said this word; older ones are forgotten.</summary>
    public IEnumerable<ulong> WhoSaid(ushort word)
    {
        while (socket.Poll(0, SelectMode.SelectRead))
        {
            int length = seal.Open(came.AsSpan(0, socket.Receive(came)), opened);
            for (int at = 0; at < length;)
            {
                int size = BitConverter.ToUInt16(opened, at);
                ArraySegment<byte> one = new(opened, at + sizeof(ushort), size);
                at += sizeof(ushort) + size;
                if (SpeechPacket.Number(one) == word)
                    yield return SpeechPacket.From(one);
            }
        }
    }
}
