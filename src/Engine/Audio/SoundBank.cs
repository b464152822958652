namespace LastCamp.Engine;

/// <summary>Events that are loaded together, such as those of one gun.</summary>
public sealed class SoundBank : Record
{
    public SoundEvent[] Events = [];
}
