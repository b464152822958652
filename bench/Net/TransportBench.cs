using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LastCamp.Game.DevTools;
using LastCamp.Game.Net;

namespace LastCamp.Bench;

/// <summary>
/// What the link to the players costs a server: real sockets, with the clients in a process of their own. And how late messages come
/// when datagrams get lost, over a network that is made up, so that the figures are the same in every run.
/// </summary>
sealed class TransportBench : IBench
{
    const int MessageBytes = 200, Rate = 15, WarmSeconds = 10, ClientStep = 10;
    const uint Version = 1;

    public string Name => "transport";
    public string About => "[--clients 100] [--seconds 10] [--delay 20] [--loss 5]: cost, garbage and lateness of the battle's link";

    public void Run(CommandLine options)
    {
        int clients = options.Number("clients", 100), seconds = options.Number("seconds", 10);
        if (options.Has("port"))
        {
            Call(options.Number("port", 0), clients, seconds);
            return;
        }
        Serve(clients, seconds);
        Lose(options.Number("delay", 20), options.Number("loss", 5));
    }

    static void Serve(int clients, int seconds)
    {
        using UdpWire wire = UdpWire.Listen(0);
        using var port = new Port(wire, Version, clients) { Opened = static link => link.IsKnown = true };
        using Process caller = Process.Start(Environment.ProcessPath!, [.. Arguments(), "transport", "--port", $"{wire.Port}", "--clients", $"{clients}", "--seconds", $"{seconds}"]);
        long came = 0, left = 0;
        port.Received += (_, _) => came++;
        byte[] message = new byte[MessageBytes];
        var clock = Stopwatch.StartNew();
        while (port.Links.Count < clients && clock.Elapsed.TotalSeconds < 60)
        {
            port.Poll(clock.ElapsedMilliseconds);
            port.Flush(clock.ElapsedMilliseconds);
            Thread.Sleep(1);
        }

        (TimeSpan cpu, long bytes, long cameBefore, long leftBefore, long wireBefore) = default((TimeSpan, long, long, long, long));
        double began = clock.Elapsed.TotalSeconds;
        for (int tick = 0; tick < (WarmSeconds + seconds) * Rate; tick++)
        {
            if (tick == WarmSeconds * Rate)
                (cpu, bytes, cameBefore, leftBefore, wireBefore) = (Environment.CpuUsage.TotalTime, GC.GetAllocatedBytesForCurrentThread(), came, left, port.SentBytes);
            long now = clock.ElapsedMilliseconds;
            port.Poll(now);
            for (int i = 0; i < port.Links.Count; i++)
            {
                if (port.Links[i].Send(message))
                    left++;
            }
            port.Flush(now);
            double wait = began + (tick + 1.0) / Rate - clock.Elapsed.TotalSeconds;
            if (wait > 0)
                Thread.Sleep((int)(wait * 1000));
        }
        double used = (Environment.CpuUsage.TotalTime - cpu).TotalMilliseconds;
        long made = GC.GetAllocatedBytesForCurrentThread() - bytes, all = came - cameBefore + left - leftBefore;
        Measure.Print("connections", port.Links.Count, "");
        Measure.Print("messages-each-way", Math.Min(came - cameBefore, left - leftBefore), "");
        Measure.Print("cpu-ms-per-10000-messages", used * 10_000 / all, "ms");
        Measure.Print("bytes-per-message", (double)made / all, "B");
        Measure.Print("wire-bytes-per-message", (double)(port.SentBytes - wireBefore) / (left - leftBefore), "B");
        if (!caller.WaitForExit(5000))
            caller.Kill();
    }

    /// <summary>Started by a program other than its own, such as dotnet, the process needs the assembly's name.</summary>
    static string[] Arguments() => Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet" ? [Environment.GetCommandLineArgs()[0]] : [];

    /// <summary>The other process: all clients.</summary>
    static void Call(int server, int clients, int seconds)
    {
        SocketAddress address = new IPEndPoint(IPAddress.Loopback, server).Serialize();
        var clock = Stopwatch.StartNew();
        byte[] message = new byte[MessageBytes];
        var ports = new Port[clients];
        for (int i = 0; i < clients; i++)
        {
            ports[i] = new Port(UdpWire.Open(AddressFamily.InterNetwork), Version, 0);
            ports[i].Connect(address, 0);
        }
        // Each has a beat of its own, as people do.
        const int Steps = 1000 / ClientStep;
        for (int step = 0; step < (WarmSeconds + seconds + 1) * Steps; step++)
        {
            for (int i = 0; i < clients; i++)
            {
                ports[i].Poll(clock.ElapsedMilliseconds);
                if (ports[i].Links.Count == 0)
                    continue;
                if (ports[i].Links[0].IsOpen && (step + i) * Rate / Steps != (step + i + 1) * Rate / Steps)
                    ports[i].Links[0].Send(message);
                ports[i].Flush(clock.ElapsedMilliseconds);
            }
            int wait = (step + 1) * ClientStep - (int)clock.ElapsedMilliseconds;
            if (wait > 0)
                Thread.Sleep(wait);
        }
        foreach (Port port in ports)
            port.Dispose();
    }

    /// <summary>A server that sends 15 times a second and a client that does so with its pictures.</summary>
    static void Lose(int delay, int percent)
    {
        const int Minutes = 20, ServerPort = 1, Picture = 16;
        var net = new LocalNet(1) { Delay = delay, Lost = percent / 100.0 };
        using var server = new Port(net.Open(ServerPort), Version, 1);
        using var client = new Port(net.Open(), Version, 0);
        List<double> down = [], up = [];
        client.Received += (_, message) => down.Add(net.Now - BinaryPrimitives.ReadInt64LittleEndian(message));
        server.Received += (_, message) => up.Add(net.Now - BinaryPrimitives.ReadInt64LittleEndian(message));
        client.Connect(LocalNet.Address(ServerPort), 0);
        byte[] text = new byte[MessageBytes];
        for (int now = 0; now < Minutes * 60_000; now++)
        {
            net.Now = now;
            BinaryPrimitives.WriteInt64LittleEndian(text, now);
            if (now % (1000 / Rate) == 0)
            {
                server.Poll(now);
                if (server.Links.Count > 0)
                    server.Links[0].Send(text);
                server.Flush(now);
            }
            if (now % Picture != 0)
                continue;
            client.Poll(now);
            if (now % (4 * Picture) == 0 && client.Links[0].IsOpen)
                client.Links[0].Send(text);
            client.Flush(now);
        }
        Tell("to-client", down);
        Tell("to-server", up);
        Measure.Print("wire-bytes-per-message-with-loss", (double)server.SentBytes / down.Count, "B");
    }

    static void Tell(string way, List<double> late)
    {
        late.Sort();
        foreach (int share in (ReadOnlySpan<int>)[50, 95, 99])
            Measure.Print($"{way}-{share}-percent-within", late[late.Count * share / 100], "ms");
    }
}
