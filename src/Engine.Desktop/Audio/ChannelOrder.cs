namespace LastCamp.Engine.Desktop;

/// <summary>What the game wants of one channel of the mixer. It is a state, not a message: the mixer may miss some and lose nothing.</summary>
struct ChannelOrder
{
    /// <summary>Counts the sounds of this channel; another number starts the clip.</summary>
    internal int Ticket;

    internal SoundClip? Clip;
    internal bool Loop;
    internal float Pitch;

    /// <summary>A sound that is stopped ends after its delay and its last shot, one that is dropped at once.</summary>
    internal bool Stopped, Dropped;

    /// <summary>Seconds by which start and stop are late: distant shots are seen before they are heard.</summary>
    internal float Delay;

    /// <summary>In seconds.</summary>
    internal float FadeIn, FadeOut;

    /// <summary>How many shots a gun's loop holds, and how many were fired since it began.</summary>
    internal int Shots, Fired;

    /// <summary>Left and right.</summary>
    internal V2 Gain;

    /// <summary>In Hz.</summary>
    internal float Cutoff;
}
