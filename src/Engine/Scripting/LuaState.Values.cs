/*
 * Carries values between the game and the script stack: numbers directly, texts as UTF-8, vectors,
 * rotations and colours as tables with a known metatable, and other objects through PushObject and
 * ReadObject. Is tells whether a value fits a type, and Read converts without asking; ReadValue
 * and PushValue serve where the type is known only at run time. PrepareValues has to run before
 * vectors pass, because it makes the registry references they rely on. Each push adds one value to
 * the stack, and each read leaves its height unchanged.
 */
using System.Runtime.CompilerServices;
using System.Text;
using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

public sealed unsafe partial class LuaState
{
    /// <summary>
    /// Bytes of the buffer in PushText, bytes of the longest text worth keeping, and how many texts
    /// are kept.
    /// </summary>
    const int OnStackBytes = 512, LongestKnownText = 64, MostKnownTexts = 4096;

    /// <summary>
    /// Texts already decoded by KnownTextAt, which empties the set when it is full.
    /// </summary>
    readonly HashSet<string> knownTexts = [];

    /// <summary>The names x, y, z, w, r, g, b, a, ready in the machine's registry.</summary>
    readonly int[] letters = new int[8];

    /// <summary>
    /// Registry references to the metatables that mark each kind of value; IsMade recognises a
    /// table by them.
    /// </summary>
    int vector2, vector3, vector4, rotation, color;

    void PrepareValues()
    {
        for (int i = 0; i < letters.Length; i++)
        {
            // The order is relied on elsewhere: 0 to 3 are x, y, z and w, and 4 to 7 are r, g, b
            // and a.
            PushText(main, "xyzwrgba"[i].ToString());
            letters[i] = luaL_ref(main, Registry);
        }
        // The prelude fills these tables with arithmetic.
        (vector2, vector3, vector4, rotation, color) = (NewMeta(), NewMeta(), NewMeta(), NewMeta(), NewMeta());
    }

    /// <summary>
    /// The reference stays valid while the prelude fills the table, since both mean the same table.
    /// </summary>
    int NewMeta()
    {
        lua_createtable(main, 0, 0);
        return luaL_ref(main, Registry);
    }

    /// <summary>Pushes a value in the form scripts know. Numbers, texts and vectors make no object on the way.</summary>
    internal void Push<T>(nint l, T value)
    {
        // For a value type the runtime compiles its own version of this method and drops the
        // branches that do not apply, and with them the boxing that the casts seem to ask for.
        // Testing value.GetType() instead would lose that.
        if (typeof(T) == typeof(int))
            lua_pushinteger(l, (int)(object)value!);
        else if (typeof(T) == typeof(float))
            lua_pushnumber(l, (float)(object)value!);
        else if (typeof(T) == typeof(bool))
            lua_pushboolean(l, (bool)(object)value! ? 1 : 0);
        else if (typeof(T) == typeof(double))
            lua_pushnumber(l, (double)(object)value!);
        else if (typeof(T) == typeof(long))
            lua_pushinteger(l, (long)(object)value!);
        else if (typeof(T) == typeof(ulong))
            lua_pushinteger(l, unchecked((long)(ulong)(object)value!));
        else if (typeof(T) == typeof(uint))
            lua_pushinteger(l, (uint)(object)value!);
        else if (typeof(T) == typeof(short))
            lua_pushinteger(l, (short)(object)value!);
        else if (typeof(T) == typeof(ushort))
            lua_pushinteger(l, (ushort)(object)value!);
        else if (typeof(T) == typeof(byte))
            lua_pushinteger(l, (byte)(object)value!);
        else if (typeof(T) == typeof(sbyte))
            lua_pushinteger(l, (sbyte)(object)value!);
        else if (typeof(T) == typeof(V3))
            PushV3(l, (V3)(object)value!);
        else if (typeof(T) == typeof(V2))
            PushV2(l, (V2)(object)value!);
        else if (typeof(T) == typeof(V4))
            PushV4(l, (V4)(object)value!);
        else if (typeof(T) == typeof(Q))
            PushQ(l, (Q)(object)value!);
        else if (typeof(T) == typeof(Color))
            PushColor(l, (Color)(object)value!);
        else if (typeof(T) == typeof(LuaValue))
            PushValue(l, (LuaValue)(object)value!);
        else if (typeof(T).IsEnum)
            lua_pushinteger(l, EnumBits(ref value));
        else
            PushObject(l, value);
    }

