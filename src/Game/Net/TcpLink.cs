using System.Buffers;
using System.IO.Pipelines;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Threading.Channels;

namespace LastCamp.Game.Net;

/// <summary>
/// A link over which whole messages travel: from a player to his camp, or from a battle server to the service that started it.
/// It tells what happens on threads of its own, one thing after another, and never about a link that was replaced or closed on purpose.
/// </summary>
public sealed class TcpLink(string name, bool isSafe = false)
{
    const int SEND_TIME_OUT = 3000, ConnectTimeout = 5000, MaxMessageSize = 16384, Largest = 16 << 20;

    static readonly TimeSpan SignOfLife = TimeSpan.FromSeconds(5);

    readonly Lock gate = new();

    Session? current;

    public Action? onConnected { get; set; }
    public Action<string>? onDisconnected { get; set; }
    public Action<string>? onException { get; set; }
    public Action<byte[]>? onReceived { get; set; }

    /// <summary>A link has begun or ended at this program's wish: what the one before has told no longer counts.</summary>
    public Action? onReplaced { get; set; }

    public bool IsConnecting => Volatile.Read(ref current) is { IsOpen: false };
    public bool IsConnected => Volatile.Read(ref current) is { IsOpen: true };

    /// <summary>The mark of the camp at the other end of a <see cref="SafeLink"/>.</summary>
    public string Mark => (Volatile.Read(ref current)?.Stream as SslStream)?.RemoteCertificate is { } shown ? SafeLink.Mark(shown) : "";

    public void ConnectServer(string host, int port)
    {
        DebugLog.LogWarning("Connecting", name, host, port);
        var next = new Session();
        Replace(next);
        _ = Run(next, host, port);
    }

    /// <summary>Sends a packed message; without a link it is lost.</summary>
    public void Send(byte[] package)
    {
        if (Volatile.Read(ref current) is { IsOpen: true } session)
            session.Unsent.Writer.TryWrite(package);
    }

    /// <summary>Ends the link without a word.</summary>
    public void CloseSocket() => Replace(null);

    /// <summary>Ends the link, and says so.</summary>
    public void CallCloseSocket()
    {
        if (!IsConnected)
            return;
        CloseSocket();
        onDisconnected?.Invoke("closed here");
    }

    void Replace(Session? next)
    {
        Session? before;
        lock (gate)
        {
            (before, current) = (current, next);
            onReplaced?.Invoke();
        }
        before?.Dispose();
    }

    async System.Threading.Tasks.Task Run(Session session, string host, int port)
    {
        string why = "";
        try
        {
            Stream stream;
            using (var patience = new CancellationTokenSource(ConnectTimeout))
            {
                await session.Client.ConnectAsync(host, port, patience.Token).ConfigureAwait(false);
                stream = session.Client.GetStream();
                if (isSafe)
                    stream = await SafeLink.Begin(stream, patience.Token).ConfigureAwait(false);
            }
            session.Stream = stream;
            session.IsOpen = true;
            Tell(session, onConnected);
            _ = Write(session, stream);
            await NetPackage.ReadAll(PipeReader.Create(stream), Largest, body => Take(session, body)).ConfigureAwait(false);
        }
        catch (Exception e) when (e is InvalidDataException or AuthenticationException)
        {
            why = e.Message;
            Tell(session, () => onException?.Invoke(e.Message));
        }
        catch (Exception e) when (e is IOException or SocketException or ObjectDisposedException or OperationCanceledException or InvalidOperationException)
        {
            why = e.Message;
        }
        session.Dispose();
        Tell(session, () =>
        {
            current = null;
            onDisconnected?.Invoke(why);
        });
    }

    void Take(Session session, ReadOnlySequence<byte> body)
    {
        if (body.IsEmpty)
            return;
        if (body.Length > MaxMessageSize)
            DebugLog.LogWarning("A message is too long:", name, body.Length);
        Tell(session, () => onReceived?.Invoke(body.ToArray()));
    }

    // One writer keeps the messages in their order. A program that is busy loading shall not seem dead.
    static async System.Threading.Tasks.Task Write(Session session, Stream stream)
    {
        try
        {
            ChannelReader<byte[]> unsent = session.Unsent.Reader;
            while (!unsent.Completion.IsCompleted)
            {
                using var pause = new CancellationTokenSource(SignOfLife);
                byte[] package = await Next(unsent, pause.Token).ConfigureAwait(false);
                using var patience = new CancellationTokenSource(SEND_TIME_OUT);
                await stream.WriteAsync(package, patience.Token).ConfigureAwait(false);
            }
        }
        catch (IOException)
        {
            // The other side has gone. What it said last may not have been read yet; whoever reads it notices the end, too.
            return;
        }
        catch (Exception e) when (e is ObjectDisposedException or OperationCanceledException or ChannelClosedException)
        {
            // This side has ended the link, or the other one doesn't read.
        }
        stream.Dispose();
    }

    static async ValueTask<byte[]> Next(ChannelReader<byte[]> unsent, CancellationToken pause)
    {
        try
        {
            return await unsent.ReadAsync(pause).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            return NetPackage.Empty();
        }
    }

    void Tell(Session session, Action? what)
    {
        lock (gate)
        {
            if (session == current)
                what?.Invoke();
        }
    }

    sealed class Session : IDisposable
    {
        internal TcpClient Client { get; } = new() { NoDelay = true };
        internal Channel<byte[]> Unsent { get; } = Channel.CreateUnbounded<byte[]>(new UnboundedChannelOptions { SingleReader = true });
        internal Stream? Stream { get; set; }
        internal volatile bool IsOpen;

        // What was said last still leaves: the writer ends an open link after it.
        public void Dispose()
        {
            bool isWritten = IsOpen;
            IsOpen = false;
            Unsent.Writer.TryComplete();
            if (!isWritten)
                Client.Dispose();
        }
    }
}
