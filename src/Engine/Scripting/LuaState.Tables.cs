/*
 * Reads and writes script tables for the game, by key, by dotted path or as a list of keys. The
 * methods that take a LuaTable push it on the current stack, work on it there and remove it again;
 * a released table gives nothing and takes nothing. Reads try the raw field first and call the
 * script's index function only when a metatable could supply it, while writes and lengths stay
 * raw.
 */
using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

public sealed unsafe partial class LuaState
{
    internal LuaValue ReadField<TKey>(LuaTable table, TKey key)
    {
        if (table.Released)
            return default;
        PushHandle(current, table);
        LuaValue value = ReadField(current, key);
        Pop(current);
        return value;
    }

    internal void WriteField<TKey>(LuaTable table, TKey key, LuaValue value)
    {
        if (table.Released)
            return;
        PushHandle(current, table);
        WriteField(current, key, value);
        Pop(current);
    }

    internal LuaValue ReadPath(LuaTable table, string path)
    {
        if (table.Released)
            return default;
        PushHandle(current, table);
        return ReadPath(current, path);
    }

    internal int LengthOf(LuaTable table)
    {
        if (table.Released)
            return 0;
        PushHandle(current, table);
        int length = (int)lua_rawlen(current, -1);
        Pop(current);
        return length;
    }

    internal void ReadKeys(LuaTable table, List<LuaValue> into)
    {
        if (table.Released || lua_checkstack(current, 8) == 0)
            return;
        PushHandle(current, table);
        lua_pushnil(current);
        // The key must stay on the stack for the next step, so only the value is popped. ReadValue
        // leaves a number key a number; turning it into text in place would confuse lua_next.
        while (lua_next(current, -2) != 0)
        {
            Pop(current);
            into.Add(ReadValue(current, -1));
        }
        Pop(current);
    }

    /// <summary>Reads a field of the table on top of the stack, also through its metatable.</summary>
    LuaValue ReadField<TKey>(nint l, TKey key)
    {
        PushField(l, key);
        LuaValue value = ReadValue(l, -1);
        Pop(l);
        return value;
    }

    void WriteField<TKey>(nint l, TKey key, LuaValue value)
    {
        Push(l, key);
        PushValue(l, value);
        lua_rawset(l, -3);
    }

    /// <summary>Follows the path from the table on top of the stack, and removes that table.</summary>
    LuaValue ReadPath(nint l, string path)
    {
        // The height below the table, so that setting it removes the table too. For "a.b" the
        // table gives way to its field a, and that to its field b.
        int top = lua_gettop(l) - 1;
        foreach (Range part in path.AsSpan().Split('.'))
        {
            if (lua_type(l, -1) != LuaNative.Table)
            {
                lua_settop(l, top);
                return default;
            }
            PushField(l, path[part]);
            RemoveSecond(l);
        }
        LuaValue value = ReadValue(l, -1);
        lua_settop(l, top);
        return value;
    }

    void PushField<TKey>(nint l, TKey key)
    {
        Push(l, key);
        // A value that is there, or a nil without a metatable to ask, is already the answer on
        // top.
        if (lua_rawget(l, -2) != LuaNative.Nil || lua_getmetatable(l, -2) == 0)
            return;

        // The field may come from a parent table, or from a function that can fail: the script's own index finds it.
        Pop(l, 2);
        // Run expects the error handler just above top, so top must be the table's own place. It
        // also calls on the current state, which l has to be. After an error the stack ends at the
        // table, and nil stands in for the field.
        int top = lua_gettop(l);
        lua_rawgeti(l, Registry, errorHandler);
        PushHandle(l, index);
        lua_pushvalue(l, top);
        Push(l, key);
        if (Run(top, arguments: 2, results: 1))
            RemoveSecond(l);
        else
            lua_pushnil(l);
    }
}