    /// <summary>
    /// Converts without complaint, so a caller that needs a fitting value asks Is first. Something
    /// that is no number reads as 0, a missing letter of a vector as 0 as well, and an object of
    /// another type as null.
    /// </summary>
    internal T Read<T>(nint l, int i)
    {
        if (typeof(T) == typeof(int))
            return (T)(object)unchecked((int)Whole(l, i));
        if (typeof(T) == typeof(float))
            return (T)(object)(float)lua_tonumberx(l, i, null);
        if (typeof(T) == typeof(bool))
            return (T)(object)(lua_toboolean(l, i) != 0);
        if (typeof(T) == typeof(double))
            return (T)(object)lua_tonumberx(l, i, null);
        if (typeof(T) == typeof(long))
            return (T)(object)Whole(l, i);
        if (typeof(T) == typeof(ulong))
            return (T)(object)unchecked((ulong)Whole(l, i));
        if (typeof(T) == typeof(uint))
            return (T)(object)unchecked((uint)Whole(l, i));
        if (typeof(T) == typeof(short))
            return (T)(object)unchecked((short)Whole(l, i));
        if (typeof(T) == typeof(ushort))
            return (T)(object)unchecked((ushort)Whole(l, i));
        // Narrowing keeps the low bits: 300 read as a byte gives 44.
        if (typeof(T) == typeof(byte))
            return (T)(object)unchecked((byte)Whole(l, i));
        if (typeof(T) == typeof(sbyte))
            return (T)(object)unchecked((sbyte)Whole(l, i));
        if (typeof(T) == typeof(V3))
            return (T)(object)new V3(Letter(l, i, 0), Letter(l, i, 1), Letter(l, i, 2));
        if (typeof(T) == typeof(V2))
            return (T)(object)new V2(Letter(l, i, 0), Letter(l, i, 1));
        if (typeof(T) == typeof(V4))
            return (T)(object)new V4(Letter(l, i, 0), Letter(l, i, 1), Letter(l, i, 2), Letter(l, i, 3));
        if (typeof(T) == typeof(Q))
            return (T)(object)new Q(Letter(l, i, 0), Letter(l, i, 1), Letter(l, i, 2), Letter(l, i, 3));
        // Colours use the second half of the letters, so a table with x, y, z and w does not read
        // as a colour.
        if (typeof(T) == typeof(Color))
            return (T)(object)new Color(Letter(l, i, 4), Letter(l, i, 5), Letter(l, i, 6), Letter(l, i, 7));
        if (typeof(T) == typeof(LuaValue))
            return (T)(object)ReadValue(l, i);
        if (typeof(T).IsEnum)
            return FromBits<T>(Whole(l, i));
        // Texts, tables, functions and objects are left, and ReadObject tests the result against
        // T.
        return ReadObject<T>(l, i)!;
    }

