/*
 * Writes a Lua table as protobuf bytes into one growing buffer, field by field as a ProtoMessage
 * lists them. Write appends to what is already there, so a new message starts with Clear and ends
 * with reading Written. The length of a nested message, packed list or map entry isn't known
 * beforehand: the content is written first and PutLengthBefore then makes room in front of it. An
 * exception leaves a half-written message in the buffer until Clear.
 */
using System.Buffers.Binary;
using static LastCamp.Engine.LuaNative;
using FieldKind = Google.Protobuf.Reflection.FieldDescriptorProto.Types.Type;

namespace LastCamp.Engine;

/// <summary>Turns a script's table into the bytes of a message.</summary>
sealed unsafe class ProtoEncoder
{
    /// <summary>
    /// ProtoDecoder keeps to the same limit. It also ends the recursion for a table that contains
    /// itself.
    /// </summary>
    internal const int Deepest = 100;

    byte[] buffer = new byte[1024];
    int length;

    /// <summary>
    /// A view into the buffer, not a copy: later writing can overwrite it or move on to a larger
    /// array.
    /// </summary>
    internal ReadOnlySpan<byte> Written => buffer.AsSpan(0, length);

    internal void Clear() => length = 0;

    /// <summary>
    /// The table index must be absolute, as the pushes below would shift the meaning of a relative
    /// one.
    /// </summary>
    internal void Write(nint l, int table, ProtoMessage message, int depth = 0)
    {
        if (lua_type(l, table) != LuaNative.Table)
            throw new LuaArgumentException("A message is a table");
        if (depth > Deepest || lua_checkstack(l, 12) == 0)
            throw new LuaArgumentException("The message is nested too deeply, or holds itself");
        foreach (ProtoField field in message.Fields)
        {
            LuaState.PushText(l, field.Name);
            // Only nil leaves a field out; a zero or false that the script set is written. Keys
            // the message doesn't know are never looked at.
            if (lua_rawget(l, table) != LuaNative.Nil)
                WriteField(l, lua_gettop(l), field, depth);
            Pop(l);
        }
    }

    void WriteField(nint l, int value, ProtoField field, int depth)
    {
        if (!field.IsRepeated)
        {
            Tag(field.Number, field.Wire);
            WriteValue(l, value, field, depth);
            return;
        }
        if (lua_type(l, value) != LuaNative.Table)
            throw new LuaArgumentException($"{field.Name} is a table");
        if (field.IsMap)
            WriteMap(l, value, field, depth);
        else
            WriteItems(l, value, field, depth);
    }

    void WriteItems(nint l, int list, ProtoField field, int depth)
    {
        // An empty list leaves no trace, not even a tag.
        long count = (long)lua_rawlen(l, list);
        if (count == 0)
            return;
        if (field.IsPacked)
            Tag(field.Number, WireKind.Piece);
        // Lies behind the single tag of a packed list, which is where its length has to go.
        int start = length;
        for (long n = 1; n <= count; n++)
        {
            if (!field.IsPacked)
                Tag(field.Number, field.Wire);
            lua_rawgeti(l, list, n);
            WriteValue(l, lua_gettop(l), field, depth);
            Pop(l);
        }
        if (field.IsPacked)
            PutLengthBefore(start);
    }

    void WriteMap(nint l, int map, ProtoField field, int depth)
    {
        ProtoField key = field.Message!.Fields[0], value = field.Message.Fields[1];
        // A nil key makes lua_next start. Each round leaves the key at top - 1 and the value at
        // top; only the value is popped, because the next round needs the key.
        lua_pushnil(l);
        while (lua_next(l, map) != 0)
        {
            int top = lua_gettop(l);
            Tag(field.Number, WireKind.Piece);
            int start = length;
            Tag(key.Number, key.Wire);
            WriteValue(l, top - 1, key, depth);
            Tag(value.Number, value.Wire);
            WriteValue(l, top, value, depth);
            PutLengthBefore(start);
            Pop(l);
        }
    }

