/*
 * Gives scripts protobuf messages by way of native entry points that do their work inside
 * LuaCall.Run. Descriptors passed to load are kept in the Messages of the script state, where
 * encode, decode and enum look up their types by name, so load has to come first. Encoding also
 * shares one encoder per state.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>The script module "pb": messages to and from servers, by the compiled descriptors that scripts load.</summary>
static unsafe class LuaProto
{
    internal static LuaClass Module { get; } = new("pb", typeof(LuaProto), static m =>
    {
        m.Method("load", &Load, 1);
        m.Method("encode", &Encode, 2);
        m.Method("decode", &Decode, 2);
        m.Method("enum", &FindEnum, 2);
    });

    /// <summary>The module "pb.io" reads what lies among the scripts, and writes nothing.</summary>
    internal static LuaClass Files { get; } = new("pb.io", typeof(LuaFiles), static m => m.Method("read", &ReadFile, 1));

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int ReadFile(nint l) => LuaCall.Run(l, static c =>
    {
        if (LuaFiles.Own.ReadFile(c.Get<string>(1) ?? "") is not { } bytes)
            return c.Refuse("there is no such file among the scripts");
        LuaState.PushBytes(c.L, bytes);
        return 1;
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Load(nint l) => LuaCall.Run(l, static c =>
    {
        c.State.Messages.Load(BytesAt(c, 1));
        return c.Return(true);
    });

    /// <summary>
    /// Takes the message's name and then its table. The encoder is reused, so it is cleared at the
    /// start, which also removes what a call that failed halfway left behind.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Encode(nint l) => LuaCall.Run(l, static c =>
    {
        ProtoEncoder encoder = c.State.MessageEncoder;
        encoder.Clear();
        encoder.Write(c.L, 2, c.State.Messages.Message(c.Get<string>(1)));
        LuaState.PushBytes(c.L, encoder.Written);
        return 1;
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Decode(nint l) => LuaCall.Run(l, static c =>
    {
        // The decoder pushes its result onto the same stack, which is why returning 1 is enough.
        new ProtoDecoder(c.L, BytesAt(c, 2)).Read(c.State.Messages.Message(c.Get<string>(1)));
        return 1;
    });

    /// <summary>The number of a name, or the name of a number.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int FindEnum(nint l) => LuaCall.Run(l, static c =>
    {
        ProtoEnum found = c.State.Messages.Enum(c.Get<string>(1));
        // The kind of the second argument picks the direction: an integer is looked up in Names, a
        // text in Numbers. A missing text is replaced because a dictionary throws on a null key.
        return c.Is<int>(2) ? c.Return(found.Names.GetValueOrDefault(c.Get<int>(2)))
            : found.Numbers.TryGetValue(c.Get<string>(2) ?? "", out int number) ? c.Return(number) : 0;
    });

    /// <summary>
    /// Throws for any other kind of argument, so callers never get null.
    /// </summary>
    static byte[] BytesAt(LuaCall c, int i) => c.Is<byte[]>(i) && c.Get<byte[]>(i) is { } bytes ? bytes : throw new LuaArgumentException("The module pb reads bytes");
}
