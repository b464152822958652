namespace LastCamp.Game.Tests.Script;

/// <summary>What the game offers to scripts, as scripts use it.</summary>
public sealed class ScriptHelperTests : IDisposable
{
    readonly TestPeer test = new();
    readonly LuaState lua;
    readonly Node box;

    public ScriptHelperTests()
    {
        using Peer.Scope _ = test.Peer.Enter();
        LastCamp.Game.ScriptExports.Register(LuaExports.Own);
        ScriptExports.Register(LuaExports.Own);
        ComponentTypes.Register(typeof(ScriptHelperTests).Assembly);
        ComponentTypes.Register(typeof(Utils).Assembly);
        lua = new LuaState();
        box = new Node("box") { Layer = 3 };
        lua["box"] = LuaValue.Of(box);
    }

    public void Dispose()
    {
        using (test.Peer.Enter())
            lua.Dispose();
        test.Dispose();
    }

    [Theory]
    [InlineData("Utils.SizeToMes(1023) .. Utils.SizeToMes(1024) .. Utils.SizeToMes(1048576) .. Utils.SizeToMes(1572864)", "1KB1.0KB1024.0KB1.5MB")]
    [InlineData("Utils.GetSuffix('archive.tar.gz') .. Utils.GetFileNameByPath('UI/Main/Login.png') .. Utils.GetFileNameByPath('a/b.c/d.txt')", "tarLoginb")]
    [InlineData("Utils.Name2ABName('UI/Login')", "ui_login")]
    [InlineData("Utils.DecodeBase64(Utils.EncodeBase64('a\\0b'))", "a\0b")]
    [InlineData("tostring(Utils.GetColor('#F00') == Color(1, 0, 0, 1)) .. tostring(Utils.GetColor('nonsense'))", "true(0.0, 0.0, 0.0, 0.0)")]
    [InlineData("Utils.AddMissingComponent(box, 'Kennel').Places", "3")]
    [InlineData("tostring(Utils.AddComponent(box, 'GameMain') ~= nil) .. tostring(Utils.AddMissingComponent(box, 'PatchManager'))", "truenil")]
    [InlineData("Utils.AddChild(box).Layer .. tostring(Utils.FindChild(nil, 'a'))", "3nil")]
    public void Small_helpers_answer(string expression, string answer)
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.True(lua.Run($"answer = {expression}", "probe"), string.Join('\n', test.Problems));
        Assert.Equal(answer, lua["answer"].Text);
    }

    [Fact]
    public void Scripts_learn_how_many_pictures_are_drawn()
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.True(lua.Run("assert(GameLuaManager.GetFPS() == 0)", "probe"));
        ShowGameFPS meter = box.Add<ShowGameFPS>();
        foreach (double rate in (double[])[40.5, 60.5, 0.6, 50.5])
            test.Run((int)(rate / 2) + 1, 1 / rate);
        Assert.True(lua.Run("assert(GameLuaManager.GetFPS() == 50)", "probe"));
        Assert.Equal((60, 40), (meter.H_FPS, meter.L_FPS));
        meter.ResetHL();
        test.Run(28, 1 / 55.5);
        Assert.Equal((55, 55), (meter.H_FPS, meter.L_FPS));
    }

    [Theory]
    [InlineData(30, 1)]
    [InlineData(31, 2)]
    public void A_client_that_draws_fast_keeps_one_more_logic_frame_in_hand(int rate, int frames)
    {
        using Peer.Scope _ = test.Peer.Enter();
        SyncGameFrame clock = box.Add<SyncGameFrame>();
        clock.DriftFactor = 9;
        Assert.True(lua.Run($"GameLuaManager.SetFixFrameRate({rate})", "probe"));
        Assert.Equal(frames, clock.DriftFactor);
    }

    [Theory]
    [InlineData(0, 30, 1230)]
    [InlineData(9, 7, 907)]
    [InlineData(12, 0, 1200)]
    [InlineData(13, 5, 105)]
    public void The_clock_of_the_menus_has_twelve_hours(int hour, int minute, int shown) =>
        Assert.Equal(shown, Utils.TwelveHourTime(new DateTime(2031, 4, 7, hour, minute, 0)));

    [Fact]
    public void Tweens_run_in_turn_and_fall_silent_with_their_node()
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.True(lua.Run("""
            heard = ""
            local function say(what) return function() heard = heard .. what end end
            ScriptTween.Sequence(box)
                :Append(ScriptTween.MoveTo(box, 2, 0, 0, 0.5):OnComplete(say("moved ")))
                :Append(ScriptTween.MoveBy(box, 0, 1, 0, 0.5))
                :OnComplete(say("done "))
            ScriptTween.RotateBy(box, 0, 90, 0, 1)
            ScriptTween.To(box, 0, 3, 1, function(n) heard = heard .. n end)
            ScriptTween.NoneTo(box, 5):OnComplete(say("late"))
            """, "tween"), string.Join('\n', test.Problems));
        test.Run(12);
        Assert.Equal(new V3(2, 1, 0), box.Position);
        Assert.Equal(90, box.Euler.Y, 0.1f);
        string heard = lua["heard"].Text!;
        Assert.Equal("123", string.Concat(heard.Where(char.IsDigit)));
        Assert.Contains("moved ", heard);
        Assert.Contains("done ", heard);
        box.DestroyNow();
        test.Run(60);
        Assert.DoesNotContain("late", lua["heard"].Text);
        Assert.Empty(test.Problems);
    }

    [Fact]
    public void A_bus_of_the_scripts_removes_who_asked_for_it_after_the_event()
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.True(lua.Run("""
            heard = ""
            local bus = GEventDispatcher.New()
            local a, b
            a = function(data) heard = heard .. "a" .. data[0] bus:removeEventListener("x", a) bus:removeEventListener("x", b) end
            b = function() heard = heard .. "b" end
            bus:addEventListener("x", a) bus:addEventListener("x", b) bus:addEventListener("x", a)
            bus:send("x", 5) bus:send("x", 6)
            heard = heard .. tostring(bus:hasEventListener("x"))
            bus:Dispose() bus:addEventListener("x", a) bus:send("x", 7)
            """, "bus"), string.Join('\n', test.Problems));
        Assert.Equal("a5true", lua["heard"].Text);
    }
}
