namespace LastCamp.Engine;

/// <summary>A shape that queries can meet. It follows its node; on inactive nodes it does not exist.</summary>
public abstract class Collider : Component
{
    public bool IsTrigger;

    /// <summary>Name of the physics material, such as "Wood"; decides hit effects and steps.</summary>
    public string Surface = "";
}
