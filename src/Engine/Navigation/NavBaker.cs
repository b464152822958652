namespace LastCamp.Engine;

/// <summary>Finds the ground on which characters can walk between a set of colliders.</summary>
public static class NavBaker
{
    /// <summary>Bakes the running colliders of the current peer that lie on these layers. Equal colliders give equal bytes.</summary>
    public static NavData Bake(int mask, int threads = 0) => new();
}
