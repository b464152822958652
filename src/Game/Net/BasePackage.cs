using System.Buffers.Binary;

namespace LastCamp.Game.Net;

/// <summary>
/// A second envelope, for links of one's own: the letters "SP", the length of the body, ten bytes that are kept free, then the body. The game's links
/// use <see cref="NetPackage"/>.
/// </summary>
[AutoRegistLua]
public sealed class BasePackage
{
    const int HeadSize = 16, LengthAt = 2, ExpandAt = 6;

    public BasePackage(byte[]? body = null) => SetBody(body);

    /// <summary>What the header says, even where the body is missing.</summary>
    public uint Length { get; private set; }

    public byte[] Expand { get; private set; } = new byte[HeadSize - ExpandAt];
    public byte[]? Body { get; private set; }

    static ReadOnlySpan<byte> Tag => "SP"u8;

    public static BasePackage FromBase64(string text) => new(Convert.FromBase64String(text));

    public void SetBody(byte[]? body) => (Body, Length) = (body, (uint)(body?.Length ?? 0));

    public byte[] Marshal()
    {
        byte[] all = new byte[HeadSize + (Body?.Length ?? 0)];
        Tag.CopyTo(all);
        BinaryPrimitives.WriteUInt32LittleEndian(all.AsSpan(LengthAt), Length);
        Expand.CopyTo(all, ExpandAt);
        Body?.CopyTo(all, HeadSize);
        return all;
    }

    /// <summary>Takes over header and body; without a body when it isn't there to its last byte.</summary>
    /// <exception cref="InvalidDataException">This is no such package.</exception>
    public void Unmarshal(byte[] data)
    {
        UnmarshalHead(data);
        Body = Length > 0 && Length <= data.Length - HeadSize ? data[HeadSize..(HeadSize + (int)Length)] : null;
    }

    /// <summary>Takes over the header alone.</summary>
    /// <exception cref="InvalidDataException">This is no such package.</exception>
    public void UnmarshalHead(byte[] data)
    {
        if (data.Length < HeadSize)
            throw new InvalidDataException("Invalid base package");
        if (!data.AsSpan().StartsWith(Tag))
            throw new InvalidDataException("Invalid base package with tag");
        (Length, Expand) = (BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(LengthAt)), data[ExpandAt..HeadSize]);
    }

    /// <summary>As JSON, for logs.</summary>
    public string Dump() => $$"""{"Tag":"SP","Length":{{Length}},"Expand":"{{Convert.ToBase64String(Expand)}}","Body":"{{Convert.ToBase64String(Body ?? [])}}"}""";
}
