using System.Net;
using System.Threading.Channels;
using LastCamp.Game.Net;
using LastCamp.Service.Battles;
using LastCamp.Service.People;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Core.Features;

namespace LastCamp.Service.Links;

/// <summary>
/// One connection of a player or a battle server. Whoever sends to it never waits; one that doesn't read is dropped. What is sent leaves when "kept" says
/// that it will still be true after a crash.
/// </summary>
sealed class Link(ConnectionContext connection, Func<Task> kept, Rate? rate = null)
{
    const int MostUnread = 512;

    static readonly MessageParser<CmdPacket> Parser = CmdPacket.Parser.WithDiscardUnknownFields(true);

    readonly Channel<byte[]> unread = Channel.CreateBounded<byte[]>(new BoundedChannelOptions(MostUnread) { SingleReader = true });

    readonly long since = Environment.TickCount64;
    long heard = Environment.TickCount64;
    volatile bool isFinishing;

    public IPAddress From { get; } = AddressOf(connection);

    public TimeSpan Age => TimeSpan.FromMilliseconds(Environment.TickCount64 - since);
    public TimeSpan Silence => TimeSpan.FromMilliseconds(Environment.TickCount64 - Volatile.Read(ref heard));

    /// <summary>What the player's device has to sign; belongs to the link's own thread.</summary>
    public string Question { get; set; } = "";

    /// <summary>Who came over this link; belongs to the lobby's thread.</summary>
    public Player? Player { get; set; }

    /// <summary>The battle that is played at the other end; belongs to the lobby's thread.</summary>
    public Battle? Battle { get; set; }

    public static IPAddress AddressOf(ConnectionContext connection) => (connection.RemoteEndPoint as IPEndPoint)?.Address is { } address
        ? address.IsIPv4MappedToIPv6 ? address.MapToIPv4() : address
        : IPAddress.None;

    public void Send(byte[] package)
    {
        // Whoever is sent away must still hear why.
        if (!unread.Writer.TryWrite(package) && !isFinishing)
            Close("does not read");
    }

    /// <summary>Ends the link after all that waits has been sent.</summary>
    public void Finish()
    {
        isFinishing = true;
        unread.Writer.TryComplete();
    }

    public void Close(string why) => connection.Abort(new ConnectionAbortedException(why));

    /// <summary>Hands on each packet until the link ends. Gives what was wrong with the other side, if anything.</summary>
    public async Task<string> Run(int largest, Action<CmdPacket> take)
    {
        Task writing = Write();
        string wrong = "";
        try
        {
            await NetPackage.ReadAll(connection.Transport.Input, largest, body =>
            {
                // Whoever is sent away can't play on, and his silence ends the link should he not read why.
                if (isFinishing)
                    return;
                Volatile.Write(ref heard, Environment.TickCount64);
                if (rate?.Take() == false)
                    throw new InvalidDataException("too many messages");
                if (body.IsEmpty)
                    return;
                CmdPacket packet = Parser.ParseFrom(body);
                if (packet.Head is null)
                    throw new InvalidDataException("a packet without a head");
                take(packet);
            }, connection.ConnectionClosed);
        }
        catch (Exception e) when (e is InvalidDataException or InvalidProtocolBufferException)
        {
            wrong = e.Message;
            Close(wrong);
        }
        catch (Exception e) when (e is IOException or OperationCanceledException)
        {
            // Gone without a word.
        }
        Finish();
        await writing;
        return wrong;
    }

    async Task Write()
    {
        try
        {
            await foreach (byte[] package in unread.Reader.ReadAllAsync(connection.ConnectionClosed))
            {
                Put(package);
                while (unread.Reader.TryRead(out byte[]? more))
                    Put(more);
                await kept();
                await connection.Transport.Output.FlushAsync(connection.ConnectionClosed);
            }
            await connection.Transport.Output.CompleteAsync();
            // An encrypted link doesn't end with its output.
            if (connection.Features.Get<ISslStreamFeature>() is { } safe)
                await safe.SslStream.ShutdownAsync();
        }
        catch (Exception e) when (e is IOException or OperationCanceledException or InvalidOperationException)
        {
            // The other side is gone; reading notices it, too.
        }
    }

    void Put(byte[] package) => System.Buffers.BuffersExtensions.Write(connection.Transport.Output, package);
}
