/*
 * Turns Lua values into JSON text and back, working directly on the script machine's stack.
 * Writing goes from Write to WriteValue, which comes back to itself through WriteArray and
 * WriteObject for nested tables; reading goes through ReadValue, which calls itself and leaves one
 * new value on top of the stack. The game enters by the public Write and Read, scripts by the four
 * native entry points at the end, which differ only in the flags they hand to Run. Both directions
 * share one limit of nesting.
 */
using System.Buffers;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

/// <summary>Tables of scripts as JSON, for the game and as the script module "cjson". There, null is the value "cjson.null".</summary>
public static unsafe class LuaJson
{
    /// <summary>
    /// Counts the outermost table too: WriteValue accepts depth 0 to 199, so 200 levels pass and
    /// the next is refused. This also ends the walk through a table that holds itself.
    /// </summary>
    const int DeepestNesting = 200;

    /// <summary>
    /// Without MaxDepth the reader would stop at its default of 64 levels, and text written from
    /// deeper tables could not be read back.
    /// </summary>
    static JsonReaderOptions ReaderOptions => new() { MaxDepth = DeepestNesting };

    internal static LuaClass Module { get; } = new("cjson", typeof(LuaJson), static m =>
    {
        m.Method("encode", &Encode, 1);
        m.Method("decode", &Decode, 1);
        m.Null("null");
    });

    /// <summary>The same module, but instead of raising an error its functions give nothing and the error's text.</summary>
    internal static LuaClass SafeModule { get; } = new("cjson.safe", typeof(LuaJson), static m =>
    {
        // No count is given, because a refusal hands back more than the single result that a count
        // promises.
        m.Method("encode", &EncodeSafely);
        m.Method("decode", &DecodeSafely);
        m.Null("null");
    });

    /// <summary>The text of a table; throws an <see cref="LuaArgumentException"/> for one that JSON can't hold.</summary>
    public static string Write(LuaTable table, bool indented = false)
    {
        LuaState state = table.State;
        nint l = state.Current;
        state.PushHandle(l, table);
        try
        {
            return Encoding.UTF8.GetString(Write(l, -1, indented).WrittenSpan);
        }
        finally
        {
            Pop(l);
        }
    }

    /// <summary>The value of a text; throws a <see cref="JsonException"/> for one that is no JSON.</summary>
    public static LuaValue Read(LuaState state, string text)
    {
        nint l = state.Current;
        // The height is kept so that the finally block can drop the value, and also any half-built
        // tables when the text breaks off in the middle.
        int top = lua_gettop(l);
        try
        {
            Read(l, Encoding.UTF8.GetBytes(text));
            return state.ReadValue(l, -1);
        }
        finally
        {
            lua_settop(l, top);
        }
    }

    static ArrayBufferWriter<byte> Write(nint l, int i, bool indented)
    {
        var text = new ArrayBufferWriter<byte>();
        // Validation can be skipped because WriteArray and WriteObject open and close in pairs and
        // put a name before each member. The encoder leaves letters outside ASCII readable.
        using var writer = new Utf8JsonWriter(text, new JsonWriterOptions
        {
            Indented = indented,
            Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
            SkipValidation = true,
        });
        // A negative index counts from the top and would shift with each push, so it is made
        // absolute first: with 5 values on the stack, -1 becomes 5 - 1 + 1 = 5.
        WriteValue(l, i < 0 ? lua_gettop(l) + i + 1 : i, writer, 0);
        writer.Flush();
        return text;
    }

    /// <summary>
    /// Needs an absolute index. Tables are read raw, so no metamethods run.
    /// </summary>
    static void WriteValue(nint l, int i, Utf8JsonWriter writer, int depth)
    {
        switch (lua_type(l, i))
        {
            case LuaNative.Nil or LuaNative.LightUserdata:
                writer.WriteNullValue();
                break;
            case LuaNative.Boolean:
                writer.WriteBooleanValue(lua_toboolean(l, i) != 0);
                break;
            // Integers have their own case because a double is exact only up to 2^53:
            // 9007199254740993 would come out ending in 992.
            case LuaNative.Number when lua_isinteger(l, i) != 0:
                writer.WriteNumberValue(lua_tointegerx(l, i, null));
                break;
            case LuaNative.Number:
                double number = lua_tonumberx(l, i, null);
                // NaN fails this test too, not only the infinities.
                if (!double.IsFinite(number))
                    throw new LuaArgumentException("JSON has no infinite numbers");
                writer.WriteNumberValue(number);
                break;
            case LuaNative.String:
                writer.WriteStringValue(BytesAt(l, i));
                break;
            case LuaNative.Table:
                // The stack doesn't grow by itself, so each level reserves room for its keys and
                // values before pushing them.
                if (depth >= DeepestNesting || lua_checkstack(l, 8) == 0)
                    throw new LuaArgumentException("The table is nested too deeply for JSON, or holds itself");
                // An empty table has length 0 and becomes {}, so a decoded [] is written back as
                // an object.
                if (LengthAsArray(l, i) is var length and > 0)
                    WriteArray(l, i, length, writer, depth + 1);
                else
                    WriteObject(l, i, writer, depth + 1);
                break;
            default:
                throw new LuaArgumentException("JSON has no functions and no objects of the game");
        }
    }

    static void WriteArray(nint l, int table, int length, Utf8JsonWriter writer, int depth)
    {
        writer.WriteStartArray();
        for (int n = 1; n <= length; n++)
        {
            lua_rawgeti(l, table, n);
            WriteValue(l, lua_gettop(l), writer, depth);
            Pop(l);
        }
        writer.WriteEndArray();
    }

