namespace LastCamp.Game;

public static partial class GameEnum
{
    /// <summary>What an item is. Attachments take their kind from their id: the first five digits.</summary>
    public enum ItemType
    {
        Null = 0,
        Melee = 102,
        Gun = 201,
        Slot = 205,
        Grenade = 20401,
        Smoke = 20402,
        GrenadeSkill = 20403,
        Muzzle = 20501,
        Barrel = 20502,
        Scope = 20503,
        Stock = 20504,
        Laser = 20505,
        Underbarrel = 20506,
        Magazine = 20507,
        Reargrip = 20508,
        Perk = 20509,
        Perk2 = 20510,
        Muzzle_Perk = 20601,
        Barrel_Perk = 20602,
        Stock_Perk = 20604,
        Underbarrel_Perk = 20606,
        Reargrip_Perk = 20608,
        Gun_Perk = 20609,
        Muzzle_Perk_Cards = 20701,
        Barrel_Perk_Cards = 20702,
        Stock_Perk_Cards = 20704,
        Underbarrel_Perk_Cards = 20706,
        Reargrip_Perk_Cards = 20708,
        Gun_Perk_Cards = 20709,
        RavlenCoin = 30000,
        Armor = 30010,
        Bag = 30020,
        Helmet = 30030,
        Bullet = 30040,
        Drug_Armoring = 30050,
        Drug_Healing = 30060,
        Hook = 30070,
        Wormhole = 30080,
        Unlimit = 30090,
        RavlenStone = 30100,
        RavlenStonePic = 30110,
        AirBatBox = 50000,
        BatBox = 50010,
        Avatar = 101,
        Decorate = 401,
        Expression_Action = 402,
        Currency = 601,
        ExperienceCard = 801,
        GoldCard = 802,
        PassCard = 803,
        TalkItem = 804,
        ChargeItem = 805,
    }

    /// <summary>The coarse class of an item, by which the bag sorts it.</summary>
    public enum ItemIDType
    {
        NONE = 0,
        Weapon = 1,
        Equip = 2,
        Bullet = 3,
        Ammunition = 4,
        Mountings = 5,
        Consumables = 6,
        Coins = 7,
        PerkCards = 8,
    }

    /// <summary>How good an item is; it gives the colour it is shown in.</summary>
    public enum ItemQuality
    {
        white0 = 0,
        green1 = 1,
        bule2 = 2,
        purple3 = 3,
        orange4 = 4,
        Null = 999,
    }

    /// <summary>The class of a gun: the first four digits of its id.</summary>
    public enum Weapon_GunType
    {
        NONE = 0,
        AR = 2011,
        DMR = 2012,
        SR = 2013,
        LMG = 2014,
        SMG = 2015,
        ShotGun = 2016,
        Special = 2017,
        Launchers = 2018,
        Pistol = 2019,
        HMG = 2020,
    }

    /// <summary>What kind of battle a mode plays.</summary>
    public enum BattleModeType
    {
        TestMode = 0,
        TeamMode = 1,
        TrainingMode = 2,
        SpecialTraining = 3,
        BattleRoyale = 1000,
        TeachMode = 2000,
    }

    /// <summary>The slot of a character that a skill belongs to.</summary>
    public enum SkillType
    {
        PassiveSkill = 1,
        ActiveSkill = 2,
        UltimateSkill = 3,
        BaseAction = 4,
    }

    /// <summary>Whom the blast of a skill reaches: everybody near, only those in sight, or those who look at it the hardest.</summary>
    public enum HitBoomType
    {
        ImmBoom = 0,
        RayBoom = 1,
        RayForwardBoom = 2,
    }

    /// <summary>What a shake moves.</summary>
    public enum ShockTarget
    {
        MySelf = 0,
        FocusTarget = 1,
        CameraCtrl = 2,
        Dic_AllCamera = 3,
    }

    /// <summary>How well a bot fights.</summary>
    public enum AILevel
    {
        VeryEasy = 0,
        Easy = 1,
        Normal = 2,
        Hard = 3,
        Master = 4,
    }

    /// <summary>What a character does best.</summary>
    public enum JobType
    {
        Guard = 1,
        Pioneer = 2,
        ASSIST = 3,
        Function = 4,
    }
}
