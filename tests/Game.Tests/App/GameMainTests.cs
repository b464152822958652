namespace LastCamp.Game.Tests.App;

public class GameMainTests
{
    const string Common = """
        EventManager = { heard = {} }
        function EventManager.dispatchEvent(name) table.insert(EventManager.heard, name) end
        """;

    const string Main = """
        return {
            Start = function()
                LuaEventCenter.luaSendForNative(SystemEvent.LUA_INIT_COMPLETE)
                LocalCache.SetInt("starts", LocalCache.GetInt("starts", 0) + 1)
                if LocalCache.GetInt("starts", 0) == 1 then GameMain.Instance:Restart() end
            end,
            Stop = function() LocalCache.SetString("stopped", Global.quality) end,
        }
        """;

    [Fact]
    public void The_program_starts_its_scripts_and_starts_anew_when_they_ask_for_it()
    {
        using PackedContent content = Scripts();
        using TestPeer test = Start(content);
        using Peer.Scope _ = test.Peer.Enter();
        test.RunUntil(() => LocalCache.GetInt("starts", 0) == 2 && GameMain.Instance!.IsRunning);
        test.Run(3);
        Assert.Equal("high", LocalCache.GetString("stopped", ""));
        List<LuaManager> hosts = [];
        Component.All(hosts, inactive: true);
        Assert.Single(hosts);
        EventCenter.sendForLua("HELLO");
        Assert.Equal("HELLO", LuaManager.Instance!.lua!.Get("EventManager.heard").Table![1].Text);
        Assert.Equal((45, GameEnum.PlayMode.SingleMode), (GameSettings.Instance.FrameRate, GameSettings.Instance.playMode));
        Assert.Equal(GameMain.Instance!.loadTotal, GameMain.Instance.loadIdx);
    }

    [Fact]
    public void Scripts_that_were_changed_afterwards_do_not_run()
    {
        using PackedContent content = Scripts();
        content.Forge("gamelua64", PackedContent.Zip(("Main.lua", "LocalCache.SetInt('forged', 1)")));
        using TestPeer test = Start(content);
        using Peer.Scope _ = test.Peer.Enter();
        test.RunUntil(() => GameMain.Instance!.IsRunning);
        Assert.Equal(0, LocalCache.GetInt("forged", 0));
        Assert.Contains(test.Problems, p => p.Contains("Load zip failed: gamelua64") && p.Contains("not that of the file list"));
    }

    [Theory]
    [InlineData("1.2.3", "1.2.4", 1)]
    [InlineData("1.10", "1.9", -1)]
    [InlineData("1.2", "1.2.0", 1)]
    [InlineData("1.2.0", "1.2", -1)]
    [InlineData("2.0", "2.0", 0)]
    [InlineData("1.x", "1.2", -1)]
    public void Versions_compare_by_their_numbers(string local, string remote, int older)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        Assert.Equal(older, GameMain.CompareVersion(local, remote));
    }

    [Fact]
    public void The_loading_bar_glides_to_its_goal_and_jumps_to_its_end()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        FirstLoadingView view = new Node("view").Add<FirstLoadingView>();
        view.smooth = true;
        view.SetTargetProgress(0.5f, "");
        test.Run(2, seconds: 0.501);
        Assert.Equal("41%", view.PercentText);
        test.Run(10);
        Assert.Equal("50%", view.PercentText);
        view.SetTargetProgress(1, "");
        Assert.Equal("100%", view.PercentText);
    }

    static PackedContent Scripts()
    {
        var content = new PackedContent();
        content.Add("lua64", PackedContent.Zip(("common/common.lua", Common)));
        content.Add("gamelua64", PackedContent.Zip(
            ("Main.lua", Main), ("Global.lua", "Global = { InitQuality = function() Global.quality = 'high' end } return Global")));
        content.Write();
        return content;
    }

    static TestPeer Start(PackedContent content)
    {
        var test = new TestPeer(content.Path);
        using Peer.Scope _ = test.Peer.Enter();
        ComponentTypes.Register(typeof(GameMain).Assembly);
        new Node("Boot").Add<GameMain>();
        return test;
    }
}
