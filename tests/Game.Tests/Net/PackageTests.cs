using TcpSocket.Proto;

namespace LastCamp.Game.Tests.Net;

public sealed class PackageTests
{
    static readonly byte[] Abc = "abc"u8.ToArray();

    [Fact]
    public void Messages_are_cut_out_of_pieces_and_damaged_ones_empty_the_buffer()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var buffer = new ByteBuffer(64);
        byte[] sent = [.. NetPackage.Pack(Abc), .. NetPackage.Empty(), .. NetPackage.Pack("d"u8)];
        List<string?> got = [];
        foreach (byte[] piece in sent.Chunk(10))
        {
            buffer.Write(piece);
            while (buffer.ReadBasePackage() is { } body)
                got.Add(System.Text.Encoding.ASCII.GetString(body));
        }
        Assert.Equal(["abc", "", "d"], got);
        Assert.Equal(0, buffer.Length);

        Assert.Throws<InvalidOperationException>(() => buffer.Write(new byte[65]));
        Assert.Equal(3, buffer.Write(Abc));
        Assert.Throws<InvalidOperationException>(() => buffer.Read(4));
        Assert.Throws<InvalidOperationException>(() => buffer.Read(0));
        Assert.Equal("ab"u8, buffer.Read(2));

        // Neither another tag nor what could never have room may stop all that follows.
        byte[] endless = NetPackage.Empty();
        endless[7] = 255;
        foreach (byte[] wrong in new[] { new byte[16], endless })
        {
            buffer.Write(wrong);
            Assert.Null(buffer.ReadBasePackage());
            Assert.Equal(0, buffer.Length);
        }
        Assert.Equal(2, test.Problems.Count);
        test.Problems.Clear();
    }

    [Theory]
    [InlineData("U1ADAAAAAAAAAAAAAAAAAGFiYw==", 3, "abc")]
    [InlineData("U1AAAAAAAAAAAAAAAAAAAA==", 0, null)]
    [InlineData("U1AEAAAAAAAAAAAAAAAAAGFiYw==", 4, null)]
    public void The_second_envelope_has_a_body_only_when_all_of_it_is_there(string sent, uint length, string? body)
    {
        var read = new BasePackage();
        read.Unmarshal(Convert.FromBase64String(sent));
        Assert.Equal((length, body), (read.Length, read.Body is { } bytes ? System.Text.Encoding.ASCII.GetString(bytes) : null));
        if (length == 3)
            Assert.Equal(sent, Convert.ToBase64String(BasePackage.FromBase64("YWJj").Marshal()));
        Assert.Equal("Invalid base package", Assert.Throws<InvalidDataException>(() => read.Unmarshal(new byte[15])).Message);
        Assert.Equal("Invalid base package with tag", Assert.Throws<InvalidDataException>(() => read.Unmarshal(new byte[16])).Message);
    }

    [Fact]
    public void A_packet_reaches_the_one_who_registered_for_its_command()
    {
        var registrar = new CmdRegistrar();
        List<uint> heard = [];
        registrar.RegisteHandle(7, packet =>
        {
            heard.Add(packet.Head.Cmd);
            return false;
        });
        Assert.Throws<ArgumentException>(() => registrar.RegisteHandle(7, static _ => true));
        var known = new CmdPacket { Head = new PkgHead { Cmd = 7 } };
        Assert.Equal((true, false, false), (registrar.DoHandle(known), registrar.DoHandle(new CmdPacket { Head = new PkgHead { Cmd = 8 } }), registrar.DoHandle(new CmdPacket())));
        Assert.Equal((true, false, false), (registrar.UnRegisteHandle(7), registrar.UnRegisteHandle(7), registrar.DoHandle(known)));
        Assert.Equal([7u], heard);
    }
}
