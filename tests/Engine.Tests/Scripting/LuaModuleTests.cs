using System.Net;
using System.Net.Sockets;

namespace LastCamp.Engine.Tests.Scripting;

public sealed class LuaModuleTests : IDisposable
{
    readonly TestPeer test = new();
    readonly LuaState lua;

    public LuaModuleTests()
    {
        using Peer.Scope _ = test.Peer.Enter();
        lua = new LuaState();
        lua.Run("cjson, safe, struct, socket = require 'cjson', require 'cjson.safe', require 'struct', require 'socket.core'", "modules");
    }

    public void Dispose()
    {
        using (test.Peer.Enter())
            lua.Dispose();
        test.Dispose();
    }

    [Theory]
    [InlineData("cjson.encode({ 1, 2.5, 'a\\n\u4ECA', true, cjson.null, {} })", """[1,2.5,"a\n今",true,null,{}]""")]
    [InlineData("cjson.encode({ [3] = 'gap' })", """{"3":"gap"}""")]
    [InlineData("cjson.encode(cjson.decode('{\"a\":[{\"b\":9007199254740993}]}'))", """{"a":[{"b":9007199254740993}]}""")]
    [InlineData("math.type(cjson.decode('[5]')[1]) .. math.type(cjson.decode('[5.0]')[1])", "integerfloat")]
    [InlineData("tostring(cjson.decode('[null]')[1] == cjson.null)", "true")]
    [InlineData("select(2, safe.decode('{\"a\":')) and 'told'", "told")]
    [InlineData("select(2, safe.encode({ print }))", "JSON has no functions and no objects of the game")]
    [InlineData("select(2, safe.encode((function() local t = {} t[1] = t return t end)()))", "The table is nested too deeply for JSON, or holds itself")]
    [InlineData("select(2, pcall(cjson.decode, '[1] 2')) and 'raised'", "raised")]
    [InlineData("struct.pack('>Hs', 258, 'ab'):byte(1, -1)", "1")]
    [InlineData("select(2, struct.unpack('<i4s', struct.pack('<i4s', -7, 'name')))", "name")]
    [InlineData("socket.gettime() > 1.7e9 and 'now'", "now")]
    [InlineData("select(2, socket.tcp():connect('example.org', 80))", "scripts may not connect to example.org")]
    public void Modules_answer_as_scripts_expect(string expression, string answer)
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.True(lua.Run($"answer = {expression}", "probe"), string.Join('\n', test.Problems));
        Assert.Equal(answer, lua["answer"].Text);
    }

    [Fact]
    public void Scripts_talk_to_an_allowed_host()
    {
        using Peer.Scope _ = test.Peer.Enter();
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        Task echo = Task.Run(async () =>
        {
            using TcpClient client = await server.AcceptTcpClientAsync();
            byte[] data = new byte[5];
            await client.GetStream().ReadExactlyAsync(data);
            await client.GetStream().WriteAsync(data);
        });
        test.Peer.Get<LuaHosts>().Allowed.Add("127.0.0.1");
        lua["port"] = ((IPEndPoint)server.LocalEndpoint).Port;
        Assert.True(lua.Run("""
            local link = socket.tcp()
            link:settimeout(1)
            assert(link:connect("127.0.0.1", port))
            link:send("hello")
            answer = link:receive(5)
            link:close()
            """, "talk"), string.Join('\n', test.Problems));
        Assert.Equal("hello", lua["answer"].Text);
        Assert.True(SpinWait.SpinUntil(() => echo.IsCompletedSuccessfully, TimeSpan.FromSeconds(10)));
    }
}
