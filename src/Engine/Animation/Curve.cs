namespace LastCamp.Engine;

/// <summary>A value that changes over time, authored as keys with slopes.</summary>
public sealed class Curve(params CurveKey[] keys)
{
    /// <summary>In order of time.</summary>
    public CurveKey[] Keys = keys;

    public Curve() : this([]) { }

    /// <summary>The value at a time; before the first and after the last key it stays as there.</summary>
    public float At(float t)
    {
        CurveKey[] all = Keys;
        if (all.Length == 0)
            return 0;
        if (t <= all[0].Time)
            return all[0].Value;
        for (int i = 1; i < all.Length; i++)
        {
            if (t < all[i].Time)
                return Between(all[i - 1], all[i], t);
        }
        return all[^1].Value;
    }

    static float Between(in CurveKey a, in CurveKey b, float t)
    {
        float span = b.Time - a.Time, u = (t - a.Time) / span;
        if (float.IsInfinity(a.SlopeOut) || float.IsInfinity(b.SlopeIn))
            return a.Value;
        float u2 = u * u, u3 = u2 * u;
        return (2 * u3 - 3 * u2 + 1) * a.Value + (u3 - 2 * u2 + u) * span * a.SlopeOut
            + (3 * u2 - 2 * u3) * b.Value + (u3 - u2) * span * b.SlopeIn;
    }
}

/// <summary>A point of a curve with the slopes before and after it.</summary>
public struct CurveKey(float time, float value, float slopeIn = 0, float slopeOut = 0)
{
    public float Time = time, Value = value, SlopeIn = slopeIn, SlopeOut = slopeOut;
}
