namespace LastCamp.Game.Platform;

/// <summary>The sound of steps on what lies under them.</summary>
public class FootstepComponent : Component
{
    public void SetSurfaceType(string surface) { }
}