    /// <summary>Does a value fit a parameter of this type? <paramref name="loose"/> also lets whole numbers with a point pass as integers.</summary>
    internal bool Is<T>(nint l, int i, bool loose)
    {
        int kind = lua_type(l, i);
        if (typeof(T) == typeof(float) || typeof(T) == typeof(double))
            return kind == LuaNative.Number;
        if (typeof(T) == typeof(bool))
            return kind == LuaNative.Boolean;
        if (typeof(T) == typeof(V3))
            return IsMade(l, i, vector3, loose);
        if (typeof(T) == typeof(V2))
            return IsMade(l, i, vector2, loose);
        if (typeof(T) == typeof(V4))
            return IsMade(l, i, vector4, loose);
        if (typeof(T) == typeof(Q))
            return IsMade(l, i, rotation, loose);
        if (typeof(T) == typeof(Color))
            return IsMade(l, i, color, loose);
        if (typeof(T) == typeof(LuaValue))
            return true;
        // Floating types and bool are answered above. An integer passes either way, but 3.0 only
        // when loose, and 3.5 not at all.
        if (typeof(T).IsPrimitive || typeof(T).IsEnum)
            return kind == LuaNative.Number && (lua_isinteger(l, i) != 0 || (loose && IsWhole(lua_tonumberx(l, i, null))));
        // Covers nil and also a place beyond the arguments, whose kind is below nil. Both stand
        // for null, which a value type cannot hold.
        if (kind <= LuaNative.Nil)
            return !typeof(T).IsValueType;
        if (typeof(T) == typeof(string) || typeof(T) == typeof(byte[]))
            return kind == LuaNative.String;
        if (typeof(T) == typeof(LuaTable))
            return kind == LuaNative.Table;
        // A delegate may come as a script function, or as a delegate of the game that was handed
        // to the script before.
        if (typeof(T) == typeof(LuaFunction) || typeof(T).IsSubclassOf(typeof(Delegate)))
            return kind == LuaNative.Function || (kind == LuaNative.Userdata && ObjectAt(l, i) is T);
        if (typeof(T) == typeof(object))
            return true;
        // An object that has ended is as good as none.
        return kind == LuaNative.Userdata && ObjectAt(l, i) is var found && (found is T || (loose && found is null && !typeof(T).IsValueType));
    }

    /// <summary>The text of a string, or null for anything else.</summary>
    internal static string? TextAt(nint l, int i)
    {
        // Tested first because lua_tolstring would turn a number on the stack into a string in
        // place.
        if (lua_type(l, i) != LuaNative.String)
            return null;
        byte* text = lua_tolstring(l, i, out nuint length);
        return Encoding.UTF8.GetString(text, (int)length);
    }

    /// <summary>The same without garbage for short texts that come again and again, such as the names of widgets.</summary>
    string KnownTextAt(nint l, int i)
    {
        // Only for a place that holds a string: the kind is not tested here, and anything but a
        // string or number would give a null pointer.
        byte* text = lua_tolstring(l, i, out nuint length);
        if (length > LongestKnownText)
            return Encoding.UTF8.GetString(text, (int)length);
        Span<char> letters = stackalloc char[LongestKnownText];
        // UTF-8 never decodes to more chars than it has bytes, so 64 bytes fit the 64 chars of the
        // buffer.
        letters = letters[..Encoding.UTF8.GetChars(new ReadOnlySpan<byte>(text, (int)length), letters)];
        // The lookup takes the chars as they are, so a known text costs no new string.
        if (knownTexts.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(letters, out string? known))
            return known;
        // Dropping all texts at once bounds the memory; strings already handed out stay valid, and
        // later ones are just made anew.
        if (knownTexts.Count >= MostKnownTexts)
            knownTexts.Clear();
        knownTexts.Add(known = letters.ToString());
        return known;
    }

    internal static byte[] BytesAt(nint l, int i)
    {
        byte* text = lua_tolstring(l, i, out nuint length);
        // Copied without decoding, so bytes that are no valid UTF-8 arrive unchanged. The copy is
        // needed because the memory belongs to Lua, which may free it once the string is unused.
        return new ReadOnlySpan<byte>(text, (int)length).ToArray();
    }

