namespace LastCamp.Game.Combat;

/// <summary>A shot with a body: it also hits characters that it passes closely.</summary>
[AutoRegistLua]
public sealed class BulletBall : Bullet
{
    public float hitRadius = 0.1f;

    public BulletBall() => charType = GameEnum.ObjType.BulletBall;

    public override void hitTest()
    {
        if (!isRecycleState && !rayHittest())
            sphereCast();
    }

    bool rayHittest() => StopsOnRay(LayerHelper.GetHitLayerMask(), passesOne: false);

    void sphereCast()
    {
        if (_syncDic <= 0)
            return;
        V3 end = nodeTrans.Position;
        int count = PhysicsHelper.SphereCastInto(fireRay, hitRadius, fireRayHits, _syncDic, Seen(LayerHelper.GetHitDamageableLayerMask()));
        for (int i = 0; i < count; i++)
        {
            if (Touches(fireRayHits[i]))
                return;
        }
        nodeTrans.Position = end;
    }

    bool Touches(in Hit hit)
    {
        Node body = hit.Collider.Node;
        if (body.Tag == TagHelper.Shield)
        {
            onHitDecalEffect(hit, null, "");
            onHitBoomCheck();
        }
        else if (body.Tag == TagHelper.DamageTarget)
        {
            onHitOtherDamageable(hit);
        }
        else
        {
            return VictimOf(body) is { } victim && HitCharacter(hit, victim, "");
        }
        recycleSelf();
        return true;
    }
}
