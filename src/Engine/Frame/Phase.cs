namespace LastCamp.Engine;

/// <summary>The parts of one engine frame, in their order.</summary>
public enum Phase
{
    TimeUpdate,
    Initialization,
    EarlyUpdate,
    FixedUpdate,
    PreUpdate,
    Update,
    PreLateUpdate,
    PostLateUpdate,
    Rendering,
    End,
}

/// <summary>Lets the game hook into the phases of every frame.</summary>
public static class Frame
{
    /// <summary>Runs an action at the end of a phase, in every frame from the next on, after those appended before it.</summary>
    public static void Append(Phase phase, Action action) => Peer.Current.Frame.Append(phase, action);
}
