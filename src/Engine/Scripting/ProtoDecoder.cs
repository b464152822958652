/*
 * Reads protobuf bytes straight onto the Lua stack, guided by a ProtoMessage. Read makes a table
 * and loops over tags; for a known field, ReadValue consumes the bytes and pushes one value, which
 * the caller stores in the table beneath it. Nested messages, packed lists and map entries get an
 * inner decoder over their own slice, so they can't run into the bytes that follow. The helpers
 * address tables by their distance from the top of the stack, so pushes and pops must stay
 * balanced.
 */
using System.Buffers.Binary;
using static LastCamp.Engine.LuaNative;
using FieldKind = Google.Protobuf.Reflection.FieldDescriptorProto.Types.Type;

namespace LastCamp.Engine;

/// <summary>Turns the bytes of a message into a script's table. Bytes come from servers: each length is checked.</summary>
ref struct ProtoDecoder(nint l, ReadOnlySpan<byte> data, int depth = 0)
{
    readonly nint l = l;
    /// <summary>
    /// The bytes not yet read. Take cuts them off the front, so a copy of this struct goes on with
    /// a position of its own.
    /// </summary>
    ReadOnlySpan<byte> data = data;

    /// <summary>Pushes the table of a message that fills all the bytes.</summary>
    internal void Read(ProtoMessage message)
    {
        // The outermost message has depth 0, so depth 100 still passes and 101 fails. Lua doesn't
        // grow its stack by itself on a push, hence the request for slots at each level.
        if (depth > ProtoEncoder.Deepest || lua_checkstack(l, 12) == 0)
            throw new LuaArgumentException("The message is nested too deeply");
        lua_createtable(l, 0, message.Fields.Length);
        while (data.Length > 0)
        {
            // The low three bits tell the wire kind, the rest the field number: 18 is kind 2
            // (Piece) of field 2. Unknown numbers are skipped, so a message with additional fields
            // can still be read.
            ulong tag = Varying();
            var wire = (WireKind)(tag & 7);
            if (message.Find((int)(tag >> 3)) is not { } field)
                Skip(wire);
            else if (!field.IsRepeated)
                ReadField(field);
            else
                ReadRepeated(field, wire);
        }
    }

    /// <summary>
    /// When a field comes twice, the later value replaces the earlier one.
    /// </summary>
    void ReadField(ProtoField field)
    {
        LuaState.PushText(l, field.Name);
        ReadValue(field);
        lua_rawset(l, -3);
    }

    /// <summary>Adds to the list or map that the table holds under the field's name.</summary>
    void ReadRepeated(ProtoField field, WireKind wire)
    {
        LuaState.PushText(l, field.Name);
        if (lua_rawget(l, -2) != LuaNative.Table)
        {
            // The first item of this field: a new table is stored under the name and also left on
            // the stack. At the lua_rawset the stack holds message table, list, name, list, so -4
            // is the message table.
            Pop(l);
            lua_createtable(l, 0, 0);
            LuaState.PushText(l, field.Name);
            lua_pushvalue(l, -2);
            lua_rawset(l, -4);
        }
        if (field.IsMap)
        {
            ReadEntry(field.Message!);
        }
        else if (wire == WireKind.Piece && field.Wire != WireKind.Piece)
        {
            // Packed numbers share one tag and one length: a piece with the bytes 5, 7, 9 adds
            // three items to a list of int32. The wire kind decides here, not IsPacked, so both
            // forms are accepted.
            ProtoDecoder packed = Inner();
            while (packed.data.Length > 0)
                packed.ReadItem(field);
        }
        else
        {
            ReadItem(field);
        }
        Pop(l);
    }

    void ReadItem(ProtoField field)
    {
        ReadValue(field);
        // The value lies on top and the list below it; an empty list has length 0, so its first
        // item lands at 1.
        lua_rawseti(l, -2, (long)lua_rawlen(l, -2) + 1);
    }

    /// <summary>
    /// Decodes the entry as an ordinary message into a temporary table, then moves its key and
    /// value into the map below.
    /// </summary>
    void ReadEntry(ProtoMessage entry)
    {
        // Such a key could be "not a number", for which the machine raises an error right through this code.
        if (entry.Fields is not [{ Kind: not (FieldKind.Double or FieldKind.Float) }, _])
            throw new LuaArgumentException("The keys of a map are texts or whole numbers");
        Inner().Read(entry);
        // The entry's table is on top now, and one below the top once the key is pushed. With the
        // value pushed too, -4 is the map.
        PushPart(entry.Fields[0], lua_gettop(l));
        PushPart(entry.Fields[1], lua_gettop(l) - 1);
        lua_rawset(l, -4);
        Pop(l);
    }

    /// <summary>Pushes the key or value of a map's entry; one of zero may have been left out.</summary>
    void PushPart(ProtoField field, int entry)
    {
        LuaState.PushText(l, field.Name);
        if (lua_rawget(l, entry) != LuaNative.Nil)
            return;
        // Lua refuses nil as a key, and a nil value would drop the entry, so the zero of the
        // field's kind takes its place.
        Pop(l);
        if (field.Kind == FieldKind.Message)
            lua_createtable(l, 0, 0);
        else if (field.Kind is FieldKind.String or FieldKind.Bytes)
            LuaState.PushText(l, "");
        else if (field.Kind == FieldKind.Bool)
            lua_pushboolean(l, 0);
        else if (field.Enum?.Names.GetValueOrDefault(0) is { } name)
            LuaState.PushText(l, name);
        else
            lua_pushinteger(l, 0);
    }

    /// <summary>
    /// Pushes exactly one value for each kind; the callers' stack offsets count on that.
    /// </summary>
    void ReadValue(ProtoField field)
    {
        switch (field.Kind)
        {
            case FieldKind.Double: lua_pushnumber(l, BinaryPrimitives.ReadDoubleLittleEndian(Take(8))); break;
            case FieldKind.Float: lua_pushnumber(l, BinaryPrimitives.ReadSingleLittleEndian(Take(4))); break;
            case FieldKind.Fixed32: lua_pushinteger(l, BinaryPrimitives.ReadUInt32LittleEndian(Take(4))); break;
            case FieldKind.Sfixed32: lua_pushinteger(l, BinaryPrimitives.ReadInt32LittleEndian(Take(4))); break;
            // Both kinds share the signed reading, so an unsigned value above long.MaxValue shows
            // up negative in scripts.
            case FieldKind.Fixed64 or FieldKind.Sfixed64: lua_pushinteger(l, BinaryPrimitives.ReadInt64LittleEndian(Take(8))); break;
            case FieldKind.Bool: lua_pushboolean(l, Varying() != 0 ? 1 : 0); break;
            case FieldKind.String or FieldKind.Bytes: LuaState.PushBytes(l, Piece()); break;
            case FieldKind.Message when field.Message is { } inner: Inner().Read(inner); break;
            case FieldKind.Sint32 or FieldKind.Sint64:
                // Signed numbers are folded so that small negatives stay short: 3 becomes 1 ^ -1 =
                // -2, and 4 becomes 2.
                ulong folded = Varying();
                lua_pushinteger(l, (long)(folded >> 1) ^ -(long)(folded & 1));
                break;
            case FieldKind.Enum:
                // A number without a name reaches the script as a number.
                int number = unchecked((int)Varying());
                if (field.Enum?.Names.GetValueOrDefault(number) is { } name)
                    LuaState.PushText(l, name);
                else
                    lua_pushinteger(l, number);
                break;
            case FieldKind.Uint32: lua_pushinteger(l, unchecked((uint)Varying())); break;
            default: lua_pushinteger(l, unchecked((long)Varying())); break;
        }
    }

    /// <summary>
    /// Takes the piece out of this decoder as well, which then continues behind it.
    /// </summary>
    ProtoDecoder Inner() => new(l, Piece(), depth + 1);

    /// <summary>
    /// Must consume exactly the value's bytes, or the next tag would be read from the middle of it.
    /// </summary>
    void Skip(WireKind wire)
    {
        switch (wire)
        {
            case WireKind.Varying: Varying(); break;
            case WireKind.Eight: Take(8); break;
            case WireKind.Four: Take(4); break;
            case WireKind.Piece: Piece(); break;
            default: throw new LuaArgumentException("The message is damaged");
        }
    }

    /// <summary>
    /// Compared as ulong before the cast: a length of 4294967297 would otherwise shrink to 1 and
    /// pass.
    /// </summary>
    ReadOnlySpan<byte> Piece() => Varying() is var length && length <= (ulong)data.Length
        ? Take((int)length)
        : throw new LuaArgumentException("The message ends too early");

    ReadOnlySpan<byte> Take(int length)
    {
        if (length > data.Length)
            throw new LuaArgumentException("The message ends too early");
        ReadOnlySpan<byte> taken = data[..length];
        data = data[length..];
        return taken;
    }

    /// <summary>
    /// Seven bits per byte, lowest first, with the high bit set on all but the last: 172, 2 gives
    /// 44 + (2 &lt;&lt; 7) = 300. A tenth byte that still announces another one is an error.
    /// </summary>
    ulong Varying()
    {
        ulong value = 0;
        for (int shift = 0; shift < 64; shift += 7)
        {
            byte next = Take(1)[0];
            value |= (ulong)(next & 127) << shift;
            if (next < 128)
                return value;
        }
        throw new LuaArgumentException("The message is damaged");
    }
}
