namespace LastCamp.Game.Objects;

public partial class Player
{
    const int ShieldBreakEffect = 2631;
    const int ShieldMendedEffect = 2607, ShieldMendedOnScreen = 2611;

    /// <summary>Damage codes above this are guns.</summary>
    const int FirstGunDamage = 100000;

    public override void DoSynHurt(SynHurtInfo info)
    {
        if (info.isBreakShield)
            AttachEffect(ShieldBreakEffect);
        base.DoSynHurt(info);
        bool shot = (int)info.type > FirstGunDamage;
        if (shot && charData.isScopeAiming && weaponSystem.getActiveGun() is { } gun)
            cameraCtrl.SetHitRecoil((gun.SlotSystem?.GetHitUpRate() ?? 1) * gun.gunD.HitPitch);
        if (!isCamTarget())
            return;

        Player? attacker = Registry.GetCharacterByPvpId(info.atkerPvpId);
        if (shot && info.damage >= 1)
            EventCenter.sendForLua(SystemEvent.ON_HIT_BY_ENEMY, attacker);
        EventCenter.sendForLua(SystemEvent.ON_HIT_BY_ENEMY_ALL_WP, attacker, info.type == GameEnum.DamageType.PoisonCircle);
        GetBagPart().UpdateFastUseItem();
    }

    public override void ShowDamageText(bool isPenetrate, bool isKick, SynHurtInfo info)
    {
        if (SyncClientGameFrame.CatchesUp)
            return;
        DamageTextManager texts = DamageTextManager.Instance;
        if (isPenetrate)
            texts.ShowPenetrateDamageInfo(info, this);
        else if (isKick)
            texts.ShowKickDamageInfo(info, this);
        else
            texts.ShowDamageInfo(info, this);
    }

    /// <summary>Shows that a hit has mended the armour, in the colour of its level.</summary>
    public void AddOnceShieldRecoveryEffect()
    {
        int level = (int)GetBagPart().getArmorLv(), colour = level is >= 2 and <= 4 ? level - 1 : 0;
        BodyEffects.ShowOnScreen(this, ShieldMendedOnScreen + colour);
        BodyEffects.Hang(this, ShieldMendedEffect + colour, HumanBone.UpperChest);
    }

    /// <summary>Hangs a short effect on the upper chest.</summary>
    EffectBase AttachEffect(int id)
    {
        EffectBase effect = Registry.CreatEffectById(id, null, GameEnum.EffectType.Effect, true);
        Linker_EfParent linker = BattlePool.get<Linker_EfParent>(nameof(Linker_EfParent));
        GetLinkJudgePart().addLinker(linker.initData(this, effect, true, HumanBone.UpperChest, null));
        effect.trans.LocalPosition = default;
        return effect;
    }
}
