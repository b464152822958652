namespace LastCamp.Engine;

/// <summary>Cloth that hangs on bones. It does not swing by itself: it holds the pose that the clips give its bones.</summary>
public sealed class Cloth : Component
{
    public Node?[] Bones = [];

    /// <summary>What the cloth must not go through.</summary>
    public Node?[] Bodies = [];
}
