using System.Buffers;
using System.Collections;
using System.IO.Compression;
using System.Reflection;

namespace LastCamp.Game.FrameSync;

/// <summary>
/// Takes whatever the rules keep in an object to its twin on another peer, private values too. All peers of a battle run the same program, so
/// the same class has the same fields everywhere. Things of the battle that a value refers to are named; what only belongs to the object
/// goes along. A value that is only seen or heard stays behind.
/// </summary>
sealed partial class InnerState
{
    /// <summary>Bytes that the state of a battle may have when it is unpacked.</summary>
    const int Largest = 1 << 26;

    // Where something is that stands on no carrier: in a hand, which has it, or by itself.
    const int Held = -1, InWorld = -2;

    readonly SharedThings things;
    readonly Dictionary<Type, FieldInfo[]> fields = [];
    readonly Dictionary<object, int> written = new(ReferenceEqualityComparer.Instance);
    readonly Dictionary<int, object?> read = [];
    readonly HashSet<object> taken = new(ReferenceEqualityComparer.Instance);
    readonly BinaryWriter to = null!;
    readonly BinaryReader from = null!;
    readonly Action<string, object?>? told;
    string path = "";
    object? root;

    /// <summary>What a collection had to leave out.</summary>
    bool lacks;

    enum Reference : byte
    {
        None,
        Left,
        Thing,
        Row,
        Many,
        Owned,
        Action,

        /// <summary>An owned object that has come before.</summary>
        Again,

        /// <summary>Something that a part of the map moves.</summary>
        Place,

        /// <summary>A callback, by the field in which an owned object keeps it.</summary>
        Callback,
    }

    InnerState(SharedThings things, Stream stream, bool writes, Action<string, object?>? told = null)
    {
        (this.things, this.told) = (things, told);
        if (writes)
            to = new BinaryWriter(stream);
        else
            from = new BinaryReader(stream);
    }

    /// <summary>Who has his turn when, and what has one at all.</summary>
    internal static IEnumerable[] Lists
    {
        get
        {
            ObjManager objects = ObjManager.Instance;
            return [objects.GetCharOnList(), objects.BuildingPool.getUpdateList(), objects.WeaponPool.getUpdateList(), objects.ItemPool.getUpdateList()];
        }
    }

    /// <summary>Writes the state of all things of the battle down.</summary>
    public static ByteString Save(SharedThings things, Action<string, object?>? told = null)
    {
        var bytes = new MemoryStream();
        var state = new InnerState(things, bytes, writes: true, told);
        foreach ((long name, object thing) in things.All)
        {
            state.path = $"{thing.GetType().Name} {(int)name}";
            state.to.Write(name);
            state.root = thing;
            state.WriteOwned(thing);
        }
        state.to.Write(0L);
        foreach (IEnumerable list in Lists)
            state.Write(list, list.GetType());
        state.path = "Inside";
        List<(int Trigger, Node Body)> inside = Physics.Inside;
        inside.RemoveAll(one => !things.TryName(one.Body, out _));
        state.Write(inside, inside.GetType());
        var packed = new MemoryStream();
        packed.Write(BitConverter.GetBytes(Layout.Number));
        using (var encoder = new BrotliStream(packed, CompressionLevel.Fastest, leaveOpen: true))
            bytes.WriteTo(encoder);
        return ByteString.CopyFrom(packed.GetBuffer(), 0, (int)packed.Length);
    }

    /// <summary>The state was written down by a program with the same rules.</summary>
    public static bool IsUnderstood(ByteString saved) => saved.Length > sizeof(int) && BitConverter.ToInt32(saved.Span) == Layout.Number;

    /// <summary>Takes it over into the things that are here.</summary>
    public static void Load(ByteString saved, SharedThings things)
    {
        (byte[] bytes, int length) = Packing.Open(saved.Span[sizeof(int)..], Largest);
        var state = new InnerState(things, new MemoryStream(bytes, 0, length), writes: false);
        while (state.from.ReadInt64() is not 0 and var name)
        {
            state.root = things.Find(name);
            if (state.root is null)
                DebugLog.LogWarning("A snapshot knows of something that isn't here:", name >> 32, (int)name);
            state.ReadOwned(state.root);
        }
        foreach (IEnumerable list in Lists)
            state.Read(list, list.GetType());
        var inside = new List<(int Trigger, Node Body)>();
        state.Read(inside, inside.GetType());
        Physics.Inside = inside;
        ArrayPool<byte>.Shared.Return(bytes);
    }
}