    internal static void PushText(nint l, string? text)
    {
        if (text is null)
        {
            lua_pushnil(l);
            return;
        }
        // The bound is three bytes for each char and one char more: 169 chars give 510 and use the
        // stack buffer, 170 give 513 and take an array.
        int most = Encoding.UTF8.GetMaxByteCount(text.Length);
        if (most > OnStackBytes)
        {
            PushBytes(l, Encoding.UTF8.GetBytes(text));
            return;
        }
        byte* bytes = stackalloc byte[OnStackBytes];
        lua_pushlstring(l, bytes, (nuint)Encoding.UTF8.GetBytes(text, new Span<byte>(bytes, OnStackBytes)));
    }

    internal static void PushBytes(nint l, ReadOnlySpan<byte> bytes)
    {
        // Pinning an empty span gives a null pointer, so an empty string is pushed from the
        // address of this byte, with length 0.
        byte none = 0;
        fixed (byte* b = bytes)
            lua_pushlstring(l, b is null ? &none : b, (nuint)bytes.Length);
    }

    /// <summary>
    /// Lua keeps integers and floating numbers apart, and the integer test comes first to preserve
    /// that: 3 comes back as an integer, 3.0 as a number. Nil and kinds not named here give the
    /// default value.
    /// </summary>
    internal LuaValue ReadValue(nint l, int i) => lua_type(l, i) switch
    {
        LuaNative.Boolean => lua_toboolean(l, i) != 0,
        LuaNative.Number when lua_isinteger(l, i) != 0 => lua_tointegerx(l, i, null),
        LuaNative.Number => lua_tonumberx(l, i, null),
        LuaNative.String => KnownTextAt(l, i),
        LuaNative.Table => LuaValue.Of(TableOrMade(l, i)),
        LuaNative.Function => FunctionAt(l, i),
        LuaNative.Userdata => LuaValue.Of(ObjectAt(l, i)),
        _ => default,
    };

    void PushValue(nint l, LuaValue value)
    {
        switch (value.Kind)
        {
            case LuaKind.Nil: lua_pushnil(l); break;
            case LuaKind.Bool: lua_pushboolean(l, value.Bool ? 1 : 0); break;
            case LuaKind.Integer: lua_pushinteger(l, value.Integer); break;
            case LuaKind.Number: lua_pushnumber(l, value.Number); break;
            case LuaKind.Text: PushText(l, value.Text); break;
            // The remaining kinds hold their content as an object, and PushObject picks the form
            // by its type.
            default: PushObject(l, value.Object); break;
        }
    }

    /// <summary>Vectors, rotations and colours are tables to a script, but values to the game.</summary>
    object TableOrMade(nint l, int i) =>
        IsMade(l, i, vector3, loose: false) ? Read<V3>(l, i)
        : IsMade(l, i, vector2, loose: false) ? Read<V2>(l, i)
        : IsMade(l, i, rotation, loose: false) ? Read<Q>(l, i)
        : IsMade(l, i, color, loose: false) ? Read<Color>(l, i)
        : IsMade(l, i, vector4, loose: false) ? Read<V4>(l, i)
        : TableAt(l, i);

    /// <summary>
    /// An integer is read as such because a double holds whole numbers exactly only up to 2^53.
    /// Other numbers lose their fraction towards zero: 2.9 gives 2 and -2.9 gives -2.
    /// </summary>
    static long Whole(nint l, int i) => lua_isinteger(l, i) != 0 ? lua_tointegerx(l, i, null) : (long)lua_tonumberx(l, i, null);

    /// <summary>
    /// The limit lies just below 2^63, about 9.22e18, so a number that passes also fits a long. NaN
    /// fails the first test, since it equals nothing, and infinity the second.
    /// </summary>
    static bool IsWhole(double n) => n == Math.Floor(n) && Math.Abs(n) < 9.2e18;

    /// <summary>
    /// A table with a metatable must have exactly this one. A plain table such as {x=1, y=2} passes
    /// only when loose, so it can serve as a vector argument, while TableOrMade, which is strict,
    /// keeps it a table.
    /// </summary>
    static bool IsMade(nint l, int i, int meta, bool loose)
    {
        if (lua_type(l, i) != LuaNative.Table)
            return false;
        if (lua_getmetatable(l, i) == 0)
            return loose;
        lua_rawgeti(l, Registry, meta);
        bool same = lua_rawequal(l, -1, -2) != 0;
        // Removes both metatables; the table itself was only looked at.
        Pop(l, 2);
        return same;
    }

