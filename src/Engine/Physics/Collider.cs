namespace LastCamp.Engine;

/// <summary>A shape that queries can meet. It follows its node; on inactive nodes it does not exist.</summary>
public abstract class Collider : Component
{
    /// <summary>Passes characters through and tells its node's components who comes and goes. Queries meet it like a solid.</summary>
    public bool IsTrigger;

    /// <summary>Name of the physics material, such as "Wood"; decides hit effects and steps.</summary>
    public string Surface = "";

    /// <summary>Triggers announce this collider when it enters or leaves them.</summary>
    public bool Notifies;

    /// <summary>The upright box round the shape, in the world.</summary>
    public Box Bounds => default;

    /// <summary>The number of its node.</summary>
    public int Id => Node.Id;

    /// <summary>Sorts equal results of queries; after it count <see cref="Id"/> and the place among the node's components.</summary>
    public long Order => Node.Order;

    /// <summary>The point of the shape that is nearest to <paramref name="p"/>; that point itself when it lies inside.</summary>
    public V3 Closest(V3 p) => p;
}
