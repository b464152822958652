using Google.Protobuf;
using ProtoNet;

namespace LastCamp.Game.Tests.Net;

public sealed class ClosedFramesTests
{
    const int Frames = 1000;

    [Theory]
    [InlineData(0)]
    [InlineData(149)]
    [InlineData(637)]
    [InlineData(998)]
    [InlineData(999)]
    public void Whoever_has_missed_frames_gets_each_of_them_once(int from)
    {
        var closed = new ClosedFrames();
        for (int frame = 0; frame < Frames; frame++)
            closed.Add(new BattleCmdMsgList { CmdList = { new CharBattleCmdList { CurFrame = frame, PvpId = 100, CmdList = { new BattleCmdMsg { Value1 = frame } } } } });
        List<int> came = [];
        for (int next = from; next < Frames;)
        {
            var message = new BattleCmdMsgList { BeginFrame = next };
            byte[] lists = closed.Fill(message).ToArray();
            var received = BattleCmdMsgList.Parser.ParseFrom([.. message.ToByteArray(), .. lists]);
            ClosedFrames.Unpack(received);
            Assert.Equal(Enumerable.Range(received.BeginFrame, received.EndFrame - received.BeginFrame + 1), received.CmdList.Select(l => l.CurFrame));
            Assert.True(received.BeginFrame <= next && received.EndFrame >= next);
            came.AddRange(received.CmdList.Select(l => l.CmdList[0].Value1).Where(frame => frame >= next));
            next = received.EndFrame + 1;
        }
        Assert.Equal(Enumerable.Range(from, Frames - from), came);
    }

    [Fact]
    public void Ten_people_who_turn_all_the_time_cost_a_slow_link_little()
    {
        const int People = 10, ListsEach = 2, FramesASecond = 15, MostBytesASecond = 13_000;
        var dice = new Random(1);
        var closed = new ClosedFrames();
        long bytes = 0;
        for (int frame = 0; frame < FramesASecond; frame++)
        {
            var lists = new BattleCmdMsgList();
            for (int i = 0; i < People * ListsEach; i++)
            {
                var turn = new BattleCmdMsg { CmdType = SynCmdType.MouseMove, Value1 = dice.Next(-2000, 2000), Value2 = dice.Next(-2000, 2000), Value3 = dice.Next(360_000), Value4 = dice.Next(-3000, 3000) };
                lists.CmdList.Add(new CharBattleCmdList { SendId = 500 + frame, PvpId = 100 + i % People, CurFrame = frame, PosX = 60_000 + i % People, PosY = -10, PosZ = 90_000 + i % People, CmdList = { turn } });
            }
            closed.Add(lists);
            var message = new BattleCmdMsgList { BeginFrame = frame };
            bytes += closed.Fill(message).Length + message.CalculateSize();
        }
        Assert.InRange(bytes, 1, MostBytesASecond);
    }
}
