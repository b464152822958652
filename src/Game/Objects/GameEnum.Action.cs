namespace LastCamp.Game.Objects;

public static partial class GameEnum
{
    /// <summary>The layers on which actions run side by side.</summary>
    public static class ActionLayer
    {
        public const int BaseLayer = 0;
        public const int UpLayer = 1;
        public const int AddLayer = 2;
        public const int OverLayer = 3;
    }

    /// <summary>What an action may break off.</summary>
    public static class CancelPriority
    {
        public const int CantDoAnyAction = -1;
        public const int Stand_Move_Null = 0;
        public const int BaseAction = 1;
        public const int NormalAction = 2;
        public const int SkillAction = 3;
    }

    /// <summary>The kind of a running action.</summary>
    public enum ActionType
    {
        Normal = 0, Skill = 1, Guning = 2,
    }

    /// <summary>Dashing, or running on without stamina.</summary>
    public enum Dash_State
    {
        Dashing = 1, NoStaminaRun = 2,
    }

    /// <summary>Numbers of the coded action labels.</summary>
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

    /// <summary>Labels of the actions written in code; authored actions add their own.</summary>
    public static class ActionLabel
    {
        public const string Null = nameof(Null);
        public const string Stand = nameof(Stand);
        public const string Crouch = nameof(Crouch);
        public const string Reborn = nameof(Reborn);
        public const string Run = nameof(Run);
        public const string CrouchRun = nameof(CrouchRun);
        public const string Roll = nameof(Roll);
        public const string Sliding = nameof(Sliding);
        public const string Walk = nameof(Walk);
        public const string CrouchWalk = nameof(CrouchWalk);
        public const string Dash = nameof(Dash);
        public const string Jump = nameof(Jump);
        public const string DoubleJump = nameof(DoubleJump);
        public const string BackOff = nameof(BackOff);
        public const string CmdAction = nameof(CmdAction);
        public const string Dead = nameof(Dead);
        public const string Display = nameof(Display);
        public const string HurtLie = nameof(HurtLie);
        public const string Hurt = nameof(Hurt);
        public const string HurtUp = nameof(HurtUp);
        public const string StandUp = nameof(StandUp);
        public const string Ladder = nameof(Ladder);
        public const string LadderMove = nameof(LadderMove);
        public const string BraceClimbUp = nameof(BraceClimbUp);
        public const string WallRun = nameof(WallRun);
        public const string WallRunExit = nameof(WallRunExit);
        public const string Grappling = nameof(Grappling);
        public const string Parachuting = nameof(Parachuting);
        public const string ParachutingFollow = nameof(ParachutingFollow);
        public const string Rescue = nameof(Rescue);
        public const string BeRescued = nameof(BeRescued);
        public const string RescueSelf = nameof(RescueSelf);
        public const string NearDeath = nameof(NearDeath);
        public const string NearDeathMove = nameof(NearDeathMove);
        public const string Swimming = nameof(Swimming);
        public const string SwimmingMove = nameof(SwimmingMove);
        public const string SwimmingSlowMove = nameof(SwimmingSlowMove);
        public const string UpLayerPickup = nameof(UpLayerPickup);
        public const string PickUp = nameof(PickUp);
        public const string DropItem = nameof(DropItem);
        public const string Aiming = nameof(Aiming);
        public const string ScopeAiming = nameof(ScopeAiming);
        public const string Shooting = nameof(Shooting);
        public const string UpIdle = nameof(UpIdle);
        public const string AddIdle = nameof(AddIdle);
        public const string OverIdle = nameof(OverIdle);
        public const string ChangeWeapon = nameof(ChangeWeapon);
        public const string Reloading = nameof(Reloading);
        public const string ItemDrop = nameof(ItemDrop);
        public const string ItemDefault = nameof(ItemDefault);
        public const string UseItem = nameof(UseItem);
        public const string UpAttack = nameof(UpAttack);
        public const string BatBuildingDefault = nameof(BatBuildingDefault);
        public const string SpecialObjDefault = nameof(SpecialObjDefault);
        public const string BatBoxOpen = nameof(BatBoxOpen);
        public const string BatBoxAirDrop = nameof(BatBoxAirDrop);
        public const string UseGrapple = nameof(UseGrapple);
        public const string PullingPlug = nameof(PullingPlug);
        public const string UseGrenade = nameof(UseGrenade);
        public const string Action = nameof(Action);
        public const string Attack = nameof(Attack);
        public const string Attack_Sword_01 = nameof(Attack_Sword_01);
        public const string Attack_Sword_02 = nameof(Attack_Sword_02);
        public const string Attack_Sword_03 = nameof(Attack_Sword_03);
        public const string Attack_Sword_04 = nameof(Attack_Sword_04);
        public const string AirAttack_Sword_01 = nameof(AirAttack_Sword_01);
        public const string Skill_Sword_01 = nameof(Skill_Sword_01);
        public const string UI_Show_Stand_01 = nameof(UI_Show_Stand_01);
    }

