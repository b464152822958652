using System.Collections.Concurrent;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace LastCamp.Engine.Tests;

/// <summary>What a server does wrong.</summary>
public enum ServerFault
{
    None,

    /// <summary>It sends half of the answer and then says nothing more.</summary>
    Stalls,

    /// <summary>It takes the question and says nothing at all.</summary>
    Silent,

    /// <summary>The link breaks in the middle of the answer.</summary>
    Cuts,

    /// <summary>A few bytes come now and then.</summary>
    Trickles,
    Overloaded,
    LoginPage,
    NoRanges,

    /// <summary>Asked for the rest, it sends another part.</summary>
    FalseRanges,
    AltersBytes,

    /// <summary>It names no length and goes on after the end.</summary>
    Endless,
}

/// <summary>A small http server on this machine that knows ranges, errs on command and remembers what was asked.</summary>
sealed class TestServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly CancellationTokenSource closed = new();

    public TestServer()
    {
        listener.Start();
        Url = $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/";
        Task.Run(Accept);
    }

    public string Url { get; }
    public ConcurrentDictionary<string, byte[]> Files { get; init; } = new();

    /// <summary>Method, path and range of each request.</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    /// <summary>What goes wrong with the answer for a path.</summary>
    public Func<string, ServerFault> Fault { get; set; } = static _ => ServerFault.None;

    async Task Accept()
    {
        try
        {
            while (true)
                _ = Answer(await listener.AcceptTcpClientAsync());
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
        }
    }

    async Task Answer(TcpClient client)
    {
        using (client)
        {
            try
            {
                await Answer(client.GetStream());
            }
            catch (Exception e) when (e is IOException or OperationCanceledException)
            {
                // Who asked has gone.
            }
        }
    }

    async Task Answer(NetworkStream stream)
    {
        using var reader = new StreamReader(stream, leaveOpen: true);
        string[] first = (await reader.ReadLineAsync(closed.Token) ?? "").Split(' ');
        string range = "";
        while (await reader.ReadLineAsync(closed.Token) is { Length: > 0 } line)
        {
            if (line.StartsWith("Range: ", StringComparison.OrdinalIgnoreCase))
                range = line["Range: ".Length..];
        }
        if (first.Length < 2)
            return;
        Requests.Enqueue($"{first[0]} {first[1]} {range}");

        ServerFault fault = Fault(first[1]);
        if (fault == ServerFault.Silent)
            await Task.Delay(Timeout.Infinite, closed.Token);
        bool known = Files.TryGetValue(first[1], out byte[]? data);
        (string status, byte[] whole) = fault switch
        {
            ServerFault.Overloaded => ("503 Service Unavailable", "busy"u8.ToArray()),
            ServerFault.LoginPage => ("200 OK", "<html>Please log in to {our} network</html>"u8.ToArray()),
            _ => known ? ("200 OK", data!) : ("404 Not Found", "none"u8.ToArray()),
        };
        int from = range == "" || !known || fault is ServerFault.NoRanges or ServerFault.Overloaded or ServerFault.LoginPage ? 0
            : int.Parse(range["bytes=".Length..].TrimEnd('-'), CultureInfo.InvariantCulture);
        string head = "Connection: close\r\nX-Mark: yes\r\n";
        if (from > 0 && fault == ServerFault.FalseRanges)
            from--;
        if (from > 0)
        {
            status = "206 Partial Content";
            head += $"Content-Range: bytes {from}-{whole.Length - 1}/{whole.Length}\r\n";
        }
        byte[] body = whole[from..];
        if (fault != ServerFault.Endless)
            head += $"Content-Length: {body.Length}\r\n";
        if (fault == ServerFault.AltersBytes && body.Length > 0)
            body[0] ^= 1;
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\n{head}\r\n"), closed.Token);
        if (first[0] != "HEAD")
            await Send(stream, body, fault);
    }

    async Task Send(NetworkStream stream, byte[] body, ServerFault fault)
    {
        if (fault == ServerFault.Trickles)
        {
            for (int i = 0; i < body.Length; i++)
            {
                await stream.WriteAsync(body.AsMemory(i, 1), closed.Token);
                await Task.Delay(100, closed.Token);
            }
            return;
        }
        await stream.WriteAsync(fault is ServerFault.Stalls or ServerFault.Cuts ? body.AsMemory(0, body.Length / 2) : body, closed.Token);
        if (fault == ServerFault.Stalls)
            await Task.Delay(Timeout.Infinite, closed.Token);
        while (fault == ServerFault.Endless)
            await stream.WriteAsync(body, closed.Token);
    }

    public void Dispose()
    {
        closed.Cancel();
        listener.Dispose();
    }
}
