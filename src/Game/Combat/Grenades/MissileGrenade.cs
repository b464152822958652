namespace LastCamp.Game.Combat;

/// <summary>A frag grenade. Its fuse burns from the first touch.</summary>
public sealed class MissileGrenade : Missile
{
    readonly Action touches;
    bool startTiming;

    public MissileGrenade()
    {
        charType = GameEnum.ObjType.MissileGrenade;
        touches = OnMissileGrounded;
    }

    public override void Fire(V3 origin, V3 vec, float radius)
    {
        startTiming = false;
        MotionPart motion = GetMotionPart();
        motion.onGrounded = touches;
        // Thrown against a wall close by it never bounces; without this it would lie there for ever.
        motion.onComplete = touches;
        base.Fire(origin, vec, radius);
        ShowTrail();
    }

    void OnMissileGrounded() => startTiming = true;

    public override void Update(bool isSyn)
    {
        base.Update(isSyn);
        if (!isSyn || !startTiming)
            return;
        bombTime -= GameSettings.Instance.fixDeltaTime;
        if (bombTime >= 0)
            return;
        startTiming = false;
        Bomb();
    }

    public override void Bomb()
    {
        ShowBlast();
        DamageDeadSend();
    }

    public override void onRecycle()
    {
        startTiming = false;
        base.onRecycle();
    }
}
