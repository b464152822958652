/*
 * Turns one setting of the holder's character data on or off, picked by Kind. The start and the
 * end of the buff both go through Switch, with true and false. No earlier value is stored, so the
 * end writes the fixed off value whatever stood there before.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The behaviours that switch something on or off while their buff lasts. Of two that overlap, the first to end switches back.</summary>
sealed class BuffFlags : BuffBehaviour
{
    public override void onExecute() => Switch(true);

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (Holder is { charData: not null })
            Switch(false);
    }

    void Switch(bool on)
    {
        CharData data = Data;
        switch (Kind)
        {
            case GameEnum.BuffPropType.DeBuffCantUseHeal:
                // The data holds the permission, not the ban, hence the inversion: buff on means
                // healing items off.
                data.CanUseHealItemBuff = !on;
                break;
            case GameEnum.BuffPropType.BuffSilencer:
                SilenceGuns(data, on);
                break;
            case GameEnum.BuffPropType.BuffGunFireEf:
                data.gunfireEf = on;
                // Value1 needs five effect ids for this kind; when switching off it is not read
                // and the ids become 0.
                data.efId_Gunfire_Tps = on ? Value1[0] : 0;
                data.efId_Gunfire_Fps = on ? Value1[1] : 0;
                data.efId_Gunfire_BulletFly = on ? Value1[2] : 0;
                data.efId_Gunfire_HitBody = on ? Value1[3] : 0;
                data.efId_Gunfire_HitOther = on ? Value1[4] : 0;
                break;
            case GameEnum.BuffPropType.BuffLowBloodChopping:
                data.isLowBloodChopping = on;
                break;
            case GameEnum.BuffPropType.BuffPenetrate:
                data.CanPenetrate = on;
                break;
            case GameEnum.BuffPropType.BuffNeedCostDash:
                data.needCostDash = on;
                break;
        }
    }

    void SilenceGuns(CharData data, bool on)
    {
        foreach (int type in Value1)
            data.SetGunSilencer((GameEnum.Weapon_GunType)type, on);
        // An empty Value1 stands for all gun types from AR to ShotGun, both included; a filled one
        // limits the change to the types it lists.
        if (Value1.Length > 0)
            return;
        for (GameEnum.Weapon_GunType type = GameEnum.Weapon_GunType.AR; type <= GameEnum.Weapon_GunType.ShotGun; type++)
            data.SetGunSilencer(type, on);
    }
}
