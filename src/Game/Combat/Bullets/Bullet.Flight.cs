namespace LastCamp.Game.Combat;

public partial class Bullet
{
    public override void Update()
    {
        fireRay = new Ray { Origin = nodeTrans.Position, Direction = nodeTrans.Forward };
        _syncDic = 0;
        base.Update();
        hitTest();
    }

    public override void OnMove(V3 dic, bool justOneMove)
    {
        base.OnMove(dic, justOneMove);
        if (justOneMove)
            return;
        float length = SimMath.Length(dic);
        _moveDic += length;
        _syncDic += length;
        if (maxDic > 0 && _moveDic >= maxDic)
            recycleSelf();
    }

    /// <summary>What has the bullet met in this logic frame?</summary>
    public virtual void hitTest()
    {
        if (!isRecycleState)
            StopsOnRay(HitLayerMask, _owner is { charData.CanPenetrate: true });
    }

    /// <summary>Goes through all that lies on this frame's segment; true when something has ended the flight.</summary>
    protected bool StopsOnRay(int mask, bool passesOne)
    {
        int count = _syncDic > 0 ? PhysicsHelper.RaycastInto(fireRay, fireRayHits, _syncDic, Seen(mask)) : 0;
        V3 end = nodeTrans.Position;
        for (int i = 0; i < count; i++)
        {
            Hit hit = fireRayHits[i];
            ELayer layer = LayerOf(hit.Collider.Node);
            if (passesOne && layer is not (ELayer.Damageable or ELayer.Shield))
            {
                passesOne = false;
                onHitDecalEffect(hit, null, "");
            }
            else if (Stops(hit, layer))
            {
                return true;
            }
        }
        // Effects have put the bullet where they show; it flies on from where it was.
        if (count > 0)
            nodeTrans.Position = end;
        return false;
    }

    bool Stops(in Hit hit, ELayer layer)
    {
        Node body = hit.Collider.Node;
        switch (layer)
        {
            case ELayer.Water:
                onHitDecalEffect(hit, null, "");
                return false;
            case ELayer.Bound or ELayer.IgnorePlayCanShot or ELayer.Terrain or ELayer.FarClipCulling or ELayer.Stones or ELayer.Plants or ELayer.SmallObject:
                onHitDecalEffect(hit, null, "");
                return onHitBound(hit);
            case ELayer.Damageable when body.Tag == TagHelper.DamageTarget:
                onHitOtherDamageable(hit);
                recycleSelf();
                return true;
            case ELayer.Damageable:
                return VictimOf(body) is { } victim && HitCharacter(hit, victim, body.Tag);
            case ELayer.Shield when body.Tag != TagHelper.Shield:
                return false;
            case ELayer.Shield:
                onHitShieldDamageable(hit);
                return End();
            default:
                recycleSelf();
                return true;
        }
    }

    protected bool HitCharacter(in Hit hit, Player victim, string shownPart)
    {
        Player owner = _owner!;
        if (victim.charData.beGod)
        {
            if (owner.isCamTarget())
                EventCenter.sendForLua(SystemEvent.ON_HIT_GOD);
            return End();
        }
        string part = hit.Collider.Node.Tag;
        onHitDecalEffect(hit, victim, shownPart);
        if (_gun is { } gun)
        {
            int distance = (int)MathF.Round(owner.getDic(victim.nodeTrans.Position, owner.charData.Radius, true, true));
            DamageHelper.Battle_DefaultMode_GunDamage(gun, attackPvpID, distance, part, victim, hit.Point);
        }
        else if (ExcelData.Skill.Find(skillActionId) is { } row)
        {
            DamageHelper.Battle_DefaultMode_ActionDamage(row.ActionLabel, DamageHelper.Backwards(nodeTrans), owner, victim, skillActionId, hit.Point);
        }
        HitPlayerUIEffect(part == TagHelper.Head);
        return End();
    }

    bool End()
    {
        onHitBoomCheck();
        recycleSelf();
        return true;
    }

    /// <summary>Scenery stops the bullet; leaves do not.</summary>
    public bool onHitBound(in Hit hit) => hit.Collider.Surface != HitMatType.TreeLeaf && End();

    /// <summary>Hurts the shield that was hit; its data hangs two nodes up.</summary>
    public void onHitShieldDamageable(in Hit hit)
    {
        Node body = hit.Collider.Node;
        if ((body.Parent?.Parent ?? body).GetBelow<IProjectileDamageable>() is not { } shield)
            return;
        V3 at = body.Position;
        onHitDecalEffect(hit, null, "");
        shield.ProjectileDamage(PlainDamage(at), hit.Point);
    }

    public void onHitOtherDamageable(in Hit hit)
    {
        Node body = hit.Collider.Node;
        if (body.GetBelow<IProjectileDamageable>() is not { } target)
            return;
        HitPlayerUIEffect(body.Tag == TagHelper.Head);
        V3 at = body.Position;
        onHitDecalEffect(hit, null, "");
        target.ProjectileDamage(PlainDamage(at), hit.Point);
        onHitBoomCheck();
    }

    int PlainDamage(V3 at)
    {
        if (_gun is { } gun && _owner is { } owner)
            return DamageHelper.GetDistanceDamage(gun, SimMath.Distance(owner.nodeTrans.Position, at));
        return ExcelData.Skill.Find(skillActionId)?.Damage ?? 0;
    }

    /// <summary>Lets the skill of the bullet explode here.</summary>
    public virtual void onHitBoomCheck()
    {
        if (!isBoomBullet || _owner is not { } owner)
            return;
        DamageHelper.Battle_DefaultMode_ActionBoom(skillActionId, owner, nodeTrans);
        if (!GameSettings.IsServerPort)
            PlaySpecialHitSound();
    }

    public void HitPlayerUIEffect(bool isHead)
    {
        if (_owner is not { } owner || !owner.isCamTarget())
            return;
        EventCenter.sendForLua(SystemEvent.ON_HIT_ENEMY, isHead);
        SoundManager.Play(isHead ? GameSoundId.HeadMark : GameSoundId.HitMark);
    }
}
