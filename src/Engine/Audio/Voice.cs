namespace LastCamp.Engine;

/// <summary>A sound that plays. The device reads it, and marks it as over when it has sounded to its end.</summary>
public sealed class Voice
{
    /// <summary>The playing id of the event that started it.</summary>
    public uint Id { get; internal set; }

    public uint Event { get; internal set; }
    public Node? At { get; internal set; }
    public SoundClip? Clip { get; internal set; }
    public Sound? Sound { get; internal set; }
    public bool Loop { get; internal set; }
    public float Volume { get; set; } = 1;

    /// <summary>How many shots of a gun's loop were fired; no others are heard.</summary>
    public int Shots { get; internal set; }

    public bool Over { get; set; } = true;
}
