namespace LastCamp.Game.Tests.Core;

public class DebugLogTests
{
    [Fact]
    public void Lines_name_level_place_values_and_time()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var lines = new List<string>();
        test.Peer.Get<LogSink>().Written += (level, line) => lines.Add(line);
        test.Peer.Get<DebugLogState>().Now = () => new DateTime(2031, 4, 7, 9, 5, 3, 42);

        DebugLog.Log("a", null, 1.5f);
        DebugLog.LogError("a", null, 3);
        DebugLog.LogError((object?[]?)null);
        DebugLog.LogWarningLua("view/Bag", ["x", 2]);
        DebugLog.Log_Lua(1, "view/Bag", "a kind that nobody writes");
        DebugLog.needTime = false;
        DebugLog.setLogSwitcher(false, true, true);
        DebugLog.Log("silent");
        DebugLog.LogLua("view/Bag", ["silent"]);
        DebugLog.Log_Lua(0, null, "wrong");

        const string Place = "DebugLogTests.cs:Lines_name_level_place_values_and_time]</color>  ";
        Assert.Equal(
            [
                $"<color=green>[Native-{Place}a    1.5   - 2031-4-7 9:5:3.042",
                $"<color=red>[Native-{Place}a    3 - 2031-4-7 9:5:3.042",
                "<color=yellow>[Lua-view/Bag]</color>  x  2 - 2031-4-7 9:5:3.042",
                "<color=red>[Lua-err fileName]</color>  wrong",
            ], lines);
    }

    [Fact]
    public void A_problem_of_every_frame_is_told_once_and_then_counted()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        for (int frame = 0; frame < 120; frame++)
        {
            test.Run();
            DebugLog.LogError("falls", 7, frame + 0.5f);
            if (frame is 0 or 60)
                DebugLog.LogError("falls", 8, frame + 0.5f);
        }
        test.Run(100);
        DebugLog.LogError("falls", 7, 0.5f);
        string[] told = ["falls  7  0.5", "falls  8  0.5", "10 times now: ", "100 times now: ", "falls  7  0.5"];
        Assert.Equal(told.Length, test.Problems.Count);
        Assert.All(told.Zip(test.Problems), pair => Assert.Contains(pair.First, pair.Second));
    }

    [Fact]
    public void Lines_of_two_threads_never_mix()
    {
        using var test = new TestPeer();
        var lines = new List<string>();
        test.Peer.Get<LogSink>().Written += (level, line) => lines.Add(line[line.IndexOf("  ", StringComparison.Ordinal)..].Trim());
        Thread[] writers = new[] { "aaaa", "bbbb" }.Select(text => new Thread(() =>
        {
            using Peer.Scope _ = test.Peer.Enter();
            DebugLog.needTime = false;
            for (int i = 0; i < 500; i++)
                DebugLog.Log(text, text, text);
        })).ToArray();
        foreach (Thread t in writers)
            t.Start();
        foreach (Thread t in writers)
            t.Join();
        Assert.Equal(1000, lines.Count);
        Assert.All(lines, line => Assert.Contains(line, (string[])["aaaa  aaaa  aaaa", "bbbb  bbbb  bbbb"]));
    }
}
