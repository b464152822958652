using System.Text;
using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

/// <summary>One call from a script into the game: reads the arguments, gives the result back, and turns exceptions into script errors.</summary>
public ref struct LuaCall
{
    readonly LuaState state;
    readonly nint l;
    readonly nint before;
    bool loose;

    public LuaCall(nint l)
    {
        this.l = l;
        state = LuaState.Of(l);
        before = state.Enter(l);
    }

    internal delegate int Body(LuaCall call);

    public readonly LuaState State => state;

    /// <summary>How many arguments came.</summary>
    public readonly int Count => lua_gettop(l);

    /// <summary>The file of the script that calls.</summary>
    public readonly string Script =>
        state.Stack.Split('\n').Select(static line => line.Trim().Split(':')[0]).FirstOrDefault(static file => file.EndsWith(".lua", StringComparison.Ordinal)) ?? "?.lua";

    /// <summary>Does an argument fit a parameter of this type?</summary>
    public readonly bool Is<T>(int i) => state.Is<T>(l, i, loose);

    public readonly T Get<T>(int i) => state.Read<T>(l, i);

    /// <summary>The object whose member is called.</summary>
    public readonly T Self<T>() where T : class =>
        state.ObjectAt(l, 1) as T ?? throw new LuaArgumentException(lua_type(l, 1) == LuaNative.Userdata && state.ObjectAt(l, 1) is null
            ? $"This {typeof(T).Name} has ended"
            : $"{typeof(T).Name} expected in front of the colon");

    /// <summary>The same for a record: the script's own copy.</summary>
    public readonly ref T SelfValue<T>() where T : struct
    {
        if (state.ObjectAt(l, 1) is T)
            return ref System.Runtime.CompilerServices.Unsafe.Unbox<T>(state.ObjectAt(l, 1)!);
        throw new LuaArgumentException($"{typeof(T).Name} expected in front of the colon");
    }

    /// <summary>A script function as a listener; the same function gives the same one.</summary>
    public readonly T? Callback<T>(int i, Func<LuaFunction, T> make) where T : Delegate =>
        lua_type(l, i) == LuaNative.Function ? state.FunctionAt(l, i).As(make) : state.ObjectAt(l, i) as T;

    public readonly bool IsItems<T>(int i) => lua_type(l, i) <= LuaNative.Nil || lua_type(l, i) == LuaNative.Table || state.ObjectAt(l, i) is IEnumerable<T>;

    /// <summary>The items of a script's table, or a list of the game itself.</summary>
    public readonly List<T>? Items<T>(int i)
    {
        if (lua_type(l, i) != LuaNative.Table)
            return state.ObjectAt(l, i) is IEnumerable<T> given ? given as List<T> ?? [.. given] : null;
        var items = new List<T>();
        for (long n = 1, count = (long)lua_rawlen(l, i); n <= count; n++)
        {
            lua_rawgeti(l, i, n);
            if (!state.Is<T>(l, -1, loose: true))
                throw new LuaArgumentException($"Item {n} of the table is no {typeof(T).Name}");
            items.Add(state.Read<T>(l, -1));
            Pop(l);
        }
        return items;
    }

    public readonly T[]? Array<T>(int i) => state.ObjectAt(l, i) as T[] ?? Items<T>(i)?.ToArray();

    public readonly int Return<T>(T value)
    {
        state.Push(l, value);
        return 1;
    }

    /// <summary>Lets whole numbers with a point pass as integers and tables as vectors, when nothing fitted; true the first time.</summary>
    public bool TryLoose()
    {
        bool first = !loose;
        loose = true;
        return first;
    }

    /// <summary>Nothing of this name takes the arguments that came.</summary>
    public readonly int NoMatch(string name)
    {
        var given = new StringBuilder();
        for (int i = 1; i <= Count; i++)
            given.Append(i > 1 ? ", " : "").Append(KindOf(i));
        throw new LuaArgumentException($"{name} does not take ({given})");
    }

    public readonly int Fail(Exception e) => state.ReturnFault(l, e);

    public readonly void Leave() => state.Leave(before);

    internal readonly nint L => l;

    /// <summary>Runs a function of our own for a script: no exception may get out of it.</summary>
    internal static int Run(nint l, Body body)
    {
        var call = new LuaCall(l);
        try
        {
            return body(call);
        }
        catch (Exception e)
        {
            return call.Fail(e);
        }
        finally
        {
            call.Leave();
        }
    }

    /// <summary>The way of modules to tell a failure without raising an error: nothing, and why.</summary>
    internal readonly int Refuse(string why)
    {
        lua_settop(l, 0);
        return Return<object?>(null) + Return(why);
    }

    readonly string KindOf(int i) => lua_type(l, i) switch
    {
        LuaNative.Boolean => "boolean",
        LuaNative.Number => lua_isinteger(l, i) != 0 ? "integer" : "number",
        LuaNative.String => "string",
        LuaNative.Table => state.ReadValue(l, i).Object is { } o and not LuaTable ? o.GetType().Name : "table",
        LuaNative.Function => "function",
        LuaNative.Userdata => state.ObjectAt(l, i)?.GetType().Name ?? "ended object",
        _ => "nil",
    };
}
