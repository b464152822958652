namespace LastCamp.Engine.Tests.Scripting;

public sealed class LuaStateTests : IDisposable
{
    readonly Peer peer = new();
    readonly List<string> errors = [];
    readonly LuaState lua;
    Peer.Scope Scope => peer.Enter();

    public LuaStateTests()
    {
        using (Scope)
        {
            peer.Get<LogSink>().ToConsole = false;
            peer.Get<LogSink>().Written += (level, line) =>
            {
                if (level == Level.Error)
                    errors.Add(line);
            };
            lua = new LuaState();
        }
    }

    public void Dispose()
    {
        using (Scope)
            lua.Dispose();
        peer.Dispose();
    }

    [Fact]
    public void Tables_are_read_by_path_key_and_place()
    {
        using var _ = Scope;
        Assert.True(lua.Run("""
            Guns = { [201] = { name = "Kestrel", damage = { 24, 20.5, 16 } }, count = 1 }
            Base = { range = 40 }
            setmetatable(Guns[201], { __index = Base })
            """, "guns"));

        LuaTable guns = lua.GetTable("Guns")!;
        LuaTable kestrel = guns[201].Table!;
        Assert.Equal("Kestrel", kestrel["name"].Text);
        Assert.Equal(40, kestrel["range"].Int);
        Assert.Equal([24, 20, 16], kestrel.GetTable("damage")!.ToInts());
        Assert.Equal(20.5, kestrel["damage"].Table![2].Number);
        Assert.Equal(["201", "count"], guns.Keys().Select(k => k.Text).Order());
        Assert.Null(lua.GetTable("Guns.count.deeper"));
        kestrel["name"] = "Heron";
        Assert.Equal("Heron", lua.GetTable("Guns")![201].Table!["name"].Text);
    }
}
