using LastCamp.Game.Core;
using LastCamp.Game.FrameSync;
using LastCamp.Game.Tests.Players;
using ProtoNet;

namespace LastCamp.Game.Tests.Battle;

public class OrderTests
{
    [Fact]
    public void An_order_that_fails_ends_only_itself()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        List<int> entered = [];
        EventCenter.eventDispatcher.addListener<int>(SystemEvent.PLAYER_ENTER, pvpId =>
        {
            if (pvpId == 102)
                throw new InvalidOperationException("nobody knows him");
            entered.Add(pvpId);
        });
        SyncCmd.ExecuteOneSynStateCmd(new CharBattleCmdList { PvpId = -1, CmdList = { Enter(101), Enter(102), new BattleCmdMsg { CmdType = SynCmdType.PointMove }, Enter(103) } });
        SyncCmd.ExecuteOneSynStateCmd(new CharBattleCmdList { PvpId = 101, CmdList = { Enter(104) } });
        Assert.Equal([101, 103], entered);
        Assert.Equal(2, arena.Problems.Count);

        static BattleCmdMsg Enter(int pvpId) => new() { CmdType = SynCmdType.PlayerEnter, Value1 = pvpId };
    }
}
