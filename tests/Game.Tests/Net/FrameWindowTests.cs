using ProtoNet;

namespace LastCamp.Game.Tests.Net;

public sealed class FrameWindowTests
{
    const int Own = 100;

    static BattleCmdMsgList Range(int begin, int end, params CharBattleCmdList[] lists) => new() { BeginFrame = begin, EndFrame = end, CmdList = { lists } };
    static CharBattleCmdList List(int frame, int pvpId = 101, int sendId = 0) => new() { CurFrame = frame, PvpId = pvpId, SendId = sendId, PosX = 5 };

    [Fact]
    public void Frames_count_once_none_is_missing_before_them()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var window = new SyncFrameWindow();
        Assert.True(window.OnRecievedBattleCmdList(Range(0, 1, List(1)), Own));
        Assert.True(window.OnRecievedBattleCmdList(Range(3, 3, List(3)), Own));
        Assert.Equal(1, window.mMaxValidateFrameIndex);
        Assert.Null(window.getValidateFrameData(3));
        // Frame 1 comes again, and the first copy stays.
        Assert.True(window.OnRecievedBattleCmdList(Range(1, 2, List(1), List(2), List(2)), Own));
        Assert.Equal(3, window.mMaxValidateFrameIndex);
        Assert.Equal([0, 1, 2, 1], Enumerable.Range(0, 4).Select(f => window.getValidateFrameData(f)!.Count));
    }

    [Theory]
    [InlineData(5, 4)]
    [InlineData(-1, 3)]
    [InlineData(0, int.MaxValue)]
    public void Ranges_that_make_no_sense_change_nothing(int begin, int end)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var window = new SyncFrameWindow();
        Assert.False(window.OnRecievedBattleCmdList(Range(begin, end), Own));
        Assert.Equal(0, window.GetFrameCount());
    }

    [Fact]
    public void Own_commands_tell_the_way_there_and_back_and_leave_the_character_where_it_is()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var window = new SyncFrameWindow();
        int[] ids = [window.getSendId(), window.getSendId()];
        test.Run(1, 0.09);
        CharBattleCmdList sentHere = List(0, Own, ids[0]), fromAnEarlierLife = List(0, Own, 77);
        window.OnRecievedBattleCmdList(Range(0, 0, sentHere, fromAnEarlierLife), Own);
        Assert.Equal(90, window.getAvgDelay());
        // The message itself may be read by others.
        Assert.Equal([0, 5], window.getValidateFrameData(0)!.Select(l => l.PosX));
        Assert.Equal(5, sentHere.PosX);
        window.calAvgDelay(30);
        Assert.Equal((88, 90, 88), (window.getAvgDelay(), window.getHigh_AvgDelay(), window.getLow_AvgDelay()));

        // A break of the line has held up the second one, which says nothing of the way.
        test.Run(1, 4);
        BattleCmdMsgList missed = Range(1, 1, List(1, Own, ids[1]));
        missed.IsBreakline = true;
        window.OnRecievedBattleCmdList(missed, Own);
        Assert.Equal((60, 90), (window.getAvgDelay(), window.getHigh_AvgDelay()));
        Assert.Equal(0, window.getValidateFrameData(1)![0].PosX);
    }
}
