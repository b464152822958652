namespace LastCamp.Game.Combat;

/// <summary>A smoke grenade: it bursts where its flight ends, at once or when its fuse is through.</summary>
public class MissileSmoke : Missile
{
    readonly Action lands;
    bool startTiming;

    public MissileSmoke()
    {
        charType = GameEnum.ObjType.MissileSmoke;
        lands = OnMissileGrounded;
    }

    public override void Fire(V3 origin, V3 vec, float radius)
    {
        startTiming = false;
        GetMotionPart().onComplete = lands;
        base.Fire(origin, vec, radius);
        ShowTrail();
    }

    public virtual void OnMissileGrounded()
    {
        if (row is { GrenadeTiming: 0 })
            Bomb();
        else
            startTiming = true;
    }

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