    void WriteValue(nint l, int i, ProtoField field, int depth)
    {
        switch (field.Kind)
        {
            case FieldKind.Double: BinaryPrimitives.WriteDoubleLittleEndian(Take(8), Number(l, i, field)); break;
            case FieldKind.Float: BinaryPrimitives.WriteSingleLittleEndian(Take(4), (float)Number(l, i, field)); break;
            // One case serves both kinds since only the low 32 bits count: 4294967295 and -1 give
            // the same four bytes.
            case FieldKind.Fixed32 or FieldKind.Sfixed32: BinaryPrimitives.WriteInt32LittleEndian(Take(4), unchecked((int)Whole(l, i, field))); break;
            case FieldKind.Fixed64 or FieldKind.Sfixed64: BinaryPrimitives.WriteInt64LittleEndian(Take(8), Whole(l, i, field)); break;
            // Follows truth in Lua, where 0 counts as true.
            case FieldKind.Bool: Varying((ulong)lua_toboolean(l, i)); break;
            // Folds the sign into the lowest bit: -2 becomes -4 ^ -1 = 3, and 2 becomes 4.
            case FieldKind.Sint32 or FieldKind.Sint64: Varying(unchecked((ulong)(Whole(l, i, field) << 1 ^ Whole(l, i, field) >> 63))); break;
            case FieldKind.Enum when LuaState.TextAt(l, i) is { } name:
                if (field.Enum?.Numbers.TryGetValue(name, out int number) != true)
                    throw new LuaArgumentException($"{field.Name} has no value {name}");
                // Widened through long, so a negative number is sign-extended and takes ten bytes,
                // as protobuf has it.
                Varying(unchecked((ulong)(long)number));
                break;
            case FieldKind.String or FieldKind.Bytes:
                // The type is tested first because lua_tolstring changes a number into a string in
                // place, which would confuse lua_next if it were a map key.
                if (lua_type(l, i) != LuaNative.String)
                    throw new LuaArgumentException($"{field.Name} is a text");
                byte* text = lua_tolstring(l, i, out nuint size);
                Varying(size);
                new ReadOnlySpan<byte>(text, (int)size).CopyTo(Take((int)size));
                break;
            case FieldKind.Message when field.Message is { } inner:
                int start = length;
                Write(l, i, inner, depth + 1);
                PutLengthBefore(start);
                break;
            default: Varying(unchecked((ulong)Whole(l, i, field))); break;
        }
    }

    /// <summary>
    /// Stricter than Lua's own conversion: the text "5" is refused.
    /// </summary>
    static double Number(nint l, int i, ProtoField field) =>
        lua_type(l, i) == LuaNative.Number ? lua_tonumberx(l, i, null) : throw new LuaArgumentException($"{field.Name} is a number");

    /// <summary>
    /// Numbers with a fraction are cut, not refused: 2.9 is written as 2.
    /// </summary>
    static long Whole(nint l, int i, ProtoField field) => lua_isinteger(l, i) != 0 ? lua_tointegerx(l, i, null) : (long)Number(l, i, field);

    void Tag(int number, WireKind wire) => Varying((ulong)(uint)(number << 3 | (int)wire));

    /// <summary>
    /// Seven bits at a time, lowest first, with the high bit meaning that more follow: 300 becomes
    /// 172, 2.
    /// </summary>
    void Varying(ulong value)
    {
        for (; value > 127; value >>= 7)
            Take(1)[0] = (byte)(value | 128);
        Take(1)[0] = (byte)value;
    }

    /// <summary>Moves what was written since a place, to put its length in front.</summary>
    void PutLengthBefore(int start)
    {
        // With 300 bytes from place 10 on, the length is first written behind them at 310 and
        // takes two bytes, so head is 2. The content then moves to 12 and the length to 10.
        int size = length - start;
        Varying((ulong)size);
        int head = length - start - size;
        // Ten bytes hold the longest ulong. The length is set aside first, since moving the
        // content overwrites the place where it was written.
        Span<byte> tag = stackalloc byte[10];
        buffer.AsSpan(length - head, head).CopyTo(tag);
        buffer.AsSpan(start, size).CopyTo(buffer.AsSpan(start + head));
        tag[..head].CopyTo(buffer.AsSpan(start));
    }

    /// <summary>
    /// The span must be filled before the next call, which may replace the buffer.
    /// </summary>
    Span<byte> Take(int size)
    {
        if (length + size > buffer.Length)
            Array.Resize(ref buffer, Math.Max(buffer.Length * 2, length + size));
        length += size;
        return buffer.AsSpan(length - size, size);
    }
}
