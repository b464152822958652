using Google.Protobuf;
using LastCamp.Game.Battle;
using LastCamp.Game.DevTools;
using LastCamp.Game.Net;
using ProtoNet;

namespace LastCamp.Bench;

/// <summary>
/// Somebody who knows the protocol attacks a battle: with damaged datagrams, in his own name and in that of others, and with damaged messages
/// over links that he opens again and again. Another one takes part, and says all that a player may, with any numbers. The others must not notice.
/// </summary>
sealed class HostileBench : IBench
{
    const int Strangers = 40, Datagrams = 10, Messages = 3, Ember = 101040000;

    readonly Dice dice = new(1);
    readonly List<byte[]> overheard = [];
    bool isIn;
    int told;

    public string Name => "hostile";
    public string About => "[--attacks 1000000] [--log]: damaged datagrams and messages against a running battle";

    public void Run(CommandLine options)
    {
        var net = new LocalNet(1) { Delay = 5 };
        var reactions = new Reactions();
        using var server = new NetPeer(net, 15, options);
        server.Host(options, people: 1);
        using var honest = new NetPeer(net, 15, options);
        honest.Join(1, server, reactions);
        net.Heard = datagram =>
        {
            if (overheard.Count < 5000)
                overheard.Add(datagram.ToArray());
        };
        while (server.Phase != BattlePhase.Battle)
            RunNext();

        Stranger[] strangers = [.. Enumerable.Range(0, Strangers).Select(_ => new Stranger(net, server.Version))];
        var player = new Stranger(net, server.Version);
        server.Notes.Clear();
        long sent = 0, before = Memory(), wanted = options.Number("attacks", 1_000_000);
        int rows = honest.Notes.Rows;
        while (sent < wanted)
        {
            RunNext();
            foreach (Stranger stranger in strangers)
                sent += Attack(stranger, (long)net.Now);
            TakePart(player, server, (long)net.Now);
        }
        server.Notes.Clear();
        Measure.Print("attacks", sent, "");
        Measure.Print("links-that-were-ended", strangers.Sum(static s => s.Opened - 1), "");
        Measure.Print("messages-of-a-player", told, "");
        Measure.Print("memory-kept", (Memory() - before) / 1048576.0, "MB");
        Measure.Print("rows", honest.Notes.Rows - rows, "");
        Measure.Print("differing-rows", honest.Notes.DifferingRows, "");
        foreach (string difference in honest.Notes.Differences)
            Console.WriteLine("  " + difference);
        if (server.Phase != BattlePhase.Battle || honest.Phase != BattlePhase.Battle)
            Measure.Fail("The battle did not survive.");

        void RunNext() => (server.Next <= honest.Next ? server : honest).RunFrame();
    }

    /// <summary>Gives how many datagrams and messages the stranger has sent.</summary>
    int Attack(Stranger stranger, long now)
    {
        for (int i = 0; i < Datagrams; i++)
            stranger.Send(Damage(overheard[(int)(dice.Next() % overheard.Count)]));
        if (!stranger.Connect(now))
            return Datagrams;
        int messages = 0;
        for (; messages < Messages && stranger.IsOpen; messages++)
            stranger.Say(DamagedMessage());
        stranger.Flush(now);
        return Datagrams + messages;
    }

    void TakePart(Stranger player, NetPeer server, long now)
    {
        if (player.Connect(now) && player.IsOpen)
            player.Say(Frame(isIn ? Deeds(server) : new BattleLoginIn { ConnectId = "changed", Nickname = "Changed", RoleID = Ember }));
        isIn = player.IsOpen;
        player.Flush(now);
    }

    /// <summary>Whatever else he said would end his link.</summary>
    CharBattleCmdList Deeds(NetPeer server)
    {
        told++;
        while (true)
        {
            var list = new CharBattleCmdList { SendId = told, CurFrame = Any(), Fix = Any(), PosX = Any(), PosY = Any(), PosZ = Any(), CmdList = { Command() } };
            if (dice.Next() % 2 == 0)
                list.CmdList[0].Value1 = (int)(dice.Next() % 60);
            if (server.LetsIn(list))
                return list;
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
            _ => new CharBattleCmdList { PvpId = dice.Next() % 3 == 0 ? -1 : Any(), SendId = Math.Max(1, Any()), CurFrame = Any(), Fix = Any(), PosX = Any(), PosY = Any(), PosZ = Any(), CmdList = { Command(), Command() } },
        };
        byte[] frame = Frame(message);
        return dice.Next() % 8 == 0 ? Damage(frame) is { Length: > 0 } damaged ? damaged : frame : frame;
    }

    static byte[] Frame(IMessage message)
    {
        byte[] body = message.ToByteArray(), frame = new byte[6 + 5 + body.Length];
        using var stream = new MemoryStream(frame);
        stream.Position = 6;
        message.WriteDelimitedTo(stream);
        int length = (int)stream.Position;
        BitConverter.TryWriteBytes(frame, length - 6);
        BitConverter.TryWriteBytes(frame.AsSpan(4), Transporter.GetTypeCode(message.Descriptor));
        Array.Resize(ref frame, length);
        return frame;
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
