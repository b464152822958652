/*
 * Holds the shared vocabulary of the action system: layers, priorities, label texts and fixed ids.
 * ActionManager ties them together by spelling, since a class name serves as its label and is also
 * parsed as a BaseActionId. Renaming a class, a label text or an id member therefore has to be
 * done in all of them at once. Labels without a member in BaseActionId get their id from a table
 * or from a counter that starts at 1000.
 */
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
        /// <summary>
        /// Of the coded classes in initClass, AddIdle alone runs here.
        /// </summary>
        public const int AddLayer = 2;
        /// <summary>
        /// The initClass table puts no class here; an authored action names its layer in its own
        /// data.
        /// </summary>
        public const int OverLayer = 3;
    }

    /// <summary>What a label brings when it asks to replace a running action, and what that action demands.</summary>
    public static class CancelPriority
    {
        /// <summary>
        /// Lowest of the values; in initClass only Dead carries it.
        /// </summary>
        public const int CantDoAnyAction = -1;
        /// <summary>
        /// GetCancelPriority also answers this for a label that is neither coded nor authored.
        /// </summary>
        public const int Stand_Move_Null = 0;
        public const int BaseAction = 1;
        public const int NormalAction = 2;
        /// <summary>
        /// Roll, Sliding and ChangeWeapon carry this, which ranks them above the hit reactions at
        /// 2.
        /// </summary>
        public const int SkillAction = 3;
    }

    /// <summary>Only running actions of another kind than <see cref="Normal"/> are protected from being replaced.</summary>
    public enum ActionType
    {
        /// <summary>
        /// As the zero value this is what an unset field holds, so an action is unprotected until
        /// another kind is given.
        /// </summary>
        Normal = 0,
        Skill = 1,
        Guning = 2,
    }

    /// <summary>Labels the code starts by name. Timelines and skill rows add their own.</summary>
    public static class ActionLabel
    {
        /// <summary>
        /// Answer of getActionLabelById for an unknown id. It has an id but no coded class, so
        /// GetAction does not find it among the coded actions.
        /// </summary>
        public const string Null = "Null";
        public const string Stand = "Stand";
        public const string Crouch = "Crouch";
        /// <summary>
        /// Has no class in initClass, so it needs an authored definition; without one GetAction
        /// logs an error and hands out Stand. The same goes for labels such as BackOff, Shooting
        /// and BatBoxOpen.
        /// </summary>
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
        /// <summary>
        /// Label of the class that also plays the authored actions; those are pooled under their
        /// own labels, not under this one.
        /// </summary>
        public const string CmdAction = "CmdAction";
        public const string Dead = "Dead";
        public const string Display = "Display";
        /// <summary>
        /// getBearAction tests lying first, so a lying body gets this even from a hit with
        /// knockDown set.
        /// </summary>
        public const string HurtLie = "HurtLie";
        public const string Hurt = "Hurt";
        /// <summary>
        /// Chosen for a body in the air, or for a hit that knocks down or has any powerY but 0; a
        /// standing body hit with powerY 0 and no knockDown gets Hurt.
        /// </summary>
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
        /// <summary>
        /// Runs on UpLayer with id 46, while PickUp takes BaseLayer with id 16.
        /// </summary>
        public const string UpLayerPickup = "UpLayerPickup";
        public const string PickUp = "PickUp";
        /// <summary>
        /// Not to be mixed up with ItemDrop: this one is on UpLayer with id 23, that one on
        /// BaseLayer with id 1002.
        /// </summary>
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
        /// <summary>
        /// Without a skillId, authored labels like these are numbered in ordinal order:
        /// AirAttack_Sword_01 comes before Attack_Sword_01, as "i" sorts before "t".
        /// </summary>
        public const string Attack_Sword_01 = "Attack_Sword_01";
        public const string Attack_Sword_02 = "Attack_Sword_02";
        public const string Attack_Sword_03 = "Attack_Sword_03";
        public const string Attack_Sword_04 = "Attack_Sword_04";
        public const string AirAttack_Sword_01 = "AirAttack_Sword_01";
        public const string Skill_Sword_01 = "Skill_Sword_01";
        public const string UI_Show_Stand_01 = "UI_Show_Stand_01";
    }

    /// <summary>Ids of the coded labels in messages and tables.</summary>
    public enum BaseActionId
    {
        /// <summary>
        /// Doubles as "no id": getActionID returns it for a label it cannot find, and
        /// addActionIDtoDic reads it as a request for a free number.
        /// </summary>
        Null = 0,
        Attack = 1,
        Stand = 2,
        Run = 3,
        Dash = 4,
        Jump = 5,
        DoubleJump = 6,
        Roll = 7,
        WallRun = 8,
        Crouch = 9,
        CrouchWalk = 10,
        CrouchRun = 11,
        Ladder = 12,
        LadderMove = 13,
        BraceClimbUp = 14,
        Walk = 15,
        PickUp = 16,
        Hurt = 17,
        HurtUp = 18,
        HurtLie = 19,
        StandUp = 20,
        Dead = 21,
        UpIdle = 22,
        DropItem = 23,
        ChangeWeapon = 24,
        Aiming = 25,
        ScopeAiming = 26,
        Reloading = 27,
        AddIdle = 28,
        Grappling = 29,
        UseGrapple = 30,
        PullingPlug = 31,
        WallRunExit = 32,
        Parachuting = 33,
        UseItem = 34,
        UseGrenade = 35,
        NearDeath = 36,
        NearDeathMove = 37,
        Rescue = 38,
        BeRescued = 39,
        ParachutingFollow = 40,
        Display = 41,
        UpAttack = 42,
        Swimming = 43,
        SwimmingMove = 44,
        SwimmingSlowMove = 45,
        UpLayerPickup = 46,
        RescueSelf = 47,
        /// <summary>
        /// Numbers follow this list, not the order of registration: Sliding is registered right
        /// after Roll, yet has 48 against 7. A new member needs an unused number below 1000. If two
        /// labels claim one number, the error is logged and the number keeps leading to the label
        /// registered first, though both labels hold it.
        /// </summary>
        Sliding = 48,
    }
}
