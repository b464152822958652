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
    readonly ConcurrentQueue<int> dropped = new();
    readonly LuaFunction collect;
    readonly LuaFunction heap;

    // Functions of the prelude that read a field as scripts do, and put a class together.
    readonly LuaFunction index, build;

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
        PrepareObjects();
        RunPrelude();
        collect = TakeGlobal("__collect");
        heap = TakeGlobal("__heap");
        index = TakeGlobal("__getfield");
        build = TakeGlobal("__makeclass");
    }

    public bool Closed { get; private set; }

    /// <summary>The memory of the scripts in kilobytes.</summary>
    public double HeapKb => heap.Call() is [var kb, ..] ? kb.Number : 0;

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
        return Load(Encoding.UTF8.GetBytes(text), chunk) ? Finish(top, arguments: 0, results: 0) : FailedToLoad(top);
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
    public LuaTable? Require(string module) => GetFunction("require")?.Call(module) is [{ Table: { } table }, ..] ? table : null;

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
        lua_close(main);
        Closed = true;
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

    LuaFunction TakeGlobal(string name)
    {
        LuaFunction function = this[name].Function!;
        this[name] = default;
        return function;
    }

    void RunPrelude()
    {
        using Stream text = typeof(LuaState).Assembly.GetManifestResourceStream("prelude.lua")!;
        var bytes = new byte[text.Length];
        text.ReadExactly(bytes);
        int top = BeginProtected();
        if (!Load(bytes, "prelude") || !Finish(top, arguments: 0, results: 0))
            throw new InvalidOperationException("The script machine can't start.");
    }
}
