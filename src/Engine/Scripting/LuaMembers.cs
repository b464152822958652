using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

/// <summary>Takes the members of an exported class, each a small function that reads its arguments off the script's stack.</summary>
public readonly unsafe struct LuaMembers
{
    // Where the tables of the class being put together lie on the stack.
    internal const int Methods = 0, Getters = 1, Setters = 2, Fields = 3, StaticGetters = 4, StaticSetters = 5, Counts = 6, Tables = 7;

    readonly nint l;
    readonly int first;

    internal LuaMembers(nint l, int first)
    {
        this.l = l;
        this.first = first;
    }

    /// <summary>Adds a method. One that always takes the same number of values, the object included, and gives one back runs faster with it.</summary>
    public void Method(string name, delegate* unmanaged[Cdecl]<nint, int> f, int count = -1)
    {
        Put(Methods, name, f);
        LuaState.PushText(l, name);
        lua_pushinteger(l, count);
        lua_rawset(l, first + Counts);
    }

    /// <summary>Makes a new object when a script calls the class itself.</summary>
    public void Constructor(delegate* unmanaged[Cdecl]<nint, int> f) => Put(Fields, "New", f);

    public void Get(string name, delegate* unmanaged[Cdecl]<nint, int> f, bool isStatic) => Put(isStatic ? StaticGetters : Getters, name, f);

    public void Set(string name, delegate* unmanaged[Cdecl]<nint, int> f, bool isStatic) => Put(isStatic ? StaticSetters : Setters, name, f);

    public void Constant<T>(string name, T value)
    {
        LuaState.PushText(l, name);
        LuaState.Of(l).Push(l, value);
        lua_rawset(l, first + Fields);
    }

    /// <summary>A value that stands for null where nil would mean "not there".</summary>
    internal void Null(string name)
    {
        LuaState.PushText(l, name);
        lua_pushlightuserdata(l, null);
        lua_rawset(l, first + Fields);
    }

    void Put(int table, string name, delegate* unmanaged[Cdecl]<nint, int> f)
    {
        LuaState.PushText(l, name);
        lua_pushcclosure(l, f, 0);
        lua_rawset(l, first + table);
    }
}
