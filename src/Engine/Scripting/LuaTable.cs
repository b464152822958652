using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

/// <summary>A table of the scripts.</summary>
public sealed class LuaTable : LuaHandle
{
    internal LuaTable(LuaState state, int reference) : base(state, reference) { }

    public LuaValue this[string key]
    {
        get => State.ReadField(this, key);
        set => State.WriteField(this, key, value);
    }

    public LuaValue this[long index]
    {
        get => State.ReadField(this, index);
        set => State.WriteField(this, index, value);
    }

    /// <summary>The number of its items, counted from 1.</summary>
    public int Length => State.LengthOf(this);

    /// <summary>The value at a dotted path such as "settings.sound".</summary>
    public LuaValue Get(string path) => State.ReadPath(this, path);

    /// <summary>A function; one that scripts call with a colon wants this table as its first argument.</summary>
    public LuaFunction? GetFunction(string path) => Get(path).Function;

    /// <summary>All keys, in no order.</summary>
    public List<LuaValue> Keys()
    {
        var keys = new List<LuaValue>();
        State.ReadKeys(this, keys);
        return keys;
    }

    /// <summary>The items as whole numbers.</summary>
    public int[] ToInts()
    {
        var items = new int[Length];
        for (int i = 0; i < items.Length; i++)
            items[i] = this[i + 1].Int;
        return items;
    }
}