    /// <summary>Animation states of the character animator.</summary>
    public static class AniLabel
    {
        public const string Idle = nameof(Idle);
        public const string Walk = nameof(Walk);
        public const string Run = nameof(Run);
        public const string Dash = nameof(Dash);
        public const string CrouchIdle = nameof(CrouchIdle);
        public const string CrouchWalk = nameof(CrouchWalk);
        public const string CrouchRun = nameof(CrouchRun);
        public const string JumpRise = nameof(JumpRise);
        public const string JumpFall = nameof(JumpFall);
        public const string JumpGround = nameof(JumpGround);
        public const string DoubleJumpRise = nameof(DoubleJumpRise);
        public const string DoubleJumpFall = nameof(DoubleJumpFall);
        public const string DoubleJumpGround = nameof(DoubleJumpGround);
        public const string AimIdle = nameof(AimIdle);
        public const string CrouchAimIdle = nameof(CrouchAimIdle);
        public const string AirAimIdle = nameof(AirAimIdle);
        public const string SwimmingAimIdle = nameof(SwimmingAimIdle);
        public const string Ladder = "Climbing Ladder";
        public const string ClimbUp = "Braced hang to crouch";
        public const string WallRunUp_Exit = "Wall_Vertical_Exit";
        public const string WallRunRight = "Wall Run Right";
        public const string WallRunLeft = "Wall Run Left";
        public const string WallRunUp = "Wall Run Up";
        public const string Grappling_Start = nameof(Grappling_Start);
        public const string Grappling_Keep = nameof(Grappling_Keep);
        public const string Parachuting = nameof(Parachuting);
        public const string ParachuteToLand = nameof(ParachuteToLand);
        public const string ParachuteToLand_Falling = nameof(ParachuteToLand_Falling);
        public const string Knockdown = "Jidao";
        public const string NearDeath_Idle = "Jidao_Idle";
        public const string NearDeath_Move = "Jidao_Pa";
        public const string Rescue = "Jiuyuan";
        public const string Display = nameof(Display);
        public const string Swimming_Idle = "SwimmingIdle";
        public const string Swimming_Move = "SwimmingMove";
        public const string Swimming_SlowMove = "SwimmingSlowMove";
        public const string aim_Idle = nameof(aim_Idle);
        public const string Idle_Wait_A = nameof(Idle_Wait_A);
        public const string Idle_Wait_B = nameof(Idle_Wait_B);
        public const string run_fwd = nameof(run_fwd);
        public const string Walk_Tree = nameof(Walk_Tree);
        public const string Mvm_Jog = nameof(Mvm_Jog);
        public const string Mvm_Dash = nameof(Mvm_Dash);
        public const string Mvm_DashEnd_C = nameof(Mvm_DashEnd_C);
        public const string Mvm_DashEnd_B = nameof(Mvm_DashEnd_B);
        public const string E_STOP_Run = "E-STOP_Run";
        public const string E_STOP_Dash = "E-STOP_Dash";
        public const string Esc_Roll_JFront = nameof(Esc_Roll_JFront);
        public const string Sliding = nameof(Sliding);
        public const string CrouchPickUp = nameof(CrouchPickUp);
        public const string PickUp = nameof(PickUp);
        public const string HurtLie = nameof(HurtLie);
        public const string Hurt = nameof(Hurt);
        public const string HurtUp = nameof(HurtUp);
        public const string HurtUpFall = nameof(HurtUpFall);
        public const string HurtUp_OnGroundEnd = nameof(HurtUp_OnGroundEnd);
        public const string HurtUpToLowFly = nameof(HurtUpToLowFly);
        public const string HurtLieUp = nameof(HurtLieUp);
        public const string HurtLieFall = nameof(HurtLieFall);
        public const string HurtLieOnGround = nameof(HurtLieOnGround);
        public const string StandUp = nameof(StandUp);
        public const string UpIdle = nameof(UpIdle);
        public const string ChangeWeapon = nameof(ChangeWeapon);
        public const string ShoulderFire = nameof(ShoulderFire);
        public const string CrouchShoulderFire = nameof(CrouchShoulderFire);
        public const string AirShoulderFire = nameof(AirShoulderFire);
        public const string AimingOneFrame = "Aiming";
        public const string CrouchAimingOneFrame = "CrouchAiming";
        public const string UseFirstAidKit = "Healing_FirstAidKit_1_Play";
        public const string UseMedKit = "Healing_MedKit_1_Play";
        public const string UseBandage = "Healing_Bandage_1_Play";
        public const string UseBaseArmor = "Healing_BaseAc_1_Play";
        public const string UseHighArmor = "Healing_HighAc_1_Play";
        public const string UseUnLimit = "Healing_Xmedicament_1_Play";
        public const string UseRavlenStone = "Healing_RavlenStone_1_Play";
        public const string PullPlug_AWP = nameof(PullPlug_AWP);
        public const string ThrowGrenade_HighStart = "Throw_Grenade_StartHigh";
        public const string ThrowGrenade_HighEnd = "Throw_Grenade_EndHigh";
        public const string ThrowGrenade_LowStart = "Throw_Grenade_StartLow";
        public const string ThrowGrenade_LowEnd = "Throw_Grenade_EndLow";
        public const string ChangeMelee = nameof(ChangeMelee);
        public const string ChangeGun = nameof(ChangeGun);
        public const string Attacks_1_Riot = nameof(Attacks_1_Riot);
        public const string Attacks_2_Riot = nameof(Attacks_2_Riot);
        public const string Attacks_1_Sword = nameof(Attacks_1_Sword);
        public const string Attacks_2_Sword = nameof(Attacks_2_Sword);
        public const string AddIdle = nameof(AddIdle);
        public const string AddHurt = "Hurt";
        public const string AddHurt_B = "Hurt_B";
        public const string AddHurt_L = nameof(AddHurt_L);
        public const string AddHurt_R = "Hurt_L";
        public const string Empty = nameof(Empty);
    }
}
