namespace LastCamp.Engine;

/// <summary>Events that are loaded together, such as those of one gun.</summary>
public sealed class SoundBank : Record
{
    public SoundEvent[] Events = [];
}

/// <summary>What happens when the game posts a name: sounds start, others stop.</summary>
public sealed class SoundEvent
{
    public string Name = "";

    /// <summary>All that fit the switches of the node start together.</summary>
    public Sound[] Sounds = [];

    /// <summary>The events that end on the same node; "*" is every one.</summary>
    public string[] Stops = [];

    /// <summary>It ends them on all nodes.</summary>
    public bool Everywhere;
}

/// <summary>One sound of an event, with several versions that never repeat at once.</summary>
public sealed class Sound
{
    public SoundClip?[] Clips = [];

    /// <summary>In place of clips: the name of a sound in the packs beside the banks, with all its versions.</summary>
    public string Play = "";
    public bool Loop;

    /// <summary>0 to 1.</summary>
    public float Volume = 1;

    /// <summary>Full up to the first distance, silent from the second; without one it is heard everywhere.</summary>
    public float Near = 1, Far;

    /// <summary>Only played while each of these switch groups has this state on the node.</summary>
    public Dictionary<string, string> When = [];

    /// <summary>The volume parameter it follows, such as "sfx_vol".</summary>
    public string Channel = "";

    /// <summary>Whether another version takes over in the distance, as with shots and blasts.</summary>
    public SoundReach Reach;

    /// <summary>By how large a share pitch differs each time.</summary>
    public float Sway;

    /// <summary>Near the listener, it pushes music and ambience down for a moment.</summary>
    public bool Hushes;
}

public enum SoundReach
{
    All,

    /// <summary>Gives way to the distant version.</summary>
    Close,
    Distant,
}
