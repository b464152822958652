namespace LastCamp.Game.Animation;

/// <summary>How a chain of bones swings. Curves scale their value from the root of the chain (0) to its far end (1).</summary>
public sealed class SpringBoneData
{
    public Node? m_Root;

    /// <summary>The share of its speed that a bone loses in a step.</summary>
    public float m_Damping;
    public Curve? m_DampingDistrib;

    /// <summary>The share of the way back to its resting place that it goes in a step.</summary>
    public float m_Elasticity;
    public Curve? m_ElasticityDistrib;

    /// <summary>How near to that place it stays: at 0 it strays by twice its length, at 1 not at all.</summary>
    public float m_Stiffness;
    public Curve? m_StiffnessDistrib;

    /// <summary>Damping on top while it touches something.</summary>
    public float m_Friction;
    public Curve? m_FrictionDistrib;

    public float m_Radius;
    public Curve? m_RadiusDistrib;

    /// <summary>The last bone turns towards a point beyond it, at this share of the distance from the bone before it.</summary>
    public float m_EndLength;

    /// <summary>Where that point lies in the space of the owner, when there is no length.</summary>
    public V3 m_EndOffset;

    /// <summary>Metres a step.</summary>
    public V3 m_Gravity;
    public V3 m_Force;

    public List<SpringBoneColliderEntity> m_Colliders = [];

    /// <summary>Bones that stay out, with all below them.</summary>
    public List<Node> m_Exclusions = [];
}
