namespace LastCamp.Engine;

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
