/*
 * Runs small Lua chunks in a fresh state and checks from the host side what tables, functions,
 * modules, vectors and memory look like afterwards. The state belongs to a peer, so the
 * constructor, Dispose and the tests enter the peer's scope before they touch it. A chunk defines
 * globals, which the tests then reach by path, key or function handle. Script errors do not arrive
 * as exceptions: they gather in test.Problems, so the position of an entry there tells which call
 * caused it.
 */
using System.IO.Compression;

namespace LastCamp.Engine.Tests.Scripting;

public sealed class LuaStateTests : IDisposable
{
    readonly TestPeer test = new();
    readonly LuaState lua;

    public LuaStateTests()
    {
        using Peer.Scope _ = test.Peer.Enter();
        lua = new LuaState();
    }

    /// <summary>
    /// The state goes first and inside the scope, because it was made under this peer; the peer can
    /// end only after that.
    /// </summary>
    public void Dispose()
    {
        using (test.Peer.Enter())
            lua.Dispose();
        test.Dispose();
    }

    [Fact]
    public void Tables_are_read_by_path_key_and_place()
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.True(lua.Run("""
            Guns = { [201] = { name = "Kestrel", damage = { 24, 20.5, 16 } }, count = 1 }
            setmetatable(Guns[201], { __index = { range = 40 } })
            Broken = setmetatable({}, { __index = function() error("no such gun") end })
            """, "guns"));

