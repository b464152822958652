/*
 * Checks how messages become frames, how frames are put together again, and how client and server
 * transporters connect and part. Ends opens up Serialize and Handle, so the frame tests need no
 * network. The connection tests replace the openers in Wires.Own, which belong to the entered
 * peer, and move time on by running frames. Handlers have to be registered before a frame arrives
 * for them to hear it.
 */
using System.Net.Sockets;
using Google.Protobuf;
using ProtoNet;

namespace LastCamp.Game.Tests.Net;

public sealed class TransporterTests
{
    /// <summary>Writes frames, and reads what it is given.</summary>
    sealed class Ends : Transporter
    {
        public byte[] Write(IMessage message) => Serialize(message).ToArray();
        public bool Read(NetworkConnection from, ReadOnlySpan<byte> came) => Handle(from, came);
    }

    [Fact]
    public void A_frame_is_length_type_code_and_message()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        // The length 01000000 is 1, lowest byte first, and counts what follows the type code C911.
        // That is the one byte 00, the size of a message without fields.
        Assert.Equal("01000000C91100", Convert.ToHexString(new Ends().Write(new BattleLoadingCompleted())));
        Assert.Equal(0xA8CF, Transporter.GetTypeCode(SyncSnapshotInfo.Descriptor));
        var types = BattleCmdReflection.Descriptor.MessageTypes;
        // Two types with the same code could not be told apart on arrival, so a new message must
        // not clash with those there are.
        Assert.Equal(types.Count, types.Select(Transporter.GetTypeCode).Distinct().Count());
    }

    [Fact]
    public void Long_frames_come_in_slices_that_may_mix_with_those_of_others()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var ends = new Ends();
        List<string> heard = [];
        ends.Register<BattleLoginIn>((_, m) => heard.Add(m.Nickname));
        NetworkConnection one = new(1), other = new(2);
        byte[] a = ends.Write(new BattleLoginIn { Nickname = new string('a', 300_000) }), b = ends.Write(new BattleLoginIn { Nickname = new string('b', 200_000) });
        for (int at = 0; at < a.Length; at += ends.MaxMessageSize)
        {
            // Slices of both frames take turns, so what has come so far must be kept for each
            // connection by itself.
            foreach ((byte[] frame, NetworkConnection from) in ((byte[], NetworkConnection)[])[(a, one), (b, other)])
            {
                if (at < frame.Length)
                    Assert.True(ends.Read(from, frame.AsSpan(at, Math.Min(ends.MaxMessageSize, frame.Length - at))));
            }
        }
        // The shorter frame needs fewer slices and is complete first, although the longer one
        // began before it.
        Assert.Equal([200_000, 300_000], heard.Select(h => h.Length));
        // A fresh frame on the same connection shows that nothing of the long one is left in the
        // way.
        ends.Read(one, ends.Write(new BattleLoginIn { Nickname = "next" }));
        Assert.Equal("next", heard[^1]);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("01000000", false)]
    [InlineData("00000000C911", false)]
    [InlineData("FFFFFFFFC91100", false)]
    [InlineData("FFFFFF7FC91100", false)]
    [InlineData("010000000000FF", true)] // an unknown type
    [InlineData("01000000C911FF", true)] // a length without end
    [InlineData("02000000C9110508", true)] // longer than the frame
    public void Nothing_is_believed_of_a_frame(string hex, bool goesOn)
    {
        // goesOn is the answer expected from Handle. It is false where the header is cut short or
        // its length is of no use, such as 0, -1 or 2,147,483,647, and true where just the content
        // is bad. In the last case the size byte 05 promises five bytes, but one follows.
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var ends = new Ends();
        int heard = 0;
        ends.Register<BattleLoadingCompleted>((_, _) => heard++);
        var from = new NetworkConnection(1);
        Assert.Equal(goesOn, ends.Read(from, Convert.FromHexString(hex)));
        Assert.NotEmpty(test.Problems);
        Assert.Equal(0, heard);
        // Whatever came before, a good frame on the same connection must still be heard.
        Assert.True(ends.Read(from, ends.Write(new BattleLoadingCompleted())));
        Assert.Equal(1, heard);
    }

    [Fact]
    public void An_attempt_ends_at_once_where_there_is_no_way()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        GameLooper.InstallFrameHooks();
        // The two addresses fail in different places: a name part may have 63 letters at most, so
        // 64 can't be looked up, while ::1 needs no look-up and fails on opening.
        Wires.Own.Open = static _ => throw new SocketException((int)SocketError.AddressFamilyNotSupported);
        // No name is so long.
        foreach (string address in (string[])[new string('a', 64), "::1"])
        {
            int ended = 0;
            // With the longest possible time-out, an end that comes soon can't be due to waiting.
            var guest = new ClientTransporter(address, 7000, 1) { ConnectMillionsecondsTimeout = int.MaxValue };
            guest.onDisconnected += () => ended++;
            guest.Start();
            test.RunUntil(() => ended > 0);
            // The attempt must end exactly once; a second call would make the count 2.
            Assert.Equal((1, false, LinkEnd.Silence), (ended, guest.Connecting, guest.LastEnd));
        }
    }

    [Fact]
    public void A_client_finds_his_server_and_hears_when_it_goes()
    {
        var net = new LocalNet(1) { Delay = 20 };
        using TestPeer server = new(), client = new();
        foreach (TestPeer peer in (TestPeer[])[server, client])
        {
            using Peer.Scope _ = peer.Peer.Enter();
            // Both peers open their ends on the same LocalNet, which is how they find each other.
            GameLooper.InstallFrameHooks();
            (Wires.Own.Listen, Wires.Own.Open) = (port => net.Open(port), _ => net.Open());
        }
        List<string> told = [];
        ServerTransporter host;
        using (server.Peer.Enter())
        {
            host = new ServerTransporter(7000, 1);
            // Answers with the length of the name, so "id 5" for Marlo proves that the request
            // arrived whole and the reply came back.
            host.Register<BattleLoginIn>((from, m) => host.SendToClient(from, new BattleLoginInBack { PvpId = m.Nickname.Length }));
            host.onClientDisconnect += from => told.Add($"{from.address} left");
            host.Start();
        }
        ClientTransporter guest;
        using (client.Peer.Enter())
        {
            guest = new ClientTransporter("127.0.0.1", 7000, 1) { ConnectMillionsecondsTimeout = 1000 };
            guest.Register<BattleLoginInBack>((_, m) => told.Add($"id {m.PvpId}"));
            guest.onConnected += () => guest.Send(new BattleLoginIn { Nickname = "Marlo" });
            guest.onDisconnected += () => told.Add($"gone: {guest.LastEnd}");
            guest.Start();
        }
        Run(1);
        Assert.Equal(["id 5"], told);
        using (server.Peer.Enter())
            host.Disconnect(1);
        Run(1);
        // The server hears of the parting first, and the client is told Closed, not Silence.
        Assert.Equal(["id 5", "127.0.0.1 left", "gone: Closed"], told);

        // From here everything is lost. The same guest starts again, and two seconds are enough
        // for its time-out of 1000 milliseconds to run out.
        net.Lost = 1;
        using (client.Peer.Enter())
            guest.Start();
        Run(2);
        Assert.Equal("gone: Silence", told[^1]);

        void Run(int seconds)
        {
            // Fifty steps of 20 milliseconds make a second, and the delay of the network is one
            // step.
            for (int i = 0; i < seconds * 50; i++)
            {
                net.Now += 20;
                server.Run(1, 0.02);
                client.Run(1, 0.02);
            }
        }
    }
}
