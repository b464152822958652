using Google.Protobuf;
using LastCamp.Game.FrameSync;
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
}
