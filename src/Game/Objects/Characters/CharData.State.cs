namespace LastCamp.Game.Objects;

public sealed partial class CharData
{
    public GameEnum.CtrlType ctrlType;
    public bool isCanShotting;
    public GameEnum.AimState aimState;
    public bool beGod; // invulnerable
    public bool isLowBloodChopping;
    public bool isBeginNoCtrl; // the battle has not begun: no commands yet
    public bool isDashing;
    public bool isMoving;
    public bool isScopeAiming;
    public bool isMultiScope;
    public bool isParachuteMode; // parachute open, not falling freely
    public bool unEquipWeapon;
    public bool hideWeapon1;
    public bool hideWeapon2;
    public bool hideWeapon3;

    public string hurtActionLabel = ""; // the reaction to play
    public int hurtAtkPvpId;
    public float hurtDir; // degrees
    public int hurtAddToStopFrame; // extra frames of hit-stop
    public bool isLie;
    public bool isStandUp;
    public bool lowFLy; // thrown just above the ground
    public bool isNumb;
    public bool isFly;
    public bool isSwoon;
    public bool isLink;
    public bool isEnsnared;
    public bool isPolymorph;
    public bool isHideBody;
    public bool isCanWallRun;
    public bool isInBattle; // until 30 s after the last fight
    public int inVisibleFrame; // logic frame at which a timed hiding ends
    public bool isGrapplingSkill; // the hook comes from a skill, not from the bag
    public int AuditoryUpLevel;
    public int AuditoryRange;

    public int heardAt; // logic frame of the last word from the device of whoever plays him

    // Logic frames of the last hit, fight and recovery
    public int inHurtStateFrame;
    public int inBattleStateFrame;
    public bool inFireSound;
    public bool isBreathingRecover;
    public int inBreathingFrame;
    public int inStaminaFrame;
    public int inAngerFrame;
    public int outWallFixFrame;

    public string mainWeapon_1 = ""; // pool names of the weapons in the slots
    public string mainWeapon_2 = "";
    public string mainWeapon_3 = "";
    public readonly OrderedDictionary<int, int> overrideActionDic = []; // input key (1 is fire) to the action id that replaces it
    public int currentCharState;
    public GameEnum.ActionType currentBaseActionType;
    public string currentBaseAction = "";

    /// <summary>Out of his depth. Wading is walking.</summary>
    public bool Swims => currentBaseAction is GameEnum.ActionLabel.Swimming or GameEnum.ActionLabel.SwimmingMove or GameEnum.ActionLabel.SwimmingSlowMove;

    public int currentBaseActionFrame; // -1 when it does not count
    public bool isCostStaminaAction; // stamina does not recover meanwhile, except while dashing
    public GameEnum.ActionType currentUpLayerActionType;
    public string currentUpLayerAction = "";
    public GameEnum.ActionType currentAddLayerActionType;
    public string currentAddLayerAction = "";

    public bool isFallAction;
    public int AimCount; // in the present jump, at most 3
    public bool isFreelook;
    public V3 FreelookForward; // the body keeps facing this way
    public int NearDeathCount; // times knocked down in this life
    public int GrappleCount; // hooks left
    public bool GrenadeLowMode;
    public V3 GrenadeOffset = new(0.35f, 0.17f, 0);
    public V3 LowGrenadeOffset = new(0.3f, -0.27f, 0);
    public bool CanPenetrate;
    public bool buffAutoAim;
    public int onMoveCubeFrame; // after these frames the server is lenient about places for a while
    public int onPortalFrame;
}
