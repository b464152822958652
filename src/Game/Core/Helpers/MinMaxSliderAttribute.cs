namespace LastCamp.Game.Core;

/// <summary>Between which ends an editor lets a range be set.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MinMaxSliderAttribute(float minLimit, float maxLimit, string tooltip, string format) : Attribute
{
    public float MinLimit { get; } = minLimit;
    public float MaxLimit { get; } = maxLimit;
    public string Tooltip { get; } = tooltip;
    public string Format { get; } = format;
}
