namespace LastCamp.Game.Core;

/// <summary>Curves that a designer draws and scripts read.</summary>
[AutoRegistLua]
public sealed class CurveHelper : Component
{
    public Curve?[]? curveList;

    /// <summary>The value of a curve at a time, or 1 without that curve.</summary>
    public float Evaluate(float v, int idx)
    {
        if (curveList is not null && (uint)idx < (uint)curveList.Length && curveList[idx] is { } curve)
            return curve.At(v);
        DebugLog.LogError("[CurveHelper.Evaluate],idx=", idx);
        return 1;
    }
}
