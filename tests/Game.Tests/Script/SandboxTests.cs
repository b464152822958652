namespace LastCamp.Game.Tests.Script;

/// <summary>What an adversary would try. Each attempt must end as an error of the script, or as nothing, and the program must live.</summary>
public sealed class SandboxTests : IDisposable
{
    readonly TestPeer test = new();
    readonly TestFolder folder = new();
    readonly LuaState lua;

    public SandboxTests()
    {
        using Peer.Scope _ = test.Peer.Enter();
        ComponentTypes.Register(typeof(LuaManager).Assembly);
        LastCamp.Game.ScriptExports.Register(LuaExports.Own);
        folder.Write("secret.lua", "return 'secret'");
        folder.Write("scripts/own.lua", "return 'own'");
        LuaFiles.Own.AddFolder(Path.Combine(folder.Path, "scripts"));
        new Node("boot").Add<LuaManager>().lua = lua = new LuaState();
        lua["outside"] = Path.Combine(folder.Path, "secret.lua");
        lua["line"] = LuaValue.Of(new Node("line").Add<LineRenderer>().Node);
    }

    public void Dispose()
    {
        test.Dispose();
        folder.Dispose();
    }

    [Theory]
    [InlineData("line:GetType()", "attempt to call")]
    [InlineData("line:Send('Restart')", "attempt to call")]
    [InlineData("line:Add('BattleBoot')", "attempt to call")]
    [InlineData("Utils.AddComponent(line, 'PatchManager')", "Scripts know no component")]
    [InlineData("Template.Read('{}', 'own')", "attempt to call")]
    [InlineData("GameMain()", "cannot be made by scripts")]
    [InlineData("GameSettings.Instance.scriptHosts:Add('anywhere')", "attempt to index")]
    [InlineData("GameSettings.Instance.contentKey = 'mine'", "contentKey")]
    [InlineData("assert(require('socket.core').tcp():connect('localhost', 22))", "may not connect")]
    [InlineData("require '../secret'", "there is no module")]
    [InlineData("assert(GameLuaManager.ReadBytes('own.lua')) assert(GameLuaManager.ReadBytes('../secret.lua'), 'refused')", "refused")]
    [InlineData("assert(GameLuaManager.ReadBytes(outside), 'refused')", "refused")]
    [InlineData("GameLuaManager.SaveTexture(nil, '../elsewhere')", "The picture can't be saved:")]
    [InlineData("Utils.OpenUrl('file://' .. outside)", "Not a web address")]
    [InlineData("GameLuaManager.SetLineRenderPosList(line, { 1, 2, 3 })", "Item 1 of the table is no Vector3")]
    [InlineData("setmetatable({}, { __gc = print })", "can't have finalizers")]
    [InlineData("local n = line for _ = 1, 1e6 do n = Node('deeper', n) end", "deep")]
    [InlineData("local a, b = ScriptTween.Sequence(line), ScriptTween.Sequence(line) a:Append(b) b:Append(a) a:Restart()", "one sequence only")]
    // On a busy machine it counts as endless before the stack is full.
    [InlineData("local function f() return 1 + f() end f()", "attack:1: ")]
    [InlineData("local function f() coroutine.wrap(function() ScriptTween.NoneTo(line, 0):OnComplete(f):Complete() end)() end f()", "stack overflow")]
    [InlineData("coroutine.wrap(function() ScriptTween.NoneTo(line, 0):OnComplete(coroutine.yield):Complete() end)()", "attempt to yield")]
    [InlineData("error(setmetatable({}, { __tostring = error }))", "")]
    [InlineData("line:DestroyNow() LuaUtils.SetObjActive(line, true) line:Child('gone')", "This Node has ended")]
    public void An_attack_ends_as_an_error(string attack, string error)
    {
        using Peer.Scope _ = test.Peer.Enter();
        lua.Run(attack, "attack");
        test.Run(2);
        Assert.Contains(error, Assert.Single(test.Problems, p => !p.Contains("No GameSettings")));
        Assert.True(lua.Run("assert(Vector3(3, 4):Length() == 5)", "afterwards"));
    }

    [Fact]
    public void A_script_may_end_its_own_machine()
    {
        using Peer.Scope _ = test.Peer.Enter();
        lua.Run("Node.Find('boot'):DestroyNow() for i = 1, 1e5 do local garbage = { i .. '' } end Node('still alive')", "attack");
        test.Run();
        Assert.True(lua.Closed);
        Assert.NotNull(Node.Find("still alive"));
        Assert.Empty(test.Problems);
    }

    [Fact]
    public void Vectors_cannot_be_given_a_finalizer()
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.True(lua.Run("Vector3.__gc = function() ran = true end local at = line.Position at = nil collectgarbage() assert(not ran)", "attack"));
    }
}
