namespace LastCamp.Engine;

/// <summary>What one layer of an animator is doing, for whoever poses the bones.</summary>
public sealed class LayerState
{
    /// <summary>A fade may begin before those before it are over.</summary>
    const int MostAtOnce = 4;

    readonly Dictionary<int, AnimatorState> states = [];

    /// <summary>The present state first, then those it fades from.</summary>
    readonly Playback[] all = [.. Enumerable.Range(0, MostAtOnce).Select(static _ => new Playback())];

    int count;
    float fadeSeconds;

    /// <summary>Some picture has shown the layer. Before that there is nothing to fade from.</summary>
    bool wasShown;

    internal LayerState(AnimatorLayer layer)
    {
        Layer = layer;
        SpeedId = layer.Speed == "" ? 0 : Animator.Id(layer.Speed);
        foreach (AnimatorState s in layer.States)
        {
            if (!states.TryAdd(Animator.Id(s.Name), s))
                Log.Write(Level.Error, $"The animator layer '{layer.Name}' has two states '{s.Name}'");
        }
        Forget();
    }

    public AnimatorLayer Layer { get; }

    /// <summary>The state it is in, or fading to.</summary>
    public AnimatorState? Current => count > 0 ? all[0].State : null;

    /// <summary>The present place in the state, 0 to 1.</summary>
    public float Time => all[0].Time;

    /// <summary>How far the fade has come, 0 to 1.</summary>
    public float Fade => all[0].Share;

    internal int SpeedId { get; }

    internal ReadOnlySpan<Playback> Playing => all.AsSpan(0, count);

    internal bool Has(int state) => states.ContainsKey(state);

    internal bool IsIn(int state) => states.TryGetValue(state, out AnimatorState? s) && ReferenceEquals(s, Current);

    /// <summary>Goes back to the first state.</summary>
    internal void Forget()
    {
        (count, wasShown) = (0, false);
        if (Layer.States.Length > 0)
            all[count++].Begin(Layer.States[0], 0, 1);
    }

    internal void Enter(int state, float part, float start, Animator animator)
    {
        if (!states.TryGetValue(state, out AnimatorState? next))
            return;
        // From one gait to the next the feet keep step.
        if (start == 0 && part > 0 && IsGait(animator, Current) && IsGait(animator, next))
            start = Time;
        fadeSeconds = wasShown ? MathF.Max(Layer.ShortestFade, part * (animator.ClipOf(next)?.Length ?? 1)) : 0;
        // Shocks add up: one goes on beside the next.
        if (fadeSeconds == 0 && !Layer.Additive)
            count = 0;
        if (count == MostAtOnce)
            Remove(Weakest());
        Playback entered = all[count];
        Array.Copy(all, 0, all, 1, count++);
        all[0] = entered;
        entered.Begin(next, start, fadeSeconds > 0 ? 0 : 1);
        ShareOutTheRest();
    }

    static bool IsGait(Animator animator, AnimatorState? state) => state is not null && animator.ClipOf(state) is { Loop: true } clip && clip.Pace != default;

    internal void Advance(float dt, Animator animator)
    {
        wasShown = true;
        if (count == 0)
            return;
        all[0].Share = fadeSeconds > 0 ? MathF.Min(1, Fade + dt / fadeSeconds) : 1;
        for (int i = count - 1; i >= 0; i--)
        {
            Clip? clip = animator.ClipOf(all[i].State);
            if (i > 0 && (Layer.Additive ? !clip || clip.Loop || all[i].Time >= 1 : Fade >= 1))
                Remove(i);
            else
                all[i].Advance(clip, dt, i == 0 ? animator.Node : null);
        }
        ShareOutTheRest();
    }

    /// <summary>The states that fade away keep their proportions.</summary>
    void ShareOutTheRest()
    {
        float sum = 0;
        for (int i = 1; i < count; i++)
            sum += all[i].Share;
        for (int i = 1; i < count && sum > 0 && !Layer.Additive; i++)
            all[i].Share *= (1 - Fade) / sum;
    }

    int Weakest()
    {
        int weakest = count - 1;
        for (int i = count - 2; i >= 0; i--)
        {
            if (all[i].Share < all[weakest].Share)
                weakest = i;
        }
        return weakest;
    }

    void Remove(int i)
    {
        Playback removed = all[i];
        Array.Copy(all, i + 1, all, i, --count - i);
        all[count] = removed;
    }
}
