namespace LastCamp.Engine;

/// <summary>
/// Cloth that hangs on bones and swings by itself. For now it keeps its settings and holds the pose that the clips give its bones.
/// </summary>
public sealed class Cloth : Component
{
    public Node?[] Bones = [];

    /// <summary>What the cloth must not go through.</summary>
    public Node?[] Bodies = [];

    /// <summary>It is worked out, frame by frame.</summary>
    public bool Simulated { get; private set; }

    public void Begin() => Simulated = true;
    public void End() => Simulated = false;
}
