namespace LastCamp.Game;

public static partial class GameEnum
{
    /// <summary>The class of a melee weapon.</summary>
    public enum Weapon_MeleeType
    {
        Sword = 10201, DualKnife = 10202, Axe = 10203, Katana = 10204, Claw = 10205, Legging = 10206, Scepter = 10207,
        MoonWheel = 10208, Sickle = 10209, BaseballBat = 10210, Boxing = 10211, Crutch = 10212, Warhammer = 10213, Riot = 10299,
    }

    /// <summary>The class of a grenade.</summary>
    public enum Weapon_GrenadeType
    {
        FragGrenade = ItemType.Grenade, SmokeGrenade = ItemType.Smoke, SkillGrenade = ItemType.GrenadeSkill, Halo = 20404,
    }

    /// <summary>Gun models; all variants of a gun share one.</summary>
    public enum GunNameLink
    {
        M4A4 = 201101000, AK47 = 201102000, FAMAS = 201103000, SCAR_20 = 201201000, AWP = 201301000, SSG08 = 201302000,
        RPD = 201401000, MP5 = 201501000, MP9 = 201502000, NOVA = 201601000, XM1014 = 201602000, GatlingGun = 202001000,
    }

    /// <summary>The magnification of a scope.</summary>
    public enum GunSlotType
    {
        Null = 0, ScopeRed = 1, ScopeHolo = 2, Scope2x = 3, Scope3x = 4, Scope4x = 5, Scope5_5x = 6, Scope6x = 7, Scope8x = 8,
    }

    /// <summary>What holding the trigger does.</summary>
    public enum FireType
    {
        SEMI = 1, BURST = 2, AUTO = 3,
    }

    /// <summary>What the fire button does with a class of guns, by the player's choice.</summary>
    public enum FireMode
    {
        ScopeFire = 4101, DirectFire = 4102, AutoFire = 4103, MixFire = 4104,
    }

    /// <summary>What happened to a thrown thing.</summary>
    public enum MissileType
    {
        SyncPosBombDead = 1, SyncPosStartKeepDamage = 2, SyncCreatAtkArea = 3, SyncCreatOneBullet = 4,
    }

    /// <summary>Surfaces that a shot can hit.</summary>
    public enum HitMatTypeId
    {
        Prototype = 0, Meat = 1, Shield = 2, Metal = 3, Sand = 4, Snow = 5, Stone = 6, Wood = 7, Grass = 8, TreeLeaf = 9, Ice = 10,
        Water = 11, Glass = 12,
    }

    /// <summary>The strength of an attack against super armour.</summary>
    public static class SuperAimLevel
    {
        public const int Null = 0;
        public const int NormalAtk = 1;
        public const int AirAtk = 2;
        public const int Skill = 3;
        public const int UltimateSkill = 4;
    }

    /// <summary>What a player does in the bag.</summary>
    public static class BagOperationType
    {
        public const int EquipScope = 1;
        public const int RemoveScope = 2;
        public const int ExchangeWeapon = 3;
        public const int ExchangeScope = 4;
        public const int ExchangeFragment = 5;
        public const int ExchangeRavlenItem = 6;
        public const int EquipRavlenItem = 7;
        public const int RemoveRavlenItem = 8;
        public const int DecomposeRavlenItem = 9;
    }
}
