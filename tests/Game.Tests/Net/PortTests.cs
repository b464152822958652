using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace LastCamp.Game.Tests.Net;

public sealed class PortTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Messages_of_every_size_come_whole_and_in_order_through_a_bad_network(int seed)
    {
        using var pair = new Pair(seed);
        (pair.Net.Lost, pair.Net.Doubled, pair.Net.Jitter) = (0.2, 0.05, 60);
        var dice = new Random(seed);
        int[] sizes = [.. Enumerable.Range(0, 300).Select(i => i % 50 == 49 ? Link.LargestMessage : dice.Next(1, 3000))];
        int came = 0, sent = 0;
        pair.Server.Received += (_, message) =>
        {
            Assert.True(message.SequenceEqual(Message(came, sizes[came])));
            came++;
        };
        Link link = pair.Connect();
        pair.RunUntil(() =>
        {
            while (sent < sizes.Length && link.Send(Message(sent, sizes[sent])))
                sent++;
            return came == sizes.Length;
        });
        pair.Run(5000);
        Assert.Equal(0, link.Unconfirmed);

        static byte[] Message(int number, int size)
        {
            byte[] bytes = new byte[size];
            for (int i = 0; i < size; i++)
                bytes[i] = (byte)(i * 7 + number);
            return bytes;
        }
    }

    [Fact]
    public void Sending_and_receiving_makes_no_garbage()
    {
        using var pair = new Pair();
        int came = 0;
        pair.Server.Received += (_, _) => came++;
        Link link = pair.Connect();
        byte[] message = new byte[200];
        // The network itself is made of garbage, so only the ends are counted.
        long made = 0;
        for (int i = 0; i < 400; i++)
        {
            pair.Net.Now += 10;
            made = i < 200 ? 0 : made;
            long before = GC.GetAllocatedBytesForCurrentThread();
            link.Send(message);
            pair.Server.Poll(pair.Now);
            pair.Client.Poll(pair.Now);
            made += GC.GetAllocatedBytesForCurrentThread() - before;
            pair.Client.Flush(pair.Now);
            pair.Server.Flush(pair.Now);
        }
        Assert.True(came > 390);
        Assert.Equal(0, made);
    }

    [Fact]
    public void A_link_ends_when_the_other_side_is_gone_or_has_closed_it()
    {
        using var pair = new Pair();
        pair.Connect();
        pair.Run(60_000);
        Assert.Empty(pair.ClientEnds);

        pair.Server.Close(pair.There);
        pair.Run(100);
        Assert.Equal([LinkEnd.Closed], pair.ClientEnds);

        pair.Connect();
        pair.Net.Lost = 1;
        pair.Run(11_000);
        Assert.Equal([LinkEnd.Closed, LinkEnd.Silence], pair.ClientEnds);
        Assert.Equal([LinkEnd.Closed, LinkEnd.Silence], pair.ServerEnds);

        // A server that was started anew knows nobody, and says so at once.
        pair.Net.Lost = 0;
        Link link = pair.Connect();
        pair.Net.Lost = 1;
        pair.Server.Close(pair.There);
        pair.Net.Lost = 0;
        link.Send([1]);
        pair.Run(100);
        Assert.True(link.HasEnded);
    }

    [Fact]
    public void After_a_gap_in_the_network_both_sides_soon_hear_what_they_have_missed()
    {
        const int Frame = 70, Gap = 4000;
        using var pair = new Pair();
        (pair.Net.Delay, pair.Net.Jitter) = (100, 40);
        Link link = pair.Connect();
        int sent = 0, server = 0, client = 0;
        pair.Server.Received += (_, _) => server++;
        pair.Client.Received += (_, _) => client++;
        Play(2000);
        pair.Net.Lost = 1;
        Play(Gap);
        pair.Net.Lost = 0;
        int missed = sent;
        int late = 0;
        for (; server < missed || client < missed; late += Frame)
            Play(Frame);
        Assert.InRange(late, 1, 500);

        void Play(int milliseconds)
        {
            for (int i = 0; i < milliseconds; i += Frame, sent++)
            {
                link.Send([1]);
                pair.There.Send([1]);
                pair.Run(Frame);
            }
        }
    }

    [Fact]
    public void Who_stands_still_while_a_map_loads_does_not_lose_his_link()
    {
        const int Long = 15_000;
        using var pair = new Pair();
        Link link = pair.Client.Connect(LocalNet.Address(Pair.ServerPort), pair.Now);
        pair.Net.Now += Long;
        pair.RunUntil(() => link.IsOpen || link.HasEnded);
        pair.Net.Now += Long;
        pair.Run(1000);
        Assert.Empty(pair.ClientEnds);
        Assert.Empty(pair.ServerEnds);
    }

    [Fact]
    public void Who_finds_no_place_or_speaks_another_version_hears_why()
    {
        using var full = new Pair(places: 1);
        full.Connect();
        full.There.IsKnown = true;
        full.Connect();
        Assert.Equal([LinkEnd.Full], full.ClientEnds);
        using var old = new Pair(clientVersion: 2);
        old.Connect();
        Assert.Equal([LinkEnd.OtherVersion], old.ClientEnds);
        Assert.Empty(old.Server.Links);
    }

    /// <summary>Somebody who only takes places, with more programs than there are places.</summary>
    [Fact]
    public void Strangers_keep_nobody_out_who_is_let_in_at_once()
    {
        using var pair = new Pair(places: 10);
        Link known = pair.Connect();
        pair.There.IsKnown = true;
        var strangers = new List<Port>();
        for (int i = 0; i < 30; i++)
        {
            var stranger = new Port(pair.Net.Open(), 1, 0);
            strangers.Add(stranger);
            stranger.Connect(LocalNet.Address(Pair.ServerPort), pair.Now);
            for (int step = 0; step < 20; step++)
            {
                pair.Run(10);
                stranger.Poll(pair.Now);
                stranger.Flush(pair.Now);
            }
        }
        Assert.Equal(10, pair.Server.Links.Count);
        Assert.True(pair.Connect().IsOpen);
        Assert.False(known.HasEnded);
        strangers.ForEach(static port => port.Dispose());
    }

    /// <summary>Each link costs the server the making of a key.</summary>
    [Fact]
    public void One_program_gets_only_a_few_links_at_once()
    {
        using var pair = new Pair(places: 100);
        for (int i = 0; i < 50; i++)
            pair.Client.Connect(LocalNet.Address(Pair.ServerPort), pair.Now);
        pair.Run(2000);
        Assert.InRange(pair.Server.Links.Count, 1, 10);
    }

    [Fact]
    public void Nobody_opens_a_link_in_anothers_name_or_speaks_on_it()
    {
        using var pair = new Pair();
        IWire stranger = pair.Net.Open();
        var ask = new byte[24];
        (ask[4], ask[8]) = (1, 7);
        // Without the cookie that went to his address, however often he asks.
        for (int i = 0; i < 1000; i++)
        {
            BinaryPrimitives.WriteInt32LittleEndian(ask.AsSpan(12), i);
            stranger.Send(ask, LocalNet.Address(Pair.ServerPort));
        }
        pair.Run(100);
        Assert.Empty(pair.Server.Links);

        int came = 0;
        pair.Server.Received += (_, _) => came++;
        Link link = pair.Connect();
        byte[] said = [];
        pair.Net.Heard = datagram => said = datagram;
        link.Send("my secret"u8);
        pair.Run(10);
        pair.Net.Heard = null;
        Assert.Equal(link.Token, BitConverter.ToUInt32(said));
        Assert.Equal(-1, said.AsSpan().IndexOf("secret"u8));
        pair.Run(100);
        Assert.Equal(1, came);

        // What was heard on the line counts once, and only as it was said.
        byte[] changed = [.. said];
        changed[^20] ^= 1;
        stranger.Send(said, LocalNet.Address(Pair.ServerPort));
        pair.ClientWire.Send(said, LocalNet.Address(Pair.ServerPort));
        pair.ClientWire.Send(changed, LocalNet.Address(Pair.ServerPort));
        pair.Run(100);
        Assert.Equal(1, came);
        Assert.Empty(pair.ServerEnds);
    }

    [Fact]
    public void Who_asks_with_no_half_of_a_key_gets_no_link()
    {
        using var pair = new Pair();
        Link link = pair.Client.Connect(LocalNet.Address(Pair.ServerPort), pair.Now);
        link.Key.Half.AsSpan().Fill(7);
        pair.Run(500);
        Assert.Equal([LinkEnd.Nonsense], pair.ClientEnds);
        Assert.Empty(pair.Server.Links);
    }

    public static TheoryData<string, string> Hostile => new()
    {
        // A header takes 12 bytes: next expected piece, pieces beyond it, times. Then pieces: number, length, bytes.
        { "half a header", "00000000 00000000" },
        { "confirms what was never sent", "05000000 00000000 00000000" },
        { "confirms beyond what was sent", "00000000 01000000 00000000" },
        { "a piece longer than the datagram", "00000000 00000000 00000000 0000 0a00 01" },
        { "an empty piece", "00000000 00000000 00000000 0000 0000" },
        { "half a piece's header", "00000000 00000000 00000000 0000 01" },
        { "a piece far ahead", "00000000 00000000 00000000 0001 0100 01" },
        { "a message cut into crumbs", "00000000 00000000 00000000 0000 0180 01" },
    };

    [Theory]
    [MemberData(nameof(Hostile))]
    public void A_packet_that_makes_no_sense_ends_its_link(string what, string hex)
    {
        using var pair = new Pair();
        Link link = pair.Connect();
        pair.Say(link, Convert.FromHexString(hex.Replace(" ", "")));
        pair.Run(50);
        Assert.True(pair.ServerEnds is [LinkEnd.Nonsense], what);
    }

    [Fact]
    public void A_message_without_end_ends_its_link()
    {
        using var pair = new Pair();
        Link link = pair.Connect();
        int piece = Link.LargestPiece;
        for (ushort i = 0; i < 130; i++)
        {
            byte[] packet = new byte[Link.Header + 4 + piece];
            BinaryPrimitives.WriteUInt16LittleEndian(packet.AsSpan(Link.Header), i);
            BinaryPrimitives.WriteUInt16LittleEndian(packet.AsSpan(Link.Header + 2), (ushort)(piece | 0x8000));
            pair.Say(link, packet);
        }
        pair.Run(50);
        Assert.Equal([LinkEnd.Nonsense], pair.ServerEnds);
    }

    [Fact]
    public void An_empty_datagram_does_not_make_a_socket_deaf()
    {
        using UdpWire wire = UdpWire.Listen(0), other = UdpWire.Open(AddressFamily.InterNetwork);
        SocketAddress to = new IPEndPoint(IPAddress.Loopback, wire.Port).Serialize(), from = new IPEndPoint(IPAddress.IPv6Any, 0).Serialize();
        other.Send([], to);
        other.Send([1, 2], to);
        byte[] datagram = new byte[10];
        List<int> lengths = [];
        Assert.True(SpinWait.SpinUntil(() =>
        {
            if (wire.Receive(datagram, from) is >= 0 and var length)
                lengths.Add(length);
            return lengths.Count == 2;
        }, 10_000));
        Assert.Equal([0, 2], lengths);
    }
}
