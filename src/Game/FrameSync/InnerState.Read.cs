/*
 * Reads a saved state back into the objects that already stand here, in exactly the order in which
 * Write put it down. Load hands each named thing to ReadOwned and the turn lists to Read; from
 * there Read, ReadReference and ReadFields call each other down through what an object holds, with
 * a tag byte choosing the case for each reference. Owned objects are found again by their number
 * in read, and lacks tells a collection that an element is missing. Lengths in the stream lead
 * past whatever can't be used here.
 */
using System.Collections;
using System.Reflection;

namespace LastCamp.Game.FrameSync;

partial class InnerState
{
    object? Read(object? own, Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return from.ReadBoolean() ? Read(own, inner) : null;
        // Reflection sets the fields of a boxed copy, so the caller has to store what comes back.
        if (type.IsValueType && Type.GetTypeCode(type) is TypeCode.Object)
        {
            object copy = own ?? Activator.CreateInstance(type)!;
            ReadFields(copy);
            return copy;
        }
        if (type.IsValueType)
            return FromBits(from.ReadInt64(), type);
        if (type == typeof(string))
            return from.ReadString() is var text && text == "\0" ? null : text;
        return ReadReference(own, type);
    }

    object? ReadReference(object? own, Type type)
    {
        switch ((Reference)from.ReadByte())
        {
            case Reference.None:
                // Whatever is made on first use, or was left by an earlier life, is made anew here when it is there.
                (own as ActionBase)?.recycleSelf();
                return null;
            case Reference.Thing:
                // A name unknown here marks the collection around it as incomplete; a thing of the
                // wrong class gives null without that mark.
                object? thing = things.Find(from.ReadInt64());
                lacks |= thing is null;
                return type.IsInstanceOfType(thing) ? thing : null;
            case Reference.Again:
                object? again = read.GetValueOrDefault(from.ReadInt32()) is { } known && type.IsInstanceOfType(known) ? known : own;
                lacks |= again is null;
                return again;
            case Reference.Row:
                return RowOf(type, from.ReadInt64()) ?? own;
            case Reference.Many:
                int length = from.ReadInt32();
                // The end is worked out first, so that a collection that can't be made here is
                // passed over whole.
                long end = from.BaseStream.Position + length;
                own ??= Make(type);
                if (own is not null && ElementsOf(own.GetType()) is { } kinds)
                    ReadMany(own, kinds);
                from.BaseStream.Position = end;
                return own;
            case Reference.Place:
                ReadPlace(own as Node);
                return own;
            case Reference.Callback:
                (object? owner, string name) = (read.GetValueOrDefault(from.ReadInt32()), from.ReadString());
                // The delegate itself can't travel: the owner's twin gives the one that its field
                // of that name holds here.
                object? callback = owner?.GetType().GetField(name, Own)?.GetValue(owner);
                return type.IsInstanceOfType(callback) ? callback : null;
            case Reference.Action:
                return ReadOwned(ActionOf(from.ReadString(), own as ActionBase));
            case Reference.Owned:
                // Two there may be one here.
                if (own is null || !taken.Add(own))
                    own = Make(type);
                lacks |= own is null;
                return ReadOwned(own);
            default:
                lacks |= own is null;
                return own;
        }
    }

    /// <summary>What runs here, or what runs there.</summary>
    ActionBase ActionOf(string label, ActionBase? own)
    {
        if (own?.poolname == label)
            return own;
        own?.recycleSelf();
        ActionBase action = ActionManager.instance.GetAction(label);
        if (root is ObjBase actor)
            action.InitAction(actor);
        return action;
    }

    /// <summary>Reads into the twin, if it is of the same class.</summary>
    object? ReadOwned(object? twin)
    {
        // Entered before the fields are read, so that a field which points back to this object
        // finds it by Reference.Again.
        read[from.ReadInt32()] = twin;
        int kind = from.ReadInt32(), length = from.ReadInt32();
        long end = from.BaseStream.Position + length;
        if (twin is not null && NumberOf(twin.GetType()) == kind)
        {
            if (NodeOf(twin) is { } node)
                ReadPlace(node);
            ReadFields(twin);
            // The world has to hear of its new size.
            if (twin is CharacterController body)
                body.Height = body.Height;
        }
        from.BaseStream.Position = end;
        return twin;
    }