        LuaTable guns = lua.GetTable("Guns")!;
        LuaTable kestrel = guns[201].Table!;
        Assert.Equal("Kestrel", kestrel["name"].Text);
        // The gun itself has no range; 40 comes from the __index table, so reads from the host
        // follow metatables.
        Assert.Equal(40, kestrel["range"].Int);
        // ToInts cuts fractions off, 20.5 becoming 20, while the table keeps its own values, as
        // the next two lines show. Places count from 1, as in Lua.
        Assert.Equal([24, 20, 16], kestrel["damage"].Table!.ToInts());
        Assert.Equal(LuaKind.Integer, kestrel["damage"].Table![1].Kind);
        Assert.Equal(20.5, kestrel["damage"].Table![2].Number);
        // The number key 201 reads as text here, and the keys are sorted because Lua promises no
        // order for them.
        Assert.Equal(["201", "count"], guns.Keys().Select(k => k.Text).Order());
        // The path runs into the number 1 at count and yields null without logging; the single
        // problem at the end of the test leaves no room for another.
        Assert.Null(lua.GetTable("Guns.count.deeper"));
        kestrel["name"] = "Heron";
        // A second lookup sees the new name, so both handles stand for one Lua table and not for
        // copies of it.
        Assert.Equal("Heron", lua.GetTable("Guns")![201].Table!["name"].Text);
        // The __index function raises an error during a plain read. The read gives nil, and the
        // message lands among the problems.
        Assert.True(lua.Get("Broken.any").IsNil);
        Assert.Contains("no such gun", Assert.Single(test.Problems));
    }

    [Fact]
    public void An_error_is_logged_with_its_stack_and_ends_only_its_call()
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.True(lua.Run("""
            local function deep(x) error("wrong " .. x) end
            function Fail(x) deep(x) end
            function Add(a, b) return a + b, a * b end
            function Throw() error({}) end
            """, "view/Bag"));
        // An error leaves the call without results. The text says 7 and not 7.0, so a whole number
        // reaches Lua as an integer.
        Assert.Empty(lua.GetFunction("Fail")!.Call(7));
        Assert.Contains("view/Bag:1: wrong 7\nstack traceback:", test.Problems[0]);
        Assert.Contains("in function 'Fail'", test.Problems[0]);
        // Here the error value is a table without any text. It must still log exactly one problem,
        // since the syntax error below is expected at place 2.
        lua.GetFunction("Throw")!.Send();
        Assert.False(lua.Run("local x = = 1", "broken"));
        Assert.Contains("broken:1: unexpected symbol", test.Problems[2]);
        // After three failures the state still works, and a call hands back all its results: 2 + 3
        // and 2 * 3.
        Assert.Equal([5L, 6L], lua.GetFunction("Add")!.Call(2, 3).Select(v => v.Integer));
    }

    [Fact]
    public void Modules_come_from_the_latest_archive_then_from_folders()
    {
        using Peer.Scope _ = test.Peer.Enter();
        using var folder = new TestFolder();
        folder.Write("common/common.lua", "return { from = 'folder' }");
        // Runs counts how often the module's body is executed. The inner require uses a dot where
        // the host uses a slash, and both lead to files in subfolders.
        folder.Write("view/Bag.lua", "Runs = (Runs or 0) + 1 return { common = require 'common.common' }");
        folder.Write("wrong.lua", "return 1 +");
        LuaFiles.Own.AddFolder(folder.Path);
        LuaFiles.Own.AddArchive("gamelua", Zip("common/common.lua", "return { from = 'archive' }"));
        // Three bytes are no archive. The refusal must not disturb the good archive added before,
        // from which common is read next.
        Assert.False(LuaFiles.Own.AddArchive("damaged", [1, 2, 3]));

        Assert.Equal("archive", lua.Require("view/Bag")!.Get("common.from").Text);
        Assert.NotNull(lua.Require("view/Bag"));
        // Two calls of Require ran the body once, so the second was served from what the first had
        // loaded.
        Assert.Equal(1, lua["Runs"].Int);
        test.Problems.Clear();
        Assert.Null(lua.Require("wrong"));
        Assert.Null(lua.Require("../secret"));
        // Splitting gives two pieces only if the heading occurs once, so a failure inside require
        // must not carry a second stack trace.
        Assert.All(test.Problems, p => Assert.Equal(2, p.Split("stack traceback:").Length));
        Assert.Contains("wrong.lua:1:", test.Problems[0]);
        Assert.Contains("there is no module '../secret'", test.Problems[1]);
    }

    /// <summary>
    /// Each expression must yield nil without raising an error, or Answer is not assigned. So
    /// package, os, string and debug have to exist as tables that merely lack these entries. In the
    /// load case with mode 'b' an empty chunk still compiles as text, and its call returns nothing,
    /// which the parentheses turn into nil. In the last case getmetatable must answer with the name
    /// 'Vector3': then next looks into an empty table and gives nil, otherwise it would find 1.
    /// </summary>
    [Theory]
    [InlineData("io")]
    [InlineData("package.loadlib")]
    [InlineData("package.searchers")]
    [InlineData("dofile")]
    [InlineData("loadfile")]
    [InlineData("string.dump")]
    [InlineData("os.execute")]
    [InlineData("os.remove")]
    [InlineData("os.getenv")]
    [InlineData("debug.getregistry")]
    [InlineData("debug.setmetatable")]
    [InlineData("load('\\27Lua')")]
    [InlineData("load(function() return nil end, 'x', 'b')()")]
    [InlineData("next(getmetatable(Vector3.New()) == 'Vector3' and {} or { 1 })")]
    public void Scripts_get_no_files_no_processes_and_no_foreign_code(string what)
    {
        using Peer.Scope _ = test.Peer.Enter();
        lua.Run($"Answer = ({what}) == nil", "probe");
        Assert.True(lua["Answer"].Bool);
    }

    [Fact]
    public void Vectors_and_rotations_cross_by_copy_and_count_as_in_the_game()
    {
        using Peer.Scope _ = test.Peer.Enter();
        lua.Run("""
            function Turn(v, q) return q * v * 2 + Vector3.New(0, 1, 0) end
            function Make() return Quaternion.Euler(10, 20, 30), Vector3(3, 4, 0):Length() end
            """, "vectors");
        // The host works out the same rotation itself, so the test compares two computations and
        // not fixed numbers.
        Q turn = SimMath.Euler(10, 20, 30);
        var made = (Q)lua.GetFunction("Make")!.Call()[0].Object!;
        Assert.Equal(0, SimMath.Angle(turn, made), 0.01f);
        Assert.Equal(5, lua.GetFunction("Make")!.Call()[1].Number);
        V3 turned = lua.GetFunction("Turn")!.Ask<V3>(LuaValue.Of(new V3(1, 2, 3)), LuaValue.Of(turn));
        // Lua reads q * v * 2 from left to right, so the expected value also rotates first, then
        // doubles, then adds the unit along Y.
        Assert.Equal(0, SimMath.Distance(turned, SimMath.Rotate(turn, new V3(1, 2, 3)) * 2 + V3.UnitY), 0.0001f);
    }

    [Fact]
    public void Calls_with_numbers_and_vectors_allocate_nothing()
    {
        using Peer.Scope _ = test.Peer.Enter();
        // Reading b.x makes the script really use the vector and not merely receive it.
        lua.Run("function Hear(name, a, b, c) Sum = (Sum or 0) + a + b.x end", "hear");
        LuaFunction hear = lua.GetFunction("Hear")!;
        // The function is looked up beforehand, so just the sends are measured. Their arguments
        // mix text, integer, vector and truth value, any of which might be boxed on the way.
        Assert.Equal(0, Garbage.OnceOptimised(() =>
        {
            for (int i = 0; i < 1000; i++)
                hear.Send("EVENT", i, V3.One, true);
        }));
    }

    [Fact]
    public void What_nobody_holds_any_more_is_freed()
    {
        using Peer.Scope _ = test.Peer.Enter();
        // Keep overwrites one slot, so each new host object releases the one before it.
        lua.Run("function Make() return { 1, 2, 3 } end Kept = {} function Keep(o) Kept[1] = o end", "make");
        LuaFunction make = lua.GetFunction("Make")!, keep = lua.GetFunction("Keep")!;
        double first = HeapAfterAnother5000();
        for (int i = 0; i < 3; i++)
            HeapAfterAnother5000();
        // Four more rounds follow the first. If tables or objects stayed behind, the heap would
        // grow with each round and leave this range.
        Assert.InRange(HeapAfterAnother5000(), first * 0.5, first * 1.1);
        // Of 25000 objects handed over, Kept still holds the last one.
        Assert.InRange(lua.ObjectCount, 1, 2);

        double HeapAfterAnother5000()
        {
            for (int i = 0; i < 5000; i++)
            {
                keep.Send(new object());
                LuaTable made = make.Call()[0].Table!;
                // Half of the tables are released by hand and half are left to the finalizer, so
                // both ways are covered.
                if (i % 2 == 0)
                    made.Dispose();
            }
            // The order matters: finalizers of forgotten tables must have finished before Pump and
            // the Lua collection run, or the heap figure would still include what they held.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            lua.Pump();
            lua.Collect();
            return lua.HeapKb;
        }
    }

    static byte[] Zip(string name, string text)
    {
        var bytes = new MemoryStream();
        // The archive writes its directory when it is disposed, so the bytes may be taken only
        // after this block. The entry's writer, declared inside, closes before it.
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            using var entry = new StreamWriter(zip.CreateEntry(name).Open());
            entry.Write(text);
        }
        return bytes.ToArray();
    }
}
