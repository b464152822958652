namespace LastCamp.Game.Tests.App;

public class GameSettingsTests
{
    [Theory]
    [InlineData(60, 4, 0.01666f, 0.016665f)]
    [InlineData(50, 50f / 15, 0.02f, 0.019998f)]
    [InlineData(45, 3, 0.02222f, 0.02222f)]
    [InlineData(30, 2, 0.03333f, 0.03333f)]
    [InlineData(15, 1, 0.06666f, 0.06666f)]
    [InlineData(10, 1, 0.1f, 0.06666f)]
    [InlineData(0, 1, 1f, 0.06666f)]
    public void Frame_times_are_cut_the_same_way_everywhere(int rate, float perLogicFrame, float length, float share)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        GameSettings settings = GameSettings.Instance;
        settings.FrameRate = rate;
        settings.ResetFrame();
        Assert.Equal((perLogicFrame, length, 0.06666f), (settings.fixFrameCount, settings.deltaTime, settings.fixDeltaTime));
        Assert.Equal(share, settings.syncfixDeltaTime, 0.0000001f);
        Assert.Equal((225, 2f), (settings.catchFrame, settings.FrameSpeedRate));
        Assert.Equal(Math.Max(1, rate), Time.TargetFrameRate);
    }

    [Fact]
    public void The_role_decides_over_the_packaged_settings()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        GameSettings settings = GameSettings.Instance;
        settings.isLoadRemoteAsset = true;
        Assert.True(GameSettings.isCtrlPort);
        settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        Assert.False(GameSettings.isCtrlPort);

        settings.isServer = true;
        settings.playMode = GameEnum.PlayMode.SingleMode;
        settings.FrameRate = 60;
        settings.init();
        Assert.Equal((15, 15, 1f, GameEnum.PlayMode.MultiplayerMode, false),
            (settings.FrameRate, settings.ServerSendFrameRate, settings.fixFrameCount, settings.playMode, settings.isLoadRemoteAsset));
        Assert.True(GameSettings.isCtrlPort);
        settings.playMode = GameEnum.PlayMode.ReplayMode;
        Assert.False(GameSettings.isCtrlPort);
    }

    [Theory]
    [InlineData(" 3.1.7.22 ", "3.1.7.22")]
    [InlineData("1.2", "1.2.0.0")]
    [InlineData("1.2.b.4", "1.2.0.4")]
    [InlineData("1.x.3", "refused")]
    [InlineData("", "refused")]
    public void Versions_are_read_part_by_part(string text, string expected)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        string read = Utils.ConvertGameVersion(text, out Utils.GameVersionInfo v) ? $"{v.Major}.{v.Minor}.{v.Build}.{v.Revision}" : "refused";
        Assert.Equal(expected, read);
    }

    [Fact]
    public void Who_follows_the_simulation_may_come_and_go_during_a_pass()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        string order = "";
        void First(float dt)
        {
            order += 'a';
            GameLooper.RemoveLogicUpdate(First);
            GameLooper.AddLogicUpdate(Third);
        }
        void Second(float dt) => order += 'b';
        void Third(float dt) => order += 'c';
        GameLooper.AddLogicUpdate(First);
        GameLooper.AddLogicUpdate(Second);
        GameLooper.AddLogicUpdate(Second);
        GameLooper.DoLogicUpdate(0.1f);
        GameLooper.DoLogicUpdate(0.1f);
        Assert.Equal("abcbc", order);
    }

    [Theory]
    [InlineData("""{ "FrameRate": 30, "MapName": "Quarry", "preLoadCharBoneList": ["C1"] }""", 30, "")]
    [InlineData("{ \"MapName\": \"Quarry\",\n\"FrameRate\": \"many\",\n\"Wings\": 2 }", 60, "(2)")]
    [InlineData("{ \"FrameRate\": 30,,", 60, "(1)")]
    public void Packaged_settings_replace_the_defaults_and_mistakes_are_told_with_their_place(string text, int rate, string place)
    {
        using var content = new PackedContent();
        content.AddResources(("GameSettings.json", "GameSettings", text));
        using var test = new TestPeer(content.Path);
        using Peer.Scope _ = test.Peer.Enter();
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        Assert.Equal(rate, GameSettings.Instance.FrameRate);
        Assert.Equal(text.EndsWith(",,") ? "" : "Quarry", GameSettings.Instance.MapName);
        Assert.Equal(place == "", test.Problems.Count == 0);
        if (place != "")
            Assert.Contains("GameSettings.json" + place, test.Problems[0]);
    }
}
