namespace LastCamp.Game.Net;

/// <summary>Collects what a link of one's own receives piece by piece, and cuts the messages of <see cref="NetPackage"/> out of it.</summary>
[AutoRegistLua]
public sealed class ByteBuffer(int capacity)
{
    readonly Lock gate = new();
    readonly byte[] buffer = new byte[capacity];
    int held;

    public int Length
    {
        get
        {
            lock (gate)
                return held;
        }
    }

    /// <summary>Adds bytes behind those held, and gives how many there are then.</summary>
    /// <exception cref="InvalidOperationException">They have no room, and none was added.</exception>
    public int Write(byte[] data)
    {
        lock (gate)
        {
            if (data.Length > buffer.Length - held)
                throw new InvalidOperationException($"{data.Length} bytes have no room behind {held} of {buffer.Length}");
            data.CopyTo(buffer, held);
            return held += data.Length;
        }
    }

    /// <summary>Takes the first bytes out.</summary>
    public byte[] Read(int len)
    {
        lock (gate)
        {
            if (len < 1)
                throw new InvalidOperationException("read len can not less then 0");
            return len <= held ? Take(0, len) : throw new InvalidOperationException("buf is too less");
        }
    }

    /// <summary>The next message, without its header, once it is there to its last byte. After something else all that is held is dropped.</summary>
    public byte[]? ReadBasePackage()
    {
        lock (gate)
        {
            if (held < NetPackage.MIN_PACKAGE_SIZE)
                return null;
            try
            {
                uint length = NetPackage.UnpackHeader(buffer);
                if (length > buffer.Length - NetPackage.MIN_PACKAGE_SIZE)
                    throw new InvalidDataException($"Invalid package ( {length} bytes ).");
                return length <= held - NetPackage.MIN_PACKAGE_SIZE ? Take(NetPackage.MIN_PACKAGE_SIZE, (int)length) : null;
            }
            catch (InvalidDataException e)
            {
                held = 0;
                DebugLog.LogError($"ReadBasePackage Err: {e.Message}");
                return null;
            }
        }
    }

    byte[] Take(int from, int length)
    {
        byte[] taken = buffer.AsSpan(from, length).ToArray();
        held -= from + length;
        buffer.AsSpan(from + length, held).CopyTo(buffer);
        return taken;
    }
}
