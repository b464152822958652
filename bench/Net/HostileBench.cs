using System.Net;
using Google.Protobuf;
using LastCamp.Game.Battle;
using LastCamp.Game.DevTools;
using LastCamp.Game.Net;
using ProtoNet;

namespace LastCamp.Bench;

/// <summary>
/// Somebody who knows the protocol attacks a battle: with damaged datagrams, in his own name and in that of others, and with damaged messages
/// over links that he opens again and again. The others must not notice.
/// </summary>
sealed class HostileBench : IBench
{
    const int Strangers = 40, Datagrams = 10, Messages = 3;

    readonly Dice dice = new(1);
    readonly List<byte[]> overheard = [];

    public string Name => "hostile";
    public string About => "[--attacks 1000000] [--log]: damaged datagrams and messages against a running battle";

    public void Run(CommandLine options)
    {
        var net = new LocalNet(1) { Delay = 5 };
        var reactions = new Reactions();
        using var server = new NetPeer(net, 15, options);
        server.Host(options, people: 1);
        while (server.Phase == BattlePhase.None)
            Run(server);
        using var honest = new NetPeer(net, 15, options);
        honest.Join(1, server, reactions);
        net.Heard = datagram =>
        {
            if (overheard.Count < 5000)
                overheard.Add(datagram.ToArray());
        };
        while (server.Phase != BattlePhase.Battle)
            Run(server.Next <= honest.Next ? server : honest);

        byte[] answer = new byte[2048];
        SocketAddress from = LocalNet.Address(0);
        IWire[] wires = [.. Enumerable.Range(0, Strangers).Select(_ => net.Open())];
        Port[] ports = [.. Enumerable.Range(0, Strangers).Select(_ => new Port(net.Open(), server.Version, 0))];
        var links = new Link?[Strangers];
        server.Notes.Clear();
        long sent = 0, opened = 0, before = Memory(), wanted = options.Number("attacks", 1_000_000);
        int rows = honest.Notes.Rows;
        while (sent < wanted)
        {
            Run(server.Next <= honest.Next ? server : honest);
            long now = (long)net.Now;
            for (int i = 0; i < Strangers; i++)
            {
                for (int k = 0; k < Datagrams; k++, sent++)
                    wires[i].Send(Damage(overheard[(int)(dice.Next() % overheard.Count)]), LocalNet.Address(NetPeer.ServerPort));
                while (wires[i].Receive(answer, from) >= 0)
                {
                    // What the server tells strangers must not pile up here.
                }
                ports[i].Poll(now);
                if (links[i] is not { HasEnded: false } link)
                {
                    links[i] = ports[i].Connect(LocalNet.Address(NetPeer.ServerPort), now);
                    opened++;
                    continue;
                }
                for (int k = 0; k < Messages && link.IsOpen; k++, sent++)
                    link.Send(DamagedMessage());
                ports[i].Flush(now);
            }
        }
        server.Notes.Clear();
        Measure.Print("attacks", sent, "");
        Measure.Print("links-that-were-ended", opened - Strangers, "");
        Measure.Print("memory-kept", (Memory() - before) / 1048576.0, "MB");
        Measure.Print("rows", honest.Notes.Rows - rows, "");
        Measure.Print("differing-rows", honest.Notes.DifferingRows, "");
        foreach (string difference in honest.Notes.Differences)
            Console.WriteLine("  " + difference);
        if (server.Phase != BattlePhase.Battle || honest.Phase != BattlePhase.Battle)
            Measure.Fail("The battle did not survive.");

        void Run(NetPeer peer)
        {
            net.Now = peer.Next;
            peer.RunFrame();
        }
    }

    static long Memory() => GC.GetTotalMemory(forceFullCollection: true);

    /// <summary>Some bytes changed, cut off or added.</summary>
    byte[] Damage(byte[] real)
    {
        byte[] bytes = [.. real];
        if (dice.Next() % 4 == 0)
            Array.Resize(ref bytes, (int)(dice.Next() % 1300));
        for (uint i = dice.Next() % 8; i > 0 && bytes.Length > 0; i--)
            bytes[dice.Next() % bytes.Length] = (byte)dice.Next();
        return bytes;
    }

    /// <summary>A frame such as clients send, with any numbers, and often damaged.</summary>
    byte[] DamagedMessage()
    {
        IMessage message = (dice.Next() % 8) switch
        {
            0 => new BattleLoginIn { ConnectId = "person1", BeginFrame = Any(), Camp = Any(), RoleID = Any(), WeaponMain01 = Any() },
            1 => new BattleLoginIn { ConnectId = "evil" + dice.Next() % 5, Nickname = "Evil", BeginFrame = Any() },
            2 => new BattleNeedMsgList { BeginFrame = Any(), EndFrame = Any() },
            3 => new SyncUserEquip { ActiveWeapon = Any(), PvpId = Any() },
            4 => new KillAchievementInfo { PvpId = 100, Achievements = { Any(), Any() } },
            5 => new CameraTargetChange { CameraTargetPvpId = Any() },
            6 => new SelectCharMsg { UID = "person1", CharID = Any(), CampID = 1 },
            _ => new CharBattleCmdList { PvpId = dice.Next() % 3 == 0 ? -1 : Any(), PosX = Any(), PosY = Any(), PosZ = Any(), CmdList = { Command(), Command() } },
        };
        byte[] body = message.ToByteArray(), frame = new byte[6 + 5 + body.Length];
        using var stream = new MemoryStream(frame);
        stream.Position = 6;
        message.WriteDelimitedTo(stream);
        int length = (int)stream.Position;
        BitConverter.TryWriteBytes(frame, length - 6);
        BitConverter.TryWriteBytes(frame.AsSpan(4), Transporter.GetTypeCode(message.Descriptor));
        Array.Resize(ref frame, length);
        return dice.Next() % 8 == 0 ? Damage(frame) is { Length: > 0 } damaged ? damaged : frame : frame;
    }

    BattleCmdMsg Command()
    {
        Array kinds = Enum.GetValues<SynCmdType>();
        return new BattleCmdMsg
        {
            CmdType = (SynCmdType)kinds.GetValue(dice.Next() % kinds.Length)!,
            Value1 = Any(),
            Value2 = Any(),
            Value3 = Any(),
            Value4 = Any(),
            Value5 = Any(),
            Value6 = Any(),
            ClientFirstIdx = Any(),
            SerValue1 = Any(),
            SerValue4 = Any(),
        };
    }

    int Any() => (dice.Next() % 4) switch
    {
        0 => (int)dice.Next(),
        1 => 0,
        2 => (int)(dice.Next() % 300),
        _ => 100 + (int)(dice.Next() % 12),
    };
}
