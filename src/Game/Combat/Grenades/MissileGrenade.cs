namespace LastCamp.Game.Combat;

/// <summary>A frag grenade. Its fuse burns from the first touch.</summary>
public sealed class MissileGrenade : Missile
{
    readonly Action touches;

    public MissileGrenade()
    {
        charType = GameEnum.ObjType.MissileGrenade;
        touches = OnMissileGrounded;
    }

    public override void Fire(V3 origin, V3 vec, float radius)
    {
        base.Fire(origin, vec, radius);
        ShowTrail();
    }

    // Thrown against a wall close by it never bounces; without the end it would lie there for ever.
    protected override void Listen(MotionPart flight) => flight.onGrounded = flight.onComplete = touches;

    void OnMissileGrounded() => startTiming = true;

    public override void Bomb()
    {
        ShowBlast();
        DamageDeadSend();
    }
}
