namespace LastCamp.Game.Animation;

/// <summary>A bone with all below it, which swings after the body that carries it and springs back.</summary>
public sealed class SpringBoneEntity
{
    /// <summary>A body that moves further between two pictures was put elsewhere, and nothing flies after it.</summary>
    const float Leap = 3;

    /// <summary>Every parent comes before its children.</summary>
    readonly List<SpringBoneParticle> m_Particles = [];

    SpringBoneData? data;
    Node? transform;
    V3 m_LocalGravity;
    float m_ObjectScale = 1, m_BoneTotalLength;
    bool swings;

    /// <summary>Takes the bones as they are now for their resting pose, and lets them swing.</summary>
    /// <param name="owner">The model that shows them; while it is hidden, they rest.</param>
    public void SetData(SpringBoneData values, Node owner)
    {
        DoDisable();
        (data, transform) = (values, owner);
        DoEnable();
    }

    public void DoEnable()
    {
        if (data is null)
            return;
        DoDisable();
        SetupParticles(data);
        SpringBoneManager.Instance.OnSpringBoneEnter(this);
    }

    /// <summary>Puts the bones back into their resting pose, and leaves them there.</summary>
    public void DoDisable()
    {
        SpringBoneManager.Instance.OnSpringBoneExit(this);
        Rest();
        m_Particles.Clear();
    }

    public void DoDestroy()
    {
        DoDisable();
        (data, transform) = (null, null);
    }

    internal bool IsSeen(V3 eye, float within) =>
        transform && transform!.ActiveInTree && SimMath.DistanceSquared(transform.Position, eye) < within * within;

    internal void Rest()
    {
        if (swings)
            PutBack();
        swings = false;
    }

    /// <summary>Goes on by some steps and turns the bones; without a step they keep their direction while the body moves on.</summary>
    internal void Swing(int steps)
    {
        if (m_Particles.Count == 0)
            return;
        PutBack();
        foreach (SpringBoneParticle p in m_Particles)
        {
            if (p.Bone is { } bone)
                (p.RestAt, p.Turn) = (bone.Position, bone.Rotation);
            else
                p.RestAt = Held(p, p.Parent!.RestAt);
        }
        SpringBoneParticle root = m_Particles[0];
        if (!swings || SimMath.DistanceSquared(root.At, root.RestAt) > Leap * Leap)
        {
            foreach (SpringBoneParticle p in m_Particles)
                p.At = p.Before = p.RestAt;
        }
        swings = true;
        for (int i = 0; i < steps; i++)
        {
            Move();
            Hold();
        }
        TurnBones();
    }

    void PutBack()
    {
        foreach (SpringBoneParticle p in m_Particles)
            p.Bone?.SetLocal(p.Arm, p.RestTurn);
    }

    /// <summary>Where a joint rests while its parent is at this place.</summary>
    V3 Held(SpringBoneParticle p, V3 parentAt) => parentAt + p.Parent!.Turn * (p.Arm * m_ObjectScale);

    void Move()
    {
        SpringBoneParticle root = m_Particles[0];
        // As far as the resting pose already hangs down, gravity is in it.
        V3 gravity = data!.m_Gravity, down = SimMath.Normalize(gravity);
        V3 force = (gravity - down * MathF.Max(SimMath.Dot(root.Turn * m_LocalGravity, down), 0) + data.m_Force) * m_ObjectScale;
        foreach (SpringBoneParticle p in m_Particles)
        {
            V3 speed = p.At - p.Before;
            p.Before = p.At;
            if (p.Parent is null)
                p.At = p.RestAt;
            else
                p.At += speed * (1 - MathF.Min(1, p.Damping + (p.Touches ? p.Friction : 0))) + force;
        }
    }

    void Hold()
    {
        foreach (SpringBoneParticle p in m_Particles)
        {
            if (p.Parent is not { } parent)
                continue;
            float length = SimMath.Length(p.Arm) * m_ObjectScale;
            V3 held = Held(p, parent.At);
            p.At += (held - p.At) * p.Elasticity;
            V3 back = held - p.At;
            float stray = SimMath.Length(back), most = length * (1 - p.Stiffness) * 2;
            if (p.Stiffness > 0 && stray > most)
                p.At += back * ((stray - most) / stray);

            p.Touches = false;
            foreach (SpringBoneColliderEntity body in data!.m_Colliders)
                p.Touches |= body.Running && body.Collide(ref p.At, p.Radius * m_ObjectScale);

            V3 arm = p.At - parent.At;
            float now = SimMath.Length(arm);
            if (now > 0)
                p.At = parent.At + arm * (length / now);
        }
    }

    void TurnBones()
    {
        foreach (SpringBoneParticle p in m_Particles)
        {
            if (p.Parent is { Forks: false, Bone: { } bone } parent)
                bone.Rotation = SimMath.FromTo(parent.Turn * p.Arm, p.At - parent.At) * parent.Turn;
        }
    }

    void SetupParticles(SpringBoneData values)
    {
        if (values.m_Root is not { } root)
            return;
        m_LocalGravity = root.DirToLocal(values.m_Gravity);
        m_ObjectScale = MathF.Abs(transform!.WorldScale.X);
        m_BoneTotalLength = 0;
        AppendParticles(values, root, null);
        UpdateParameters(values);
    }

    void AppendParticles(SpringBoneData values, Node bone, SpringBoneParticle? parent)
    {
        SpringBoneParticle own = Append(new SpringBoneParticle(parent, bone, bone.LocalPosition));
        foreach (Node child in bone.Children)
        {
            if (values.m_Exclusions.Contains(child))
                AppendEnd(values, own);
            else
                AppendParticles(values, child, own);
        }
        if (bone.Children.Count == 0)
            AppendEnd(values, own);
    }

    void AppendEnd(SpringBoneData values, SpringBoneParticle last)
    {
        Node bone = last.Bone!;
        if (values.m_EndLength > 0)
            Append(new SpringBoneParticle(last, null, last.RestTurn.Inverse * (bone.LocalPosition * values.m_EndLength)));
        else if (values.m_EndOffset != default)
            Append(new SpringBoneParticle(last, null, bone.DirToLocal(transform!.DirToWorld(values.m_EndOffset))));
    }

    SpringBoneParticle Append(SpringBoneParticle p)
    {
        if (p.Parent is { } parent)
            p.FromRoot = parent.FromRoot + SimMath.Length(p.Arm);
        m_BoneTotalLength = MathF.Max(m_BoneTotalLength, p.FromRoot);
        m_Particles.Add(p);
        return p;
    }

    void UpdateParameters(SpringBoneData values)
    {
        foreach (SpringBoneParticle p in m_Particles)
        {
            float place = m_BoneTotalLength > 0 ? p.FromRoot / m_BoneTotalLength : 0;
            p.Damping = SimMath.Clamp01(At(values.m_Damping, values.m_DampingDistrib, place));
            p.Elasticity = SimMath.Clamp01(At(values.m_Elasticity, values.m_ElasticityDistrib, place));
            p.Stiffness = SimMath.Clamp01(At(values.m_Stiffness, values.m_StiffnessDistrib, place));
            p.Friction = SimMath.Clamp01(At(values.m_Friction, values.m_FrictionDistrib, place));
            p.Radius = MathF.Max(0, At(values.m_Radius, values.m_RadiusDistrib, place));
        }
    }

    static float At(float value, Curve? along, float place) => along is { Keys.Length: > 0 } ? value * along.At(place) : value;
}
