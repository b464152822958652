namespace LastCamp.Engine;

/// <summary>One sound of an event, with several versions that never repeat at once.</summary>
public sealed class Sound
{
    public SoundClip?[] Clips = [];

    /// <summary>In place of clips: the name of a sound in the packs beside the banks, with all its versions.</summary>
    public string Play = "";

    /// <summary>Only played while each of these switch groups has this state on the node. A group that was never set has "".</summary>
    public Dictionary<string, string> When = [];

    public bool Loop;

    /// <summary>A loop that holds so many shots, evenly apart, sounds only those that are fired (<see cref="Audio.Shoot"/>).</summary>
    public int Shots;

    /// <summary>How loud its clips are in LUFS, to know which sounds to give up when too many play.</summary>
    public float Level;

    /// <summary>In dB.</summary>
    public float Gain;

    /// <summary>The volume parameter it follows, such as "sfx_vol".</summary>
    public string Channel = "";

    /// <summary>Full up to the first distance, silent from the second; without one it is heard everywhere.</summary>
    public float Near, Far;

    public SoundReach Reach;

    /// <summary>The distance at which it has lost its highest octave.</summary>
    public float Dulling;

    /// <summary>It takes its time to come from afar.</summary>
    public bool Travels;

    /// <summary>By how large a share its pitch differs each time; with any, its loudness differs too.</summary>
    public float Sway;

    /// <summary>Seconds in which it comes and in which it goes; without, it starts at once and ends as fast as it can without a click.</summary>
    public float FadeIn, FadeOut;

    /// <summary>Within this distance it pushes down, for a moment, the sounds that yield.</summary>
    public float HushesWithin;

    public bool Yields;

    /// <summary>For a tenth of a second it pushes down the sounds that can be cut: news of a hit must be heard through the gun that made it.</summary>
    public bool Cuts, Cuttable;

    /// <summary>Within this distance it is never given up for another sound.</summary>
    public float KeptWithin;

    /// <summary>For so many seconds it does not start again: a dozen pellets make one hit mark, not one a dozen times as loud.</summary>
    public float Spacing;

    /// <summary>The version heard last.</summary>
    internal int Last { get; set; } = -1;

    internal double RestsUntil { get; set; }
}
