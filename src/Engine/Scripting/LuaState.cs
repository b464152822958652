using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Text;
using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

/// <summary>
/// A script machine: runs texts and modules, and hands values, tables and functions between scripts and game. Scripts reach the
/// classes exported to them and nothing else. Their errors are logged with the script's stack and end nothing but the call.
/// </summary>
public sealed unsafe partial class LuaState : IDisposable
{
    readonly nint main;
    readonly GCHandle self;
    readonly LuaFiles files;
    readonly LuaExports exports;
    readonly InfiniteLoopDetector loops;
    readonly ConcurrentQueue<int> dropped = new();

    // What the prelude hands back, beyond the reach of scripts.
    readonly LuaFunction collect, index, build, require, trace;

    /// <summary>The coroutine that runs: calls back into scripts go there.</summary>
    nint current;

    public LuaState() : this(LuaFiles.Own, LuaExports.Own) { }

    public LuaState(LuaFiles files, LuaExports exports)
    {
        this.files = files;
        this.exports = exports;
        main = current = luaL_newstate();
        self = GCHandle.Alloc(this, GCHandleType.Weak);
        Owner(main) = GCHandle.ToIntPtr(self);
        OpenLibraries();
        PrepareValues();
        objectCache = NewWeakTable("v");
        handleCache = NewWeakTable("k");
        using LuaTable made = RunPrelude();
        loops = new InfiniteLoopDetector(main);
        (collect, index, build) = (made.GetFunction("collect")!, made.GetFunction("index")!, made.GetFunction("build")!);
        (require, trace) = (made.GetFunction("require")!, made.GetFunction("trace")!);
    }

    public bool Closed { get; private set; }

    /// <summary>The memory of the scripts in kilobytes.</summary>
    public double HeapKb => collect.Ask<double>("count");

    /// <summary>The calls of the scripts that are under way, innermost first.</summary>
    public string Stack => trace.Ask<string>("") ?? "";

    /// <summary>How many objects of the game the scripts hold.</summary>
    public int ObjectCount => objects.Count;

    /// <summary>A global value.</summary>
    public LuaValue this[string name]
    {
        get
        {
            if (Closed)
                return default;
            PushGlobals(current);
            LuaValue value = ReadField(current, name);
            Pop(current);
            return value;
        }
        set
        {
            if (Closed)
                return;
            PushGlobals(current);
            WriteField(current, name, value);
            Pop(current);
        }
    }

    internal nint Current => current;
    internal ProtoSchema Messages { get; } = new();
    internal ProtoEncoder MessageEncoder { get; } = new();

    internal static LuaState Of(nint l) => (LuaState)GCHandle.FromIntPtr(Owner(l)).Target!;

    /// <summary>The table at a dotted path of globals.</summary>
    public LuaTable? GetTable(string path) => Get(path).Table;

    public LuaFunction? GetFunction(string path) => Get(path).Function;

    public LuaValue Get(string path)
    {
        if (Closed)
            return default;
        PushGlobals(current);
        return ReadPath(current, path);
    }

    public LuaTable NewTable()
    {
        lua_createtable(current, 0, 0);
        return TakeTable(current);
    }

    /// <summary>Runs a text; false after an error, which is logged.</summary>
    public bool Run(string text, string chunk)
    {
        if (Closed)
            return false;
        int top = BeginProtected();
        return Load(Encoding.UTF8.GetBytes(text), chunk) ? Finish(top, arguments: 0) : Fail(top);
    }

    /// <summary>What is wrong with a text, or null when it can be run.</summary>
    public string? Check(string text, string chunk)
    {
        int top = BeginProtected();
        string? problem = Load(Encoding.UTF8.GetBytes(text), chunk) ? null : TextAt(current, -1);
        lua_settop(current, top);
        return problem;
    }

    /// <summary>Runs a module once and gives the table it returns, the same one every time.</summary>
    public LuaTable? Require(string module) => require.Ask<LuaTable>(module);

    /// <summary>Frees what scripts no longer use. Takes long: for loading screens.</summary>
    public void Collect() => collect.Send("collect");

    /// <summary>Once a frame: takes back what the game dropped and lets the collector work a little.</summary>
    public void Pump()
    {
        if (Closed)
            return;
        while (dropped.TryDequeue(out int reference))
            Release(reference);
        objects.ForgetEnded();
        collect.Send("step");
    }

    public void Dispose()
    {
        if (Closed)
            return;
        Closed = true;
        // A script may have asked for its own end: its memory must stay until it has returned.
        if (calls > 0)
            new LateEnd(this).Destroy();
        else
            Free();
    }

    void Free()
    {
        loops.Dispose();
        lua_close(main);
        self.Free();
    }

    static void Open(nint l, string name, nint library, string symbol)
    {
        fixed (byte* n = Encoding.UTF8.GetBytes(name + "\0"))
            luaL_requiref(l, n, NativeLibrary.GetExport(library, symbol), 1);
        Pop(l);
    }

    void OpenLibraries()
    {
        nint library = NativeLibrary.Load("lua54", typeof(LuaState).Assembly, null);
        // What the prelude then takes from "debug" and "os" is little: scripts get no files, no processes and no foreign code.
        foreach (string name in (ReadOnlySpan<string>)["table", "string", "math", "utf8", "coroutine", "debug", "os"])
            Open(main, name, library, "luaopen_" + name);
        Open(main, "_G", library, "luaopen_base");
    }

    LuaTable RunPrelude()
    {
        using Stream text = typeof(LuaState).Assembly.GetManifestResourceStream("prelude.lua")!;
        var bytes = new byte[text.Length];
        text.ReadExactly(bytes);
        if (!Load(bytes, "prelude") || lua_pcallk(main, PushNatives(), results: 2, 0, 0, 0) != 0)
            throw new InvalidOperationException($"The script machine can't start: {TextAt(main, -1)}");
        errorHandler = luaL_ref(main, Registry);
        return TakeTable(main);
    }

    /// <summary>The arguments of the prelude.</summary>
    int PushNatives()
    {
        int top = lua_gettop(main);
        lua_pushlightuserdata(main, FaultMark);
        lua_pushcclosure(main, &TakeFault, 0);
        lua_pushcclosure(main, &ReportCaught, 0);
        lua_pushcclosure(main, &FindModule, 0);
        lua_pushcclosure(main, &FindClass, 0);
        lua_pushcclosure(main, &WriteLine, 0);
        lua_pushcclosure(main, &FindEndless, 0);
        foreach (int meta in (ReadOnlySpan<int>)[vector2, vector3, vector4, rotation, color])
            lua_rawgeti(main, Registry, meta);
        return lua_gettop(main) - top;
    }

    sealed class LateEnd(LuaState state) : EngineObject
    {
        protected override void OnEnd()
        {
            state.Free();
            base.OnEnd();
        }
    }
}
