namespace LastCamp.Game.Objects;

public partial class Player
{
    const int ShieldBreakEffect = 2631;
    const int ShieldMendedOnScreen = 2611;

    /// <summary>Damage codes above this are guns.</summary>
    const int FirstGunDamage = 100000;

    public override void DoSynHurt(SynHurtInfo info)
    {
        if (info.isBreakShield)
            BodyEffects.Hang(this, ShieldBreakEffect, HumanBone.UpperChest);
        base.DoSynHurt(info);
        bool shot = (int)info.type > FirstGunDamage;
        if (shot && charData.isScopeAiming && weaponSystem.getActiveGun() is { } gun)
            cameraCtrl.SetHitRecoil((gun.SlotSystem?.GetHitUpRate() ?? 1) * gun.gunD.HitPitch);
        if (!isCamTarget())
            return;

        Player? attacker = Registry.GetCharacterByPvpId(info.atkerPvpId);
        if (shot && info.damage >= 1)
            EventCenter.sendForLua(SystemEvent.ON_HIT_BY_ENEMY, attacker);
        bool poison = info.type == GameEnum.DamageType.PoisonCircle;
        if (!poison)
            CameraManager.Instance!.ShowHurt(this);
        EventCenter.sendForLua(SystemEvent.ON_HIT_BY_ENEMY_ALL_WP, attacker, poison);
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
        BodyEffects.ShowOnScreen(this, ShieldMendedOnScreen + GetBagPart().ArmorColour);
        GetBagPart().equipEffect(GetBagPart().getArmorEquipEffectId());
    }
}
