namespace LastCamp.Engine;

/// <summary>How far a path leads.</summary>
public enum PathState
{
    /// <summary>One end lies off the mesh: there are no corners.</summary>
    Failed,

    /// <summary>It reaches the goal.</summary>
    Complete,

    /// <summary>It leads to the reachable point nearest to the goal.</summary>
    Partial,
}
