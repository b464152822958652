namespace LastCamp.Game.DevTools;

/// <summary>A practice target of the shooting range: it slides to and fro, falls when it is shot down, and stands up again.</summary>
public sealed class Target : Component, IProjectileDamageable, IDamageable, IExplosionDamageable
{
    const float ReviveSeconds = 5, TurnRate = 10;

    public int MaxHp = 200;

    /// <summary>Slides sideways.</summary>
    public bool Moving = true;

    /// <summary>The two places between which it slides, sideways from its parent.</summary>
    public V2 LocalMoveRange = new(-1.42f, 1.46f);

    public EaseHelper.Function Function;

    /// <summary>Seconds for one way.</summary>
    public float Duration = 2;

    int curHp;
    float curTime;
    bool reverse;
    V3 originPos;

    public bool IsDead => curHp < 1;

    protected override void OnCreate()
    {
        curHp = MaxHp;
        originPos = Node.LocalPosition;
    }

    protected override void Tick()
    {
        if (Moving && !IsDead && Duration > 0)
            Slide();
        Q pose = !IsDead ? Q.Identity : SimMath.Euler(Moving ? -90 : 90, 0, 0);
        Node.LocalRotation = SimMath.Slerp(Node.LocalRotation, pose, SimMath.Clamp01(Time.Delta * TurnRate));
    }

    void Slide()
    {
        curTime += Time.Delta;
        if (curTime > Duration)
        {
            reverse = !reverse;
            curTime -= Duration;
        }
        float way = EaseHelper.Interpolate(curTime / Duration, Function);
        originPos.X = reverse ? SimMath.Lerp(LocalMoveRange.Y, LocalMoveRange.X, way) : SimMath.Lerp(LocalMoveRange.X, LocalMoveRange.Y, way);
        Node.LocalPosition = originPos;
    }

    public void ProjectileDamage(int damage, V3 hitPosition)
    {
        Damage(damage);
        if (IsDead)
            Die();
        if (damage > 0 && InputSetting.Instance.NeedShowDamgeText)
            DamageTextManager.Instance.ShowTargetDamageInfo(Node, hitPosition, damage, IsDead);
    }

    public void ExplosionDamage(int damage, V3 hitPosition)
    {
        Damage(damage);
        if (IsDead)
            Die();
    }

    public void Damage(int damage) => curHp -= damage;
    public Node? GetTransform() => Node;
    public void SetHp(int hp) => curHp = hp;
    public void Revive() => curHp = MaxHp;

    public void Die()
    {
        if (Moving)
            curTime = 0;
        StartRoutine(StandUpLater());
    }

    System.Collections.IEnumerator StandUpLater()
    {
        yield return new Wait(ReviveSeconds);
        Revive();
    }
}
