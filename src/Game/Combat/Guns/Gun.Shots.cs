namespace LastCamp.Game.Combat;

public sealed partial class Gun
{
    internal const int BulletEffect = 6;

    const int UsualTracer = 5;

    /// <summary>Shooters this far from the camera are only heard.</summary>
    const float FarShooter = 350;

    const float ShortestTracer = 8, TracerAhead = 2, ScopedTracerAhead = 8;
    const float FlashSeenWithin = 30;

    // One entry for each bullet of the present shot
    readonly List<V3> endPoint = [], forward = [], cur_pos = [];

    void FireProcessing(float time)
    {
        if (ownerPlayer is not { } owner)
            return;
        bool shown = !GameSettings.IsServerPort;
        bool far = shown && CameraManager.Instance?.mainCameraTrans is { } eye && owner.getDic(eye.Position, 0, true, true) >= FarShooter;
        bool wasShown = ShownAhead;
        ShownAhead = false;
        if (!wasShown && far)
            PlayAudio();
        else if (!wasShown && shown)
            ShowShot(owner);
        if (shown && !far && (shotFire < 1 || gunD.FireType == GameEnum.FireType.SEMI))
            EventCenter.sendForLua(SystemEvent.CHARACTER_GUN_FIRE, owner.charData.PvpId, owner.charData.camp, true, gunD.ItemId);

        if (firstFireRate)
        {
            _curFireRate = _curFireInterval = 0;
            firstFireRate = false;
        }
        else if (gunD.FireType != GameEnum.FireType.BURST || shotFire != 0)
        {
            _curFireRate -= time;
            _curFireInterval -= time;
        }
        _curTweenTime = 0;
        shotFire++;
        AddRecoil();
        TakeRound(owner);
        CountRound();

        // However far away: every bullet draws from the shooter's stream, and all devices draw alike.
        float range = FireBullets(owner);
        UpdateFireAccuracy(true);
        if (shown && !(far && GameSettings.isMultiplayer))
            ShowTracers(owner, range);
    }

    void TakeRound(Player owner)
    {
        if (gunD.CurrentMagzine > 0)
        {
            gunD.CurrentMagzine--;
            if (owner.Info is { } record)
            {
                record.AddUseBulletCount(1);
                if (gunD.Gundata is { } row)
                    record.AddBullet(row.BulletID, 1);
            }
        }
        if (gunD.CurrentMagzine >= 1)
            return;
        gunD.CurrentMagzine = 0;
        fireCheck = false;
        _curFireCount = 0;
    }

    float FireBullets(Player owner)
    {
        endPoint.Clear();
        forward.Clear();
        cur_pos.Clear();
        float range = 0;
        for (int i = 0; i < gunD.BulletNum; i++)
        {
            if (ObjManager.Instance.CreatObjBaseByEffectId(BulletEffect, null, GameEnum.ObjType.Bullet, true, false) is not Bullet bullet)
                return range;
            bullet.setOwner(this);
            bullet.attackPvpID = owner.charData.PvpId;
            if (owner.charData.gunfireEf)
                bullet.setSpBullet(owner.charData.efId_Gunfire_HitOther, owner.charData.efId_Gunfire_HitBody);
            bullet.moveToFirePoint();
            forward.Add(bullet.nodeTrans.Forward);
            endPoint.Add(bullet.EndPoint);
            cur_pos.Add(bullet.nodeTrans.Position);
            if (i == 0)
                range = bullet.maxDic;
        }
        return range;
    }

    void ShowTracers(Player owner, float range)
    {
        CharData data = owner.charData;
        int effect = data.gunfireEf ? data.efId_Gunfire_BulletFly : gunD.Gundata is { EffectBulletFly: not 0 } row ? row.EffectBulletFly : UsualTracer;
        for (int i = 0; i < cur_pos.Count; i++)
        {
            if (SimMath.Distance(cur_pos[i], endPoint[i]) <= ShortestTracer)
                continue;
            if (ObjManager.Instance.CreatObjBaseByEffectId(effect, null, GameEnum.ObjType.BulletFlyEf, true, false) is not BulletFlyEf tracer)
                return;
            tracer.setMaxDic(range);
            if (TracerSpeed(gunD.Weapon_GunType) is > 0 and var speed)
                tracer.moveSpeed = speed;
            Node eye = owner.cameraCtrl.Node;
            tracer.Fly(data.isScopeAiming ? eye.Position + eye.Forward * ScopedTracerAhead : cur_pos[i] + forward[i] * TracerAhead, forward[i], endPoint[i]);
        }
    }

    static float TracerSpeed(GameEnum.Weapon_GunType type) => type switch
    {
        GameEnum.Weapon_GunType.AR or GameEnum.Weapon_GunType.LMG or GameEnum.Weapon_GunType.SMG => 240,
        GameEnum.Weapon_GunType.DMR or GameEnum.Weapon_GunType.SR => 500,
        GameEnum.Weapon_GunType.ShotGun => 110,
        GameEnum.Weapon_GunType.HMG => 300,
        _ => 0,
    };

    /// <summary>The flash at the muzzle, and the shell for whoever fires.</summary>
    void shootEffect()
    {
        bool own = Watched;
        if (!own && !MyMath.IsInView(nodeTrans.Position, FlashSeenWithin))
            return;
        CharData data = ownerPlayer!.charData;
        bool scoped = own && data.isScopeAiming;
        if (scoped && IsScreenScopeGun())
            return;
        if (gunD.muzzleTrans is { } muzzle && muzzle != null)
        {
            int id = (scoped ? gunD.Gundata?.EffectMuzzleZoom : gunD.Gundata?.EffectMuzzle) ?? 0;
            if (id != 0 && data.gunfireEf)
                id = scoped ? data.efId_Gunfire_Fps : data.efId_Gunfire_Tps;
            Effect(id == 0 ? 1 : id).SetParent(muzzle, true);
        }
        if (!own || gunD.shellTrans is not { } port || port == null || gunD.Gundata is not { EffectBulletShell: not 0 } row)
            return;
        EffectBase shell = Effect(row.EffectBulletShell);
        shell.nodeTrans.Position = port.Position;
        shell.nodeTrans.Forward = port.Forward;
    }

    static EffectBase Effect(int id) => ObjManager.Instance.CreatEffectById(id, null, GameEnum.EffectType.Effect, true);
}
