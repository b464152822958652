using System.IO.Pipelines;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Md;
using TcpSocket.Proto;

namespace LastCamp.Game.Tests.Server;

/// <summary>The battle server's end of the link, against a service that does what the test wants.</summary>
public sealed class ServiceLinkTests : IDisposable
{
    readonly TestPeer test = new();
    readonly TcpListener service = new(IPAddress.Loopback, 0);

    public ServiceLinkTests() => service.Start();

    public void Dispose()
    {
        test.Dispose();
        service.Dispose();
    }

    [Fact]
    public void After_a_broken_link_the_service_hears_again_what_it_has_not_confirmed()
    {
        using Peer.Scope _ = test.Peer.Enter();
        GameLooper.InstallFrameHooks();
        ServerMsgHandler handler = ServerMsgHandler.Instance;
        handler.LongestSilence = 0.2;
        bool answered = false;
        handler.Register<HeartbeatRsp>(_ => answered = true);
        handler.Connect("127.0.0.1", ((IPEndPoint)service.LocalEndpoint).Port);
        handler.Introduce(new Register { BattleId = "b" });
        using (Visitor first = Accept())
        {
            Assert.Equal([(1000u, 1u)], first.Hear(test, 1));
            handler.Report(BATTLE_CMD.Battleclost, new BattleClose());
            handler.Send(BATTLE_CMD.Heartbeat, new Heartbeat());
            Assert.Equal([(2001u, 2u), (1001u, 3u)], first.Hear(test, 2));
        }
        using (Visitor second = Accept())
        {
            Assert.Equal([(1000u, 4u), (2001u, 5u)], second.Hear(test, 2));
            handler.Confirm();
            second.Say(new PkgHead { Cmd = 1001, TransType = TRANS_TYPE.Response, Serial = 1 }, new HeartbeatRsp());
            test.RunUntil(() => answered);
        }
        // It used to answer, and now only takes everything.
        using Visitor third = Accept();
        Assert.Equal([(1000u, 6u)], third.Hear(test, 1));
        using Visitor fourth = Accept();
        Assert.Equal([(1000u, 7u)], fourth.Hear(test, 1));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_listens_at_a_service_that_hangs_up_without_a_word(bool answers)
    {
        using Peer.Scope _ = test.Peer.Enter();
        GameLooper.InstallFrameHooks();
        ServerMsgHandler handler = ServerMsgHandler.Instance;
        int heard = 0;
        handler.Register<RegisterRsp>(_ => heard++);
        handler.Connect("127.0.0.1", ((IPEndPoint)service.LocalEndpoint).Port);
        handler.Introduce(new Register { BattleId = "b" });
        for (int i = 1; i <= 2; i++)
        {
            using Visitor link = Accept();
            link.Hear(test, 1);
            if (answers)
            {
                link.Say(new PkgHead { Cmd = 1000, TransType = TRANS_TYPE.Response, Serial = 1 }, new RegisterRsp());
                test.RunUntil(() => heard == i);
            }
            if (i == 2)
                service.Stop();
        }
        test.RunUntil(() => !handler.Connected);
        test.Run();
        // It was dialled again after two seconds.
        Assert.Equal(answers, handler.SecondsAlone < 2);
    }

    [Fact]
    public void The_log_tells_whoever_runs_it_of_a_lost_camp_once_and_of_no_message_but_a_refusal()
    {
        using Peer.Scope _ = test.Peer.Enter();
        GameLooper.InstallFrameHooks();
        List<string> lines = [];
        test.Peer.Get<LogSink>().Written += (_, line) => lines.Add(line);
        ServerMsgHandler handler = ServerMsgHandler.Instance;
        int heard = 0;
        handler.Register<RegisterRsp>(_ => heard++);
        handler.Connect("127.0.0.1", ((IPEndPoint)service.LocalEndpoint).Port);
        handler.Introduce(new Register { BattleId = "b" });
        using (Visitor link = Accept())
        {
            link.Hear(test, 1);
            foreach (ERROR_CODE code in new[] { ERROR_CODE.Success, ERROR_CODE.ErrInvalid })
                link.Say(new PkgHead { Cmd = 1000, TransType = TRANS_TYPE.Response, Serial = 1 }, new RegisterRsp { ErrorCode = code });
            test.RunUntil(() => heard == 2);
            service.Stop();
        }
        test.RunUntil(() => !handler.Connected);
        // It looks for the camp again, in vain.
        test.RunUntil(() => handler.Connecting);
        test.RunUntil(() => !handler.Connecting);
        lines.RemoveAll(static line => line.Contains("Connecting", StringComparison.Ordinal));
        Assert.Collection(lines,
            static line => Assert.Equal("Connected to the camp", line),
            static line => Assert.StartsWith("The camp refuses what this battle says (RegisterRsp): ", line, StringComparison.Ordinal),
            static line => Assert.StartsWith("The link to the camp has ended; this battle goes on", line, StringComparison.Ordinal));
    }

    [Fact]
    public void An_answer_is_told_from_a_push_and_one_failing_handler_does_not_stop_the_next()
    {
        using Peer.Scope _ = test.Peer.Enter();
        GameLooper.InstallFrameHooks();
        ServerMsgHandler handler = ServerMsgHandler.Instance;
        List<string> heard = [];
        handler.Register<RegisterRsp>(_ => throw new InvalidOperationException("on purpose"));
        handler.Register<Register>(m => heard.Add("register " + m.BattleId));
        handler.Register<BattleInfo>(m => heard.Add("info " + m.UserInfo.Count));
        handler.Connect("127.0.0.1", ((IPEndPoint)service.LocalEndpoint).Port);
        using Visitor visitor = Accept();
        visitor.Say(new PkgHead { Cmd = 1000, TransType = TRANS_TYPE.Response, Serial = 1 }, new RegisterRsp { ModeId = 1 });
        visitor.Say(new PkgHead { Cmd = 1000, TransType = TRANS_TYPE.Response }, new Register { BattleId = "asked" });
        visitor.Say(new PkgHead { Cmd = 2000, TransType = TRANS_TYPE.Response, Serial = 1 }, new BattleInfo());
        visitor.Say(new PkgHead { Cmd = 2010, TransType = TRANS_TYPE.Response, Serial = 1 }, new GameLogRsp());
        visitor.Say(new PkgHead { Cmd = 2000 }, new BattleInfo { UserInfo = { ["1"] = new BattleUserInfo { BattleKey = "secret" } } });
        test.RunUntil(() => heard.Count == 2);
        Assert.Equal(["register asked", "info 1"], heard);
        Assert.Equal(["Nobody handles the message -2000"], test.Problems.Where(static line => line.Contains("Nobody handles the message")));
        Assert.DoesNotContain(test.Problems, static line => line.Contains("secret"));
    }

    /// <summary>Friends press "Play" one right after the other. Else the second would be turned away from a battle that his camp has found for him.</summary>
    [Fact]
    public void Whoever_joins_in_the_moment_in_which_a_battle_begins_is_heard_by_its_rules()
    {
        using Peer.Scope _ = test.Peer.Enter();
        GameLooper.InstallFrameHooks();
        ServerMsgHandler handler = ServerMsgHandler.Instance;
        bool begins = false, joined = false;
        handler.Register<BattleInfo>(_ => begins = true);
        handler.Connect("127.0.0.1", ((IPEndPoint)service.LocalEndpoint).Port);
        using Visitor visitor = Accept();
        visitor.Say((BATTLE_CMD.Battleinfo, new BattleInfo()), (BATTLE_CMD.MidwayJoinPush, new MidwayJoinPush()));
        test.RunUntil(() => begins);
        handler.Register<MidwayJoinPush>(_ => joined = true);
        test.RunUntil(() => joined);
    }

    /// <summary>The next link, but none that was given up before anybody spoke: so it ends when the machine stands still meanwhile.</summary>
    Visitor Accept()
    {
        while (true)
        {
            test.RunUntil(() => service.Pending() && ServerMsgHandler.Instance.Connected);
            TcpClient link = service.AcceptTcpClient();
            if (!link.Client.Poll(0, SelectMode.SelectRead) || link.Available > 0)
                return new Visitor(link);
            link.Dispose();
        }
    }

    /// <summary>One link as the service sees it.</summary>
    sealed class Visitor : IDisposable
    {
        readonly TcpClient client;
        readonly List<(uint, uint)> heard = [];

        public Visitor(TcpClient client)
        {
            this.client = client;
            _ = NetPackage.ReadAll(PipeReader.Create(client.GetStream()), 1 << 20, body =>
            {
                if (body.IsEmpty)
                    return;
                PkgHead head = CmdPacket.Parser.ParseFrom(body).Head;
                lock (heard)
                    heard.Add((head.Cmd, head.Serial));
            }).ContinueWith(static t => t.Exception);
        }

        public void Say(PkgHead head, IMessage body) => client.GetStream().Write(NetPackage.Pack(new CmdPacket { Head = head, Body = body.ToByteString() }));

        /// <summary>Pushes that arrive together.</summary>
        public void Say(params (BATTLE_CMD Cmd, IMessage Body)[] pushes) => client.GetStream().Write(
            [.. pushes.SelectMany(static push => NetPackage.Pack(new CmdPacket { Head = new PkgHead { Cmd = (uint)push.Cmd }, Body = push.Body.ToByteString() }))]);

        /// <summary>The numbers and serials of the next packets.</summary>
        public List<(uint, uint)> Hear(TestPeer test, int count)
        {
            test.RunUntil(() => { lock (heard) return heard.Count >= count; });
            lock (heard)
            {
                List<(uint, uint)> all = [.. heard];
                heard.Clear();
                return all;
            }
        }

        public void Dispose() => client.Dispose();
    }
}
