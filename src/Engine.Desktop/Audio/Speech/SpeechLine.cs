using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Sockets;

namespace LastCamp.Engine.Desktop;

/// <summary>The way to one camp and back. Microphone and network have a thread of their own, so that they never hold up any other sound.</summary>
sealed class SpeechLine : IDisposable
{
    const int LargestDatagram = 1500, MostHeard = 64, RestMicroseconds = 5_000;

    /// <summary>Routers forget soon where an answer belongs. A new list of hearers is told more often at first, since a datagram can be lost.</summary>
    static readonly TimeSpan HereEvery = TimeSpan.FromSeconds(5), NewListEvery = TimeSpan.FromSeconds(0.1);

    const int NewListTimes = 5;

    readonly string host;
    readonly int port;
    readonly ulong key;
    readonly Mixer mixer;
    readonly ConcurrentDictionary<ulong, float> volumes;
    readonly Dictionary<ulong, Heard> heard = [];
    readonly byte[] here = new byte[SpeechPacket.Most], came = new byte[LargestDatagram];
    readonly short[] frame = new short[SpeechPacker.Frame];
    readonly Lock gate = new();
    readonly Thread thread;

    ulong[]? hearers;
    ushort list;
    int timesToTell;
    volatile bool ended, open, talking, lacksMicrophone;

    internal SpeechLine(string host, int port, ulong key, Mixer mixer, ConcurrentDictionary<ulong, float> volumes)
    {
        (this.host, this.port, this.key, this.mixer, this.volumes) = (host, port, key, mixer, volumes);
        thread = new Thread(Run) { IsBackground = true, Name = "speech" };
        thread.Start();
    }

    internal bool IsOpen
    {
        get => open;
        set => open = value;
    }

    internal bool IsTalking => talking;
    internal bool LacksMicrophone => lacksMicrophone;

    internal void SpeakOnlyTo(ulong[]? only)
    {
        lock (gate)
        {
            hearers = only?[..Math.Min(only.Length, SpeechPacket.MostHearers)];
            list++;
            timesToTell = NewListTimes;
        }
    }

    internal void FindTalking(List<ulong> players)
    {
        lock (gate)
            players.AddRange(heard.Where(static one => one.Value.IsTalking).Select(static one => one.Key));
    }

    public void Dispose()
    {
        ended = true;
        thread.Join();
        mixer.Talkers = [];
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
        var listener = new Heard();
        int sent = 0;
        var packer = new SpeechPacker(key: 0, packet =>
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
        var packer = new SpeechPacker(key, packet => Send(socket, packet));
        long shutSince = Stopwatch.GetTimestamp(), toldAt = 0;
        bool recorded = false;
        while (!ended)
        {
            bool records = open;
            microphone.Record(records);
            lacksMicrophone = microphone.IsMissing;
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
            if (Stopwatch.GetElapsedTime(toldAt) > (timesToTell > 0 ? NewListEvery : HereEvery) || toldAt == 0)
            {
                packer.List = TellWhere(socket);
                toldAt = Stopwatch.GetTimestamp();
            }
            if (socket.Poll(RestMicroseconds, SelectMode.SelectRead))
                Take(socket);
        }
    }

    /// <summary>Gives the number of the list that was told.</summary>
    ushort TellWhere(Socket socket)
    {
        lock (gate)
        {
            timesToTell = Math.Max(0, timesToTell - 1);
            Send(socket, here.AsSpan(0, SpeechPacket.WriteHere(here, key, list, hearers, all: hearers is null)));
            return list;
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
        for (ReadOnlySpan<byte> rest = came.AsSpan(0, length); rest.Length > sizeof(ushort);)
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
            speaker = new Heard();
            lock (gate)
                heard[from] = speaker;
            mixer.Talkers = [.. heard.Values];
        }
        speaker.Volume = volumes.GetValueOrDefault(from, 1);
        speaker.Take(packet);
    }

    static void Send(Socket socket, ReadOnlySpan<byte> packet)
    {
        try
        {
            socket.Send(packet);
        }
        catch (SocketException)
        {
            // As if it had been lost on the way.
        }
    }
}
