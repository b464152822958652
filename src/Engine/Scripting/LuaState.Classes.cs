/*
 * Finds or builds the metatable that gives a game object its behaviour in scripts. MetaOf looks
 * for the class that fits an object, and BuildClass has the prelude's function make it, parents
 * first. What passes between these methods is a reference into the registry, kept for each type
 * and each class, so the work is done once. FindClass gives scripts the same tables by name.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

public sealed unsafe partial class LuaState
{
    readonly Dictionary<Type, int> metas = [];
    readonly Dictionary<LuaClass, int> builtClasses = [];

    /// <summary>The behaviour of an object: that of its class or the nearest exported one it derives from.</summary>
    int MetaOf(object o)
    {
        Type type = o.GetType();
        if (metas.TryGetValue(type, out int meta))
            return meta;
        LuaClass? exported = exports.Nearest(type) ?? BuiltIn(o);
        // A type without any class gets an empty one, and the result is kept under the exact type,
        // so the search is not repeated.
        return metas[type] = exported is null ? BuildClass(new LuaClass(type.Name, type, static _ => { })) : MetaOf(exported);
    }

    int MetaOf(LuaClass exported)
    {
        if (!builtClasses.TryGetValue(exported, out int meta))
            builtClasses[exported] = meta = BuildClass(exported);
        return meta;
    }

    /// <summary>
    /// The order decides for a type that is both: it counts as a map, not as a list.
    /// </summary>
    static LuaClass? BuiltIn(object o) => o switch
    {
        LuaSocket => LuaSocket.Module,
        IDictionary => LuaCollections.Maps,
        IList => LuaCollections.Lists,
        _ => null,
    };

    /// <summary>Has the prelude make a class; its behaviour comes back, and its table is kept under its name.</summary>
    int BuildClass(LuaClass exported)
    {
        // The search starts at the base type, or the class could find itself as its own parent.
        LuaClass? parent = exports.Nearest(exported.Type.BaseType);
        int above = parent is null ? 0 : MetaOf(parent);

        nint l = current;
        if (lua_checkstack(l, RoomForCall) == 0)
            throw new LuaArgumentException("The script stack is full");
        int top = BeginProtected();
        lua_rawgeti(l, Registry, build.Reference);
        PushText(l, exported.Name);
        if (above == 0)
            lua_pushnil(l);
        else
            lua_rawgeti(l, Registry, above);
        int first = lua_gettop(l) + 1;
        for (int i = 0; i < LuaMembers.Tables; i++)
            lua_createtable(l, 0, 0);
        exported.Members(new LuaMembers(l, first));
        lua_pushcclosure(l, &FreeObject, 0);
        lua_pushcclosure(l, &ShowObject, 0);
        // The arguments are the name, the parent or nil, the member tables and two closures, hence
        // Tables + 4. After an error the stack is back at top, so an empty table is pushed for
        // luaL_ref to take.
        if (!Run(top, LuaMembers.Tables + 4, results: 1))
            lua_createtable(l, 0, 0);
        int meta = luaL_ref(l, Registry);
        lua_settop(l, top);
        return meta;
    }

    /// <summary>Gives the table of a class by its name, true for a name that only holds others, or nothing.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int FindClass(nint l) => LuaCall.Run(l, static c =>
    {
        LuaState state = c.State;
        if (c.Get<string>(1) is not { } name)
            return 0;
        if ((c.Get<bool>(2) ? LuaModules.Find(name) : state.exports.Find(name)) is not { } exported)
            return state.exports.IsOuter(name) && !c.Get<bool>(2) ? c.Return(true) : 0;
        lua_rawgeti(c.L, Registry, state.MetaOf(exported));
        return 1;
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int ShowObject(nint l) => LuaCall.Run(l, static c => c.Return(c.State.ObjectAt(c.L, 1)?.ToString() ?? "an object that has ended"));
}
