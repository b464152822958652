namespace LastCamp.Game.Core;

/// <summary>An editor lets several values of the enumeration be chosen.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumMaskAttribute : Attribute;
