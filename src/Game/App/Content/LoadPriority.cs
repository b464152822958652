namespace LastCamp.Game.App;

/// <summary>Who is served first; equal ones in the order they came.</summary>
[AutoRegistLua]
public enum LoadPriority
{
    Low,
    Normal,
    High,
}
