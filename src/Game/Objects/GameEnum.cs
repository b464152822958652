namespace LastCamp.Game;

public static partial class GameEnum
{
    /// <summary>What a thing in a battle is; the registry makes its class by it.</summary>
    public enum ObjType
    {
        Obj = 0, Character = 1, Monster = 2, Player = 3, Item = 4, Weapon = 5, Gun = 6, Bullet = 7, Melee = 8, Slot = 9,
        Building = 10, Scope = 11, BulletBall = 12, BulletFlyEf = 13, Grenade = 14, BattleItem = 15, BattleBuilding = 16,
        DeadBox = 17, ChestBox = 18, AirBox = 19, Missile = 20, MissileGrenade = 21, SpecialActionObj = 22, Shield = 23,
        BulletAreaBall = 24, GrenadeSkill = 25, MissileGrenade_SkillSmoke = 26, MissileSmoke = 27, SyncObj = 28, Follower = 29,
        Halo = 30, SpSyncObj = 31, CruiseMissile = 32, OnGroundAreaMissile = 33, AirShipAirDrop = 34, ResourceBox = 35,
    }

    /// <summary>Who steers a character.</summary>
    public enum CtrlType
    {
        Null = 0, JoyCtrl = 1, keyBordCtrl = 2, AiCtrl = 3, NetCtrl = 4,
    }

    /// <summary>Where a timeline action moves its character.</summary>
    public enum MoveType
    {
        ForwardMove = 0, Follow = 1, TargetPointMove = 2, AFC_PosMove = 3, Char_JoyDirMove = 4,
    }

    /// <summary>Dashing, or running on without stamina.</summary>
    public enum Dash_State
    {
        Dashing = 1, NoStaminaRun = 2,
    }

    /// <summary>Whether a moving thing rises, falls or stands.</summary>
    public enum JumpState
    {
        JumpOnGround = 0, JumpRise = 1, JumpFall = 2,
    }

    /// <summary>The class of a pooled effect.</summary>
    public enum EffectType
    {
        Effect = 0, PsEffect = 1, LineEffect = 2,
    }

    /// <summary>What a player marks on the map for the team.</summary>
    public enum SignType
    {
        Null = 0, Normal = 101, Item = 102, Enemy = 103,
    }

    /// <summary>The boards of a map that throw, push, strengthen or carry away whoever steps on them.</summary>
    public enum BoardType
    {
        Spring = 0, Side = 1, Buff = 2, Portal = 3,
    }
}