    void ReadFields(object owner)
    {
        foreach (FieldInfo field in FieldsOf(owner.GetType()))
        {
            object? own = field.GetValue(owner), now = Read(own, field.FieldType);
            // A zero has a sign, and equals the other one.
            if (field.FieldType.IsValueType || !ReferenceEquals(own, now))
                field.SetValue(owner, now);
        }
    }

    /// <summary>
    /// An element missing in here marks only this collection: lacks starts afresh, and gets its
    /// outer value back after the loop.
    /// </summary>
    void ReadMany(object own, Type[] kinds)
    {
        (bool outside, lacks) = (lacks, false);
        int count = from.ReadInt32();
        object?[] before = kinds.Length == 1 ? [.. ((IEnumerable)own).Cast<object?>()] : [];
        var now = new List<(object? Key, object? Value)>();
        for (int i = 0; i < count; i++)
        {
            if (kinds.Length == 1)
            {
                now.Add((Read(Twin(before, i), kinds[0]), null));
                continue;
            }
            // A value without a usable key is read all the same and dropped, or the next key would
            // start in the middle of it.
            object key = Read(null, kinds[0])!;
            if (key is not null)
                now.Add((key, Read(((IDictionary)own)[key], kinds[1])));
            else
                _ = Read(null, kinds[1]);
        }
        (bool isPart, lacks) = (lacks, outside);
        if (own is Array array)
        {
            // An array keeps its length: of five elements sent to an array of three the first
            // three are set, and of two sent the third stays as it was.
            for (int i = 0; i < Math.Min(array.Length, now.Count); i++)
                array.SetValue(now[i].Key, i);
            return;
        }
        // What each side makes for itself may be missing here.
        if (isPart)
            return;
        // Emptied only now, since the loop above still looked up old values by key. Refilling in
        // the order of the stream keeps the order of lists and queues.
        own.GetType().GetMethod("Clear", Type.EmptyTypes)!.Invoke(own, null);
        MethodInfo add = own.GetType().GetMethod(own.GetType().Name.StartsWith("Queue", StringComparison.Ordinal) ? "Enqueue" : "Add", kinds)!;
        foreach ((object? key, object? value) in now)
            add.Invoke(own, kinds.Length == 1 ? [key] : [key, value]);
    }

    /// <summary>
    /// What an element may be read into: the one at its place, or another when that has a name of its own or is taken. Things that were
    /// made here may stand in another order.
    /// </summary>
    object? Twin(object?[] before, int place)
    {
        object? own = place < before.Length ? before[place] : null;
        return own is not null && IsFree(own) ? own : Array.Find(before, one => one is PoolObj && IsFree(one));
    }

    bool IsFree(object own) => !things.TryName(own, out _) && !taken.Contains(own);

    void ReadPlace(Node? node)
    {
        // Carrier, place and turn are all read before the first return, which keeps the stream in
        // step even when there is no node.
        int carrier = from.ReadInt32();
        var place = (V3)Read(null, typeof(V3))!;
        var turn = (Q)Read(null, typeof(Q))!;
        if (!node || carrier == Held)
            return;
        // A node written as InWorld that has a parent here stays put, for its numbers aren't
        // relative to that parent. With an IUpdate as root, InWorld is written whatever the
        // parent, so the numbers are taken as local ones.
        if (carrier >= 0 && carrier < things.Carriers.Count)
            node.SetParent(things.Carriers[carrier]);
        else if (node.Parent is not null && root is not IUpdate)
            return;
        node.SetLocal(place, turn);
    }

    /// <summary>
    /// Undoes BitsOf. Enums are tested first because their type code is that of the underlying
    /// number. The float 1 comes as 1065353216 and gets its value back from those bits.
    /// </summary>
    static object FromBits(long bits, Type type) => Type.GetTypeCode(type) switch
    {
        _ when type.IsEnum => Enum.ToObject(type, bits),
        TypeCode.Single => BitConverter.Int32BitsToSingle((int)bits),
        TypeCode.Double => BitConverter.Int64BitsToDouble(bits),
        TypeCode.Boolean => bits != 0,
        TypeCode.Char => (char)bits,
        TypeCode.UInt64 => (ulong)bits,
        _ => Convert.ChangeType(bits, type),
    };
}
