namespace LastCamp.Game.Core;

/// <summary>How an editor calls a setting.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PrefixLabelAttribute(string displayName) : Attribute
{
    public string DisplayName { get; set; } = displayName;
}
