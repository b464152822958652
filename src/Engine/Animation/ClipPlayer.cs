namespace LastCamp.Engine;

/// <summary>Plays single clips by name, without states: weapons, doors, previews.</summary>
public sealed class ClipPlayer : Component
{
    readonly Dictionary<string, ClipState> clips = [];

    public bool Playing { get; private set; }

    public bool Has(string name) => clips.ContainsKey(name);

    public void Add(string name, Clip clip) => clips[name] = new ClipState(clip);

    /// <summary>Starts a clip and lets the present one fade out.</summary>
    public void Fade(string name, float seconds) { }

    public ClipState? Of(string name) => clips.GetValueOrDefault(name);

    /// <summary>Poses the nodes for the present times at once.</summary>
    public void Sample() { }

    public void Stop() => Playing = false;
}

/// <summary>One clip of a player and where it stands.</summary>
public sealed class ClipState(Clip clip)
{
    public Clip Clip { get; } = clip;
    public float Speed { get; set; } = 1;
    public float Time { get; set; }
    public float Length => Clip.Length;
    public bool Loop { get; set; } = clip.Loop;
}
