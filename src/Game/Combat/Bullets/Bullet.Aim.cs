namespace LastCamp.Game.Combat;

public partial class Bullet
{
    const float SeenAngle = 1;

    /// <summary>Shots of a skill that may still hit.</summary>
    const int MostUnderWay = 4;

    /// <summary>Metres between a line of fire and a fighter who counts as what was shot at.</summary>
    const float Beside = 1;

    /// <summary>From the middle of a body to where it surely ends, and the distance from which on shots pass it widest.</summary>
    const float Slim = 0.45f, PassesWide = 30;

    /// <summary>Metres until something is in the way.</summary>
    float free;

    /// <summary>Aims along the shooter's eye and starts; gives the offset by which the spread turned the shot.</summary>
    public virtual V3 moveToFirePoint()
    {
        if (_owner is not { } owner)
            return default;
        CameraCtrl rig = owner.cameraCtrl;
        if (owner.charData is { isMyPlayer: true, isScopeAiming: true } && owner.weaponSystem.getActiveGun()?.getGunType() == GameEnum.Weapon_GunType.SR)
            rig.MyPlayerSR_AutoFocus();
        return moveToFirePoint(rig.Node.Position, rig.Node.Forward);
    }

    /// <summary>Aims from a point. A gun's bullet takes its direction from the shooter's eye and the gun's spread.</summary>
    public V3 moveToFirePoint(V3 firePos, V3 targetDir)
    {
        if (_owner is not { } owner)
            return default;
        if (_gun is null && SyncServerGameFrame.Instance is { } server)
        {
            server.Claims.Add(owner, SynCmdType.SkillHit, skillActionId, 1, MostUnderWay, maxDic);
            server.Claims.Add(owner, SynCmdType.BulletBoomHit, skillActionId, 1, MostUnderWay, maxDic);
        }
        // Drawn for every bullet, so that the stream runs alike whatever was fired.
        V2 point = RandomSeed.inst.RandomCircle(owner.charData.PvpId);
        V3 spread = default;
        if (_gun is not null)
        {
            float wide = SimMath.Tan(_gun.GetCurrentSpread());
            spread = new V3(wide * point.X, wide * point.Y, 1);
            targetDir = owner.cameraCtrl.Node.DirToWorld(spread);
        }
        targetDir = SimMath.Normalize(targetDir);
        fireRay = new Ray { Origin = firePos, Direction = targetDir };
        TargetPoint = AimPoint(owner, out Player? victim);
        // Drawn for whatever a bot's gun fires, as on other peers the shot may meet nobody.
        float luck = owner.charData.Is_AI && _gun is not null ? RandomSeed.inst.GetRandom(owner.charData.PvpId) : 0;
        if (victim is not null && Restraint.ShotRate(owner, victim) is < 1 and var rate && luck > rate)
        {
            fireRay = fireRay with { Direction = Past(victim, (luck - rate) / (1 - rate)) };
            TargetPoint = AimPoint(owner, out _);
        }

        MovePart move = GetMovePart();
        V3 way = SimMath.Normalize(TargetPoint - nodeTrans.Position);
        EndPoint = nodeTrans.Position + way * SimMath.Distance(nodeTrans.Position, fireRay.Origin + fireRay.Direction * free);
        move.SetForward(way);
        move.StartMove();
        return spread;
    }

    /// <summary>
    /// The way close by a body: to its left or right, by luck, and a little farther off the farther away it is. It comes anywhere between
    /// shoulders and feet, so that dust flies up behind.
    /// </summary>
    V3 Past(Player victim, float luck)
    {
        const float Height = 1.3f;
        const int Heights = 7;
        V3 way = victim.RuleBone(HumanBone.UpperChest) - fireRay.Origin;
        float far = SimMath.Clamp01(SimMath.Length(way) / PassesWide), side = luck * 2 - 1, low = luck * Heights % 1 * Height;
        float beside = Slim + (0.2f + 0.5f * far) * MathF.Abs(side);
        return SimMath.Normalize(way - V3.UnitY * low + SimMath.Normalize(SimMath.Cross(V3.UnitY, way)) * (side < 0 ? -beside : beside));
    }

