/*
 * Describes two script classes, one for lists and arrays, one for maps, whose members are native
 * entry points. Every entry point goes through LuaCall.Run, which turns exceptions into script
 * errors, because none may cross into native code. The collections are used through their untyped
 * interfaces, so Convert first brings script values to the type the collection holds. Several
 * entry points serve both classes and look at the object to choose. Argument 1 is the collection
 * itself; the script's own arguments start at 2.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>Lets scripts read and change lists and maps of the game: items count from 0 as there, and "Count" tells how many.</summary>
static unsafe class LuaCollections
{
    internal static LuaClass Lists { get; } = new("List", typeof(IList), static m =>
    {
        m.Constant("__items", true);
        m.Get("Count", &Count, isStatic: false);
        m.Get("Length", &Count, isStatic: false);
        m.Method("Get", &GetItem);
        m.Method("Set", &SetItem);
        m.Method("Add", &Add);
        m.Method("Contains", &Contains);
        m.Method("RemoveAt", &RemoveAt);
        m.Method("Clear", &Clear);
    });

    internal static LuaClass Maps { get; } = new("Map", typeof(IDictionary), static m =>
    {
        m.Constant("__items", true);
        m.Get("Count", &Count, isStatic: false);
        m.Method("Get", &GetItem);
        m.Method("Set", &SetItem);
        m.Method("ContainsKey", &Contains);
        m.Method("Remove", &RemoveKey);
        m.Method("Clear", &Clear);
        m.Method("Keys", &Keys);
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Count(nint l) => LuaCall.Run(l, static c => c.Return(c.Self<ICollection>().Count));

    /// <summary>
    /// Reading is lenient: a list index that is no integer or out of range gives nil. The unsigned
    /// comparison covers both ends, as -1 turns into 4294967295.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int GetItem(nint l) => LuaCall.Run(l, static c => c.Return(c.Self<object>() switch
    {
        IDictionary map => map[Key(c, map)],
        IList list when c.Is<int>(2) && (uint)c.Get<int>(2) < (uint)list.Count => list[c.Get<int>(2)],
        _ => null,
    }));

    /// <summary>
    /// Writing is strict, unlike reading: an index outside the list raises a script error, and
    /// index Count does not append. For maps, the value is converted to the second type argument,
    /// the key to the first.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int SetItem(nint l) => LuaCall.Run(l, static c =>
    {
        if (c.Self<object>() is IDictionary map)
            map[Key(c, map)] = Convert(c.Get<object>(3), map.GetType(), 1);
        else
            c.Self<IList>()[c.Get<int>(2)] = Convert(c.Get<object>(3), c.Self<IList>().GetType(), 0);
        return 0;
    });

    /// <summary>
    /// An array has a fixed size, so adding to it ends in a script error; the same goes for
    /// RemoveAt.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Add(nint l) => LuaCall.Run(l, static c =>
    {
        IList list = c.Self<IList>();
        list.Add(Convert(c.Get<object>(2), list.GetType(), 0));
        return 0;
    });

    /// <summary>
    /// Without the conversion, a long 3 would never be found among ints, since the untyped lookup
    /// compares the boxed type, too.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Contains(nint l) => LuaCall.Run(l, static c => c.Return(c.Self<object>() switch
    {
        IDictionary map => map.Contains(Key(c, map)),
        IList list => list.Contains(Convert(c.Get<object>(2), list.GetType(), 0)),
        _ => false,
    }));

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int RemoveAt(nint l) => LuaCall.Run(l, static c =>
    {
        c.Self<IList>().RemoveAt(c.Get<int>(2));
        return 0;
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int RemoveKey(nint l) => LuaCall.Run(l, static c =>
    {
        IDictionary map = c.Self<IDictionary>();
        map.Remove(Key(c, map));
        return 0;
    });

    /// <summary>
    /// An array keeps its length here; its items go back to their default.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Clear(nint l) => LuaCall.Run(l, static c =>
    {
        if (c.Self<object>() is IDictionary map)
            map.Clear();
        else
            c.Self<IList>().Clear();
        return 0;
    });

    /// <summary>
    /// The keys are copied into a new script table, so a script can change the map while it walks
    /// through them. This table counts from 1, as is usual in Lua, not from 0 like the game's
    /// lists.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Keys(nint l) => LuaCall.Run(l, static c =>
    {
        LuaTable keys = c.State.NewTable();
        int n = 0;
        foreach (object key in c.Self<IDictionary>().Keys)
            keys[++n] = LuaValue.Of(key);
        return c.Return(keys);
    });

    static object Key(LuaCall c, IDictionary map) =>
        Convert(c.Get<object>(2), map.GetType(), 0) ?? throw new LuaArgumentException("A map has no key nil");

    /// <summary>Brings a script's number into the type that the collection holds.</summary>
    static object? Convert(object? value, Type collection, int argument)
    {
        // For generic collections, argument 0 is the item or key type and 1 the value type of a
        // map. Without a known type, the value passes unchanged.
        Type? wanted = collection.IsArray ? collection.GetElementType()
            : collection.IsGenericType ? collection.GetGenericArguments()[argument] : null;
        // Nil, values that fit already and objects that can't be converted pass as they are; the
        // collection itself then accepts or rejects them.
        if (value is null || wanted is null || wanted.IsInstanceOfType(value) || value is not IConvertible)
            return value;
        // ChangeType can't make enums, so they have their own way. For integers it rounds to the
        // nearest, halves to the even one: 2.5 becomes 2, 3.5 becomes 4. A text that is no number
        // throws, which the script sees as an error.
        return wanted.IsEnum
            ? Enum.ToObject(wanted, value)
            : System.Convert.ChangeType(value, wanted, System.Globalization.CultureInfo.InvariantCulture);
    }
}
