namespace LastCamp.Game;

public static partial class GameEnum
{
    /// <summary>Who decides a battle.</summary>
    public enum PlayMode
    {
        ReplayMode = 1, SingleMode = 2, MultiplayerMode = 3,
    }

    /// <summary>How a player logs in to an account; 101 binds one to another.</summary>
    public enum LoginType
    {
        VISIT_LOGIN = 99, XO_LOGIN = 1, SOCIAL_A_LOGIN = 2, SOCIAL_B_LOGIN = 3, BIND_XO = 101,
    }

    /// <summary>In the menus or in a battle.</summary>
    public enum SceneState
    {
        Lobby = 0, Battle = 1,
    }

    /// <summary>What the loading screen waits for.</summary>
    public enum FirstLoadingState
    {
        DownloadFile = 1, PreLoadAssetBundle = 2, InitGamePreLoad = 3,
    }

    /// <summary>The share of its points that a loot area uses, in percent.</summary>
    public enum RefreshEnable
    {
        ALL_100 = 0, A_90 = 1, B_75 = 2, C_55 = 3, D_40 = 4, E_30 = 5,
    }

    /// <summary>Ordinary ground or the hot zone with richer loot.</summary>
    public enum BattleArea
    {
        Normal = 0, High = 1,
    }

    /// <summary>What the camera turns to by itself.</summary>
    public enum CameraFocusType
    {
        Null = 0, Forward = 1, TargetPoint = 2, PlayTargetChest = 3, PlayTargetLeg = 4, PlayTargetHead = 5, Right = 6, Left = 7,
        Back = 8, PlayTargetUpChest = 9, PlayTargetAimmingFollow = 10,
    }

    /// <summary>What a bot of a test map thinks with.</summary>
    public enum AiTree
    {
        Null = 0, MoveAI = 1,
    }

    /// <summary>How a scope sways with the breath.</summary>
    public enum BreathType
    {
        None = 0, Eight = 1, Bounce = 2, QuasiCircle = 3,
    }

    /// <summary>The colours of the picture.</summary>
    public enum CameraColorAdjustmentsType
    {
        Normal = 0, Poisoning = 1, Death = 2,
    }

    /// <summary>Whom the crosshair rests on.</summary>
    public enum LookType
    {
        Team = 0, Enemy = 1, None = 2,
    }

    /// <summary>Named streams of the shared random table; every character has one more under its battle id.</summary>
    public static class RandomType
    {
        public const int BattleScenes = -1;
        public const int Effect = -2;
        public const int Shock = -3;
        public const int Sound = -4;
        public const int ServerBattleScenes = -5;
        public const int AI = -6;
        public const int Ravlen = -7;
        public const int Shop = -8;
        public const int AirDrop = -9;
        public const int PoisonCircle = -10;
    }

    /// <summary>Battle ids of attackers that are no characters.</summary>
    public static class SystemPvpId
    {
        public const int PoisonCircle = -10000;
    }

    /// <summary>Kinds of key-state commands.</summary>
    public static class KeyInput
    {
        public const int PickUp = 3;
        public const int DropItem = 4;
        public const int Squat = 8;
        public const int Reload = 9;
        public const int CgWeapon = 10;
        public const int Roll = 11;
        public const int Blink = 12;
        public const int Skill_1 = 13;
        public const int Skill_2 = 14;
        public const int Grappling = 15;
        public const int Parachuting = 16;
        public const int Freelook = 17;
        public const int CameraAngleSync = 18;
        public const int RavlenChoose = 19;
        public const int OpenBattleBox = 20;
        public const int OpenBag = 21;
        public const int UseItem = 22;
        public const int RavlenRefresh = 23;
        public const int Melee_Attack = 24;
        public const int OpenRavlenShow = 25;
        public const int OpenDeadBox = 26;
        public const int CancelAction = 27;
        public const int Rescue = 28;
        public const int SelectRavlen = 29;
        public const int Suicide = 30;
        public const int SwitchGrenadeMode = 31;
        public const int BreakFollowing = 32;
        public const int ChangeParachutLeader = 33;
        public const int DisplayAction = 34;
        public const int SpendBattleCoins = 35;
        public const int OpenSteryStore = 36;
        public const int SyncBullet = 37;
        public const int SyncState = 38;
        public const int SyncAction = 39;
        public const int LeaveDowned = 40;
    }
}
