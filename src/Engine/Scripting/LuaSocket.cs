/*
 * Gives scripts the time of day and TCP connections through the functions that Module registers. A
 * script gets a socket from tcp and passes it as the first argument of the other socket calls:
 * connect, then send and receive, then close, with settimeout wherever the wait should change.
 * These calls block the script, each wait limited by the socket's timeout. Network failures end in
 * Run, which makes them refusals that the script can read.
 */
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>The script module "socket.core": the time, and connections to hosts that the program has allowed.</summary>
public sealed unsafe class LuaSocket : IDisposable
{
    const int LongestWait = 1000;

    readonly TcpClient client = new() { NoDelay = true };
    /// <summary>
    /// In milliseconds, from 0 to LongestWait: a script can shorten the wait but not lengthen it.
    /// </summary>
    int timeout = LongestWait;

    internal static LuaClass Module { get; } = new("socket.core", typeof(LuaSocket), static m =>
    {
        m.Method("gettime", &Time, 0);
        m.Method("tcp", &Open, 0);
        m.Method("connect", &Connect);
        m.Method("send", &Send);
        m.Method("receive", &Receive);
        m.Method("settimeout", &SetTimeout, 2);
        m.Method("close", &Close, 1);
    });

    public void Dispose() => client.Dispose();

    // The game stands still while a script waits, so a peer that neither sends nor reads must not hold it.
    NetworkStream Stream()
    {
        NetworkStream stream = client.GetStream();
        // A network stream accepts no timeout of 0, so 0 becomes one millisecond. Set at each use,
        // it follows the latest settimeout.
        stream.ReadTimeout = stream.WriteTimeout = Math.Max(1, timeout);
        return stream;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Time(nint l) => Run(l, static c =>
#pragma warning disable RS0030 // Scripts ask for the time of day; no rule of a battle runs in them.
        c.Return((DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds));
#pragma warning restore RS0030

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Open(nint l) => Run(l, static c => c.Return(new LuaSocket()));

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Connect(nint l) => Run(l, static c =>
    {
        string host = c.Get<string>(2) ?? "";
        if (!Peer.Current.Get<LuaHosts>().Allowed.Contains(host))
            return c.Refuse($"scripts may not connect to {host}");
        LuaSocket socket = c.Self<LuaSocket>();
        int port = c.Get<int>(3);
        // On a thread of its own: while the shared ones are busy, the answer of a host near by would come too late.
        var connected = Task.Factory.StartNew(() => socket.client.Connect(host, port), default, TaskCreationOptions.LongRunning, TaskScheduler.Default);
        // Wait gives false when the time runs out; a connection that fails sooner makes it throw,
        // which Run turns into a refusal.
        return connected.Wait(socket.timeout) ? c.Return(1) : c.Refuse("timeout");
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Send(nint l) => Run(l, static c =>
    {
        byte[] data = c.Get<byte[]>(2) ?? [];
        c.Self<LuaSocket>().Stream().Write(data);
        return c.Return(data.Length);
    });

    /// <summary>Takes a number of bytes, or without one whatever has come.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Receive(nint l) => Run(l, static c =>
    {
        LuaSocket socket = c.Self<LuaSocket>();
        int wanted = c.Is<int>(2) ? c.Get<int>(2) : socket.client.Available;
        // A request for -5 bytes gives an empty array, and one for 2,000,000 gives 1,048,576.
        byte[] data = new byte[Math.Clamp(wanted, 0, 1 << 20)];
        // Fills the whole array; a peer that closes earlier causes an EndOfStreamException, caught
        // in Run as an IOException.
        socket.Stream().ReadExactly(data);
        return c.Return(data);
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int SetTimeout(nint l) => Run(l, static c =>
    {
        // Scripts count in seconds: 0.25 becomes 250, 5 becomes 1000 and -1 becomes 0.
        c.Self<LuaSocket>().timeout = (int)Math.Clamp(c.Get<double>(2) * 1000, 0, LongestWait);
        return c.Return(1);
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Close(nint l) => Run(l, static c =>
    {
        c.Self<LuaSocket>().Dispose();
        return c.Return(1);
    });

    static int Run(nint l, LuaCall.Body body) => LuaCall.Run(l, c =>
    {
        try
        {
            return body(c);
        }
        catch (Exception e) when (e is IOException or SocketException or AggregateException or InvalidOperationException)
        {
            // Wait wraps the real error in an AggregateException, so the inner text is preferred.
            return c.Refuse(e.InnerException?.Message ?? e.Message);
        }
    });
}