    static void WriteObject(nint l, int table, Utf8JsonWriter writer, int depth)
    {
        writer.WriteStartObject();
        lua_pushnil(l);
        // lua_next takes the old key off and pushes the next pair, so each round may pop the value
        // but must leave the key.
        while (lua_next(l, table) != 0)
        {
            // The key lies just below its value. A number key gets its text through ReadValue,
            // because lua_tolstring would change it in place and lua_next could no longer go on
            // from it.
            int value = lua_gettop(l);
            if (lua_type(l, value - 1) == LuaNative.String)
                writer.WritePropertyName(BytesAt(l, value - 1));
            else if (lua_type(l, value - 1) == LuaNative.Number)
                writer.WritePropertyName(LuaState.Of(l).ReadValue(l, value - 1).Text!);
            else
                throw new LuaArgumentException("JSON names its members by text or number");
            WriteValue(l, value, writer, depth);
            Pop(l);
        }
        writer.WriteEndObject();
    }

    /// <summary>The number of items when the keys are 1, 2, 3 and so on without a gap, else 0.</summary>
    static int LengthAsArray(nint l, int table)
    {
        // Keys are distinct, so integers from 1 up have no gap just when the highest equals their
        // count: 1, 2, 3 gives 3 and 3, but 1, 2, 4 gives 3 and 4, hence 0.
        int count = 0;
        long highest = 0;
        lua_pushnil(l);
        while (lua_next(l, table) != 0)
        {
            Pop(l);
            long key = lua_type(l, -1) == LuaNative.Number && lua_isinteger(l, -1) != 0 ? lua_tointegerx(l, -1, null) : 0;
            if (key < 1)
            {
                // On this early way out the key must be removed by hand; after a full walk
                // lua_next has already taken it.
                Pop(l);
                return 0;
            }
            count++;
            highest = Math.Max(highest, key);
        }
        return highest == count ? count : 0;
    }

    static void Read(nint l, ReadOnlySpan<byte> text)
    {
        var reader = new Utf8JsonReader(text, ReaderOptions);
        reader.Read();
        ReadValue(l, ref reader);
        // Asking for one more token makes a text such as "1 2" fail instead of quietly giving 1.
        if (reader.Read())
            throw new JsonException("More stands behind the end");
    }

    /// <summary>Pushes the value at which the reader stands.</summary>
    static void ReadValue(nint l, ref Utf8JsonReader reader)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                Begin(l);
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    // Name and value are pushed in this order for lua_rawset, which pops both. The
                    // name stays text even when it is "1", and when a name stands twice the later
                    // value wins.
                    PushText(l, ref reader);
                    reader.Read();
                    ReadValue(l, ref reader);
                    lua_rawset(l, -3);
                }
                break;
            case JsonTokenType.StartArray:
                Begin(l);
                // A null item is stored as a light userdata, so [1,null,3] fills the keys 1 to 3
                // and is written as an array again.
                for (int n = 1; reader.Read() && reader.TokenType != JsonTokenType.EndArray; n++)
                {
                    ReadValue(l, ref reader);
                    lua_rawseti(l, -2, n);
                }
                break;
            case JsonTokenType.String:
                PushText(l, ref reader);
                break;
            // 1.0, 1e3 and whole numbers beyond 64 bits fail TryGetInt64 and become floating-point
            // numbers in the next case.
            case JsonTokenType.Number when reader.TryGetInt64(out long whole):
                lua_pushinteger(l, whole);
                break;
            case JsonTokenType.Number:
                lua_pushnumber(l, reader.GetDouble());
                break;
            case JsonTokenType.True or JsonTokenType.False:
                lua_pushboolean(l, reader.TokenType == JsonTokenType.True ? 1 : 0);
                break;
            default:
                // Null arrives here and becomes the same null pointer as "cjson.null", so scripts
                // can compare the two.
                lua_pushlightuserdata(l, null);
                break;
        }
    }

    static void Begin(nint l)
    {
        if (lua_checkstack(l, 8) == 0)
            throw new JsonException("The text is nested too deeply");
        lua_createtable(l, 0, 0);
    }

    static void PushText(nint l, ref Utf8JsonReader reader)
    {
        // ValueSpan holds the raw bytes between the quotes; only text with backslash escapes needs
        // GetString to resolve them.
        if (reader.ValueIsEscaped)
            LuaState.PushText(l, reader.GetString());
        else
            LuaState.PushBytes(l, reader.ValueSpan);
    }

    static ReadOnlySpan<byte> BytesAt(nint l, int i)
    {
        // The span points into the machine's own memory, so the string must stay on the stack
        // while it is used. Callers check for type string first.
        byte* text = lua_tolstring(l, i, out nuint length);
        return new ReadOnlySpan<byte>(text, (int)length);
    }

    /// <summary>
    /// Takes the argument at index 1 and leaves one result on top. Known failures become a refusal
    /// when safe is set, else a LuaArgumentException with the same message.
    /// </summary>
    static int Run(nint l, bool reads, bool safe) => LuaCall.Run(l, c =>
    {
        try
        {
            if (!reads)
                LuaState.PushBytes(l, Write(l, 1, indented: false).WrittenSpan);
            else if (lua_type(l, 1) == LuaNative.String)
                Read(l, BytesAt(l, 1));
            else
                throw new LuaArgumentException("decode wants a text");
            return 1;
        }
        catch (Exception e) when (e is JsonException or LuaArgumentException or ArgumentException)
        {
            return safe ? c.Refuse(e.Message) : throw new LuaArgumentException(e.Message);
        }
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Encode(nint l) => Run(l, reads: false, safe: false);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Decode(nint l) => Run(l, reads: true, safe: false);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int EncodeSafely(nint l) => Run(l, reads: false, safe: true);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int DecodeSafely(nint l) => Run(l, reads: true, safe: true);
}
