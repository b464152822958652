namespace LastCamp.Engine;

/// <summary>
/// How much each clip of a state counts. What hangs on parameters changes softly, so that a stick that jumps from one side to the other
/// does not tear the legs along.
/// </summary>
sealed class BlendWeights
{
    /// <summary>The share of the way to the wanted weights in a second.</summary>
    const float Rate = 13;

    /// <summary>Towards this direction the hips turn over to walk backwards; both ways are never mixed.</summary>
    const float TurnsOver = 112.5f, Hysteresis = 5;

    float[] weights = [], wanted = [];
    bool fresh = true, backwards;

    internal ReadOnlySpan<float> All => weights;

    internal void Clear() => fresh = true;

    internal void Follow(AnimatorState state, Animator animator, float dt)
    {
        int count = state.Blend.Length;
        if (weights.Length < count)
        {
            weights = new float[count];
            wanted = new float[count];
        }
        Aim(state, animator);
        float share = fresh ? 1 : MathF.Min(1, dt * Rate);
        for (int i = 0; i < count; i++)
            weights[i] += (wanted[i] - weights[i]) * share;
        weights.AsSpan(count).Clear();
        fresh = false;
    }

    void Aim(AnimatorState state, Animator animator)
    {
        int kind = (int)MathF.Round(animator.Get(animator.KindId));
        // What nothing was made for looks like the first kind.
        if (!Any(state.Blend, kind))
            kind = state.Blend[0].For is [int first, ..] ? first : 0;

        float right = state.By.Length > 1 ? animator.Get(Animator.Id(state.By[0])) : 0, ahead = state.By.Length > 1 ? animator.Get(Animator.Id(state.By[1])) : 1;
        float angle = right == 0 && ahead == 0 ? 0 : SimMath.Atan2(right, ahead) * SimMath.Degrees;
        backwards = MathF.Abs(angle) > TurnsOver + (backwards ? -Hysteresis : Hysteresis);
        angle = MathF.Sign(angle) * (backwards ? MathF.Max(MathF.Abs(angle), 135) : MathF.Min(MathF.Abs(angle), 90));

        int directions = 0;
        foreach (AnimatorBlend b in state.Blend)
            directions += Counts(b, kind) ? 1 : 0;
        float gap = 360f / Math.Max(1, directions), sum = 0;
        for (int i = 0; i < state.Blend.Length; i++)
        {
            AnimatorBlend b = state.Blend[i];
            float off = b.At.Length > 1 ? MathF.Abs(SimMath.DeltaAngle(angle, SimMath.Atan2(b.At[0], b.At[1]) * SimMath.Degrees)) : 0;
            wanted[i] = Counts(b, kind) ? MathF.Max(0, 1 - off / gap) : 0;
            sum += wanted[i];
        }
        for (int i = 0; i < state.Blend.Length && sum > 0; i++)
            wanted[i] /= sum;
    }

    static bool Any(AnimatorBlend[] all, int kind)
    {
        foreach (AnimatorBlend b in all)
        {
            if (Counts(b, kind))
                return true;
        }
        return false;
    }

    static bool Counts(AnimatorBlend b, int kind) => b.For.Length == 0 || Array.IndexOf(b.For, kind) >= 0;
}
