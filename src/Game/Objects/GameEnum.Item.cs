namespace LastCamp.Game;

public static partial class GameEnum
{
    /// <summary>The kind of an item; an attachment's kind is its id divided by 10000.</summary>
    public enum ItemType
    {
        Null = 0, Melee = 102, Gun = 201, Slot = 205, Grenade = 20401, Smoke = 20402, GrenadeSkill = 20403, Muzzle = 20501,
        Barrel = 20502, Scope = 20503, Stock = 20504, Laser = 20505, Underbarrel = 20506, Magazine = 20507, Reargrip = 20508,
        Perk = 20509, Perk2 = 20510, Muzzle_Perk = 20601, Barrel_Perk = 20602, Stock_Perk = 20604, Underbarrel_Perk = 20606,
        Reargrip_Perk = 20608, Gun_Perk = 20609, Muzzle_Perk_Cards = 20701, Barrel_Perk_Cards = 20702, Stock_Perk_Cards = 20704,
        Underbarrel_Perk_Cards = 20706, Reargrip_Perk_Cards = 20708, Gun_Perk_Cards = 20709, RavlenCoin = 30000, Armor = 30010,
        Bag = 30020, Helmet = 30030, Bullet = 30040, Drug_Armoring = 30050, Drug_Healing = 30060, Hook = 30070, Wormhole = 30080,
        Unlimit = 30090, RavlenStone = 30100, RavlenStonePic = 30110, AirBatBox = 50000, BatBox = 50010, Avatar = 101,
        Decorate = 401, Expression_Action = 402, Currency = 601, ExperienceCard = 801, GoldCard = 802, PassCard = 803,
        TalkItem = 804, ChargeItem = 805,
    }

    /// <summary>Where an item belongs in the bag.</summary>
    public enum ItemIDType
    {
        NONE = 0, Weapon = 1, Equip = 2, Bullet = 3, Ammunition = 4, Mountings = 5, Consumables = 6, Coins = 7, PerkCards = 8,
    }

    /// <summary>Quality by its colour.</summary>
    public enum ItemQuality
    {
        white0 = 0, green1 = 1, bule2 = 2, purple3 = 3, orange4 = 4, Null = 999,
    }

    /// <summary>The class of a gun.</summary>
    public enum Weapon_GunType
    {
        NONE = 0, AR = 2011, DMR = 2012, SR = 2013, LMG = 2014, SMG = 2015, ShotGun = 2016, Special = 2017, Launchers = 2018,
        Pistol = 2019, HMG = 2020,
    }

    /// <summary>The class of a melee weapon.</summary>
    public enum Weapon_MeleeType
    {
        Sword = 10201, DualKnife = 10202, Axe = 10203, Katana = 10204, Claw = 10205, Legging = 10206, Scepter = 10207,
        MoonWheel = 10208, Sickle = 10209, BaseballBat = 10210, Boxing = 10211, Crutch = 10212, Warhammer = 10213, Riot = 10299,
    }

    /// <summary>The class of a grenade.</summary>
    public enum Weapon_GrenadeType
    {
        FragGrenade = 20401, SmokeGrenade = 20402, SkillGrenade = 20403, Halo = 20404,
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
