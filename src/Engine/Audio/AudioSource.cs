namespace LastCamp.Engine;

/// <summary>Plays single sounds without a bank, such as recorded speech.</summary>
public sealed class AudioSource : Component
{
    Voice? voice;
    uint playing;
    float volume = 1;
    bool mute;

    public SoundClip? Clip;
    public bool Loop;
    public bool PlayOnStart;

    public bool Mute
    {
        get => mute;
        set
        {
            mute = value;
            Adjust();
        }
    }

    /// <summary>0 to 1.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            volume = SimMath.Clamp01(value);
            Adjust();
        }
    }

    public bool Playing => voice is not null && voice.Id == playing && !voice.Over;

    static AudioFront Front => Peer.Current.Get<AudioFront>();

    protected internal override void OnStart()
    {
        if (PlayOnStart)
            Play();
    }

    protected override void OnDeactivate() => Stop();

    /// <summary>Plays <see cref="Clip"/> from its beginning.</summary>
    public void Play()
    {
        Stop();
        if (!Alive() || !Clip)
            return;
        playing = Front.NextId();
        voice = Front.Start(playing, ev: 0, Node, Clip, sound: null, Loop, mute ? 0 : volume);
    }

    /// <summary>Plays another sound beside it.</summary>
    public void PlayOnce(SoundClip clip)
    {
        if (Alive())
            Front.Start(Front.NextId(), ev: 0, Node, clip, sound: null, loop: false, mute ? 0 : volume);
    }

    public void Stop()
    {
        if (Playing)
            Front.Stop(voice!);
        voice = null;
    }

    void Adjust()
    {
        if (Playing)
            voice!.Volume = mute ? 0 : volume;
    }
}
