using System.Buffers;
using System.Buffers.Binary;
using System.IO.Pipelines;

namespace LastCamp.Game.Net;

/// <summary>
/// The envelope of every message between players, camp and battle servers: the letters "kvrt", the length, eight bytes that are
/// kept free, then the message.
/// </summary>
public static class NetPackage
{
    public const int MIN_PACKAGE_SIZE = 16;

    const int LengthAt = 4;

    public static ReadOnlySpan<byte> TAG => "kvrt"u8;

    /// <summary>How long the rest of a message that has begun may take.</summary>
    public static readonly TimeSpan ReceiveTimeout = TimeSpan.FromSeconds(15);

    public static byte[] Pack(IMessage message)
    {
        byte[] package = Open(message.CalculateSize());
        message.WriteTo(package.AsSpan(MIN_PACKAGE_SIZE));
        return package;
    }

    public static byte[] Pack(ReadOnlySpan<byte> body)
    {
        byte[] package = Open(body.Length);
        body.CopyTo(package.AsSpan(MIN_PACKAGE_SIZE));
        return package;
    }

    /// <summary>The length of the message that follows these sixteen bytes.</summary>
    /// <exception cref="InvalidDataException">They are no header.</exception>
    public static uint UnpackHeader(ReadOnlySpan<byte> header)
    {
        if (header.Length < MIN_PACKAGE_SIZE)
            throw new InvalidDataException("Invalid package ( data length is too small ).");
        if (!header.StartsWith(TAG))
            throw new InvalidDataException("Invalid package ( tag error ).");
        return BinaryPrimitives.ReadUInt32LittleEndian(header[LengthAt..]);
    }

    /// <summary>Says nothing but that this side is still there.</summary>
    public static byte[] Empty() => Open(0);

    /// <summary>Hands on each whole message until the other side closes. An empty one says only that it is still there.</summary>
    /// <exception cref="InvalidDataException">Something else arrived, a message was too large, or its rest never came: the link is of no more use.</exception>
    public static async System.Threading.Tasks.Task ReadAll(PipeReader input, int largest, Action<ReadOnlySequence<byte>> take, CancellationToken stop = default)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop);
        while (true)
        {
            ReadResult read = await input.ReadAsync(patience.Token).ConfigureAwait(false);
            ReadOnlySequence<byte> rest = read.Buffer;
            while (TryCut(ref rest, largest, out ReadOnlySequence<byte> body))
                take(body);
            // Between two messages there is no hurry.
            patience.CancelAfter(rest.IsEmpty ? Timeout.InfiniteTimeSpan : ReceiveTimeout);
            input.AdvanceTo(rest.Start, rest.End);
            if (read.IsCompleted)
                return;
        }
    }

    static byte[] Open(int length)
    {
        byte[] package = new byte[MIN_PACKAGE_SIZE + length];
        TAG.CopyTo(package);
        BinaryPrimitives.WriteInt32LittleEndian(package.AsSpan(LengthAt), length);
        return package;
    }

    static bool TryCut(ref ReadOnlySequence<byte> bytes, int largest, out ReadOnlySequence<byte> body)
    {
        body = default;
        if (bytes.Length < MIN_PACKAGE_SIZE)
            return false;
        Span<byte> header = stackalloc byte[MIN_PACKAGE_SIZE];
        bytes.Slice(0, MIN_PACKAGE_SIZE).CopyTo(header);
        uint length = UnpackHeader(header);
        if (length > largest)
            throw new InvalidDataException($"Invalid package ( {length} bytes ).");
        if (bytes.Length < MIN_PACKAGE_SIZE + length)
            return false;
        body = bytes.Slice(MIN_PACKAGE_SIZE, length);
        bytes = bytes.Slice(body.End);
        return true;
    }
}
