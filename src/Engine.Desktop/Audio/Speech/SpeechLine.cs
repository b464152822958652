using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Sockets;

namespace LastCamp.Engine.Desktop;

/// <summary>The way to one camp and back. Microphone and network have a thread of their own, so that they never hold up any other sound.</summary>
sealed class SpeechLine : IDisposable
{
    const int LargestDatagram = 1500, MostHeard = 64, RestMicroseconds = 5_000;

    /// <summary>Routers forget soon where an answer belongs.</summary>
    static readonly TimeSpan HereEvery = TimeSpan.FromSeconds(5);

    /// <summary>Datagrams get lost, and a camp needs a moment to know who has just come: what is new is told again and again at first.</summary>
    static readonly TimeSpan NewsEvery = TimeSpan.FromSeconds(0.05);

    const int NewsTimes = 12;

    /// <summary>A host whose name can't be found must not hold up the end of the program.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

    readonly string host;
    readonly int port;
    readonly SpeechSeal seal;
    readonly ConcurrentDictionary<ulong, float> volumes;
    readonly Dictionary<ulong, Heard> heard = [];
    readonly byte[] here = new byte[SpeechPacket.Most], came = new byte[LargestDatagram], opened = new byte[LargestDatagram];
    readonly byte[] leaving = new byte[SpeechSeal.TicketSize + SpeechPacket.Most + SpeechSeal.Added];
    readonly short[] frame = new short[SpeechPacker.Frame];
    readonly Thread thread;

    Heard[] speakers = [];
    volatile Audience audience = new(0, null);
    volatile bool ended, open, talking, lacksMicrophone;

    internal SpeechLine(string host, int port, SpeechSeal seal, ConcurrentDictionary<ulong, float> volumes)
    {
        (this.host, this.port, this.seal, this.volumes) = (host, port, seal, volumes);
        BinaryPrimitives.WriteUInt64LittleEndian(leaving, seal.Ticket);
        thread = new Thread(Run) { IsBackground = true, Name = "speech" };
        thread.Start();
    }

    internal bool IsOpen
    {
        get => open;
        set => open = value;
    }

    internal Audience Audience
    {
        get => audience;
        set => audience = value;
    }

    internal bool IsTalking => talking;
    internal bool LacksMicrophone => lacksMicrophone;

    internal void FindTalking(List<ulong> players)
    {
        foreach (Heard speaker in Volatile.Read(ref speakers))
        {
            if (speaker.IsTalking)
                players.Add(speaker.Player);
        }
    }

    /// <summary>Adds what others say; for the thread that mixes.</summary>
    internal void Mix(Span<V2> sum, float volume)
    {
        foreach (Heard speaker in Volatile.Read(ref speakers))
            speaker.Mix(sum, volume);
    }

    /// <summary>Nothing is recorded or heard any more; nobody waits for it.</summary>
    internal void End() => ended = true;

    public void Dispose()
    {
        End();
        thread.Join(Patience);
    }

    void Run()
    {
        try
        {
            using var socket = new Socket(SocketType.Dgram, ProtocolType.Udp);
            socket.Connect(host, port);
            Rehearse();
            Talk(socket);
        }
        catch (SocketException)
        {
            // The game goes on without voices.
        }
    }

    /// <summary>The first packets each way take long, so nobody shall wait for them.</summary>
    static void Rehearse()
    {
        const int Steps = 50, LostEvery = 7;
        var listener = new Heard(player: 0);
        int sent = 0;
        var packer = new SpeechPacker(packet =>
        {
            if (++sent % LostEvery > 0)
                listener.Take(packet);
        });
        var tone = new short[SpeechPacker.Frame];
        for (int i = 0; i < tone.Length; i++)
            tone[i] = (short)(8000 * Math.Sin(i * 0.1));
        var block = new V2[Mixer.Rate * SpeechPacket.StepMilliseconds / 1000];
        for (int step = 0; step < Steps; step++)
        {
            packer.Take(tone, open: true);
            listener.Mix(block, volume: 1);
        }
    }

    void Talk(Socket socket)
    {
        using var microphone = new Microphone();
        var packer = new SpeechPacker(packet => Send(socket, packet));
        Audience? told = null;
        long shutSince = Stopwatch.GetTimestamp(), toldAt = 0;
        int news = 0;
        bool recorded = false;
        while (!ended)
        {
            bool records = open;
            microphone.Record(records);
            lacksMicrophone = microphone.IsMissing;
            if (told != audience)
                (told, news) = (audience, NewsTimes);
            if (news == NewsTimes || Stopwatch.GetElapsedTime(toldAt) > (news > 0 ? NewsEvery : HereEvery))
            {
                Send(socket, here.AsSpan(0, SpeechPacket.WriteHere(here, told.Number, told.Hearers, all: told.Hearers is null)));
                (packer.List, news, toldAt) = (told.Number, Math.Max(0, news - 1), Stopwatch.GetTimestamp());
            }
            while (records && microphone.Read(frame))
            {
                if (!recorded)
                    packer.Rest(Stopwatch.GetElapsedTime(shutSince));
                recorded = true;
                packer.Take(frame, open: true);
            }
            if (recorded && !records)
            {
                packer.Take(frame, open: false);
                (recorded, shutSince) = (false, Stopwatch.GetTimestamp());
            }
            talking = packer.IsTalking;
            if (socket.Poll(RestMicroseconds, SelectMode.SelectRead))
                Take(socket);
        }
    }

    void Take(Socket socket)
    {
        int length;
        try
        {
            length = socket.Receive(came);
        }
        catch (SocketException)
        {
            // The camp can't be reached just now.
            return;
        }
        for (ReadOnlySpan<byte> rest = opened.AsSpan(0, seal.Open(came.AsSpan(0, length), opened)); rest.Length > sizeof(ushort);)
        {
            int size = BinaryPrimitives.ReadUInt16LittleEndian(rest);
            rest = rest[sizeof(ushort)..];
            if (size > rest.Length)
                return;
            if (SpeechPacket.IsWhole(rest[..size]))
                Hear(rest[..size]);
            rest = rest[size..];
        }
    }

    void Hear(ReadOnlySpan<byte> packet)
    {
        ulong from = SpeechPacket.From(packet);
        if (!heard.TryGetValue(from, out Heard? speaker))
        {
            if (heard.Count == MostHeard)
                return;
            heard[from] = speaker = new Heard(from);
            Volatile.Write(ref speakers, [.. heard.Values]);
        }
        speaker.Volume = volumes.GetValueOrDefault(from, 1);
        speaker.Take(packet);
    }

    void Send(Socket socket, ReadOnlySpan<byte> packet)
    {
        int length = SpeechSeal.TicketSize + seal.Close(packet, leaving.AsSpan(SpeechSeal.TicketSize));
        try
        {
            socket.Send(leaving.AsSpan(0, length));
        }
        catch (SocketException)
        {
            // As if it had been lost on the way.
        }
    }
}
