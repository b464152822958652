namespace LastCamp.Game.Objects;

/// <summary>What a change of state can hand over.</summary>
public static class StateParam
{
    /// <summary>The caller starts an action itself, so the idle state starts none.</summary>
    public static readonly object OwnAction = true;
}
