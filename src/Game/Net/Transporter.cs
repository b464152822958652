using System.Buffers.Binary;
using Google.Protobuf.Reflection;

namespace LastCamp.Game.Net;

/// <summary>
/// What both ends of a battle's link share: messages become frames (length, type code, length-delimited message), and frames find the handler
/// of their type. What comes is checked before it is used, as anybody may have sent it.
/// </summary>
public abstract class Transporter
{
    public const int HEADER_SIZE = 6, BUFFER_SIZE = 1 << 22;

    const int FirstBuffer = 1 << 14;

    readonly Dictionary<ushort, Kind> kinds = [];
    byte[] buffer = new byte[FirstBuffer];

    sealed record Kind(MessageDescriptor Type, Action<NetworkConnection, IMessage>? Handler);

    /// <summary>The longest piece of a frame that travels as one message.</summary>
    public virtual int MaxMessageSize => Link.LargestMessage;

    /// <summary>The longest frame that this end accepts.</summary>
    protected virtual int LargestFrame => BUFFER_SIZE;

    /// <summary>Frames of unknown types, and those that can't be read, are passed over; else their sender has to go.</summary>
    protected virtual bool SkipsUnknown => true;

    /// <summary>A hash of the type's full name, so that no table of numbers is needed.</summary>
    public static ushort GetTypeCode(MessageDescriptor type)
    {
        uint code = 23;
        foreach (char c in "ProtoNet.")
            code = code * 31 + c;
        foreach (char c in type.Name)
            code = code * 31 + c;
        return (ushort)code;
    }

    /// <summary>Hands every message of a type to a handler, in place of an earlier one.</summary>
    public void Register<T>(Action<NetworkConnection, T> handler) where T : IMessage<T>, new() =>
        Register(new T().Descriptor, (from, message) => handler(from, (T)message));

    public void Register(MessageDescriptor type, Action<NetworkConnection, IMessage>? handler)
    {
        ushort code = GetTypeCode(type);
        if (kinds.ContainsKey(code))
            DebugLog.LogWarning($"A second listener replaces the first for {type.Name}");
        kinds[code] = new Kind(type, handler);
    }

    public void Unregister(MessageDescriptor type) => kinds.Remove(GetTypeCode(type));

    /// <summary>Forgets half a frame.</summary>
    public void ClearConnection(NetworkConnection? connection)
    {
        connection?.Partial = null;
        connection?.PartialLength = 0;
    }

    /// <summary>A message as a frame, good until the next one is written; empty when it is too long.</summary>
    /// <param name="more">Fields of the message that are written already.</param>
    protected ReadOnlySpan<byte> Serialize(IMessage message, ReadOnlySpan<byte> more = default)
    {
        int own = message.CalculateSize(), size = own + more.Length, start = HEADER_SIZE + CodedOutputStream.ComputeLengthSize(size), length = start + size;
        if (length > BUFFER_SIZE)
        {
            DebugLog.LogError("A message is too long to be sent:", message.Descriptor.Name, length);
            return default;
        }
        if (length > buffer.Length)
            Array.Resize(ref buffer, (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)length));
        BinaryPrimitives.WriteInt32LittleEndian(buffer, length - HEADER_SIZE);
        BinaryPrimitives.WriteUInt16LittleEndian(buffer.AsSpan(4), GetTypeCode(message.Descriptor));
        int at = HEADER_SIZE;
        for (uint rest = (uint)size; at < start; rest >>= 7)
            buffer[at++] = (byte)(rest | (rest >= 0x80 ? 0x80u : 0));
        message.WriteTo(buffer.AsSpan(start, own));
        more.CopyTo(buffer.AsSpan(start + own));
        return buffer.AsSpan(0, length);
    }

    /// <summary>Sends a frame, in slices when it is longer than a message may be; false when the link takes no more now.</summary>
    protected bool Send(Link link, ReadOnlySpan<byte> frame)
    {
        if (!link.HasRoomFor(frame.Length))
            return false;
        if (frame.Length > MaxMessageSize)
            DebugLog.Log("A message leaves in several pieces:", frame.Length);
        for (; frame.Length > MaxMessageSize; frame = frame[MaxMessageSize..])
            link.Send(frame[..MaxMessageSize]);
        return link.Send(frame);
    }

    /// <summary>Takes a received message: a frame, or a slice of a long one. False when the sender can't be trusted with more.</summary>
    protected bool Handle(NetworkConnection from, ReadOnlySpan<byte> came)
    {
        if (from.Partial is { } partial)
        {
            int received = from.PartialLength + came.Length;
            if (received > partial.Length)
            {
                DebugLog.Log("A message is longer than was announced:", received, partial.Length, came.Length);
                return false;
            }
            came.CopyTo(partial.AsSpan(from.PartialLength));
            from.PartialLength = received;
            if (received < partial.Length)
                return true;
            ClearConnection(from);
            return Dispatch(from, partial);
        }

        int length = came.Length < HEADER_SIZE ? 0 : BinaryPrimitives.ReadInt32LittleEndian(came);
        if (length < 1 || length > LargestFrame - HEADER_SIZE)
        {
            DebugLog.LogError("A frame has an impossible length:", length, came.Length);
            return false;
        }
        length += HEADER_SIZE;
        if (came.Length >= length)
            return Dispatch(from, came[..length]);
        from.Partial = new byte[length];
        from.PartialLength = came.Length;
        came.CopyTo(from.Partial);
        return true;
    }

    bool Dispatch(NetworkConnection from, ReadOnlySpan<byte> frame)
    {
        ushort code = BinaryPrimitives.ReadUInt16LittleEndian(frame[4..]);
        if (!kinds.TryGetValue(code, out Kind? kind))
        {
            DebugLog.LogError($"There is no message with the number {code}");
            return SkipsUnknown;
        }
        if (Read(kind.Type, frame[HEADER_SIZE..]) is not { } message)
        {
            DebugLog.LogError("A message can't be read:", kind.Type.Name, frame.Length);
            return SkipsUnknown;
        }
        try
        {
            kind.Handler?.Invoke(from, message);
        }
        catch (Exception e)
        {
            // Other links must still be served.
            Engine.Log.Caught(e);
        }
        return true;
    }

    /// <summary>A message with its length before it; none when they don't fit.</summary>
    static IMessage? Read(MessageDescriptor type, ReadOnlySpan<byte> body)
    {
        const int LongestNumber = 5;
        uint length = 0;
        int at = 0;
        do
        {
            if (at == body.Length || at == LongestNumber)
                return null;
            length |= (body[at] & 0x7fu) << (7 * at);
        }
        while (body[at++] >= 0x80);
        if (length > body.Length - at)
            return null;
        try
        {
            return type.Parser.ParseFrom(body.Slice(at, (int)length));
        }
        catch (InvalidProtocolBufferException)
        {
            return null;
        }
    }
}
