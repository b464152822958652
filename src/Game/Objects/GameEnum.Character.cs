namespace LastCamp.Game;

public static partial class GameEnum
{
    /// <summary>State ids of a character; they go over the network and into replays.</summary>
    public static class CharState
    {
        public const int Char_Idle = 1;
        public const int Char_Crouch = 2;
        public const int Char_Prone = 3;
        public const int Char_Weak = 4;
        public const int Char_Dead = 5;
        public const int Char_Skill = 6;
        public const int Char_Swimming = 7;
        public const int Char_Hurt = 8;
        public const int Char_HurtLinkBone = 10;
        public const int Char_Polymorph = 11;
        public const int Char_Freeze = 12;
        public const int Char_Swoon = 13;
        public const int Char_Strobe = 14;
        public const int Char_Ladder = 15;
        public const int Char_WallRun = 16;
        public const int Char_AirShip = 17;
        public const int Char_UIShow = 18;
        public const int Char_NearDeath = 19;
    }

    /// <summary>The authority's verdict on a character's life.</summary>
    public enum CharDeadState
    {
        Live = 0, NearDead = 2, Dead = 1,
    }

    /// <summary>The part of the body that was hit.</summary>
    public enum HitPos
    {
        Chest = 0, Stomach = 1, Head = 2, Arm = 3, Leg = 4,
    }

    /// <summary>Where damage comes from; every value above 100000 is a gun.</summary>
    public enum DamageType
    {
        M4A4 = 201101000, AK47 = 201102000, FAMAS = 201103000, SCAR_20 = 201201000, AWP = 201301000, SSG08 = 201302000,
        RPD = 201401000, MP5 = 201501000, MP9 = 201502000, NOVA = 201601000, XM1014 = 201602000, GatlingGun = 202001000,
        Sword = 10201, DualKnife = 10202, Axe = 10203, Katana = 10204, Claw = 10205, Legging = 10206, Scepter = 10207,
        MoonWheel = 10208, Sickle = 10209, BaseballBat = 10210, Boxing = 10211, Crutch = 10212, Warhammer = 10213, Grenade = 20401,
        Skill = 30000, PoisonCircle = 40000,
    }

    /// <summary>The phases of aiming.</summary>
    public enum AimState
    {
        Null = 0, Begin = 1, Aiming = 2, AimingFinish = 3, AimOff = 4,
    }

    /// <summary>What a bot is busy with.</summary>
    public enum AIState
    {
        None = 0, WaitForReborn = 1, SearchForTarget = 2, Patrol = 3, Attack = 4, FindCover = 5, Seek = 6, FindGun = 7,
        BattleRoyaleWaiting = 8, BattleRoyaleJumping = 9, BattleRoyaleGoToSecurityZones = 11, KaZhu = 12,
        BattleRoyaleRebornJumping = 13, BattleRoyaleSeekPlayer = 14, Rescue = 15, NearDeath = 16,
    }

    /// <summary>The point a bot walks to.</summary>
    public enum AIMovePosType
    {
        AFC_Pos = 0, Target = 1, Focus_Target = 2,
    }

    /// <summary>The moment at which a bot uses its active skill.</summary>
    public enum UseSkillTimeType
    {
        BeforeBattle = 1, SeekTarget = 2, SearchTarget = 3, FindCover = 4,
    }
}
