namespace LastCamp.Engine;

/// <summary>A sound file. Its samples are read only where a device plays them.</summary>
public sealed class SoundClip(byte[] bytes) : Asset
{
    public byte[] Bytes { get; } = bytes;
}
