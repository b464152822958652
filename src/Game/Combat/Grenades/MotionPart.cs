namespace LastCamp.Game.Combat;

/// <summary>
/// Flies an object along a parabola and lets it bounce. In each logic frame the way since the last one is swept for obstacles.
/// </summary>
public sealed class MotionPart(ObjBase obj)
{
    internal const float gravity = 9.8f;

    /// <summary>The steepest ground that counts as ground, as the upward part of its normal: 45 degrees.</summary>
    const float FlatEnough = 0.70710677f;

    public V3 velocity; // at the start of the present arc, metres a second
    public Action? onComplete;
    public Action? onGrounded;

    /// <summary>The flight ends on flat ground, however many bounces are left.</summary>
    public bool needGrounded;

    readonly int layerMask = LayerHelper.GetGrenadeLayerMask();
    readonly Hit[] fireRayHits = new Hit[GameHelper.MaxGunHitCount];
    Player? ownerPlayer;
    bool begin;
    bool bounce;
    bool bounceFrame; // the last check ended in a bounce
    V3 originPos, currentPos, lastPos;
    float currentTime;
    int bounceCount;
    float bounceAtten;
    float collideRadius;
    float accelerate;

    /// <summary>Whose body the flight passes through.</summary>
    public void Init(Player? player) => ownerPlayer = player;

    public void StartMotion(V3 origin, int bounceCount, float bounceAtten, float collideRadius, float accelerate)
    {
        begin = true;
        originPos = lastPos = origin;
        currentTime = 0;
        this.bounceCount = bounceCount;
        this.bounceAtten = bounceAtten;
        this.collideRadius = collideRadius;
        this.accelerate = accelerate;
        bounce = bounceCount > 0;
    }

    public void StopMotion() => begin = false;

    public void OnRecycle()
    {
        begin = bounceFrame = false;
        onComplete = onGrounded = null;
        ownerPlayer = null;
    }

    public void OnRelease() => OnRecycle();

    /// <summary>Gravity as a bystander would measure it.</summary>
    public float GetRealGravity() => accelerate * accelerate * gravity;

    public void Update()
    {
        if (!begin)
            return;
        currentTime += ObjManager.CurrentTweenDeltaTime;
        float t = accelerate * currentTime;
        currentPos = originPos + velocity * t - new V3(0, 0.5f * gravity * t * t, 0);
        Node node = obj.nodeTrans;
        node.Position = lastPos;
        bool over = CollisionEnd(currentPos, currentPos - lastPos);
        lastPos = node.Position;
        if (over)
            onComplete?.Invoke();
    }

    /// <summary>Goes on to <paramref name="pos"/> unless something is in the way; true when the flight ends there.</summary>
    public bool CollisionEnd(V3 pos, V3 dic)
    {
        Node node = obj.nodeTrans;
        float length = SimMath.Length(dic);
        V3 way = SimMath.Normalize(dic);
        int count = PhysicsHelper.SphereCastInto(lastPos, collideRadius, way, fireRayHits, length, layerMask);
        int first = 0;
        while (first < count && fireRayHits[first].Distance == 0)
            first++;
        if (first == count && count > 0)
        {
            if (bounceFrame)
            {
                // Still in touch with what it has just bounced off.
                bounceFrame = false;
                node.Position = pos with { Y = MathF.Max(pos.Y, lastPos.Y) };
                return false;
            }
            first = 0;
        }
        while (first < count && IsOwner(fireRayHits[first]))
            first++;
        if (first == count)
        {
            bounceFrame = false;
            node.Position = pos;
            return false;
        }

        ref readonly Hit hit = ref fireRayHits[first];
        if (hit.Distance == 0)
        {
            begin = false;
            return true;
        }
        node.Position = MathHelper.GetSphereHitCenterPoint(hit, collideRadius, lastPos, way);
        if ((needGrounded && hit.Normal.Y > FlatEnough) || !(bounce || needGrounded))
        {
            begin = false;
            return true;
        }
        Bounce(way, hit.Normal);
        return false;
    }

    bool IsOwner(in Hit hit) =>
        ownerPlayer is not null && hit.Collider.Node.Layer == (int)ELayer.Damageable
        && ObjManager.Instance.GetCharacterByBody(hit.Collider.Node) == ownerPlayer;

    void Bounce(V3 way, V3 normal)
    {
        velocity.Y -= gravity * currentTime;
        velocity = SimMath.Reflect(way, normal) * SimMath.Length(velocity) * bounceAtten;
        bounceFrame = true;
        StartMotion(obj.nodeTrans.Position, bounceCount - 1, bounceAtten, collideRadius, accelerate);
        SoundManager.PlaySound(GameSoundId.GrenadeBounce, obj.nodeTrans, isMe: true);
        onGrounded?.Invoke();
    }
}
