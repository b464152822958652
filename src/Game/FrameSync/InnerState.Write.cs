/*
 * Writes values down in the form that Read expects, so a change to the order or size of anything
 * here needs the same change there. Save calls WriteOwned for each named thing, and WriteFields,
 * Write and WriteReference then go down through its fields. Plain values go without a tag, while
 * references begin with a byte that says how they travel. The numbers in written let an object
 * that was written out once be referred to later, and path follows along for told.
 */
using System.Collections;
using System.Reflection;

namespace LastCamp.Game.FrameSync;

partial class InnerState
{
    void Write(object? value, Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner)
        {
            Tell(value is not null).Write(value is not null);
            if (value is not null)
                Write(value, inner);
            return;
        }
        if (type.IsValueType && Type.GetTypeCode(type) is TypeCode.Object)
            WriteFields(value!);
        else if (type.IsValueType)
            Tell(value).Write(BitsOf(value!));
        else if (type == typeof(string))
            Tell(value).Write((string?)value ?? "\0");
        else
            WriteReference(value);
    }

    /// <summary>
    /// The order of the tests matters: a named thing goes by its name even where it could be
    /// written out, and collections get no number, so one that is met twice is written twice.
    /// </summary>
    void WriteReference(object? value)
    {
        if (value is null || IsGone(value))
        {
            Tell(null).Write((byte)Reference.None);
        }
        else if (things.TryName(value, out long name))
        {
            Tell(name).Write((byte)Reference.Thing);
            to.Write(name);
        }
        else if (value is Node moved && root is IUpdate)
        {
            to.Write((byte)Reference.Place);
            WritePlace(moved);
        }
        else if (value is Delegate call)
        {
            WriteCallback(call);
        }
        else if (value is IDataRow && KeyOf(value) is int)
        {
            Tell(KeyOf(value)).Write((byte)Reference.Row);
            to.Write(BitsOf(KeyOf(value)!));
        }
        else if (ElementsOf(value.GetType()) is { } kinds)
        {
            to.Write((byte)Reference.Many);
            Enclose(() => WriteMany((IEnumerable)value, kinds));
        }
        else if (written.TryGetValue(value, out int number))
        {
            // The number is enough, and it also ends a circle of objects that hold each other.
            to.Write((byte)Reference.Again);
            to.Write(number);
        }
        else if (value is not Player && IsKept(value.GetType()))
        {
            var action = value as ActionBase;
            to.Write((byte)(action is null ? Reference.Owned : Reference.Action));
            if (action is not null)
                Tell(action.poolname).Write(action.poolname);
            WriteOwned(value);
        }
        else
        {
            to.Write((byte)Reference.Left);
        }
    }

    void WriteCallback(Delegate call)
    {
        int number = 0;
        // The target must have been written before, since the reader finds the owner by its
        // number; any other delegate is left.
        FieldInfo? kept = call.Target is { } owner && written.TryGetValue(owner, out number) ? Array.Find(owner.GetType().GetFields(Own), f => call.Equals(f.GetValue(owner))) : null;
        Tell(kept?.Name).Write((byte)(kept is null ? Reference.Left : Reference.Callback));
        if (kept is null)
            return;
        to.Write(number);
        to.Write(kept.Name);
    }

    /// <summary>It went into its pool, and whoever still has it will notice.</summary>
    bool IsGone(object? value) => value is PoolObj { isRecycleState: true } && !things.TryName(value, out _);

    void WritePlace(Node node)
    {
        // IndexOf gives -1, which is Held, for a parent that is no carrier; the reader then leaves
        // the node where it is.
        to.Write(node.Parent is null || root is IUpdate ? InWorld : things.Carriers.IndexOf(node.Parent));
        Write(node.LocalPosition, typeof(V3));
        Write(node.LocalRotation, typeof(Q));
    }

    void WriteOwned(object value)
    {
        // Numbers run 0, 1, 2 in the order of writing. This one is taken before the fields, so
        // that a reference back to the object already finds it.
        int number = written[value] = written.Count;
        to.Write(number);
        to.Write(NumberOf(value.GetType()));
        Enclose(() =>
        {
            if (NodeOf(value) is { } node)
                WritePlace(node);
            WriteFields(value);
        });
    }

    void WriteFields(object owner)
    {
        string here = path;
        foreach (FieldInfo field in FieldsOf(owner.GetType()))
        {
            if (told is not null)
                path = $"{here}.{PlainName(field)}";
            Write(field.GetValue(owner), field.FieldType);
        }
        path = here;
    }

    void WriteMany(IEnumerable all, Type[] kinds)
    {
        string here = path;
        // Gone elements are dropped before counting: of three with the second gone, two are
        // written. In a dictionary the pair remains, and its gone value is written as None.
        object?[] living = [.. all.Cast<object?>().Where(one => !IsGone(one))];
        to.Write(living.Length);
        int count = 0;
        foreach (object? one in living)
        {
            path = $"{here}[{count++}]";
            if (kinds.Length == 1)
            {
                Write(one, kinds[0]);
                continue;
            }
            var entry = (DictionaryEntry)((object)one! is DictionaryEntry e ? e : Pair(one!));
            Write(entry.Key, kinds[0]);
            Write(entry.Value, kinds[1]);
        }
        path = here;
    }

    /// <summary>Whoever doesn't know what follows can pass over it.</summary>
    void Enclose(Action write)
    {
        to.Flush();
        Stream stream = to.BaseStream;
        long start = stream.Position;
        // Holds the place for the length, which is known only after the content. With start 100
        // and end 124 it becomes 20, as its own four bytes don't count.
        to.Write(0);
        write();
        to.Flush();
        long end = stream.Position;
        stream.Position = start;
        to.Write((int)(end - start - sizeof(int)));
        to.Flush();
        stream.Position = end;
    }

    BinaryWriter Tell(object? value)
    {
        told?.Invoke(path, value);
        return to;
    }

    /// <summary>
    /// Floats go by their bits, as Convert would round 1.5 to 2; a ulong is cast, as Convert throws
    /// above long.MaxValue.
    /// </summary>
    static long BitsOf(object value) => value switch
    {
        float f => BitConverter.SingleToInt32Bits(f),
        double d => BitConverter.DoubleToInt64Bits(d),
        bool b => b ? 1 : 0,
        char c => c,
        ulong u => (long)u,
        _ => Convert.ToInt64(value),
    };
}
