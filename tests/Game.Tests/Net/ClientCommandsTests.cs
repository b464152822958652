using ProtoNet;

namespace LastCamp.Game.Tests.Net;

public sealed class ClientCommandsTests
{
    const int Sender = 100, Other = 101;

    static BattleCmdMsg Cmd(SynCmdType kind, int v1 = 0, int v2 = 0, int s1 = 0) => new() { CmdType = kind, Value1 = v1, Value2 = v2, SerValue1 = s1 };

    public static TheoryData<string, bool, BattleCmdMsg> Inputs => new()
    {
        { "walks", true, Cmd(SynCmdType.Move, 707, 0) },
        { "walks ahead and aside", true, Cmd(SynCmdType.Move, 1000, 1000) },
        { "walks faster than his legs", false, Cmd(SynCmdType.Move, 5000, 0) },
        { "shoots", true, Cmd(SynCmdType.Attack, 1) },
        { "picks something up", true, Cmd(SynCmdType.KeyState, GameEnum.KeyInput.PickUp, 1001) },
        { "picks it up behind the server's back", false, Cmd(SynCmdType.KeyStateClientFirst, GameEnum.KeyInput.PickUp, 1001) },
        { "gives himself a buff", false, Cmd(SynCmdType.KeyState, GameEnum.KeyInput.RavlenChoose, 100031) },
        { "steps on a buff board that isn't there", false, Cmd(SynCmdType.SyncSpringJump, 100031, 0, (int)GameEnum.BoardType.Buff) },
        { "flies off without a board", false, Cmd(SynCmdType.SyncSpringJump, 900_000, 0, (int)GameEnum.BoardType.Spring) },
        { "presses a key that isn't there", false, Cmd(SynCmdType.KeyState, 4000) },
        { "corrects somebody's place", false, Cmd(SynCmdType.SyncPos, 0, 9) },
        { "kills", false, Cmd(SynCmdType.DeadDamage, Other, 0) },
        { "ends the battle", false, Cmd(SynCmdType.BattleEnd) },
        { "does what nobody knows", false, Cmd((SynCmdType)9999) },
    };

    [Theory]
    [MemberData(nameof(Inputs))]
    public void Only_what_a_client_sends_gets_into_a_frame(string who, bool honest, BattleCmdMsg command)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var list = new CharBattleCmdList { CmdList = { Cmd(SynCmdType.Jump), command } };
        Assert.True(ClientCommands.IsHonest(list, Sender) == honest, who);
        list = new CharBattleCmdList { PosY = int.MinValue, CmdList = { Cmd(SynCmdType.Jump) } };
        Assert.False(ClientCommands.IsHonest(list, Sender));
    }

    [Fact]
    public void Nobody_speaks_for_somebody_else()
    {
        var settings = new CharBattleCmdList { PvpId = -1, CmdList = { Cmd(SynCmdType.InputSetting, Other), Cmd(SynCmdType.ClientRoundReady) } };
        Assert.True(ClientCommands.IsHonest(settings, Sender));
        Assert.All(settings.CmdList, m => Assert.Equal(Sender, m.Value1));
        var sign = new CharBattleCmdList { CmdList = { Cmd(SynCmdType.Sign, Other) } };
        Assert.True(ClientCommands.IsHonest(sign, Sender));
        Assert.Equal(Sender, sign.CmdList[0].Value1);
        Assert.False(ClientCommands.IsHonest(new CharBattleCmdList { PvpId = -1, CmdList = { Cmd(SynCmdType.BattleEnd) } }, Sender));
    }
}