    /// <summary>Where the shot goes, and the fighter whom it meets there.</summary>
    V3 AimPoint(Player owner, out Player? victim)
    {
        victim = null;
        free = maxDic;
        bool passes = owner.charData.CanPenetrate;
        int count = PhysicsHelper.RaycastInto(fireRay, fireRayHits, maxDic, Seen(HitLayerMask));
        for (int i = 0; i < count; i++)
        {
            ref readonly Hit hit = ref fireRayHits[i];
            Node body = hit.Collider.Node;
            ELayer layer = LayerOf(body);
            Player? met = layer is ELayer.Damageable ? VictimOf(body) : null;
            bool stops = layer switch
            {
                ELayer.Damageable => body.Tag == TagHelper.DamageTarget || met is { charData.beGod: false },
                ELayer.Shield => body.Tag == TagHelper.Shield,
                _ => !passes,
            };
            if (stops)
                free = hit.Distance;
            if (stops && layer is ELayer.Damageable)
            {
                victim = met;
                return hit.Point;
            }
            if (stops)
                break;
            if (layer is not (ELayer.Damageable or ELayer.Shield))
                passes = false;
        }
        return fireRay.Origin + fireRay.Direction * MissedAt(owner, free);
    }

    /// <summary>
    /// How far away the shot passes the first enemy whom it nearly hits; without one, the reach. A gun hangs lower than the eye and beside it,
    /// so a shot aimed at what lies behind an enemy would come to him elsewhere than his shooter sees.
    /// </summary>
    float MissedAt(Player owner, float reach)
    {
        List<Player> players = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            if (!IsFoe(players[i], owner))
                continue;
            V3 way = players[i].charData.getCharBodyPos(0) - fireRay.Origin;
            float along = SimMath.Dot(way, fireRay.Direction);
            if (along > 0 && along < reach && SimMath.Distance(way, fireRay.Direction * along) < Beside)
                reach = along;
        }
        return reach;
    }

    bool AimedByEye => _owner is { charData: { isMyPlayer: true, Is_AI: false } } && !Peer.Current.Headless;

    /// <summary>Whoever sits before this screen hits bodies as it shows them; everybody else as the rules pose them.</summary>
    protected int Seen(int mask) => AimedByEye ? LayerHelper.WithShownBodies(mask) : mask;

    protected static ELayer LayerOf(Node body) => (ELayer)body.Layer is ELayer.ShownDamageable ? ELayer.Damageable : (ELayer)body.Layer;

    /// <summary>Whom a hit body belongs to; null for the shooter, its camp and the dead, whom shots pass.</summary>
    protected Player? VictimOf(Node body)
    {
        if (_owner is not { } owner || ObjManager.Instance.GetCharacterByBody(body) is not { } found || !IsFoe(found, owner)
            || (found.HasShownHurtBoxes && AimedByEye && body.Layer == (int)ELayer.Damageable))
            return null;
        return found;
    }

    static bool IsFoe(Player found, Player owner) =>
        found != owner && found.GetCurStateID() != GameEnum.CharState.Char_Dead && (found.charData.camp == 0 || found.charData.camp != owner.charData.camp);

    /// <summary>The first enemy right before the shooter's eye.</summary>
    public Player? canSeeTarget()
    {
        if (_owner is not { } owner)
            return null;
        Node eye = owner.cameraCtrl.Node;
        List<Player> players = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            CharData data = players[i].charData;
            if (data.PvpId != owner.charData.PvpId && data.camp != owner.charData.camp
                && MyMath.withinSight(players[i].nodeTrans.Position, eye.Position, eye.Forward, maxDic, SeenAngle) >= 0)
                return players[i];
        }
        return null;
    }
}
