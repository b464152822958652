namespace LastCamp.Game.Buffs;

/// <summary>What buffs and passive skills raise and lower on a character. Rates are in 1/10000.</summary>
enum Stat
{
    MovePoint, HpMax,

    /// <summary>With a <see cref="GameEnum.DamageSumType"/> as key.</summary>
    Damage,

    /// <summary>With an item id as key.</summary>
    ItemCapacity,

    /// <summary>With an action id as key.</summary>
    ActionTime,

    /// <summary>With a class of gun as key; 0 for all from assault rifle to shotgun. In the order of <see cref="GameEnum.GunBuffPropType"/>.</summary>
    AimSpeed, ReloadSpeed, HipAccuracy, AimAccuracy, MoveAccuracy, HangAccuracy, FireRange, RecoilYaw, RecoilPitch, FireRate,

    BombRadius, MeleeDamage, MeleeCritical, HangTime, StaminaRecovery, Healing, ArmorReduction, Bleeding, MarkDamage, MarkArmorDamage,
    RevengeDamage, IgnoreArmor, Magazine, RavlenStoneDamage, MoreCoins, CoinDamage, ControlResistance,
}
