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

    /// <summary>Numbers that a message holds, written and read again.</summary>
    [Theory]
    [InlineData("v", "300", "ac02")]
    [InlineData("i", "-1", "ffffffffffffffffff01")]
    [InlineData("j", "-2", "03")]
    [InlineData("J", "-9007199254740993", "8180808080808020")]
    [InlineData("u", "4294967295", "ffffffff0f")]
    [InlineData("s", "'camp'", "0463616d70")]
    [InlineData("b", "true", "01")]
    [InlineData("f", "1.5", "0000c03f")]
    [InlineData("F", "-0.1", "9a9999999999b9bf")]
    [InlineData("y", "-5", "fbffffff")]
    [InlineData("q", "-5", "fbffffffffffffff")]
    public void Pieces_of_messages_come_back_as_they_went(string format, string value, string bytes)
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.True(lua.Run($"""
            local packed = require "pb.buffer".pack("{format}", {value})
            hex = packed:gsub(".", function(c) return ("%02x"):format(c:byte()) end)
            back = require "pb.slice".unpack(packed, "{format}") == {value}
            """, "probe"), string.Join('\n', test.Problems));
        Assert.Equal((bytes, true), (lua["hex"].Text, lua["back"].Bool));
    }

    [Theory]
    [InlineData("(P'a' + P'b')^1 * -1", "'abba'", "5")]
    [InlineData("P'camp' - P'camping'", "'camping'", "nil")]
    [InlineData("C(R'09'^1) * P'.'^-1 * C(R'09'^0)", "'12.5'", "12 5")]
    [InlineData("Ct(C(l.locale().alpha^1) * (P',' * C(l.locale().alpha^1))^0) / function(t) return #t, t[3] end", "'one,two,three'", "3 three")]
    [InlineData("Cs((P'tent' / 'camp' + 1)^0)", "'a tent, two tents'", "a camp, two camps")]
    [InlineData("Cf(C(R'09') / tonumber * (P'+' * C(R'09') / tonumber)^0, function(a, b) return a + b end)", "'1+2+3'", "6")]
    [InlineData("(C(R'09') / tonumber * (P'+' * (C(R'09') / tonumber) % math.max)^0)", "'1+7+3'", "7")]
    [InlineData("P{ 'list', list = '(' * (V'list' + S'ab')^0 * ')' }", "'(a(b)((a)))'", "12")]
    [InlineData("Cg(S'\"\\''^1, 'open') * C((1 - Cmt(C(S'\"\\''^1) * Cb'open', function(_, _, a, b) return a == b end))^0)", "'\"\"it\\'s\"\"'", "it's")]
    [InlineData("Ct(Cg(C'x', 'name') * Cp() * Cc(nil, 5)) / function(t) return t.name, t[1], t[3] end", "'x'", "x 2 5")]
    [InlineData("(1 - B'a')^0 * Carg(1)", "'bbab'", "extra")]
    [InlineData("#P'ab' * C(1) * (C(1) / { b = 'found' })", "'ab'", "a found")]
    [InlineData("C(C(1) * C(1)) / '%3-%2-%1'", "'ab'", "b-a-ab")]
    [InlineData("(C(1) * C(1)) / 2", "'ab'", "b")]
    public void Patterns_parse(string pattern, string text, string found)
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.True(lua.Run($"""
            l = require "lpeg"
            P, S, R, V, B, C, Cb, Cc, Cf, Cg, Cp, Cs, Ct, Cmt, Carg = l.P, l.S, l.R, l.V, l.B, l.C, l.Cb, l.Cc, l.Cf, l.Cg, l.Cp, l.Cs, l.Ct, l.Cmt, l.Carg
            local all = table.pack(l.match({pattern}, {text}, 1, "extra"))
            for i = 1, all.n do all[i] = tostring(all[i]) end
            found = table.concat(all, " ")
            """, "probe"), string.Join('\n', test.Problems));
        Assert.Equal(found, lua["found"].Text);
    }

    [Fact]
    public void Scripts_talk_to_an_allowed_host()
    {
        using Peer.Scope _ = test.Peer.Enter();
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        // On a thread of its own: other tests keep the shared ones busy, and a script waits no longer than a second.
        var echo = new Thread(() =>
        {
            using TcpClient client = server.AcceptTcpClient();
            byte[] data = new byte[5];
            client.GetStream().ReadExactly(data);
            client.GetStream().Write(data);
        });
        echo.IsBackground = true;
        echo.Start();
        test.Peer.Get<LuaHosts>().Allowed.Add("127.0.0.1");
        lua["port"] = ((IPEndPoint)server.LocalEndpoint).Port;
        Assert.True(lua.Run("""
            local link = socket.tcp()
            link:settimeout(30)
            assert(link:connect("127.0.0.1", port))
            link:send("hello")
            for _ = 1, 10 do answer = answer or link:receive(5) end
            link:close()
            """, "talk"), string.Join('\n', test.Problems));
        Assert.Equal("hello", lua["answer"].Text);
        Assert.True(echo.Join(TimeSpan.FromSeconds(10)));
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
