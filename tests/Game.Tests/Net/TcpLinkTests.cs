/*
 * Checks over a real loopback socket that a message is still delivered when the sender has gone
 * and the receiver writes before it reads. Two signals fix the order: connected lets the other
 * side speak and leave, and saidAndGone then lets the link send and begin to read.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace LastCamp.Game.Tests.Net;

public sealed class TcpLinkTests
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    [Fact]
    public async Task The_last_word_of_the_other_side_is_heard_even_by_one_who_talks()
    {
        // Port 0 lets the system pick a free one, which is read back below.
        using var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        using var saidAndGone = new ManualResetEventSlim();
        // Continuations run elsewhere, so the rest of the test doesn't run on the link's thread,
        // which is about to block.
        var connected = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        var heard = new TaskCompletionSource<byte[]>(TaskCreationOptions.RunContinuationsAsynchronously);
        var link = new TcpLink("test");
        // Whichever comes first decides: the message, or the end of the link as a failure.
        link.onReceived = bytes => heard.TrySetResult(bytes);
        link.onDisconnected = why => heard.TrySetException(new IOException($"nothing heard: {why}"));
        // Reading begins after this, when there is nobody left to write to.
        link.onConnected = () =>
        {
            connected.SetResult();
            saidAndGone.Wait(Patience);
            for (int i = 0; i < 100; i++)
                link.Send(NetPackage.Empty());
        };
        _ = Task.Run(() => link.ConnectServer("127.0.0.1", ((IPEndPoint)door.LocalEndpoint).Port));

        using (TcpClient other = await door.AcceptTcpClientAsync())
        {
            await connected.Task.WaitAsync(Patience);
            await other.GetStream().WriteAsync(NetPackage.Pack("farewell"u8));
            // With a linger time of zero, closing resets the connection instead of ending it in
            // order, so the link's sends meet a dead connection.
            other.LingerState = new LingerOption(true, 0);
        }
        saidAndGone.Set();

        Assert.Equal("farewell", Encoding.ASCII.GetString(await heard.Task.WaitAsync(Patience)));
    }
}
