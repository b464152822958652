namespace LastCamp.ContentBuilder;

/// <summary>A place for loot.</summary>
/// <param name="Yaw">Where the front of a chest looks: whoever opens it stands there.</param>
readonly record struct Find(V3 At, float Yaw, bool IsChest)
{
    /// <summary>How far ahead of a chest its opener stands.</summary>
    const float Reach = 1.2f;

    /// <summary>What the author wrote for it.</summary>
    internal SourceValue? From { get; init; }

    /// <summary>The house it lies in brought it along.</summary>
    internal bool IsIndoors { get; init; } = true;

    /// <summary>Where one must be able to stand to get at it.</summary>
    internal V3 Stand => IsChest ? At + SimMath.Euler(0, Yaw, 0) * new V3(0, 0, Reach) : At;
}
