using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using LastCamp.Service.Voices;

namespace LastCamp.Bench.Voices;

/// <summary>What it costs a camp to pass on the speech of many who all talk at once.</summary>
static class RelayToll
{
    const int Port = 21790, BodyLength = 60, NanosecondsInSecond = 1_000_000_000;

    /// <summary>Cores that the camp needs, and how many packets a hearer gets a second.</summary>
    public static (double Cores, double Heard) Take(int talkers, int hearers, int seconds)
    {
        using var relay = new Relay(Port);
        relay.Seat([.. Enumerable.Range(0, talkers).Select(i => new Seat(Id(i), Secret(i), [.. Enumerable.Range(1, hearers).Select(other => Id((i + other) % talkers))]))]);
        Socket[] sockets = [.. Enumerable.Range(0, talkers).Select(static _ => Dial())];
        SpeechSeal[] seals = [.. Enumerable.Range(0, talkers).Select(static i => new SpeechSeal(Secret(i), isCamp: false))];
        long heard = 0;
        var clock = Stopwatch.StartNew();
        (double at, long used, long before) = (0, 0, 0);
        for (int step = 0; clock.Elapsed.TotalSeconds < seconds; step++)
        {
            for (int i = 0; i < talkers; i++)
            {
                // They don't speak in chorus.
                double due = SpeechPacket.StepMilliseconds * (step + (double)i / talkers);
                while (clock.Elapsed.TotalMilliseconds < due)
                    Thread.Sleep(1);
                Say(sockets[i], seals[i], (ushort)step);
                heard += Hear(sockets[i]);
            }
            // The first second is for the compiler.
            if (at == 0 && clock.Elapsed.TotalSeconds > 1)
                (at, used, before) = (clock.Elapsed.TotalSeconds, Used(), heard);
        }
        double span = clock.Elapsed.TotalSeconds - at;
        double cores = (double)(Used() - used) / NanosecondsInSecond / span;
        foreach (Socket socket in sockets)
            socket.Dispose();
        return (cores, (heard - before) / span / talkers);
    }

    static ulong Id(int i) => (ulong)i + 1;
    static byte[] Secret(int i) => [.. BitConverter.GetBytes(Id(i)), .. new byte[SpeechSeal.SecretSize - sizeof(ulong)]];

    static Socket Dial()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        socket.Connect(IPAddress.Loopback, Port);
        return socket;
    }

    static void Say(Socket socket, SpeechSeal seal, ushort number)
    {
        Span<byte> packet = stackalloc byte[SpeechPacket.Head + BodyLength];
        packet.Clear();
        SpeechPacket.Write(packet, SpeechFlags.None, number);
        Span<byte> datagram = stackalloc byte[SpeechSeal.TicketSize + packet.Length + SpeechSeal.Added];
        BitConverter.TryWriteBytes(datagram, seal.Ticket);
        seal.Close(packet, datagram[SpeechSeal.TicketSize..]);
        socket.Send(datagram);
    }

    /// <summary>How many packets of speech have come.</summary>
    static int Hear(Socket socket)
    {
        Span<byte> came = stackalloc byte[1500];
        int packets = 0;
        while (socket.Available > 0)
            packets += (socket.Receive(came) - SpeechSeal.Added) / (sizeof(ushort) + SpeechPacket.Head + BodyLength);
        return packets;
    }

    /// <summary>Nanoseconds of processor time that the relay's own thread has used.</summary>
    static long Used() => Directory.GetDirectories("/proc/self/task")
        .Where(static task => File.ReadAllText(Path.Combine(task, "comm")).Trim() == "Voices")
        .Sum(static task => long.Parse(File.ReadAllText(Path.Combine(task, "schedstat")).Split(' ')[0], CultureInfo.InvariantCulture));
}
