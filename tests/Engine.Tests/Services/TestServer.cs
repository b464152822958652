using System.Collections.Concurrent;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace LastCamp.Engine.Tests;

/// <summary>A small http server on this machine that knows ranges and remembers what was asked.</summary>
sealed class TestServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);

    public TestServer()
    {
        listener.Start();
        Url = $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/";
        Task.Run(Accept);
    }

    public string Url { get; }
    public ConcurrentDictionary<string, byte[]> Files { get; } = new();

    /// <summary>Method, path and range of each request.</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    /// <summary>Answers with the headers and half of the data, then says nothing more.</summary>
    public bool Stalls { get; set; }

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
            NetworkStream stream = client.GetStream();
            using var reader = new StreamReader(stream, leaveOpen: true);
            string[] first = (await reader.ReadLineAsync() ?? "").Split(' ');
            string range = "";
            while (await reader.ReadLineAsync() is { Length: > 0 } line)
            {
                if (line.StartsWith("Range: ", StringComparison.OrdinalIgnoreCase))
                    range = line["Range: ".Length..];
            }
            if (first.Length < 2)
                return;
            Requests.Enqueue($"{first[0]} {first[1]} {range}");

            bool known = Files.TryGetValue(first[1], out byte[]? data);
            int from = range == "" ? 0 : int.Parse(range["bytes=".Length..].TrimEnd('-'), CultureInfo.InvariantCulture);
            byte[] body = (data ?? "none"u8.ToArray())[from..];
            string status = !known ? "404 Not Found" : from > 0 ? "206 Partial Content" : "200 OK";
            await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {body.Length}\r\nConnection: close\r\nX-Mark: yes\r\n\r\n"));
            if (first[0] == "HEAD")
                return;
            await stream.WriteAsync(body.AsMemory(0, Stalls ? body.Length / 2 : body.Length));
            if (Stalls)
                await Task.Delay(TimeSpan.FromSeconds(20));
        }
    }

    public void Dispose() => listener.Dispose();
}
