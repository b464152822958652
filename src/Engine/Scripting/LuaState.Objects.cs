using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

public sealed unsafe partial class LuaState
{
    readonly ObjectTable objects = new();
    readonly Dictionary<int, WeakReference<LuaHandle>> handles = [];

    /// <summary>The script's side of each object, by number, and the handle's number of each table and function. Both forget what nobody uses.</summary>
    readonly int objectCache, handleCache;

    /// <summary>Returned by our functions in place of a result when they failed; the script's side then raises the error.</summary>
    void* FaultMark => (void*)GCHandle.ToIntPtr(self);

    internal int ReturnFault(nint l, Exception e)
    {
        SetFault(e);
        lua_settop(l, 0);
        lua_pushlightuserdata(l, FaultMark);
        return 1;
    }

    internal nint Enter(nint l)
    {
        nint before = current;
        current = l;
        return before;
    }

    internal void Leave(nint before) => current = before;

    internal void PushObject(nint l, object? o)
    {
        switch (o)
        {
            case null: lua_pushnil(l); return;
            case string s: PushText(l, s); return;
            case byte[] b: PushBytes(l, b); return;
            case LuaHandle h: PushHandle(l, h); return;
            case int v: lua_pushinteger(l, v); return;
            case long v: lua_pushinteger(l, v); return;
            case float v: lua_pushnumber(l, v); return;
            case double v: lua_pushnumber(l, v); return;
            case bool v: lua_pushboolean(l, v ? 1 : 0); return;
            case V3 v: PushV3(l, v); return;
            case V2 v: PushV2(l, v); return;
            case V4 v: PushV4(l, v); return;
            case Q v: PushQ(l, v); return;
            case Color v: PushColor(l, v); return;
            case LuaValue v: PushValue(l, v); return;
            case Enum v: lua_pushinteger(l, Convert.ToInt64(v, System.Globalization.CultureInfo.InvariantCulture)); return;
            case Type: lua_pushnil(l); return;
        }
        if (EngineObject.Gone(o))
        {
            lua_pushnil(l);
            return;
        }

        lua_rawgeti(l, Registry, objectCache);
        int number = objects.NumberOf(o);
        if (number != 0 && lua_rawgeti(l, -1, number) == LuaNative.Userdata)
        {
            RemoveSecond(l);
            return;
        }
        if (number != 0)
            Pop(l);
        int meta = MetaOf(o);
        // Making the handle may run a collection, which frees other numbers.
        number = objects.Add(o);
        *(int*)lua_newuserdatauv(l, sizeof(int), 0) = number;
        lua_rawgeti(l, Registry, meta);
        lua_setmetatable(l, -2);
        lua_pushvalue(l, -1);
        lua_rawseti(l, -3, number);
        RemoveSecond(l);
    }

    /// <summary>The object of the game at a place of the stack, or null when it has ended.</summary>
    internal object? ObjectAt(nint l, int i) => lua_type(l, i) == LuaNative.Userdata ? objects.Find(*(int*)lua_touserdata(l, i)) : null;

    internal T? ReadObject<T>(nint l, int i)
    {
        object? o = lua_type(l, i) switch
        {
            LuaNative.Userdata => ObjectAt(l, i),
            LuaNative.String => typeof(T) == typeof(byte[]) ? BytesAt(l, i) : KnownTextAt(l, i),
            LuaNative.Table => typeof(T) == typeof(LuaTable) ? TableAt(l, i) : TableOrMade(l, i),
            LuaNative.Function => FunctionAt(l, i),
            LuaNative.Number or LuaNative.Boolean => ReadValue(l, i).Object,
            _ => null,
        };
        return o is T t ? t : default;
    }

    internal LuaTable TableAt(nint l, int i) => (LuaTable)HandleAt(l, i, static (s, r) => new LuaTable(s, r));
    internal LuaFunction FunctionAt(nint l, int i) => (LuaFunction)HandleAt(l, i, static (s, r) => new LuaFunction(s, r));

    internal LuaTable TakeTable(nint l)
    {
        LuaTable table = TableAt(l, -1);
        Pop(l);
        return table;
    }

    internal void PushHandle(nint l, LuaHandle handle)
    {
        if (handle.Released || handle.State != this)
            lua_pushnil(l);
        else
            lua_rawgeti(l, Registry, handle.Reference);
    }

    /// <summary>Called by finalizers, on their own thread.</summary>
    internal void ReleaseLater(int reference)
    {
        if (reference != 0 && !Closed)
            dropped.Enqueue(reference);
    }

    internal void Release(int reference)
    {
        if (Closed)
            return;
        handles.Remove(reference);
        luaL_unref(main, Registry, reference);
    }

    /// <summary>The same table or function gives the same handle, so that a listener can be found again.</summary>
    LuaHandle HandleAt(nint l, int i, Func<LuaState, int, LuaHandle> make)
    {
        int at = i < 0 ? lua_gettop(l) + i + 1 : i;
        lua_rawgeti(l, Registry, handleCache);
        lua_pushvalue(l, at);
        lua_rawget(l, -2);
        int reference = (int)lua_tointegerx(l, -1, null);
        if (reference != 0 && handles.TryGetValue(reference, out WeakReference<LuaHandle>? weak) && weak.TryGetTarget(out LuaHandle? known)
            && !known.Released && IsSame(l, at, reference))
        {
            Pop(l, 2);
            known.AddUser();
            return known;
        }
        Pop(l);

        lua_pushvalue(l, at);
        reference = luaL_ref(l, Registry);
        LuaHandle handle = make(this, reference);
        handles[reference] = new WeakReference<LuaHandle>(handle);
        lua_pushvalue(l, at);
        lua_pushinteger(l, reference);
        lua_rawset(l, -3);
        Pop(l);
        return handle;
    }

    // A number that was given back may by now belong to another value.
    static bool IsSame(nint l, int at, int reference)
    {
        lua_rawgeti(l, Registry, reference);
        bool same = lua_rawequal(l, -1, at) != 0;
        Pop(l);
        return same;
    }

    int NewWeakTable(string mode)
    {
        lua_createtable(main, 0, 0);
        lua_createtable(main, 0, 1);
        PushText(main, "__mode");
        PushText(main, mode);
        lua_rawset(main, -3);
        lua_setmetatable(main, -2);
        return luaL_ref(main, Registry);
    }

    static void PushGlobals(nint l) => lua_rawgeti(l, Registry, 2);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int FreeObject(nint l)
    {
        // A weak table of a script may still know the handle, when its number already stands for another object.
        ref int number = ref *(int*)lua_touserdata(l, 1);
        Of(l).objects.Free(number);
        number = 0;
        return 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int WriteLine(nint l) => LuaCall.Run(l, static c =>
    {
        Log.Write(Level.Info, c.Get<string>(1) ?? "");
        return 0;
    });

    /// <summary>Gives text and place of a module, or nothing.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int FindModule(nint l) => LuaCall.Run(l, static c =>
    {
        string module = c.Get<string>(1) ?? "";
        return (c.State.files.Read(module, out string place) ?? LuaModules.Text(module)) is { } text ? c.Return(text) + c.Return(place) : 0;
    });
}
