namespace LastCamp.Engine;

/// <summary>A place where sounds come from.</summary>
public sealed class Emitter : Component
{
    /// <summary>An event that starts with the component and stops with it.</summary>
    public string Event = "";
}
