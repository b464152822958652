namespace LastCamp.Game.Combat;

/// <summary>A smoke grenade: it bursts where its flight ends, at once or when its fuse is through.</summary>
public class MissileSmoke : Missile
{
    readonly Action lands;

    public MissileSmoke()
    {
        charType = GameEnum.ObjType.MissileSmoke;
        lands = OnMissileGrounded;
    }

    public override void Fire(V3 origin, V3 vec, float radius)
    {
        base.Fire(origin, vec, radius);
        ShowTrail();
    }

    protected override void Listen(MotionPart flight) => flight.onComplete = lands;

    public virtual void OnMissileGrounded()
    {
        if (row is { GrenadeTiming: 0 })
            Bomb();
        else
            startTiming = true;
    }

    public override void Bomb()
    {
        ShowBlast();
        DamageDeadSend();
    }
}
