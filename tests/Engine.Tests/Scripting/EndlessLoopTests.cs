namespace LastCamp.Engine.Tests.Scripting;

public sealed class EndlessLoopTests
{
    /// <summary>Scripts that never end by themselves, each with the lines that may be named.</summary>
    static (string Text, string Lines)[] Loops =>
    [
        ("while true do end", "1"),
        ("local i = 0\nrepeat\n i = i + 1\nuntil i < 0", "234"),
        ("::again::\ngoto again", "12"),
        ("local function f()\n return f()\nend\nf()", "2"),
        ("while true do\n pcall(error, 'x')\nend", "2"),
        ("pcall(function()\n while true do pcall(function() while true do end end) end\nend)\nAfter = 1", "2"),
        ("xpcall(function() error('x') end, function()\n while true do end\nend)", "2"),
        ("xpcall(function()\n while true do end\nend, function() while true do end end)", "2"),
        ("try(function()\n while true do end\nend)\nAfter = 1", "2"),
        ("local co = coroutine.wrap(function()\n while true do end\nend)\nco()", "2"),
        ("while true do\n coroutine.resume(coroutine.create(function()\n  while true do pcall(error) end end))\nend", "3"),
        ("local co = coroutine.wrap(function()\n while true do coroutine.yield() end\nend)\nwhile true do\n co()\nend", "245"),
        ("table.sort({ 3, 1, 2 }, function()\n while true do end\nend)", "2"),
        ("local t = setmetatable({}, { __index = function(t, k)\n return t[k + 1] end })\npcall(function() while true do local x = rawget(t, 1) end end)", "3"),
        ("string.gsub('a', 'a', function()\n while true do local s = tostring(1) .. 'x' end end)", "2"),
    ];

    [Fact]
    public void Every_endless_loop_ends_with_an_error_that_names_its_line()
    {
        var told = new string[Loops.Length];
        Thread[] scripts = [.. Loops.Select((loop, i) => new Thread(() => told[i] = Run(loop.Text)))];
        Array.ForEach(scripts, static s => s.Start());
        Array.ForEach(scripts, static s => Assert.True(s.Join(TimeSpan.FromSeconds(60))));
        Assert.All(Loops.Zip(told), static l => Assert.Matches($"^loop:[{l.First.Lines}]: endless loop\nstack traceback:", l.Second));
    }

    /// <summary>Runs a loop, sees that the machine still works afterwards, and gives the error.</summary>
    static string Run(string loop)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        using var lua = new LuaState();
        bool ended = !lua.Run(loop, "loop") && lua["After"].IsNil;
        bool works = lua.Run("Sum = 0 for i = 1, 100 do Sum = Sum + coroutine.wrap(function(n) return n end)(i) end", "next") && lua["Sum"].Int == 5050;
        return ended && works ? test.Problems.FirstOrDefault() ?? "nothing was logged" : $"ended: {ended}, works: {works}";
    }
}
