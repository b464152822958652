namespace LastCamp.Game.Actions.Framework;

/// <summary>Makes a player's exclusive weapon glow on the ground, for whoever watches that player.</summary>
public sealed class Linker_EfSpecialGun : EffectLinker
{
    const float SeenWithin = 40;
    const int FirstEffect = 3012;
    const int EffectsForQuality = 3;

    Player? watcher;
    PoolRef<Gun> glowing;

    public Linker_EfSpecialGun initData(Player player, Gun gun)
    {
        watcher = player;
        glowing = new PoolRef<Gun>(gun);
        EffectBase effect = ObjManager.Instance.CreatEffectById(EffectOf(gun), null, GameEnum.EffectType.Effect, true);
        Hold(effect);
        SetParent(gun.nodeTrans);
        effect.nodeTrans.LocalPosition = default;
        return this;
    }

    public override bool doLink() =>
        Effect is null || IsGone(watcher) || !watcher!.isCamTarget()
        || glowing.Item is not { isDead: false, itemData.isOnGround: true } gun
        || watcher.getBodyDic(gun.nodeTrans.Position, 0, false) > SeenWithin;

    protected override void Unlink()
    {
        base.Unlink();
        // The gun then asks for a new glow when its player comes back.
        if (glowing.Item is { } gun)
            gun.isSpecicalWeapon = false;
        glowing = default;
        watcher = null;
    }

    static int EffectOf(Gun gun)
    {
        int quality = (int)gun.itemData.itemQuality is >= 0 and <= 4 and var known ? known : 0;
        int kind = gun.getGunType() switch
        {
            GameEnum.Weapon_GunType.DMR or GameEnum.Weapon_GunType.SR or GameEnum.Weapon_GunType.ShotGun => 2,
            GameEnum.Weapon_GunType.SMG => 0,
            _ => 1,
        };
        return FirstEffect + EffectsForQuality * quality + kind;
    }
}
