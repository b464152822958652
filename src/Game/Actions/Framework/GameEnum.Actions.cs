namespace LastCamp.Game;

/// <summary>The numbers and names that tables, scripts and messages use for the game's kinds of things.</summary>
public static partial class GameEnum
{
    /// <summary>Layers on which a character acts at the same time.</summary>
    public static class ActionLayer
    {
        /// <summary>The whole body: movement, melee, hit reactions, death.</summary>
        public const int BaseLayer = 0;

        /// <summary>Upper body: weapons and items, over whatever the legs do.</summary>
        public const int UpLayer = 1;
        public const int AddLayer = 2;
        public const int OverLayer = 3;
    }

    /// <summary>What a label brings when it asks to replace a running action, and what that action demands.</summary>
    public static class CancelPriority
    {
        public const int CantDoAnyAction = -1;
        public const int Stand_Move_Null = 0;
        public const int BaseAction = 1;
        public const int NormalAction = 2;
        public const int SkillAction = 3;
    }

    /// <summary>Only running actions of another kind than <see cref="Normal"/> are protected from being replaced.</summary>
    public enum ActionType
    {
        Normal = 0,
        Skill = 1,
        Guning = 2,
    }

    /// <summary>Labels the code starts by name. Timelines and skill rows add their own.</summary>
    public static class ActionLabel
    {
        public const string Null = "Null";
        public const string Stand = "Stand";
        public const string Crouch = "Crouch";
        public const string Reborn = "Reborn";
        public const string Run = "Run";
        public const string CrouchRun = "CrouchRun";
        public const string Roll = "Roll";
        public const string Sliding = "Sliding";
        public const string Walk = "Walk";
        public const string CrouchWalk = "CrouchWalk";
        public const string Dash = "Dash";
        public const string Jump = "Jump";
        public const string DoubleJump = "DoubleJump";
        public const string BackOff = "BackOff";
        public const string CmdAction = "CmdAction";
        public const string Dead = "Dead";
        public const string Display = "Display";
        public const string HurtLie = "HurtLie";
        public const string Hurt = "Hurt";
        public const string HurtUp = "HurtUp";
        public const string StandUp = "StandUp";
        public const string Ladder = "Ladder";
        public const string LadderMove = "LadderMove";
        public const string BraceClimbUp = "BraceClimbUp";
        public const string WallRun = "WallRun";
        public const string WallRunExit = "WallRunExit";
        public const string Grappling = "Grappling";
        public const string Parachuting = "Parachuting";
        public const string ParachutingFollow = "ParachutingFollow";
        public const string Rescue = "Rescue";
        public const string BeRescued = "BeRescued";
        public const string RescueSelf = "RescueSelf";
        public const string NearDeath = "NearDeath";
        public const string NearDeathMove = "NearDeathMove";
        public const string Swimming = "Swimming";
        public const string SwimmingMove = "SwimmingMove";
        public const string SwimmingSlowMove = "SwimmingSlowMove";
        public const string UpLayerPickup = "UpLayerPickup";
        public const string PickUp = "PickUp";
        public const string DropItem = "DropItem";
        public const string Aiming = "Aiming";
        public const string ScopeAiming = "ScopeAiming";
        public const string Shooting = "Shooting";
        public const string UpIdle = "UpIdle";
        public const string AddIdle = "AddIdle";
        public const string OverIdle = "OverIdle";
        public const string ChangeWeapon = "ChangeWeapon";
        public const string Reloading = "Reloading";
        public const string ItemDrop = "ItemDrop";
        public const string ItemDefault = "ItemDefault";
        public const string UseItem = "UseItem";
        public const string UpAttack = "UpAttack";
        public const string BatBuildingDefault = "BatBuildingDefault";
        public const string SpecialObjDefault = "SpecialObjDefault";
        public const string BatBoxOpen = "BatBoxOpen";
        public const string BatBoxAirDrop = "BatBoxAirDrop";
        public const string UseGrapple = "UseGrapple";
        public const string PullingPlug = "PullingPlug";
        public const string UseGrenade = "UseGrenade";
        public const string Action = "Action";
        public const string Attack = "Attack";
        public const string Attack_Sword_01 = "Attack_Sword_01";
        public const string Attack_Sword_02 = "Attack_Sword_02";
        public const string Attack_Sword_03 = "Attack_Sword_03";
        public const string Attack_Sword_04 = "Attack_Sword_04";
        public const string AirAttack_Sword_01 = "AirAttack_Sword_01";
        public const string Skill_Sword_01 = "Skill_Sword_01";
        public const string UI_Show_Stand_01 = "UI_Show_Stand_01";
    }

    /// <summary>Ids of the coded labels in messages and tables.</summary>
    public static class BaseActionId
    {
        public const int Null = 0;
        public const int Attack = 1;
        public const int Stand = 2;
        public const int Run = 3;
        public const int Dash = 4;
        public const int Jump = 5;
        public const int DoubleJump = 6;
        public const int Roll = 7;
        public const int WallRun = 8;
        public const int Crouch = 9;
        public const int CrouchWalk = 10;
        public const int CrouchRun = 11;
        public const int Ladder = 12;
        public const int LadderMove = 13;
        public const int BraceClimbUp = 14;
        public const int Walk = 15;
        public const int PickUp = 16;
        public const int Hurt = 17;
        public const int HurtUp = 18;
        public const int HurtLie = 19;
        public const int StandUp = 20;
        public const int Dead = 21;
        public const int UpIdle = 22;
        public const int DropItem = 23;
        public const int ChangeWeapon = 24;
        public const int Aiming = 25;
        public const int ScopeAiming = 26;
        public const int Reloading = 27;
        public const int AddIdle = 28;
        public const int Grappling = 29;
        public const int UseGrapple = 30;
        public const int PullingPlug = 31;
        public const int WallRunExit = 32;
        public const int Parachuting = 33;
        public const int UseItem = 34;
        public const int UseGrenade = 35;
        public const int NearDeath = 36;
        public const int NearDeathMove = 37;
        public const int Rescue = 38;
        public const int BeRescued = 39;
        public const int ParachutingFollow = 40;
        public const int Display = 41;
        public const int UpAttack = 42;
        public const int Swimming = 43;
        public const int SwimmingMove = 44;
        public const int SwimmingSlowMove = 45;
        public const int UpLayerPickup = 46;
        public const int RescueSelf = 47;
        public const int Sliding = 48;
    }
}
