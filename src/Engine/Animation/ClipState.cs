/*
 * Keeps time and weight of one clip and poses nodes from them. FadeTo sets the goal, Advance moves
 * weight and time towards it and calls events, and Pose applies the result with the share its
 * caller gives. Advance comes before Pose, or the pose lags a step behind.
 */
namespace LastCamp.Engine;

/// <summary>One clip of a player and where it stands.</summary>
public sealed class ClipState
{
    readonly Node?[] nodes;
    float goal, fadeSpeed;

    internal ClipState(string name, Clip clip)
    {
        Name = name;
        Clip = clip;
        Loop = clip.Loop;
        nodes = new Node?[clip.Tracks.Length];
    }

    public string Name { get; }
    public Clip Clip { get; }
    public float Speed { get; set; } = 1;
    public float Time { get; set; }
    public float Length => Clip.Length;
    public bool Loop { get; set; }

    /// <summary>Its share of the pose.</summary>
    public float Weight { get; private set; }

    /// <summary>It has come to its end and stays there.</summary>
    internal bool Ended { get; set; }

    internal void FadeTo(float weight, float seconds)
    {
        goal = weight;
        // Weight a second for a whole fade: 0.25 seconds give 4, so going from 0.5 to 1 takes
        // 0.125 seconds.
        fadeSpeed = seconds > 0 ? 1 / seconds : 0;
        if (fadeSpeed == 0)
            Weight = weight;
    }

    internal void Advance(float dt, Node at)
    {
        Weight = fadeSpeed == 0 ? goal : SimMath.MoveTowards(Weight, goal, fadeSpeed * dt);
        if (Weight <= 0 || Ended || Length <= 0)
            return;
        float before = Time;
        Time += dt * Speed;
        // Tell needs the time before it is wrapped: in a clip of 2 seconds, 1.9 to 2.1 passes the
        // end, 1.9 to 0.1 would tell nothing.
        ClipClock.Tell(Clip, before, Time, Loop, at);
        if (Loop)
            Time = ClipClock.Wrap(Time, Length);
        else
            Ended = Speed >= 0 ? Time >= Length : Time <= 0;
        if (Ended)
            Time = Math.Clamp(Time, 0, Length);
    }

    internal void Pose(Node root, float share)
    {
        for (int i = 0; i < nodes.Length; i++)
        {
            ClipTrack track = Clip.Tracks[i];
            // Found nodes are kept; missing ones are sought again at each pose.
            if (!nodes[i])
                nodes[i] = track.Node == "" ? root : root.Child(track.Node) ?? root.Descendant(track.Node);
            if (nodes[i] is { } node)
                track.Pose(node, Time, share);
        }
    }
}
