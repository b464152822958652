namespace LastCamp.Engine;

/// <summary>Plays single sounds without a bank, such as music of the lobby.</summary>
public sealed class AudioSource : Component
{
    public SoundClip? Clip;
    public bool Loop, Mute;
    public float Volume = 1;
    public bool PlayOnStart;

    public bool Playing { get; private set; }

    public void Play() => Playing = Clip;
    public void PlayOnce(SoundClip clip) { }
    public void Stop() => Playing = false;
}

/// <summary>A sound file. Its samples are read only where a device plays them.</summary>
public sealed class SoundClip(byte[] bytes) : Asset
{
    public byte[] Bytes { get; } = bytes;
}
