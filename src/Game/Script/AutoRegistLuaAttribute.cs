namespace LastCamp.Game.Script;

/// <summary>Lets scripts use a class with all its public members.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Interface)]
public sealed class AutoRegistLuaAttribute : Attribute;