    float Letter(nint l, int i, int letter)
    {
        lua_rawgeti(l, Registry, letters[letter]);
        // The name now lies on top, so a place counted from the top is one deeper: -1 becomes -2.
        // Places counted from the bottom do not move.
        lua_rawget(l, i < 0 ? i - 1 : i);
        float value = (float)lua_tonumberx(l, -1, null);
        Pop(l);
        return value;
    }

    void PushV2(nint l, V2 v)
    {
        // Room for both fields is made at once, so the table need not grow while it is filled.
        lua_createtable(l, 0, 2);
        Set(l, 0, v.X);
        Set(l, 1, v.Y);
        SetMeta(l, vector2);
    }

    void PushV3(nint l, V3 v)
    {
        lua_createtable(l, 0, 3);
        Set(l, 0, v.X);
        Set(l, 1, v.Y);
        Set(l, 2, v.Z);
        SetMeta(l, vector3);
    }

    void PushV4(nint l, V4 v)
    {
        PushFour(l, 0, v.X, v.Y, v.Z, v.W);
        SetMeta(l, vector4);
    }

    void PushQ(nint l, Q q)
    {
        PushFour(l, 0, q.X, q.Y, q.Z, q.W);
        SetMeta(l, rotation);
    }

    void PushColor(nint l, Color c)
    {
        PushFour(l, 4, c.R, c.G, c.B, c.A);
        SetMeta(l, color);
    }

    /// <summary>
    /// The first letter picks the names: 0 writes x, y, z and w, and 4 writes r, g, b and a. The
    /// caller still has to set the metatable, without which IsMade would see a plain table.
    /// </summary>
    void PushFour(nint l, int letter, float a, float b, float c, float d)
    {
        lua_createtable(l, 0, 4);
        Set(l, letter, a);
        Set(l, letter + 1, b);
        Set(l, letter + 2, c);
        Set(l, letter + 3, d);
    }

    void Set(nint l, int letter, float value)
    {
        lua_rawgeti(l, Registry, letters[letter]);
        lua_pushnumber(l, value);
        // The table lies below name and value, hence -3. Both are taken off, which leaves the
        // table on top for the next letter.
        lua_rawset(l, -3);
    }

    static void SetMeta(nint l, int meta)
    {
        lua_rawgeti(l, Registry, meta);
        // Takes the metatable off the stack, so the value below it is on top again.
        lua_setmetatable(l, -2);
    }

    /// <summary>
    /// Reads the enum's memory by its size, which avoids boxing. The signed types carry the sign
    /// along, so -1 stays -1 whatever the size.
    /// </summary>
    static long EnumBits<T>(ref T value) => Unsafe.SizeOf<T>() switch
    {
        1 => Unsafe.As<T, sbyte>(ref value),
        2 => Unsafe.As<T, short>(ref value),
        4 => Unsafe.As<T, int>(ref value),
        _ => Unsafe.As<T, long>(ref value),
    };

    /// <summary>
    /// The counterpart of EnumBits: it keeps the bits that T has room for, so 65537 becomes 1 in an
    /// enum of two bytes. Whether the enum names such a value is not checked.
    /// </summary>
    static T FromBits<T>(long bits)
    {
        T value = default!;
        switch (Unsafe.SizeOf<T>())
        {
            case 1: Unsafe.As<T, sbyte>(ref value) = unchecked((sbyte)bits); break;
            case 2: Unsafe.As<T, short>(ref value) = unchecked((short)bits); break;
            case 4: Unsafe.As<T, int>(ref value) = unchecked((int)bits); break;
            default: Unsafe.As<T, long>(ref value) = bits; break;
        }
        return value;
    }
}
