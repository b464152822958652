using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Google.Protobuf.WellKnownTypes;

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
            link:settimeout(30)
            assert(link:connect("127.0.0.1", port))
            link:send("hello")
            answer = link:receive(5)
            link:close()
            """, "talk"), string.Join('\n', test.Problems));
        Assert.Equal("hello", lua["answer"].Text);
        Assert.True(SpinWait.SpinUntil(() => echo.IsCompletedSuccessfully, TimeSpan.FromSeconds(10)));
    }

    [Fact]
    public void Messages_have_the_bytes_that_servers_read()
    {
        using Peer.Scope _ = test.Peer.Enter();
        LoadMessages();

        // A description of messages is itself a message, with lists, enumerations and packed numbers.
        byte[] about = new FileDescriptorProto
        {
            Name = "game.proto",
            MessageType = { new DescriptorProto { Name = "Hit", Field = { new FieldDescriptorProto { Name = "at", Number = -5, Type = FieldDescriptorProto.Types.Type.Sint64 } } } },
            SourceCodeInfo = new SourceCodeInfo { Location = { new SourceCodeInfo.Types.Location { Path = { 4, 0, 300000 }, LeadingComments = "今" } } },
        }.ToByteArray();
        lua["about"] = LuaValue.Of(about);
        var lobby = new Struct { Fields = { ["mode"] = Value.ForNumber(2.5), ["names"] = Value.ForList(Value.ForString("a"), Value.ForBool(false)), ["none"] = Value.ForNull() } };
        lua["lobby"] = LuaValue.Of(lobby.ToByteArray());
        Assert.True(lua.Run("""
            local file = pb.decode("google.protobuf.FileDescriptorProto", about)
            local field = file.message_type[1].field[1]
            answer = field.type .. field.number .. #file.source_code_info.location[1].path
            same = pb.encode("google.protobuf.FileDescriptorProto", file) == about
            number = pb.enum("google.protobuf.FieldDescriptorProto.Type", "TYPE_SINT64")
            back = pb.encode("google.protobuf.Struct", pb.decode("google.protobuf.Struct", lobby))
            """, "pb"), string.Join('\n', test.Problems));
        Assert.Equal("TYPE_SINT64-53", lua["answer"].Text);
        Assert.True(lua["same"].Bool);
        Assert.Equal(18, lua["number"].Int);
        Assert.Equal(lobby, Struct.Parser.ParseFrom(lua.GetFunction("Bytes")!.Ask<byte[]>()));
    }

    [Theory]
    [InlineData("pb.decode('google.protobuf.Struct', lobby:sub(1, -2))", "ends too early")]
    [InlineData("pb.decode('google.protobuf.Struct', '\\255\\255')", "ends too early")]
    [InlineData("pb.decode('google.protobuf.Nothing', '')", "There is no message google.protobuf.Nothing")]
    [InlineData("pb.encode('google.protobuf.Duration', { seconds = 'ten' })", "seconds is a number")]
    [InlineData("pb.load('nonsense')", "")]
    [InlineData("pb.decode('google.protobuf.DescriptorProto', nested)", "nested too deeply")]
    public void Damaged_messages_are_errors_of_the_script(string code, string error)
    {
        using Peer.Scope _ = test.Peer.Enter();
        LoadMessages();
        lua["lobby"] = LuaValue.Of(new Struct { Fields = { ["mode"] = Value.ForString("long enough") } }.ToByteArray());
        lua["nested"] = LuaValue.Of(Enumerable.Range(0, 150).Aggregate(new DescriptorProto(), (inner, _) => new DescriptorProto { NestedType = { inner } }).ToByteArray());
        Assert.False(lua.Run(code, "probe"));
        Assert.Contains(error, Assert.Single(test.Problems));
    }

    void LoadMessages()
    {
        var set = new FileDescriptorSet { File = { DescriptorReflection.Descriptor.ToProto(), StructReflection.Descriptor.ToProto(), DurationReflection.Descriptor.ToProto() } };
        lua["set"] = LuaValue.Of(set.ToByteArray());
        Assert.True(lua.Run("pb = require 'pb' pb.load(set) function Bytes() return back end", "load"), string.Join('\n', test.Problems));
    }
}
