namespace LastCamp.Engine;

/// <summary>What one layer of an animator is doing, for whoever poses the bones.</summary>
public sealed class LayerState
{
    readonly Dictionary<int, AnimatorState> states = [];

    internal LayerState(AnimatorLayer layer)
    {
        Layer = layer;
        SpeedId = layer.Speed == "" ? 0 : Animator.Id(layer.Speed);
        foreach (AnimatorState s in layer.States)
        {
            if (!states.TryAdd(Animator.Id(s.Name), s))
                Log.Write(Level.Error, $"The animator layer '{layer.Name}' has two states '{s.Name}'");
        }
        Current = layer.States.Length > 0 ? layer.States[0] : null;
    }

    public AnimatorLayer Layer { get; }

    /// <summary>The state it is in, or fading to.</summary>
    public AnimatorState? Current { get; private set; }

    /// <summary>The present place in the state, 0 to 1.</summary>
    public float Time { get; private set; }

    /// <summary>The state it is fading from, or null.</summary>
    public AnimatorState? Last { get; private set; }

    public float LastTime { get; private set; }

    /// <summary>How far the fade has come, 0 to 1.</summary>
    public float Fade { get; private set; } = 1;

    internal int SpeedId { get; }

    /// <summary>How much the clips of the two states count.</summary>
    internal BlendWeights Weights { get; private set; } = new();
    internal BlendWeights LastWeights { get; private set; } = new();

    /// <summary>The share of the present state that has not let go since its end.</summary>
    internal float Presence => Current is { Release: > 0 } s ? SimMath.Clamp01(1 - ended / s.Release) : 1;

    float fadePart, ended;

    /// <summary>Where the fade was when it was broken off by another.</summary>
    float lastPresence = 1;

    /// <summary>What the state before still counts: a fade may begin before the one before it is over.</summary>
    internal float LastPresence => lastPresence;

    internal bool Has(int state) => states.ContainsKey(state);

    internal bool IsIn(int state) => Current is not null && states.TryGetValue(state, out AnimatorState? s) && ReferenceEquals(s, Current);

    internal void Enter(int state, float part, float start, Animator animator)
    {
        if (!states.TryGetValue(state, out AnimatorState? next))
            return;
        // Shots add up: one shock goes on beside the next.
        bool keeps = part > 0 || (Layer.Additive && Time < 1);
        // From one gait to the next the feet keep step.
        bool keepsStep = start == 0 && part > 0 && IsGait(animator, Current) && IsGait(animator, next);
        lastPresence = Presence;
        Last = keeps ? Current : null;
        LastTime = Time;
        (Weights, LastWeights) = (LastWeights, Weights);
        Weights.Clear();
        Fade = part > 0 ? 0 : 1;
        fadePart = part;
        Current = next;
        ended = 0;
        if (!keepsStep)
            Time = start;
    }

    static bool IsGait(Animator animator, AnimatorState? state) => state is not null && animator.ClipOf(state) is { Loop: true } clip && clip.Pace != default;

    internal void Advance(float dt, Animator animator)
    {
        if (Current is null)
            return;
        Clip? clip = animator.ClipOf(Current);
        if (clip && clip.Length > 0)
        {
            float before = Time * clip.Length, after = before + dt;
            // At its end a clip stays, and tells nothing again.
            if (clip.Loop || Time < 1)
                ClipClock.Tell(clip, before, after, clip.Loop, animator.Node);
            else
                ended += dt;
            Time = clip.Loop ? ClipClock.Wrap(after, clip.Length) / clip.Length : MathF.Min(1, after / clip.Length);
        }
        if (Last is null)
            return;
        float length = clip ? clip.Length : 0;
        Fade = fadePart * length > 0 ? MathF.Min(1, Fade + dt / (fadePart * length)) : 1;
        if (animator.ClipOf(Last) is { Length: > 0 } old)
            LastTime = old.Loop ? ClipClock.Wrap(LastTime * old.Length + dt, old.Length) / old.Length : MathF.Min(1, LastTime + dt / old.Length);
        else
            LastTime = 1;
        if (Layer.Additive ? LastTime >= 1 : Fade >= 1)
            Last = null;
    }
}
