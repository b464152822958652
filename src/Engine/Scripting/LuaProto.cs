using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Google.Protobuf;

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

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Load(nint l) => Run(l, static (ref LuaCall c) =>
    {
        c.State.Messages.Load(BytesAt(ref c, 1));
        return c.Return(true);
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Encode(nint l) => Run(l, static (ref LuaCall c) =>
    {
        ProtoEncoder encoder = c.State.MessageEncoder;
        encoder.Clear();
        encoder.Write(c.L, 2, c.State.Messages.Message(c.Get<string>(1)));
        LuaState.PushBytes(c.L, encoder.Written);
        return 1;
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Decode(nint l) => Run(l, static (ref LuaCall c) =>
    {
        new ProtoDecoder(c.L, BytesAt(ref c, 2)).Read(c.State.Messages.Message(c.Get<string>(1)));
        return 1;
    });

    /// <summary>The number of a name, or the name of a number.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int FindEnum(nint l) => Run(l, static (ref LuaCall c) =>
    {
        ProtoEnum found = c.State.Messages.Enum(c.Get<string>(1));
        return c.Is<int>(2) ? c.Return(found.Names.GetValueOrDefault(c.Get<int>(2)))
            : found.Numbers.TryGetValue(c.Get<string>(2) ?? "", out int number) ? c.Return(number) : 0;
    });

    delegate int Body(ref LuaCall call);

    static byte[] BytesAt(ref LuaCall c, int i) => c.Is<byte[]>(i) && c.Get<byte[]>(i) is { } bytes ? bytes : throw new LuaArgumentException("The module pb reads bytes");

    static int Run(nint l, Body body)
    {
        var call = new LuaCall(l);
        try
        {
            return body(ref call);
        }
        catch (InvalidProtocolBufferException e)
        {
            return call.Fail(new LuaArgumentException(e.Message));
        }
        catch (Exception e)
        {
            return call.Fail(e);
        }
        finally
        {
            call.Leave();
        }
    }
}
