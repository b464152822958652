using System.Net;
using System.Net.Sockets;
using LastCamp.Engine;

namespace LastCamp.Service.Tests;

/// <summary>Sends numbered words in place of speech, and tells whose have come.</summary>
sealed class Phone : IDisposable
{
    readonly Socket socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly byte[] packet = new byte[SpeechPacket.Most], came = new byte[1500];
    readonly ulong key;
    ushort list;

    public Phone(int port, ulong key)
    {
        this.key = key;
        socket.Connect(IPAddress.Loopback, port);
        socket.Send(Array.Empty<byte>());
        socket.Send(packet.AsSpan(0, SpeechPacket.WriteHere(packet, key)));
    }

    public void Dispose() => socket.Dispose();

    public void Say(ushort word)
    {
        SpeechPacket.Write(packet, SpeechFlags.None, word, key, list);
        socket.Send(packet.AsSpan(0, SpeechPacket.Head + 60));
    }

    public void SpeakOnlyTo(params ulong[] hearers) =>
        socket.Send(packet.AsSpan(0, SpeechPacket.WriteHere(packet, key, ++list, hearers, all: false)));

    /// <summary>Who has said this word; older ones are forgotten.</summary>
    public IEnumerable<ulong> WhoSaid(ushort word)
    {
        while (socket.Poll(0, SelectMode.SelectRead))
        {
            int length = socket.Receive(came);
            for (int at = 0; at < length;)
            {
                int size = BitConverter.ToUInt16(came, at);
                ArraySegment<byte> one = new(came, at + sizeof(ushort), size);
                at += sizeof(ushort) + size;
                if (SpeechPacket.Number(one) == word)
                    yield return SpeechPacket.From(one);
            }
        }
    }
}
