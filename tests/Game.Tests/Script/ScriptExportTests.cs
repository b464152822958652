namespace LastCamp.Game.Tests.Script;

public sealed class ScriptExportTests : IDisposable
{
    readonly TestPeer test = new();
    readonly LuaState lua;

    public ScriptExportTests()
    {
        using Peer.Scope _ = test.Peer.Enter();
        LastCamp.Game.ScriptExports.Register(LuaExports.Own);
        ScriptExports.Register(LuaExports.Own);
        lua = new LuaState();
        Assert.True(lua.Run("dog = Dog.Make('Rex') dog.Age = 4", "start"));
    }

    public void Dispose()
    {
        using (test.Peer.Enter())
            lua.Dispose();
        test.Dispose();
    }

    [Theory]
    [InlineData("dog.Name .. dog.Age", "Rex4")]
    [InlineData("dog:Greet('you')", "Rex greets you")]
    [InlineData("dog:Pick(2)", "int 2")]
    [InlineData("dog:Pick(2.5)", "double 2.5")]
    [InlineData("dog:Pick(10 / 2)", "double 5")]
    [InlineData("dog:Pick('2')", "text 2")]
    [InlineData("dog:Pick(dog)", "dog Rex")]
    [InlineData("dog:Pick(Vector3.New(1, 2, 3))", "vector 2")]
    [InlineData("dog:Pick(Mood.Angry, 10 / 2)", "mood Angry 5")]
    [InlineData("dog:Jump(1.5)", "Rex jumps 1.5")]
    [InlineData("table.concat({ select(2, dog:Find(4)) }, ' ')", "Rex 2")]
    [InlineData("dog:Sum({ 1, 2, 3 }) + dog:Apply(function(n) return n * 10 end)", "46")]
    [InlineData("dog.Bones[0] + dog.Bones[1] + #dog.Bones", "9")]
    [InlineData("tostring(dog == Dog.Make('Rex'))", "false")]
    [InlineData("Dog.New().Name .. tostring(Dog.Secret) .. tostring(dog.Hidden.Name)", "nilnil")]
    [InlineData("tostring(getmetatable(dog)) .. tostring(pcall(setmetatable, dog, {}))", "Dogfalse")]
    [InlineData("tostring(BattleHash) .. tostring(System) .. tostring(File_Utils)", "nilnilnil")]
    [InlineData("SystemEvent.CMD_SHIP_DESTROY", "ACTION_DO_SHIP_DESTROY")]
    public void Members_answer_as_in_the_game(string expression, string answer)
    {
        using Peer.Scope _ = test.Peer.Enter();
        lua.Run($"answer = {expression}", "probe");
        Assert.Empty(test.Problems);
        Assert.Equal(answer, lua["answer"].Text);
    }

