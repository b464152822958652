namespace LastCamp.Engine;

/// <summary>A short film without sound: an animated WebP file.</summary>
public sealed class VideoClip(byte[] bytes) : Asset
{
    public byte[] Bytes { get; } = bytes;
}
