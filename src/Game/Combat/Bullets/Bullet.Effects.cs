namespace LastCamp.Game.Combat;

// What a hit looks and sounds like, for programs with a viewer.
public partial class Bullet
{
    const float NearestWhiz = 1, FarthestWhiz = 10;
    const float SeenWithin = 100;
    const float KeptDecalSeconds = 600;

    public virtual void PlaySpecialHitSound()
    {
        if (specialHitSoundId > 0)
            SoundManager.PlaySound(specialHitSoundId, nodeTrans, true);
    }

    /// <summary>Brings the bullet to the hit and shows it there.</summary>
    public void onHitDecalEffect(in Hit hit, Character? hitter, string tag)
    {
        nodeTrans.Position = hit.Point;
        if (GameSettings.IsServerPort)
            return;
        if (_owner is not { } owner || !owner.isCamTarget())
        {
            if (CameraManager.Instance?.target is { } viewer && SimMath.Distance(viewer.nodeTrans.Position, hit.Point) is > NearestWhiz and < FarthestWhiz)
                SoundManager.PlayBattleCommonSound(CommonSoundType.CommonSoundType_BulletFly, nodeTrans);
            if (!MyMath.IsInView(hit.Point, SeenWithin))
                return;
        }
        PlayHitEffectAndSound(SurfaceHelper.SurfaceOf(hit), hit, hitter, tag);
    }

    public void PlayHitEffectAndSound(string name, in Hit hit, Character? hitter, string tag)
    {
        if (isBoomBullet)
            return;
        bool own = _owner is { } owner && owner.isCamTarget();
        if (own && hitter is { charData.ShieldCur: > 0 })
            specialHitSoundId = 0;

        (int effect, string? sound) = name switch
        {
            HitMatType.Snow => (snowHitEffectId, name),
            HitMatType.Wood => (woodHitEffectId, name),
            HitMatType.Sand => (sandHitEffectId, name),
            HitMatType.Glass => (glassHitEffectId, name),
            HitMatType.Metal => (metalHitEffectId, name),
            HitMatType.Ice => (iceHitEffectId, name),
            HitMatType.Water => (waterHitEffectId, name),
            HitMatType.Stone => (stoneHitEffectId, name),
            HitMatType.Prototype => (stoneHitEffectId, HitMatType.Stone),
            HitMatType.Shield => (shieldHitEffectId, HitMatType.Stone),
            HitMatType.Grass => (grassHitEffectId, null),
            HitMatType.TreeLeaf => (treeLeafHitEffectId, null),
            HitMatType.Meat => (BodyEffect(hitter), null),
            _ => (stoneHitEffectId, null),
        };
        if (sound is not null || name == HitMatType.Meat)
        {
            if (specialHitSoundId != 0)
                PlaySpecialHitSound();
            else if (sound is null)
                SoundManager.PlayHitBodySound(tag, nodeTrans, own);
            else
                SoundManager.PlayHitMaterialSound(sound, nodeTrans, own);
        }
        ShowEffect(effect, hit, staysWithBody: hitter is null);
    }

    int BodyEffect(Character? hitter) => hitter switch
    {
        null => bodyHitEffectId,
        { charData.beGod: true } => bodyBeGodHitEffectId,
        { charData.ShieldCur: < 1 } => bodyHitEffectId,
        Player player => player.GetBagPart().getArmorHitEffectID(),
        _ => bodyShieldHitEffectId,
    };

    void ShowEffect(int id, in Hit hit, bool staysWithBody)
    {
        EffectBase effect = ObjManager.Instance.CreatEffectById(id, null, GameEnum.EffectType.Effect, true);
        if (_gun is { gunD.dontClearDecals: true })
            effect.autoDestroy(KeptDecalSeconds);
        effect.nodeTrans.Position = hit.Point;
        effect.nodeTrans.Forward = hit.Normal;
        effect.SetParent(staysWithBody ? hit.Collider.Node : null, false);
    }
}
