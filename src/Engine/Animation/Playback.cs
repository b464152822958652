namespace LastCamp.Engine;

/// <summary>A state that a layer shows, or still lets fade away.</summary>
sealed class Playback
{
    float sinceEnd;

    internal AnimatorState State { get; private set; } = null!;

    /// <summary>The present place in the state, 0 to 1.</summary>
    internal float Time { get; private set; }

    /// <summary>Its part in the layer's pose.</summary>
    internal float Share { get; set; }

    internal BlendWeights Weights { get; } = new();

    /// <summary>What has not let go since the end.</summary>
    internal float Presence => State.Release > 0 ? SimMath.Clamp01(1 - sinceEnd / State.Release) : 1;

    internal void Begin(AnimatorState state, float start, float share)
    {
        (State, Time, Share, sinceEnd) = (state, start, share, 0);
        Weights.Clear();
    }

    /// <param name="hears">Who is told the events of the clip, if anybody.</param>
    internal void Advance(Clip? clip, float dt, Node? hears)
    {
        if (!clip || clip.Length <= 0)
            return;
        float before = Time * clip.Length, after = before + dt;
        // At its end a clip stays, and tells nothing again.
        if (!clip.Loop && Time >= 1)
            sinceEnd += dt;
        else if (hears is not null)
            ClipClock.Tell(clip, before, after, clip.Loop, hears);
        Time = clip.Loop ? ClipClock.Wrap(after, clip.Length) / clip.Length : MathF.Min(1, after / clip.Length);
    }
}
