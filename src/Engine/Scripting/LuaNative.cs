/*
 * Binds the C interface of Lua 5.4, whose functions pass nearly everything over a stack that the
 * caller must keep balanced. Positive indices count from the bottom of the current call's stack,
 * negative ones from its top. The imports form two groups: the first makes the ordinary transition
 * into native code, the second skips it with SuppressGCTransition. While a call of the second
 * group runs, the garbage collector has to wait, so a function belongs there only if it is short,
 * doesn't block and never calls back into managed code.
 */
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>The native script machine. Only calls that cannot raise a script error are used: such an error must not cross our own code.</summary>
static unsafe class LuaNative
{
    const string Library = "lua54";

    /// <summary>
    /// A pseudo-index, not a place on the stack. It follows from Lua's default stack limit,
    /// -1000000 - 1000, so a library built with another limit would need another value.
    /// </summary>
    internal const int Registry = -1001000;
    /// <summary>
    /// With this mask the hook runs each time the given count of instructions has passed.
    /// </summary>
    internal const int CountHook = 1 << 3;
    /// <summary>
    /// These must equal Lua's own type codes. lua_type gives -1 where an index holds nothing.
    /// </summary>
    internal const int Nil = 0, Boolean = 1, LightUserdata = 2, Number = 3, String = 4, Table = 5, Function = 6, Userdata = 7;

    // These may run a collection or call back.
    [DllImport(Library)] internal static extern nint luaL_newstate();
    [DllImport(Library)] internal static extern void lua_close(nint l);
    /// <summary>
    /// Leaves the module on the stack, so the caller has to pop it.
    /// </summary>
    [DllImport(Library)] internal static extern void luaL_requiref(nint l, byte* name, nint open, int global);
    /// <summary>
    /// Only compiles: it pushes the chunk as a function and returns 0, or pushes an error message
    /// and returns another number.
    /// </summary>
    [DllImport(Library)] internal static extern int luaL_loadbufferx(nint l, byte* text, nuint length, byte* name, byte* mode);
    /// <summary>
    /// Pops the function with its arguments, then pushes the results, or a single error value when
    /// the return is not 0.
    /// </summary>
    [DllImport(Library)] internal static extern int lua_pcallk(nint l, int arguments, int results, int handler, nint context, nint continuation);
    /// <summary>
    /// Copies the bytes, so the buffer may go once the call returns.
    /// </summary>
    [DllImport(Library)] internal static extern void lua_pushlstring(nint l, byte* text, nuint length);
    [DllImport(Library)] internal static extern void lua_pushcclosure(nint l, delegate* unmanaged[Cdecl]<nint, int> f, int upvalues);
    [DllImport(Library)] internal static extern void lua_createtable(nint l, int items, int fields);
    [DllImport(Library)] internal static extern void* lua_newuserdatauv(nint l, nuint size, int values);
    /// <summary>
    /// Pops the value and returns the number under which the table now keeps it.
    /// </summary>
    [DllImport(Library)] internal static extern int luaL_ref(nint l, int table);
    /// <summary>
    /// Frees the number for reuse; freeing it twice could drop a value that somebody else has
    /// stored since.
    /// </summary>
    [DllImport(Library)] internal static extern void luaL_unref(nint l, int table, int reference);
    /// <summary>
    /// Pops a key and pushes the next key with its value; at the end it returns 0 and pushes
    /// nothing. No new keys may be added to the table during the walk.
    /// </summary>
    [DllImport(Library)] internal static extern int lua_next(nint l, int i);
    /// <summary>
    /// Returns 0 when the stack can't grow that far, instead of raising an error.
    /// </summary>
    [DllImport(Library)] internal static extern int lua_checkstack(nint l, int slots);
    [DllImport(Library)] internal static extern nint lua_gethook(nint l);

    /// <summary>The only call that another thread may make while scripts run.</summary>
    [DllImport(Library)] internal static extern void lua_sethook(nint l, nint hook, int mask, int count);

    // Short ones that never do: the runtime need not prepare for it.
    [DllImport(Library), SuppressGCTransition] internal static extern int lua_gettop(nint l);
    [DllImport(Library), SuppressGCTransition] internal static extern void lua_settop(nint l, int top);
    [DllImport(Library), SuppressGCTransition] internal static extern int lua_type(nint l, int i);
    [DllImport(Library), SuppressGCTransition] internal static extern int lua_isinteger(nint l, int i);
    /// <summary>
    /// With a null ok, a value that can't be converted reads as 0, so check the type before.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] internal static extern long lua_tointegerx(nint l, int i, int* ok);
    [DllImport(Library), SuppressGCTransition] internal static extern double lua_tonumberx(nint l, int i, int* ok);
    [DllImport(Library), SuppressGCTransition] internal static extern int lua_toboolean(nint l, int i);
    [DllImport(Library), SuppressGCTransition] internal static extern void* lua_touserdata(nint l, int i);
    [DllImport(Library), SuppressGCTransition] internal static extern void lua_pushinteger(nint l, long value);
    [DllImport(Library), SuppressGCTransition] internal static extern void lua_pushnumber(nint l, double value);
    [DllImport(Library), SuppressGCTransition] internal static extern void lua_pushboolean(nint l, int value);
    [DllImport(Library), SuppressGCTransition] internal static extern void lua_pushnil(nint l);
    [DllImport(Library), SuppressGCTransition] internal static extern void lua_pushlightuserdata(nint l, void* value);
    [DllImport(Library), SuppressGCTransition] internal static extern void lua_pushvalue(nint l, int i);
    [DllImport(Library), SuppressGCTransition] internal static extern void lua_rotate(nint l, int i, int by);
    [DllImport(Library), SuppressGCTransition] internal static extern int lua_rawget(nint l, int i);
    /// <summary>
    /// Expects the value on top and the key below it, and pops both. A table just under them is
    /// therefore at -3. The key must not be nil or NaN.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] internal static extern void lua_rawset(nint l, int i);
    [DllImport(Library), SuppressGCTransition] internal static extern int lua_rawgeti(nint l, int i, long n);
    [DllImport(Library), SuppressGCTransition] internal static extern void lua_rawseti(nint l, int i, long n);
    [DllImport(Library), SuppressGCTransition] internal static extern ulong lua_rawlen(nint l, int i);
    [DllImport(Library), SuppressGCTransition] internal static extern int lua_rawequal(nint l, int a, int b);
    /// <summary>
    /// Pushes nothing when it returns 0, so pop only after another result.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] internal static extern int lua_getmetatable(nint l, int i);
    [DllImport(Library), SuppressGCTransition] internal static extern int lua_setmetatable(nint l, int i);

    /// <summary>Only for values of type string: a number would be changed where it stands.</summary>
    [DllImport(Library), SuppressGCTransition] internal static extern byte* lua_tolstring(nint l, int i, out nuint length);

    /// <summary>
    /// A negative top counts from the end: Pop(l) sets -2, which leaves out just the last value.
    /// </summary>
    internal static void Pop(nint l, int count = 1) => lua_settop(l, -count - 1);

    /// <summary>Removes the value below the top one.</summary>
    internal static void RemoveSecond(nint l)
    {
        // With a below b, the turn by -1 gives b below a, and the pop then removes a.
        lua_rotate(l, -2, -1);
        Pop(l);
    }

    /// <summary>Each machine, with all its coroutines, keeps one pointer of ours before its own memory.</summary>
    internal static ref nint Owner(nint l) => ref *(nint*)(l - sizeof(nint));
}