    [Theory]
    [InlineData("dog.Age = 'four'", "probe:1: Dog.Age does not take (Dog, string)")]
    [InlineData("dog.Wings = 2", "probe:1: Dog has no Wings to set")]
    [InlineData("dog:Pick(true)", "probe:1: Dog.Pick does not take (Dog, boolean)")]
    [InlineData("dog.Bark(3)", "probe:1: Dog.Bark does not take (integer, nil)")]
    [InlineData("dog:Fail()", "probe:1: InvalidOperationException: the dog is tired")]
    [InlineData("Kennel.Places()", "attempt to call")]
    public void Mistakes_are_errors_of_the_script_with_its_line(string code, string error)
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.False(lua.Run(code, "probe"));
        Assert.Contains(error, Assert.Single(test.Problems));
        Assert.Contains("stack traceback:", test.Problems[0]);
    }

    [Fact]
    public void A_script_function_is_the_same_listener_every_time()
    {
        using Peer.Scope _ = test.Peer.Enter();
        lua.Run("""
            heard = 0
            function Hear(times) heard = heard + times end
            dog:Listen(Hear) dog:Bark(2) dog:Forget(Hear) dog:Bark(40)
            """, "listen");
        GC.Collect();
        lua.Run("dog:Listen(Hear) dog:Listen(function() error('a bad listener') end) dog:Bark(300)", "again");
        Assert.Equal(302, lua["heard"].Int);
        Assert.Contains("a bad listener", Assert.Single(test.Problems));
    }

    [Fact]
    public void An_ended_object_is_nil_when_asked_for_again_and_an_error_when_kept()
    {
        using Peer.Scope _ = test.Peer.Enter();
        var node = new Node("kennel");
        Kennel kennel = node.Add<Kennel>();
        lua["kennel"] = LuaValue.Of(kennel);
        lua.Run("places = kennel.Places kennel.Places = 8 name = kennel.Node.Name", "before");
        Assert.Equal((3, 8, "kennel"), (lua["places"].Int, kennel.Places, lua["name"].Text));

        node.DestroyNow();
        Assert.False(lua.Run("return kennel.Places", "after"));
        Assert.Contains("after:1: This Kennel has ended", test.Problems[0]);
        lua["again"] = LuaValue.Of(kennel);
        Assert.True(lua["again"].IsNil);
        int held = lua.ObjectCount;
        lua.Pump();
        Assert.True(lua.ObjectCount < held);
    }

    [Fact]
    public void Events_to_scripts_allocate_nothing()
    {
        using Peer.Scope _ = test.Peer.Enter();
        new Node("boot").Add<LuaManager>().lua = lua;
        lua.Run("EventManager = { dispatchEvent = function(name, n, at) last = n end }", "common");
        EventCenter.initLuaTable();
        Assert.Equal(0, Garbage.OnceOptimised(() => Send(1000)));
        Assert.Equal(999, lua["last"].Int);

        static void Send(int times)
        {
            for (int i = 0; i < times; i++)
                EventCenter.sendForNativeLua(SystemEvent.ON_GAIN_BATTLE_COIN, i, 2f);
        }
    }

    [Fact]
    public void Forty_thousand_errors_with_collections_between_them_run_clean()
    {
        using Peer.Scope _ = test.Peer.Enter();
        lua["caught"] = 0;
        // In pieces, each short enough that nobody takes it for an endless loop.
        for (int i = 0; i < 40; i++)
        {
            Assert.True(lua.Run("""
                for i = 1, 1000 do
                    local ok, e = pcall(dog.Fail, dog)
                    if not ok and e:find("tired") then caught = caught + 1 end
                    if i % 100 == 0 then collectgarbage("collect") end
                end
                coroutine.wrap(function() pcall(dog.Fail, dog) end)()
                """, "errors"));
        }
        Assert.Equal(40000, lua["caught"].Int);
    }

    [Fact]
    public void Events_reach_the_scripts_once_they_have_announced_themselves()
    {
        using Peer.Scope _ = test.Peer.Enter();
        LuaManager host = new Node("boot").Add<LuaManager>();
        host.lua = lua;
        var native = new List<int>();
        EventCenter.init();
        EventCenter.eventDispatcher.addListener<int, int>(SystemEvent.UI_BAT_ON_Attack, (a, b) => native.Add(a * 10 + b));
        lua.Run("""
            EventManager = { heard = {} }
            function EventManager.dispatchEvent(name, ...) table.insert(EventManager.heard, name .. " " .. select("#", ...) .. tostring((...))) end
            """, "common");
        EventCenter.sendForLua("EARLY");
        lua.Run("LuaEventCenter.luaSendForNative(SystemEvent.LUA_INIT_COMPLETE) LuaEventCenter.luaSendForNative('UI_BAT_ON_Attack', 4, 2)", "start");
        EventCenter.sendForLua("NONE");
        EventCenter.sendForNativeLua("ROUND", 1.5f, 2f);
        EventCenter.sendForLua("PLACE", new V3(1, 2, 3));
        Assert.Equal([42], native);
        Assert.Equal(["NONE 0nil", "ROUND 21.5", "PLACE 1(1.0, 2.0, 3.0)"], Heard());

        // Other scripts take their place after a restart.
        EventCenter.UnbindScripts();
        EventCenter.sendForLua("LOST");
        EventCenter.init();
        lua.Run("EventManager.heard = {} LuaEventCenter.luaSendForNative('LUA_INIT_COMPLETE')", "restart");
        EventCenter.sendForLua("AGAIN");
        Assert.Equal(["AGAIN 0nil"], Heard());

        List<string> Heard()
        {
            LuaTable heard = lua.GetTable("EventManager.heard")!;
            return [.. Enumerable.Range(1, heard.Length).Select(i => heard[i].Text!)];
        }
    }
}
