namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    const int BulletsAtOnce = 32, TracersAtOnce = 128, GunsLeftLying = 8;

    internal static ReadOnlySpan<int> TracerEffects => [6000, 6001, 6002, 6003, 6004, 6005];

    /// <summary>Makes the bullets and tracers of a heavy exchange of fire ahead of it.</summary>
    public void PrepareShots()
    {
        // None returns before all are made, or the pool would hand out the same one again.
        List<ObjBase> made = [];
        for (int i = 0; i < BulletsAtOnce; i++)
            made.Add(CreatObjBaseByEffectId(Gun.BulletEffect, null, GameEnum.ObjType.Bullet, true, false));
        foreach (int id in TracerEffects)
        {
            for (int i = 0; i < TracersAtOnce; i++)
                made.Add(CreatObjBaseByEffectId(id, null, GameEnum.ObjType.BulletFlyEf, true, false));
        }
        foreach (ObjBase shot in made)
            shot.recycleSelfImm();
    }

    /// <summary>Makes the guns for those who come back while the ones with which they died still lie there.</summary>
    public void PrepareGuns()
    {
        List<Item> made = [];
        foreach (int id in SinglePlay.Guns())
        {
            for (int i = 0; i < GunsLeftLying && CreatItemById(id, null, 0) is { } gun; i++)
                made.Add(gun);
        }
        foreach (Item gun in made)
            gun.recycleSelfImm();
    }

    /// <summary>
    /// Makes one of the things that come and go quickly, by its kind. With <paramref name="obj"/>, that node of the scene is its body and the
    /// object moves there; otherwise the body loads when the camera is near.
    /// </summary>
    public ObjBase CreatObjBase(string path, Node? obj, float delayRecycleTime, GameEnum.ObjType objType, bool setActive, bool endAnim)
    {
        ObjBase made = objType switch
        {
            GameEnum.ObjType.Missile => ObjPool.get<Missile>(path),
            GameEnum.ObjType.MissileGrenade => ObjPool.get<MissileGrenade>(path),
            GameEnum.ObjType.MissileGrenade_SkillSmoke => ObjPool.get<MissileGrenade_SkillSmoke>(path),
            GameEnum.ObjType.MissileSmoke => ObjPool.get<MissileSmoke>(path),
            GameEnum.ObjType.SpecialActionObj => ObjPool.get<SpecialActionObj>(path),
            GameEnum.ObjType.Bullet => ObjPool.get<Bullet>(path),
            GameEnum.ObjType.BulletBall => ObjPool.get<BulletBall>(path),
            GameEnum.ObjType.BulletFlyEf => ObjPool.get<BulletFlyEf>(path),
            GameEnum.ObjType.BulletAreaBall => ObjPool.get<BulletAreaBall>(path),
            GameEnum.ObjType.AirShipAirDrop => ObjPool.get<AirShipAirDrop>(path),
            _ => ObjPool.get<ObjBase>(path),
        };
        Fill(made, obj, delayRecycleTime, setActive, endAnim);
        return made;
    }

    /// <summary>The same with path, delay and end animation out of the effect table.</summary>
    public ObjBase CreatObjBaseByEffectId(int effectId, Node? obj, GameEnum.ObjType objType, bool setActive, bool endAnim)
    {
        ExcelData.EffectItem row = EffectRow(effectId);
        return CreatObjBase(row.EffectUrlName, obj, row.EffectDelayRecycleTime, objType, setActive, row.EffectOnOffAnim);
    }

    /// <summary>Makes what a skill puts into the world; an unknown id looks like the first of the table.</summary>
    public SpecialActionObj? CreateSpecialObjById(int spId, Node? obj, float delayRecycleTime, bool setActive, bool endAnim)
    {
        if (ExcelData.SpecialObj.Find(spId) is not { } row)
        {
            DebugLog.LogError("No row in the table SpecialObj for", spId);
            if (ExcelData.SpecialObj.Find(1) is not { } first)
                return null;
            row = first;
        }
        SpecialActionObj made = (GameEnum.ObjType)row.SpObjType switch
        {
            GameEnum.ObjType.Shield => ObjPool.get<Shield>(row.ModelUrl),
            GameEnum.ObjType.Follower => ObjPool.get<Follower>(row.ModelUrl),
            GameEnum.ObjType.Halo => ObjPool.get<Halo>(row.ModelUrl),
            GameEnum.ObjType.CruiseMissile => ObjPool.get<CruiseMissile>(row.ModelUrl),
            GameEnum.ObjType.OnGroundAreaMissile => ObjPool.get<OnGroundAreaMissile>(row.ModelUrl),
            _ => ObjPool.get<SpecialActionObj>(row.ModelUrl),
        };
        made.spId = spId;
        made.item = row;
        if (row.AutoDeatoryTime > 0)
            made.autoDestroy(row.AutoDeatoryTime);
        Fill(made, obj, delayRecycleTime, setActive, endAnim);
        return made;
    }

    void Fill(ObjBase made, Node? obj, float delayRecycleTime, bool setActive, bool endAnim)
    {
        made.endAnim = endAnim;
        made.delayRecycleTime = delayRecycleTime;
        made.checkGameObj();
        made.nodeTrans.Order = made.id;
        made.initData();
        if (obj is not null)
            made.initView(obj, true);
        else if (!made.checkInView() && !GameSettings.IsServerPort)
            justMade.Add(made);
        if (setActive)
            made.ShowGameObj();
    }
}
